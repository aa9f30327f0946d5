// The upload of 300 MB in 150 files to the sample shop, beside bare MD5 and bare libcurl over the same files.
// The shop runs in this process, so the memory that is counted is that of sender and receiver together.
#include "PeakMemory.h"
#include "Rounds.h"
#include "ordering/upload/UploadManager.h"
#include "platform/application/Application.h"
#include "sampleshop/OrderService.h"
#include "support/PreparedOrder.h"
#include "support/TestShop.h"

#include <curl/curl.h>

#include <QCryptographicHash>
#include <QRandomGenerator>

namespace {
constexpr int FileCount = 150, FileBytes = 2'000'000;
const TTestShop* Shop = nullptr;
std::vector<TOrderSplitGroupInfo> SubOrders;
OnlineTransfer::TOrderFiles Photos;

QString PathOf(const QString& name) {
  return SubOrderFolder(TBasketProgram::Settings(), SubOrders[0].Identifier) + name;
}

void PrepareFiles() {
  SubOrders = PrepareOrder();
  QList<quint32> noise(FileBytes / 4);
  QRandomGenerator(1).fillRange(noise.data(), noise.size());
  for (int number = 0; number < FileCount; ++number) {
    Photos.push_back({QString("IMG%1.JPG").arg(number), FileBytes});
    PutIntoSubOrder(SubOrders[0].Identifier, Photos.back().RelativeFilename,
                    QByteArray::fromRawData(reinterpret_cast<const char*>(noise.data()), FileBytes));
  }
}

void DropReceivedFiles() { RemoveFolder((*Shop)->Service<TOrderService>().Orders().back().File({})); }

void Upload(benchmark::State& state) {
  const TTestAbortRequest request;
  const TPeakMemory memory(state);
  for (auto _ : state) {
    TUploadManager upload(TBasketProgram::Basket(), TBasketProgram::Settings(), request, {});
    if (upload.ExecuteTransfer(SubOrders).Code != trSuccess) return state.SkipWithError("the upload failed");
  }
  memory.Count();
  DropReceivedFiles();
}

bool SendBare(CURL* line, const QByteArray& address, const QString& path) {
  QFile file(path);
  QCryptographicHash hash(QCryptographicHash::Md5);
  if (!file.open(QIODevice::ReadOnly) || !hash.addData(&file)) return false;
  const std::unique_ptr<curl_mime, void (*)(curl_mime*)> form(curl_mime_init(line), curl_mime_free);
  curl_mimepart* part = curl_mime_addpart(form.get());
  curl_mime_name(part, "file");
  curl_mime_filedata(part, QFile::encodeName(path).constData());
  curl_easy_setopt(line, CURLOPT_MIMEPOST, form.get());
  curl_easy_setopt(line, CURLOPT_URL, QByteArray(address + hash.result().toHex()).constData());
  return curl_easy_perform(line) == CURLE_OK;
}

void Bare(benchmark::State& state) {
  const TTestAbortRequest request;
  OnlineTransfer::TOrderFiles announced = Photos;
  announced.push_back({"ORDER.INF", FileSize(PathOf("ORDER.INF"))});
  const TKavOrderInfo order = TKavOrder(TBasketProgram::Basket(), TBasketProgram::Settings(), request)
                                  .NewOrder(0, false, announced, {});
  const TShopPortal portal(ResourcesFolder());
  const auto item = [&](const char* key) { return portal.ApiItem("KAVORDER", key).toUtf8(); };
  const QByteArray address = item("url") + "/order/" + order.OrderId.toUtf8() + '/' +
                             order.Transmitted.toUtf8() +
                             "/file?filePath=&apiKey=" + item("apikey").toPercentEncoding() + "&hash=";
  const std::unique_ptr<CURL, void (*)(CURL*)> line(curl_easy_init(), curl_easy_cleanup);
  curl_easy_setopt(line.get(), CURLOPT_USERNAME, item("username").constData());
  curl_easy_setopt(line.get(), CURLOPT_PASSWORD, item("password").constData());
  curl_easy_setopt(line.get(), CURLOPT_PROXY, "");
  curl_easy_setopt(line.get(), CURLOPT_FAILONERROR, 1L);
  curl_easy_setopt(
      line.get(), CURLOPT_WRITEFUNCTION, +[](char*, size_t, size_t count, void*) { return count; });
  for (auto _ : state)
    for (const OnlineTransfer::TOrderFile& file : announced)
      if (!SendBare(line.get(), address, PathOf(file.RelativeFilename)))
        return state.SkipWithError("a file was refused");
  DropReceivedFiles();
}

void ThreeTimes(benchmark::internal::Benchmark* run) {
  run->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3)->UseRealTime();
}
BENCHMARK(Upload)->Apply(ThreeTimes);
BENCHMARK(Bare)->Apply(ThreeTimes);
}  // namespace

int main(int argc, char** argv) {
  const TApplication application(argc, argv);
  TBasketProgram program;
  const TTestShop shop;
  Shop = &shop;
  program.Restart();
  PrepareFiles();
  return RunRounds(argc, argv,
                   {Ratio("Upload of 300 MB / bare MD5 and libcurl", "Upload", "Bare", 1.3),
                    Below("Upload of 300 MB: peak of added memory", "Upload#MiB", 30)});
}
