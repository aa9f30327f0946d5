#include "platform/archive/ZipReader.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/files/UnfinishedFiles.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <zip.h>

#include <QFileInfo>
#include <QSet>
#include <QTemporaryFile>

#include <cerrno>
#include <numeric>

namespace {
/// libzip tells the system's error number for some of its errors only.
[[noreturn]] void ThrowZipError(const QString& file, zip_error_t& error) {
  const QString reason = QString::fromUtf8(zip_error_strerror(&error));
  const bool isSystemError = zip_error_system_type(&error) == ZIP_ET_SYS;
  const int number = isSystemError ? zip_error_code_system(&error) : 0;
  zip_error_fini(&error);
  throw EFileError(file, reason, number);
}

/// Whether one of the folders between `folder` and the entry is a link; `plain` are those known not to be.
bool LeadsThroughLink(const QString& folder, const QString& entry, QSet<QString>& plain) {
  for (qsizetype end = entry.indexOf(u'/'); end >= 0; end = entry.indexOf(u'/', end + 1)) {
    const QString part = entry.left(end);
    if (plain.contains(part) || part == ".") continue;
    if (QFileInfo(ResolvePath(WithTrailingSlash(folder) + part)).isSymLink()) return true;
    plain.insert(part);
  }
  return false;
}

using TOpenEntry = std::unique_ptr<zip_file_t, int (*)(zip_file_t*)>;
}  // namespace

struct TZipReader::TArchive {
  zip_t* Handle = nullptr;
  ~TArchive() { zip_discard(Handle); }
};

TZipReader::TZipReader(const QString& file) : FFile(file) {
  int code = 0;
  zip_t* const archive = zip_open(QFile::encodeName(ResolvePath(file)), ZIP_RDONLY, &code);
  if (!archive) {
    zip_error_t error;
    zip_error_init_with_code(&error, code);
    ThrowZipError(file, error);
  }
  FArchive.reset(new TArchive{archive});
  const auto count = static_cast<zip_uint64_t>(zip_get_num_entries(archive, 0));
  FEntries.reserve(count);
  for (zip_uint64_t index = 0; index < count; ++index) {
    zip_stat_t entry;
    if (zip_stat_index(archive, index, 0, &entry) != 0) ThrowZipError(file, *zip_get_error(archive));
    // Other packers write the backslashes of their system.
    const QString name = QString::fromUtf8(entry.name).replace(u'\\', u'/');
    FEntries.push_back({name, static_cast<qint64>(entry.size), entry.crc});
  }
}

TZipReader::~TZipReader() = default;

qint64 TZipReader::UnpackedSize() const {
  return std::accumulate(FEntries.begin(), FEntries.end(), qint64{0},
                         [](qint64 sum, const TZipEntry& entry) { return sum + entry.Size; });
}

bool TZipReader::Extract(const QString& folder, const QString& mask, const TArchiveProgress& progress) {
  std::vector<std::pair<size_t, QString>> targets;
  qint64 total = 0, done = 0;
  QSet<QString> plainFolders;
  for (size_t index = 0; index < FEntries.size(); ++index) {
    const TZipEntry& entry = FEntries[index];
    const QString target = PathInside(folder, entry.Name);
    if (target.isEmpty() || LeadsThroughLink(folder, entry.Name, plainFolders))
      throw EFileError(FFile, QString("entry \"%1\" leads out of its folder").arg(entry.Name), 0);
    if (!entry.IsFolder() && !MatchesMask(FileNameOf(entry.Name), mask)) continue;
    targets.emplace_back(index, target);
    total += entry.Size;
  }
  const auto advance = [&](qint64 bytes) {
    done += bytes;
    return !progress ||
           progress(total ? 100.0 * static_cast<double>(done) / static_cast<double>(total) : 100);
  };
  QString lastFolder;
  for (const auto& [index, target] : targets) {
    if (const QString parent = FolderOf(target); parent != lastFolder) {
      CreateFolderFor(target);
      lastFolder = parent;
    }
    if (FEntries[index].IsFolder()) continue;
    bool isStopped = false;
    ExtractEntry(index, target, [&](qint64 bytes) { return !(isStopped = !advance(bytes)); });
    if (isStopped) return false;
  }
  return true;
}

void TZipReader::ExtractEntry(size_t index, const QString& target,
                              const std::function<bool(qint64)>& advance) {
  const TOpenEntry entry(zip_fopen_index(FArchive->Handle, index, 0), zip_fclose);
  if (!entry) ThrowZipError(FFile, *zip_get_error(FArchive->Handle));
  // Whatever ends this early leaves no half a file, and what had that name before.
  QTemporaryFile file(UnfinishedFileIn(ResolvePath(FolderOf(target))));
  errno = 0;
  if (!file.open()) throw EFileError(target, file.errorString(), errno);
  std::vector<char> block(1 << 20);
  zip_int64_t length = 0;
  qint64 left = FEntries[index].Size;
  while ((length = zip_fread(entry.get(), block.data(), block.size())) > 0) {
    if ((left -= length) < 0) break;
    if (!WriteAll(file.handle(), block.data(), length))
      throw EFileError(target, qt_error_string(errno), errno);
    if (!advance(length)) return;
  }
  if (length < 0) ThrowZipError(FFile, *zip_file_get_error(entry.get()));
  if (left != 0)
    throw EFileError(FFile, QString("entry \"%1\" is not as long as it states").arg(FEntries[index].Name), 0);
  zip_stat_t properties;
  if (zip_stat_index(FArchive->Handle, index, 0, &properties) == 0 && (properties.valid & ZIP_STAT_MTIME)) {
    const timespec times[] = {{properties.mtime, 0}, {properties.mtime, 0}};
    static_cast<void>(futimens(file.handle(), times));  // some volumes keep no times
  }
  file.setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ReadGroup | QFile::ReadOther);
  if (!MoveFileTo(file.fileName(), target, true)) throw EFileError(target, qt_error_string(errno), errno);
  file.setAutoRemove(false);
}
