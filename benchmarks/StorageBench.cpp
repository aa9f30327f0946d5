// A document's container of 1,000 streams and 300 MB: one page replaced in the working file, and the safe
// save beside a flushed copy of the file.
#include "Rounds.h"
#include "document/storage/nqStorage.h"

#include <fcntl.h>
#include <unistd.h>

#include <QTemporaryDir>

#include <fstream>

namespace {
constexpr int StreamCount = 1000, StreamSize = 300'000, PageSize = 100'000;

QString StreamName(int index) { return QString("Page%1.xml").arg(index, 4, 10, QChar('0')); }

/// On the disk that documents lie on, not in a folder that is kept in memory.
const QString& Container() {
  static const QTemporaryDir folder("StorageBenchXXXXXX");
  static const QString file = [] {
    TnqStorage storage;
    for (int i = 0; i < StreamCount; ++i)
      storage.StreamWrite(StreamName(i), QByteArray(StreamSize, static_cast<char>(i)));
    storage.SaveToFile(folder.filePath("book.dat"));
    return folder.filePath("book.dat");
  }();
  return file;
}

void ReplacePage(benchmark::State& state) {
  TnqStorage storage;
  storage.LoadFromFile(Container());
  storage.SetMemoryCache(0);  // into the temporary file
  int page = 0;
  for (auto _ : state) storage.StreamWrite(StreamName(page++ % StreamCount), QByteArray(PageSize, 'p'));
}

void ReplacePageInPlace(benchmark::State& state) {
  const QString copy = Container() + ".copy";
  QFile::copy(Container(), copy);
  {
    TnqStorage storage;
    storage.WorkOnFile(copy);
    int page = 0;
    for (auto _ : state) storage.StreamWrite(StreamName(page++ % StreamCount), QByteArray(PageSize, 'p'));
  }
  QFile::remove(copy);
}

void FlushedCopy(benchmark::State& state) {
  const std::string from = Container().toStdString(), to = from + ".copy";
  std::vector<char> buffer(1 << 20);
  for (auto _ : state) {
    const int source = open(from.c_str(), O_RDONLY),
              target = open(to.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    for (ssize_t count; (count = read(source, buffer.data(), buffer.size())) > 0;)
      if (write(target, buffer.data(), static_cast<size_t>(count)) != count) state.SkipWithError("disk full");
    fsync(target);
    close(source);
    close(target);
    state.PauseTiming();
    unlink(to.c_str());
    state.ResumeTiming();
  }
}

void SaveAfterOneChange(benchmark::State& state) {
  TnqStorage storage;
  storage.LoadFromFile(Container());
  int page = 0;
  for (auto _ : state) {
    storage.StreamWrite(StreamName(page++ % StreamCount), QByteArray(StreamSize, 'p'));
    storage.SaveToFile(Container());
  }
}

BENCHMARK(ReplacePage)->Unit(benchmark::kMillisecond);
BENCHMARK(ReplacePageInPlace)->Unit(benchmark::kMillisecond);
BENCHMARK(FlushedCopy)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(SaveAfterOneChange)->Unit(benchmark::kMillisecond)->UseRealTime();
}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Below("Container: replace a page", "ReplacePage", 5),
      Ratio("Container: safe save / flushed copy", "SaveAfterOneChange", "FlushedCopy", 1.5),
  };
  return RunRounds(argc, argv, figures);
}
