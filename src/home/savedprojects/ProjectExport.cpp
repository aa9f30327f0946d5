#include "home/savedprojects/ProjectExport.h"

#include "foundation/core/DiskFull.h"
#include "foundation/core/UserInterfaceThread.h"
#include "platform/archive/ZipWriter.h"
#include "platform/files/Flush.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/files/UnfinishedFiles.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "platform/xml/Xml.h"

#include <QTemporaryFile>

#include <cmath>

TExportThread::TExportThread(const TProjectExportInfo& exportInfo, std::function<void(int)> onProgress)
    : FExportInfo(exportInfo),
      FProjectsDir(WithTrailingSlash(exportInfo.ProjectsDir)),
      FPrjFilename(FProjectsDir + exportInfo.ProjectName + ".prj"),
      FOnProgress(std::move(onProgress)) {}

void TExportThread::Run() {
  if (!FolderExists(FProjectsDir))
    Raise(EDirectoryException(Format("Projects-directory \"%s\" does not exist", {FProjectsDir}),
                              TSource(FProjectsDir)));
  if (!FileExists(FPrjFilename))
    Raise(
        EFileException(Format("Project-file \"%s\" does not exist", {FPrjFilename}), TSource(FPrjFilename)));
  try {
    ExecuteExport();
  } catch (const std::exception& error) {
    if (IsDiskFull(error))
      Raise(EDiskFullError(ExceptionMessage(error), TSource(FolderOf(FExportInfo.TargetFilename))));
    Raise(EExportError(Format(
        "Unknown error (%s) with message \"%s\" on exporting project \"%s\" to file \"%s\"",
        {ExceptionClassName(error), ExceptionMessage(error), FPrjFilename, FExportInfo.TargetFilename})));
  }
}

void TExportThread::ExecuteExport() const {
  const QString &id = FExportInfo.ProjectName, &target = FExportInfo.TargetFilename;
  const QString unfinished = UnfinishedFileIn(FolderOf(target));
  QTemporaryFile manifestFile(unfinished), archive(unfinished);
  if (!manifestFile.open() || !archive.open()) throw EFileError(target, qt_error_string(errno), errno);
  // Temporary files are their maker's alone; an archive is made to be passed on.
  archive.setPermissions(archive.permissions() | QFile::ReadGroup | QFile::ReadOther);
  const auto manifest = TXmlDocument::Create("project");
  manifest->Root().SetAttribute("path", FProjectsDir);
  manifest->Root().SetAttribute("projectname", id);
  manifest->SaveToFile(manifestFile.fileName());

  const QString manifestName = id + "/project.xml";
  std::vector<TZipInput> files = FilesForArchive(FProjectsDir, FProjectsDir + id + "/*.*");
  std::erase_if(files, [&](const TZipInput& file) { return SameText(file.Name, manifestName); });
  files.push_back({manifestFile.fileName(), manifestName});
  files.push_back({ResolvePath(FPrjFilename), id + ".prj"});
  int told = -1;
  TZipWriter(archive.fileName(), TZipMode::Create).Add(files, TZipLevel::Store, [&](double percent) {
    const int position = static_cast<int>(std::nearbyint(percent));
    if (std::exchange(told, position) != position)
      RunLater([tell = FOnProgress, position] { tell(position); });
    return true;
  });
  if (!MoveFileTo(archive.fileName(), target, true)) throw EFileError(target, qt_error_string(errno), errno);
  // The stick may be pulled out now. On many, a file that was renamed is empty until it is flushed again.
  if (!FlushToDisk(target)) throw EFileError(target, qt_error_string(errno), errno);
  FlushToDisk(FolderOf(target));
}
