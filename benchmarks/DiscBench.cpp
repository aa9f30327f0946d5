// An order of 600 MB in 300 files on its way to a disc: its archive beside bare libzip and a bare CRC-32
// pass, and the disc, which is a file here, beside the two programs run bare.
#include "PeakMemory.h"
#include "Rounds.h"
#include "ordering/disc/CDBurningHelper.h"
#include "ordering/disc/OrderArchives.h"
#include "ordering/transfer/AbortRequest.h"
#include "platform/application/Application.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"

#include <unistd.h>
#include <zip.h>
#include <zlib.h>

#include <QElapsedTimer>
#include <QFile>
#include <QProcess>
#include <QRandomGenerator>
#include <QTemporaryDir>

namespace {
constexpr int FileCount = 300, FileBytes = 2'000'000;
QString Root;

/// Keeps the longest time for which the window would not have answered.
struct TWatch : ITransferView, IUIProgress {
  TWatch() { Clock.start(); }
  void Breathe() { LongestGap = std::max(LongestGap, Clock.restart()); }
  void SetActionText(const QString&) override {}
  void SetSubActionText(const QString&) override {}
  void SetRemainingTimeText(const QString&) override {}
  IUIProgress& GetCurrentProgress() override { return *this; }
  int GetMax() const override { return 0; }
  int GetPosition() const override { return 0; }
  void SetMax(int) override {}
  void SetPosition(int) override { Breathe(); }

  QElapsedTimer Clock;
  qint64 LongestGap = 0;
};

void PreparePhotos() {
  QList<quint32> noise(FileBytes / 4);
  QRandomGenerator(1).fillRange(noise.data(), noise.size());
  CreateFolder(Root + "photos");
  for (int number = 0; number < FileCount; ++number)
    WriteFileSafely(Root + QString("photos/IMG%1.JPG").arg(number),
                    QByteArray::fromRawData(reinterpret_cast<const char*>(noise.data()), FileBytes));
}

void PrepareOrder() {
  RemoveFolder(Root + "Order");
  CreateFolder(Root + "Order/A");
  for (const QString& name : ListFiles(Root + "photos"))
    LinkFileTo(Root + "photos/" + name, Root + "Order/A/" + name);
  sync();
}

void Archive(benchmark::State& state) {
  PrepareOrder();
  const TPeakMemory memory(state);
  TWatch watch;
  for (auto _ : state) GenerateArchives(Root + "Order/", {"A"}, watch, TAbortRequest());
  memory.Count();
  state.counters["ms"] = static_cast<double>(watch.LongestGap);
}

void ArchiveBare(benchmark::State& state) {
  PrepareOrder();
  const QStringList names = ListFiles(Root + "Order/A");
  for (auto _ : state) {
    zip_t* archive = zip_open(QFile::encodeName(Root + "Order/A.ZIP"), ZIP_CREATE, nullptr);
    for (const QString& name : names) {
      zip_source_t* file = zip_source_file(archive, QFile::encodeName(Root + "Order/A/" + name), 0, 0);
      const auto index = static_cast<zip_uint64_t>(zip_file_add(archive, name.toUtf8(), file, 0));
      zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
    }
    if (zip_close(archive) != 0) return state.SkipWithError("the archive failed");
    for (const QString& name : names) {
      const QByteArray content = ReadFile(Root + "Order/A/" + name);
      benchmark::DoNotOptimize(
          crc32(0, reinterpret_cast<const Bytef*>(content.constData()), static_cast<uInt>(content.size())));
    }
  }
}

void PrepareDisc() {
  RemoveFile(Root + "disc");
  sync();
}

void Disc(benchmark::State& state) {
  PrepareDisc();
  TCDBurningHelper burner(Root + "image", {.Drives = {{{"stdio:" + Root + "disc"}}}});
  burner.GetBurningDevices();
  TWatch watch;
  burner.OnDiscImageAbort = [&](bool&) { watch.Breathe(); };
  burner.OnDiscBurn = [&](bool&, const QString&, int, int, int) { watch.Breathe(); };
  for (auto _ : state)
    if (burner.BurnMedia(1, "Velmora", Root + "photos/") != brSuccess)
      return state.SkipWithError("the disc failed");
  state.counters["ms"] = static_cast<double>(watch.LongestGap);
}

void DiscBare(benchmark::State& state) {
  PrepareDisc();
  const auto run = [](const QString& program, const QStringList& arguments) {
    QProcess process;
    process.start(program, arguments);
    return process.waitForFinished(-1) && process.exitCode() == 0;
  };
  for (auto _ : state)
    if (!run("genisoimage", {"-quiet", "-J", "-udf", "-o", Root + "image", Root + "photos"}) ||
        !run("xorriso", {"-no_rc", "-as", "cdrecord", "-v", "dev=stdio:" + Root + "disc", Root + "image"}))
      return state.SkipWithError("a program failed");
  RemoveFile(Root + "image");
}

void ThreeTimes(benchmark::internal::Benchmark* run) {
  run->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3)->UseRealTime();
}
BENCHMARK(Archive)->Apply(ThreeTimes);
BENCHMARK(ArchiveBare)->Apply(ThreeTimes);
BENCHMARK(Disc)->Apply(ThreeTimes);
BENCHMARK(DiscBare)->Apply(ThreeTimes);
}  // namespace

int main(int argc, char** argv) {
  const TApplication application(argc, argv);
  const QTemporaryDir folder;
  Root = folder.path() + '/';
  PreparePhotos();
  return RunRounds(argc, argv,
                   {Ratio("Disc: archive of 600 MB / bare libzip and CRC-32", "Archive", "ArchiveBare", 1.2),
                    Below("Disc: peak of added memory", "Archive#MiB", 50),
                    Below("Disc: longest silence while archiving", "Archive#ms", 200),
                    Ratio("Disc: image and write / bare programs (1.1 and 0.5 s)", "Disc", "DiscBare"),
                    Below("Disc: longest silence while writing", "Disc#ms", 200)});
}
