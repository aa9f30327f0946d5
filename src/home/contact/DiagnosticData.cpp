#include "home/contact/DiagnosticData.h"

#include "foundation/archives/ArchiveKinds.h"
#include "foundation/archives/IFileCompression.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "foundation/core/Exceptions.h"
#include "foundation/core/ILogger.h"
#include "foundation/net/DiagnosticMail.h"
#include "foundation/tools/FolderTools.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/xml/Xml.h"
#include "shell/reports/ProjectsDiagnosticData.h"
#include "shell/state/MainApp.h"

#include <QScopeGuard>

namespace DiagnosticData {
namespace {
constexpr int AnyFile = 0x3F;

QString ArchiveFile() { return ProgramFolder() + "Temp/DiagnosticData.zip"; }

void Warn(const QString& message) { TDefaultLogger::GetInstance()->Warn("frmInfo.GetDataArchive", message); }

void GatherProjects(const QString& folder) {
  if (!CreateFolder(folder))
    return Warn(Format(
        "Directory \"%s\" for attaching project-files could not be created. Project-files are not attached",
        {folder}));
  TProjectsDiagnosticData(TContext<IFileCompressionFactory>::GetInstance(), ProgramFolder(),
                          MainApp.GetContainer()->GetSettings().GetProjectsPath())
      .CopyFilesToTempDir(folder);
}

void GatherLogs(const QString& folder) {
  const QString file = ResourcesFolder() + "Logger.xml";
  if (!FileExists(file)) return Warn("Node <loggings> does not exist in Logger.xml");
  const auto configuration = TXmlDocument::FromFile(file);
  for (const TXmlNode logging : configuration->Root()) {
    const QString logs = PathInside(ProgramFolder(), logging.AttributeOr("dir")),
                  id = logging.AttributeOr("id");
    if (IsPlainName(id) && !ListFiles(logs, "*.log").isEmpty())
      CopyFolder(logs, folder + id, TExisting::Replace);
  }
}

void GatherResources(const QString& folder) {
  const auto predefined = TXmlDocument::FromFile(ResourcesFolder() + "Predefined.xml");
  const TXmlNode resources = predefined->Root().Child("logresources");
  if (!resources) Warn("Node <logresources> does not exist in Predefined.xml");
  for (const TXmlNode resource : resources)
    if (const QString file = PathInside(ResourcesFolder(), resource.AttributeOr("id")); FileExists(file))
      CopyFileTo(file, folder + FileNameOf(file));
}
}  // namespace

QString GetDataArchive() {
  const QString folder = ProgramFolder() + "Temp/DiagnosticData/";
  RemoveFolder(folder);  // what a crash has left there is not sent
  const auto cleanUp = qScopeGuard([&] { RemoveFolder(folder); });
  GatherProjects(folder + "Projects/");
  GatherLogs(folder + "Logs/");
  GatherResources(folder);
  QStringList listing;
  FolderTools::GetDirectoryList(ProgramFolder(), listing);
  WriteFileSafely(folder + "dir.txt", listing.join("\r\n").toUtf8());

  const auto archive = TContext<IFileCompressionFactory>::GetInstance()->CreateArchiver();
  archive->SetFileName(ArchiveFile());
  archive->OpenArchive(fmCreate);
  archive->SetBaseDir(folder);
  archive->SetOnProgress([](bool&, const QString&, double) { ProcessMessagesWithoutInput(); });
  archive->AddFiles("*.*", AnyFile, {});
  archive->CloseArchive();
  return ArchiveFile();
}

void Send() {
  const std::optional<TDiagnosticMail> mail = TDiagnosticMail::Read(ResourcesFolder() + "Connections.xml");
  if (!mail)
    Raise(EInvalidConfiguration("Node <diagnosticdata> does not exist in Connections.xml",
                                TSource("diagnosticdata")));
  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  const auto cleanUp = qScopeGuard([] { RemoveFile(ArchiveFile()); });
  mail->Send(Format("Diagnose-Daten %s Version %s (%s)",
                    {settings.GetTitle(), settings.GetRelease(), settings.GetReleaseDate()}),
             {}, {GetDataArchive()}, [](auto&&...) {
               ProcessMessagesWithoutInput();
               return true;
             });
}

}  // namespace DiagnosticData
