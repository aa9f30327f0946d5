// The layers of an ordered calendar: beside a bare loop over the same prepared pictures, and from the sample
// shop.

#include "PeakMemory.h"
#include "Rounds.h"
#include "platform/application/Application.h"
#include "platform/images/Png.h"
#include "platform/net/Http.h"
#include "sampleshop/calendars/Rendering.h"
#include "support/CalendarOrder.h"
#include "support/TestShop.h"

namespace {

TCalendarOrder* Order;
THttpServer* Server;

/// An A4 design of a background and the days, with the cover's background: 25 pictures after 50 ms each.
void ServePreparedDesign() {
  const Calendars::TDesign paper = PaperDesign(Calendars::UprightA4);
  const std::pair<const char*, int> layers[] = {{"BACKGROUND_COVER", 0}, {"BACKGROUND", 0}, {"CALENDAR", 2}};
  QStringList listed;
  for (const auto& [kind, drawn] : layers) {
    const TBitmap32 picture = RenderLayer(paper.Layers[drawn], {2030, 5, "DE-NW"}, Calendars::PageDpi);
    TServedAnswer answer = Order->WithChecksum(EncodePng(picture, 300, TPngCompression::Fast));
    answer.DelayMs = 50;
    Server->Serve("/layers/" + QByteArray::number(listed.size()) + "/render", answer);
    listed << QString(R"({"id":%1,"zOrder":"%2","centerX":5,"centerY":5,"width":8,"height":6,"angle":0})")
                  .arg(listed.size())
                  .arg(kind);
  }
  Server->Serve("/products/KA-A4-GLO/designs",
                {200, R"([{"id":1,"name":"Papier","textSettings":{"size":9},"layers":[)" +
                          listed.join(',').toUtf8() + "]}]"});
}

void Prepared(benchmark::State& state) {
  Order->PointDesignServiceAt(Server->Address(""));
  Order->AddCalendar("Papier", Order->FromDecember);
  const TPeakMemory memory(state);
  for (auto _ : state) Order->LoadLayers();
  memory.Count();
}
BENCHMARK(Prepared)->Iterations(1)->Repetitions(3)->UseRealTime()->Unit(benchmark::kMillisecond);

void Bare(benchmark::State& state) {
  const QTemporaryDir folder;
  for (auto _ : state)
    for (int index = 0; index < 25; ++index) {
      THttpRequest request;
      request.Address = Server->Address(QString("/layers/%1/render").arg(index == 0 ? 0 : 1 + index % 2));
      const QByteArray png = FetchHttp(request).Content;
      benchmark::DoNotOptimize(LoadPng(png));
      if (QFile file(folder.filePath(QString::number(index))); file.open(QIODevice::WriteOnly))
        file.write(png);
    }
}
BENCHMARK(Bare)->Iterations(1)->Repetitions(3)->UseRealTime()->Unit(benchmark::kMillisecond);

/// The design with a new background for every month, from a shop that has drawn nothing yet.
void FromShop(benchmark::State& state) {
  const TTestShop shop;
  Order->PointDesignServiceAt(shop->Address("/design/api"));
  Order->AddCalendar("Jahreszeiten", Order->FromDecember);
  for (auto _ : state) Order->LoadLayers("KA-A3");
}
BENCHMARK(FromShop)->Iterations(1)->Repetitions(1)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const TApplication application(argc, argv);
  TCalendarOrder order;
  THttpServer server;
  Order = &order;
  Server = &server;
  ServePreparedDesign();
  return RunRounds(
      argc, argv,
      {Ratio("Layers of an order / bare loop", "Prepared", "Bare", 1.3),
       Below("Layers of an order: peak of added memory (one A4 picture is 35)", "Prepared#MiB", 70),
       Below("Layers of an A3 calendar from the sample shop", "FromShop", 30000)});
}
