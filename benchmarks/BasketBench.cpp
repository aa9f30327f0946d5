// The basket of a keen customer: opening it, a click in it, pricing many prints, and finding a pick point.

#include "PeakMemory.h"
#include "Rounds.h"
#include "basket/dialogs/DetailPresenterFactory.h"
#include "platform/application/Application.h"
#include "platform/images/ImageFile.h"
#include "support/BasketWindow.h"

#include <QAbstractButton>
#include <QLineEdit>
#include <QTimer>

namespace {

void AddManyPrints(const QString& id, int count) {
  TBasketProgram::TPieces photos;
  for (int i = 0; i < count; ++i) photos.append({QString("PHO00000%1").arg(1 + i % 4), 1});
  TBasketProgram::AddPrints(id, photos);
}

/// 20 books, 5 of them with a box, 2 photo walls and 3 projects of 500 prints; none of them is read yet.
struct TFullBasket : TBasketWindow {
  TFullBasket() {
    SetCustomer();
    const TBitmap32 preview =
        TBitmap32::FromImage(QImage("portal/Articles/ALB000020@2x.png").scaled(800, 566));
    for (int i = 0; i < 20; ++i) {
      const QString id = "book" + QString::number(i),
                    previews = Settings().GetProjectsPath() + id + "/Previews/";
      AddDesigned(id, "ALB000020", 1, i < 5 ? TPieces{{"BOX000002", 1}} : TPieces());
      CreateFolder(previews);
      SaveImageFile(preview, previews + "PREVIEW000.JPG");
    }
    for (const char* id : {"wall1", "wall2"}) AddWall(id, {"PWA000001", "PWA000002", "PWA000003"});
    for (const char* id : {"prints1", "prints2", "prints3"}) AddManyPrints(id, 500);
    ShowMainWindow();
  }

  static void ClickPlus() {
    Find<QAbstractButton>("btnQuantityPlus", "book0_ALB000020").click();
    Settle();
  }
};

void Opening(benchmark::State& state) {
  TFullBasket basket;
  for (auto _ : state) basket.OpenBasket();
  if (basket.Basket().GetSplitGroupsCount() != 3) state.SkipWithError("the basket was not priced");
}

/// With both savings of the basket's file.
void PlusClick(benchmark::State& state) {
  TFullBasket basket;
  basket.OpenBasket();
  for (auto _ : state) basket.ClickPlus();
}

void ManyClicks(benchmark::State& state) {
  TFullBasket basket;
  basket.OpenBasket();
  const TPeakMemory memory(state);
  for (auto _ : state) basket.ClickPlus();
  memory.Count();
}

void PricingPrints(benchmark::State& state) {
  const TBasketProgram program;
  AddManyPrints("prints", static_cast<int>(state.range(0)));
  program.Price();
  // The bracket keeps the saving of the file out of it.
  const auto update = program.Basket().BeginEvent();
  for (auto _ : state) program.Price();
}

void FilterKey(benchmark::State& state) {
  TBasketWindow program;
  QString points = R"(<pickpoints created="2026-12-01T08:00:00Z">)";
  for (int id = 1; id <= 6000; ++id)
    points +=
        QString(R"(<pickpoint id="%1" enabled="1"><name>Filiale %1</name><street>Hauptstraße %1</street>)"
                "<zip>%2</zip><city>Neustadt</city><country>DE</country></pickpoint>")
            .arg(id)
            .arg(10000 + id * 13);
  WriteFileSafely(ResourcesFolder() + "Pickpoints.xml", (points + "</pickpoints>").toUtf8());
  QWidget owner;
  const auto dialog = TDetailPresenterFactory::CreatePickPointsPresenter(&owner, program.NewModel());
  QTimer::singleShot(0, &owner, [&] {
    auto& form = *owner.findChild<TForm*>();
    auto& street = *form.findChild<QLineEdit*>("edStrasse");
    program.Settle();
    // Nearly every row passes, which is the most work.
    for (auto _ : state) {
      street.setText(street.text() == "str" ? "stra" : "str");
      ProcessMessages();
    }
    form.SetModalResult(mrAbort);
  });
  ExecuteAndFinalize(*dialog, &owner);
}

BENCHMARK(Opening)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK(PlusClick)->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK(ManyClicks)->Iterations(200)->Repetitions(3)->Unit(benchmark::kMillisecond);
BENCHMARK(PricingPrints)->Arg(500)->Arg(5000)->Unit(benchmark::kMillisecond);
BENCHMARK(FilterKey)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
  const TApplication application(argc, argv);
  return RunRounds(argc, argv,
                   {Below("Basket of 25 projects: opening", "Opening", 300),
                    Below("Basket of 25 projects: a click on plus", "PlusClick", 50),
                    Below("Basket of 25 projects: memory for 200 clicks", "ManyClicks#MiB", 5),
                    Ratio("Pricing 5,000 prints, beside 500", "PricingPrints/5000", "PricingPrints/500", 15),
                    Below("A key in the filter of 6,000 pick points", "FilterKey", 16)});
}
