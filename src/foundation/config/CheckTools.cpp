#include "foundation/config/CheckTools.h"

#include "foundation/config/XmlFileChecks.h"
#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"

#include <QFileInfo>

namespace {

/// What it means for the program when a file stays unusable.
enum TNeed { Needed, NeededByShops, Optional };

using TDocuments = TCheckTools::TDocuments;

QStringList CheckPlainFile(const TDocuments&, const QString& name) {
  return XmlFileChecks::CheckXmlFile(name);
}

struct TDataFile {
  const char* Name;
  TNeed Need;
  const char* CheckName = "CheckXmlDefaults";
  QStringList (*Check)(const TDocuments&, const QString&) = CheckPlainFile;
};

using namespace XmlFileChecks;

const TDataFile DataFiles[] = {
    {"Portal.xml", Needed, "CheckXmlPortal",
     [](const TDocuments& documents, const QString&) { return CheckXmlPortal(*documents.Portal); }},
    {"Specifications.xml", Needed, "CheckXmlSpecifications",
     [](const TDocuments& documents, const QString&) {
       return CheckXmlSpecifications(*documents.Specifications);
     }},
    {"Masterdata.xml", Needed, "CheckXmlMasterdata",
     [](const TDocuments& documents, const QString&) { return CheckXmlMasterdata(*documents.Masterdata); }},
    {"Basket.xml", Needed, "CheckXmlBasket",
     [](const TDocuments&, const QString&) { return CheckXmlBasket(); }},
    {"Pickpoints.xml", NeededByShops, "CheckXmlPickpoints",
     [](const TDocuments& documents, const QString&) { return CheckXmlPickpoints(*documents.Portal); }},
    {"Defaults.xml", Optional},
    {"Resources.xml", Needed},
    {"Versions.xml", Needed},
    {"Calender.xml", Needed},
    {"Connections.xml", Needed},
    {"Countries.xml", Needed},
    {"Feedback.xml", Optional},
    {"Predefined.xml", Needed},
    {"Decorposter.xml", Needed},
    {"Messages.xml", Needed},
    {"Photowall.xml", Needed},
    {"Screenshots.xml", Optional},
    {"Settings.xml", Needed},
    {"Tooltips.xml", Needed},
    {"Translation.xml", Needed}};

QString FileOf(const QString& name) { return ResourcesFolder() + name; }
QString CopyOf(const QString& name) { return ResourcesFolder() + "Backup/" + name; }

QString Sizes(const QString& name) {
  const auto size = [](const QString& file) { return static_cast<double>(FileSize(file)) / 1024; };
  return Format("Original-Size:%.2f KB Backup-Size:%.2f KB", {size(FileOf(name)), size(CopyOf(name))});
}

/// Why a file cannot be read as data; "" when it can.
QString FaultOf(const QString& file) {
  try {
    ReadDataFile(file);
    return {};
  } catch (const std::exception& error) {
    return ExceptionMessage(error);
  }
}
bool IsXml(const QString& file) { return FaultOf(file).isEmpty(); }

/// A name beside the file that holds the same content already, or nothing yet: what was set aside before may
/// still be needed.
QString NameAside(const QString& file) {
  QString name = file + ".damaged";
  for (int number = 2; FileExists(name) && !HaveSameContent(name, file); ++number)
    name = file + ".damaged" + QString::number(number);
  return name;
}

/// Clears the place of a file. It is renamed, for that works also with one that cannot be read.
bool SetAside(const QString& name) {
  const QString method = "CheckTools.SetAside", file = FileOf(name), aside = NameAside(file);
  const bool isDone = FileExists(aside) ? RemoveFile(file) : MoveFileTo(file, aside);
  TDefaultLogger::GetInstance()->Warn(method,
                                      isDone ? name + " was refused. It is kept as " + FileNameOf(aside)
                                             : name + " could not be set aside: " + qt_error_string(errno));
  return isDone;
}

/// False when there is no copy that could help.
bool RestoreFile(const QString& name) {
  const QString method = "CheckTools.UpdateXmlFile";
  const auto logger = TDefaultLogger::GetInstance();
  if (!FileExists(CopyOf(name))) {
    logger->Warn(method, "..\\Backup\\" + name + " does not exist.");
    return false;
  }
  if (!IsXml(CopyOf(name))) {
    logger->Warn(method, "..\\Backup\\" + name + " is not valid.");
    return false;
  }
  const QString sizes = Sizes(name);
  if (FileExists(FileOf(name)) && !SetAside(name)) return false;
  logger->Info(method, name + " replaced by Backup-File. " + sizes);
  if (CopyFileTo(CopyOf(name), FileOf(name))) return true;
  logger->Warn(method, name + " could not be written.");
  return false;
}

void BackupXmlFile(const QString& name) {
  const QString method = "CheckTools.BackupXmlFile";
  const auto logger = TDefaultLogger::GetInstance();
  if (!FileExists(FileOf(name))) return;
  const bool isNew = !FileExists(CopyOf(name));
  const auto time = [](const QString& file) { return QFileInfo(ResolvePath(file)).lastModified(); };
  if (!isNew && time(CopyOf(name)) >= time(FileOf(name))) return;
  // A file that the program can do without passes its check in whatever state it is.
  if (!IsXml(FileOf(name))) return;

  logger->Info(method, name +
                           (isNew ? " Backup-File not existed. Now copied from Original. "
                                  : " Backup-File replaced by Original. ") +
                           Sizes(name));
  if (!CopyFileTo(FileOf(name), CopyOf(name)))
    logger->Warn(method, "The copy of " + name + " could not be written.");
}

}  // namespace

void RestoreDamagedXmlFiles() {
  const auto isDamaged = [](const QString& name) {
    const QString fault = FaultOf(FileOf(name));
    if (!fault.isEmpty() && FileExists(FileOf(name)))
      TDefaultLogger::GetInstance()->Warn("CheckTools.RestoreDamagedXmlFiles",
                                          name + " cannot be used: " + fault);
    return !fault.isEmpty();
  };
  for (const TDataFile& file : DataFiles)
    if (isDamaged(file.Name)) RestoreFile(file.Name);
  // The program can do without the user's settings, but not with a part of them.
  const QString user = "UserSettings.xml";
  if (isDamaged(user) && !RestoreFile(user) && FileExists(FileOf(user))) SetAside(user);
}

bool TCheckTools::CheckXmlFiles() {
  const auto passes = [this](const TDataFile& file) {
    const QStringList problems = file.Check(FDocuments, file.Name);
    for (const QString& problem : problems)
      TDefaultLogger::GetInstance()->Warn(QString("CheckTools.") + file.CheckName, problem);
    return problems.isEmpty();
  };
  bool canRun = true;
  for (const TDataFile& file : DataFiles) {
    bool isGood = passes(file);
    if (!isGood) {
      UpdateXmlFile(file.Name);
      isGood = passes(file);
    }
    if (isGood) FPassed << file.Name;
    if (file.Need == Needed) canRun = canRun && isGood;
    if (file.Need == NeededByShops) FCanShopMode = isGood;
  }
  return canRun;
}

void TCheckTools::BackupXmlFiles() const {
  if (!CreateFolder(ResourcesFolder() + "Backup"))
    TDefaultLogger::GetInstance()->Warn("CheckTools.BackupXmlFiles",
                                        "The folder Backup could not be created.");
  for (const TDataFile& file : DataFiles)
    if (FPassed.contains(file.Name)) BackupXmlFile(file.Name);
}

void TCheckTools::UpdateXmlFile(const QString& name) const {
  if (!RestoreFile(name)) return;
  if (const auto document = DocumentOf(name)) document->Load(ReadFile(FileOf(name)));
}

std::shared_ptr<TXmlDocument> TCheckTools::DocumentOf(const QString& name) const {
  if (name == "Portal.xml") return FDocuments.Portal;
  if (name == "Specifications.xml") return FDocuments.Specifications;
  if (name == "Masterdata.xml") return FDocuments.Masterdata;
  return nullptr;
}
