#include "foundation/archives/ArchiveValidator.h"

#include "foundation/core/Exceptions.h"
#include "foundation/tools/Checksums.h"
#include "foundation/tools/FolderServices.h"
#include "platform/archive/ZipReader.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <map>

std::vector<TArchiveFileInfo> TArchiveFileInfoExtractor::GetFileInfos(const QString& ArchiveFilename) {
  if (!FileExists(ArchiveFilename))
    Raise(
        EFileNotExists(Format("Archive \"%s\" does not exist", {ArchiveFilename}), TSource(ArchiveFilename)));
  std::vector<TArchiveFileInfo> files;
  const TZipReader archive(ArchiveFilename);
  for (const TZipEntry& entry : archive.Entries())
    if (!entry.IsFolder()) files.push_back({QString(entry.Name).replace(u'/', u'\\'), entry.Crc32});
  return files;
}

bool TArchiveValidator::Validate(const QString& ArchiveFilename, const QString& DirectoryToBeArchived) {
  const auto refuse = [this](const QString& reason) {
    GetLogger()->Warn(QualifiedName("Validate", this), reason);
    return false;
  };
  const QString folder = WithTrailingSlash(ResolvePath(DirectoryToBeArchived));
  std::map<QString, quint32> expected;
  for (const QString& file : TFolderOperation().GetFilesFromDirectory(folder, true))
    expected[file.mid(folder.size()).replace(u'/', u'\\')] =
        TCRC32ChecksumCalculator().CalculateFromFile(file);

  const std::vector<TArchiveFileInfo> found = TArchiveFileInfoExtractor().GetFileInfos(ArchiveFilename);
  if (found.size() != expected.size())
    return refuse(
        Format("Archive \"%s\" has invalid file-count. Expected %d but was %d",
               {ArchiveFilename, static_cast<qint64>(expected.size()), static_cast<qint64>(found.size())}));
  if (found.empty()) return refuse(Format("Archive \"%s\" does not contain any files", {ArchiveFilename}));
  for (const TArchiveFileInfo& file : found) {
    const auto original = expected.find(file.RelativeFilename);
    if (original == expected.end())
      return refuse(
          Format("Archive \"%s\" contains unexpected file \"%s\"", {ArchiveFilename, file.RelativeFilename}));
    if (original->second != file.CRC32)
      return refuse(Format("Archive \"%s\" contains file \"%s\" with invalid CRC32. Expected %d but was %d",
                           {ArchiveFilename, file.RelativeFilename, static_cast<qint32>(original->second),
                            static_cast<qint32>(file.CRC32)}));
  }
  return true;
}
