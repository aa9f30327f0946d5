#include "platform/archive/ZipWriter.h"

#include "platform/archive/ArchiveInput.h"
#include "platform/archive/ArchiveTarget.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <QFileInfo>

#include <cerrno>
#include <deque>

namespace {
bool IsCompressedAlready(const QString& file) {
  return MatchesMask(FileNameOf(file), u"*.jpg;*.jpeg;*.png;*.zip;*.exp;*.fbk");
}

void SetLevel(zip_t* archive, zip_uint64_t index, const QString& file, TZipLevel level) {
  static constexpr zip_uint32_t DeflateLevels[] = {0, 1, 6, 9};
  const bool isStored = level == TZipLevel::Store || IsCompressedAlready(file);
  zip_set_file_compression(archive, index, isStored ? ZIP_CM_STORE : ZIP_CM_DEFLATE,
                           DeflateLevels[static_cast<size_t>(level)]);
}

/// Works on the file in place; what fails is undone by the target.
bool AddTo(const QString& file, const std::vector<TZipInput>& files, TZipLevel level,
           const TArchiveProgress& progress) {
  TArchiveTarget target(file);
  TArchiveWork work{progress};
  std::deque<TArchiveInput> inputs;
  const auto fail = [&](zip_error_t& error) {
    const int reason = target.SystemError() ? target.SystemError() : zip_error_code_system(&error);
    throw EFileError(file, QString::fromUtf8(zip_error_strerror(&error)), reason);
  };

  zip_error_t openError;
  zip_error_init(&openError);
  zip_source_t* const source = target.CreateSource();
  std::unique_ptr<zip_t, void (*)(zip_t*)> archive(zip_open_from_source(source, 0, &openError), zip_discard);
  if (!archive) {
    zip_source_free(source);
    fail(openError);
  }
  for (const TZipInput& one : files) {
    inputs.emplace_back(ResolvePath(one.File), work);
    work.Total += inputs.back().Size();
    zip_source_t* const content = inputs.back().CreateSource();
    const zip_int64_t index = zip_file_add(archive.get(), one.Name.toUtf8(), content, ZIP_FL_ENC_UTF_8);
    if (index < 0) {
      zip_source_free(content);
      fail(*zip_get_error(archive.get()));
    }
    SetLevel(archive.get(), static_cast<zip_uint64_t>(index), one.File, level);
  }
  if (zip_close(archive.get()) == 0) {
    archive.release();  // freed by zip_close
    return true;
  }
  if (work.Failure) std::rethrow_exception(work.Failure);
  if (!work.IsStopped) fail(*zip_get_error(archive.get()));
  return false;
}

/// The name below the base folder; of a file that lies elsewhere its name alone.
QString NameInArchive(const QString& file, const QString& baseFolder) {
  return file.startsWith(baseFolder) ? file.mid(baseFolder.size()) : FileNameOf(file);
}
}  // namespace

std::vector<TZipInput> FilesForArchive(const QString& baseFolder, const QString& mask, bool withSubfolders,
                                       const QString& excludedMask) {
  const QString base = WithTrailingSlash(ResolvePath(baseFolder)), native = NativePath(mask);
  const QString folder =
      native.startsWith(u'/') ? ResolvePath(FolderOf(native)) : ResolvePath(base + FolderOf(native));
  const QString names = FileNameOf(native);
  QStringList files;
  if (!names.contains(u'*') && !names.contains(u'?'))
    files += ResolvePath(folder + names);  // packing tells when it is missing
  else if (withSubfolders)
    files = ListFilesDeep(folder, names);
  else
    for (const QString& name : ListFiles(folder, names)) files += folder + name;
  std::vector<TZipInput> inputs;
  for (const QString& file : files)
    if (excludedMask.isEmpty() || !MatchesMask(FileNameOf(file), excludedMask))
      inputs.push_back({file, NameInArchive(file, base)});
  return inputs;
}

TZipWriter::TZipWriter(const QString& file, TZipMode mode)
    : FFile(file), FHadContent(mode == TZipMode::Append) {
  // An archive without entries is its closing record alone.
  if (mode == TZipMode::Create)
    WriteFileSafely(file, "PK\5\6" + QByteArray(18, '\0'));
  else
    TZipReader check(file);
}

bool TZipWriter::Add(const std::vector<TZipInput>& files, TZipLevel level, const TArchiveProgress& progress) {
  std::vector<TZipInput> others;  // the archive may lie in the folder that it takes in
  std::copy_if(files.begin(), files.end(), std::back_inserter(others),
               [this](const TZipInput& one) { return QFileInfo(one.File) != QFileInfo(ResolvePath(FFile)); });
  if (others.empty()) return true;
  if (!FHadContent) return AddTo(FFile, others, level, progress);

  // What was there before this object must survive a kill, too: it works on a copy.
  const QString copy = FFile + ".new";
  const auto check = [this](bool isDone) {
    if (!isDone) throw EFileError(FFile, qt_error_string(errno), errno);
  };
  check(CopyFileTo(FFile, copy));
  const auto removeCopy = qScopeGuard([&copy] { RemoveFile(copy); });
  if (!AddTo(copy, others, level, progress)) return false;
  check(MoveFileTo(copy, FFile, true));
  return true;
}
