/*
 * Collects files for an error report by running four steps in turn, which yield a listing of the
 * program folder, zipped logs, resource files and an archive of projects. An error in one step is
 * logged and the others still run, so the caller gets what there is. Collecting and clearing both
 * derive the names of the log archives from Logger.xml through ReadLoggings, and agree as long as
 * that file is unchanged.
 */
#include "shell/reports/BugReportAttachments.h"

#include "foundation/archives/ZipForgeCompression.h"
#include "foundation/tools/FolderTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/xml/Xml.h"

// prgDir has to end with a separator, since names are appended directly: "C:/Shop/" gives
// "C:/Shop/Log/Tmp/".
TEurekaLogBugReportAttachments::TEurekaLogBugReportAttachments(const QString& prgDir,
                                                               TProjectsPacker packProjects)
    : FPrgDir(prgDir), FTempDir(prgDir + "Log/Tmp/"), FPackProjects(std::move(packProjects)) {}

QStringList TEurekaLogBugReportAttachments::Collect() const {
  using TStep = QStringList (TEurekaLogBugReportAttachments::*)() const;
  const std::pair<const char*, TStep> steps[] = {
      {"dir.txt", &TEurekaLogBugReportAttachments::CreateDirListFile},
      {"Logs", &TEurekaLogBugReportAttachments::CreateLogfilesArchive},
      {"Resources", &TEurekaLogBugReportAttachments::GetResourcesFilenames},
      {"Projects.zip", &TEurekaLogBugReportAttachments::CreateProjectFilesArchive}};
  const QString place = QualifiedName("Collect", this);
  QStringList files;
  // A failure does not end the collecting, because the resource files are taken from where they
  // lie and need no temporary folder.
  if (!CreateFolder(FTempDir))
    GetLogger()->Warn(place, Format("Directory \"%s\" could not be created", {FTempDir}));
  for (const auto& [name, step] : steps) {
    try {
      // A step that throws adds none of its files: if the second log archive fails, the first is
      // left out as well, while a dir.txt added before stays in the list.
      for (const QString& file : (this->*step)())
        if (FileExists(file)) files += ResolvePath(file);
    } catch (const std::exception& error) {
      GetLogger()->Warn(
          place, Format("Error %s with message \"%s\" while adding file \"%s\" to bugreport is ignored",
                        {ExceptionClassName(error), ExceptionMessage(error), QString(name)}));
    }
  }
  return files;
}

QStringList TEurekaLogBugReportAttachments::CreateDirListFile() const {
  QStringList list;
  FolderTools::GetDirectoryList(FPrgDir, list);
  WriteFileSafely(FTempDir + "dir.txt", list.join("\r\n").toUtf8());
  return {FTempDir + "dir.txt"};
}

std::vector<TEurekaLogBugReportAttachments::TLogging> TEurekaLogBugReportAttachments::ReadLoggings() const {
  std::vector<TLogging> loggings;
  const auto document = TXmlDocument::FromFile(FPrgDir + "Resources/Logger.xml");
  // A node with dir "Log/" and id "Main" gives the folder "Log/" below the program folder and the
  // archive "LogsMain.zip" in the temporary one.
  for (const TXmlNode node : document->Root())
    loggings.push_back({NativePath(FPrgDir + node.AttributeOr("dir")),
                        FTempDir + "Logs" + FileNameOf(node.AttributeOr("id")) + ".zip"});
  return loggings;
}

QStringList TEurekaLogBugReportAttachments::CreateLogfilesArchive() const {
  QStringList archives;
  for (const TLogging& logging : ReadLoggings()) {
    // Skipped, so that no empty archive is made.
    if (ListFiles(logging.Folder, "*.log").isEmpty()) {
      GetLogger()->Info(QualifiedName("CreateLogfilesArchive", this),
                        Format("In dir \"%s\" were no files found", {logging.Folder}));
      continue;
    }
    TZipForgeCompression archiver;
    archiver.SetFileName(logging.Archive);
    archiver.OpenArchive(fmCreate);
    archiver.SetBaseDir(logging.Folder);
    archiver.AddFiles("*.log", 0, "");
    // Closed before its name is handed out, as the file has to be complete when it is attached.
    archiver.CloseArchive();
    archives += logging.Archive;
  }
  return archives;
}

QStringList TEurekaLogBugReportAttachments::GetResourcesFilenames() const {
  QStringList files;
  const auto document = TXmlDocument::FromFile(FPrgDir + "Resources/Predefined.xml");
  for (const TXmlNode node : document->Root().Child("logresources")) {
    const QString file = PathInside(FPrgDir + "Resources/", node.AttributeOr("id"));
    if (FileExists(file))
      files += file;
    else
      GetLogger()->Warn(QualifiedName("GetResourcesFilenames", this),
                        Format("File \"%s\" which shall be added to bug-report does not exist", {file}));
  }
  return files;
}

QStringList TEurekaLogBugReportAttachments::CreateProjectFilesArchive() const {
  // Calling an empty std::function would throw, so without a packer the step yields nothing.
  if (!FPackProjects) return {};
  FPackProjects(FTempDir + "Projects.zip");
  return {FTempDir + "Projects.zip"};
}

void TEurekaLogBugReportAttachments::ClearTempDir() const {
  const QString place = QualifiedName("ClearTempDir", this);
  const auto remove = [&](const QString& file) {
    // This is normal for a logger that had no log files, as no archive was made for it; hence the
    // mere info.
    if (!FileExists(file))
      GetLogger()->Info(place,
                        Format("File \"%s\" could not be deleted because file does not exist", {file}));
    else if (!RemoveFile(file))
      GetLogger()->Warn(place, Format("File \"%s\" could not be deleted", {file}));
  };
  try {
    // dir.txt goes first, so its removal does not depend on reading Logger.xml; if that fails, the
    // log archives stay.
    remove(FTempDir + "dir.txt");
    for (const TLogging& logging : ReadLoggings()) remove(logging.Archive);
  } catch (const std::exception& error) {
    GetLogger()->Warn(place, Format("Error %s with message \"%s\" is ignored. Temp-dir might not be cleared",
                                    {ExceptionClassName(error), ExceptionMessage(error)}));
  }
}
