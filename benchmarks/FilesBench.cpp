// Folders of 50,000 photos and files of 2 GB, against the bare system calls and libraries.
#include "Rounds.h"
#include "foundation/tools/Checksums.h"
#include "platform/archive/ZipWriter.h"
#include "platform/files/Folders.h"
#include "platform/text/Text.h"

#include <dirent.h>
#include <fcntl.h>
#include <unistd.h>
#include <zip.h>
#include <zlib.h>

#include <QCryptographicHash>
#include <QDir>
#include <QFile>
#include <QRandomGenerator>
#include <QTemporaryDir>

#include <algorithm>
#include <string>

namespace {
constexpr qint64 LargeSize = Q_INT64_C(2) << 30;

/// Lies beside the program, because temporary folders may be kept in memory.
const QTemporaryDir& Folder() {
  static const QTemporaryDir folder("FilesBenchXXXXXX");
  return folder;
}

const QString& Photos() {
  static const QString photos = [] {
    const QString folder = Folder().filePath("Photos");
    QDir().mkpath(folder);
    for (int index = 0; index < 50'000; ++index)
      QFile(folder + QString("/%1_%2.jpg").arg(index % 2 ? "IMG" : "Urlaub").arg(index))
          .open(QIODevice::WriteOnly);
    return folder;
  }();
  return photos;
}

/// Takes no room on the disk, but every byte of it is read.
const QString& LargeFile() {
  static const QString name = [] {
    QFile file(Folder().filePath("Film.dat"));
    if (!file.open(QIODevice::WriteOnly) || !file.resize(LargeSize)) throw std::runtime_error("no room");
    return file.fileName();
  }();
  return name;
}

void ListAndSortBare(benchmark::State& state) {
  const QByteArray folder = QFile::encodeName(Photos());
  for (auto _ : state) {
    std::vector<std::string> names;
    DIR* const entries = opendir(folder);
    while (const dirent* entry = readdir(entries)) names.emplace_back(entry->d_name);
    closedir(entries);
    std::sort(names.begin(), names.end());
    benchmark::DoNotOptimize(names.data());
  }
}

void ListWithQt(benchmark::State& state) {
  for (auto _ : state) {
    const QStringList names =
        QDir(Photos()).entryList(QDir::Files | QDir::Hidden, QDir::Name | QDir::IgnoreCase);
    benchmark::DoNotOptimize(names.constData());
  }
}

void List(benchmark::State& state) {
  for (auto _ : state) {
    const QStringList names = ListFiles(Photos(), "*.jpg");
    benchmark::DoNotOptimize(names.constData());
  }
}

void ListAndSortNaturally(benchmark::State& state) {
  for (auto _ : state) {
    QStringList names = ListFiles(Photos(), "*.jpg");
    std::sort(names.begin(), names.end(),
              [](const QString& left, const QString& right) { return CompareNatural(left, right) < 0; });
    benchmark::DoNotOptimize(names.constData());
  }
}

/// Reads the large file in blocks and nothing else.
template <class TTake>
void ReadBare(TTake take) {
  std::vector<char> block(1 << 20);
  const int file = open(QFile::encodeName(LargeFile()), O_RDONLY);
  for (ssize_t length; (length = read(file, block.data(), block.size())) > 0;) take(block.data(), length);
  close(file);
}

void Crc32Bare(benchmark::State& state) {
  for (auto _ : state) {
    uLong sum = 0;
    ReadBare([&sum](const char* data, ssize_t length) {
      sum = crc32_z(sum, reinterpret_cast<const Bytef*>(data), static_cast<size_t>(length));
    });
    benchmark::DoNotOptimize(sum);
  }
}

void Crc32(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(TCRC32ChecksumCalculator().CalculateFromFile(LargeFile()));
}

void Md5Bare(benchmark::State& state) {
  for (auto _ : state) {
    QCryptographicHash hash(QCryptographicHash::Md5);
    ReadBare([&hash](const char* data, ssize_t length) { hash.addData({data, length}); });
    benchmark::DoNotOptimize(hash.result());
  }
}

void Md5(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(TMD5Calculator().CalculateFromFile(LargeFile()));
}

void StoreZipBare(benchmark::State& state) {
  const QByteArray target = QFile::encodeName(Folder().filePath("bare.zip"));
  for (auto _ : state) {
    zip_t* const archive = zip_open(target, ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    zip_source_t* const source = zip_source_file(archive, QFile::encodeName(LargeFile()), 0, 0);
    zip_set_file_compression(archive, static_cast<zip_uint64_t>(zip_file_add(archive, "Film.dat", source, 0)),
                             ZIP_CM_STORE, 0);
    if (zip_close(archive) != 0) state.SkipWithError("not packed");
    const int file = open(target, O_RDONLY);
    fsync(file);  // ours is on the disk, too, when it returns
    close(file);
    unlink(target);
  }
}

void StoreZip(benchmark::State& state) {
  const QString target = Folder().filePath("ours.zip");
  for (auto _ : state) {
    TZipWriter(target, TZipMode::Create).Add({{LargeFile(), "Film.dat"}}, TZipLevel::Store);
    QFile::remove(target);
  }
}

BENCHMARK(ListAndSortBare)->Unit(benchmark::kMillisecond);
BENCHMARK(ListWithQt)->Unit(benchmark::kMillisecond);
BENCHMARK(List)->Unit(benchmark::kMillisecond);
BENCHMARK(ListAndSortNaturally)->Unit(benchmark::kMillisecond);
BENCHMARK(Crc32Bare)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3)->UseRealTime();
BENCHMARK(Crc32)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3)->UseRealTime();
BENCHMARK(Md5Bare)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3)->UseRealTime();
BENCHMARK(Md5)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(3)->UseRealTime();
BENCHMARK(StoreZipBare)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(5)->UseRealTime();
BENCHMARK(StoreZip)->Unit(benchmark::kMillisecond)->Iterations(1)->Repetitions(5)->UseRealTime();
}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Ratio("50,000 names, naturally sorted / bare", "ListAndSortNaturally", "ListAndSortBare"),
      Ratio("CRC-32 of 2 GB / zlib", "Crc32", "Crc32Bare"),
      Ratio("MD5 of 2 GB / bare", "Md5", "Md5Bare"),
      Ratio("Store-only ZIP / libzip", "StoreZip", "StoreZipBare"),
  };
  return RunRounds(argc, argv, figures);
}
