#include "foundation/config/SettingsBroker.h"

#include "foundation/config/SettingsReaders.h"
#include "foundation/config/SettingsWriter.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

std::unique_ptr<TEntity> TSettingsBroker::GetObject(TEntityClass entityClass, const QString&) {
  if (entityClass != TEntityClass::Of<TSettings>())
    Raise(
        EReadException(Format("Specific reader for TSettings can not process type %s", {entityClass.Name()}),
                       TSource("Settings.xml")));
  const std::unique_ptr<TUserSettings> user = ReadUserSettings();
  try {
    auto settings = TGlobalSettingsReader(FGlobalFilename, user->GetLanguageId()).Read();
    settings->Assign(*user);
    settings->ResetChange();
    return settings;
  } catch (const std::exception& error) {
    LogExceptAction("GetObject", error, eaReRaised);
    throw;
  }
}

void TSettingsBroker::SaveObject(TEntity& entity, const QString&) {
  TUserSettingsWriter(FUserFilename).Write(dynamic_cast<TSettings&>(entity));
  BackUpUserSettings();
}

std::unique_ptr<TUserSettings> TSettingsBroker::ReadUserSettings() const {
  try {
    auto settings = TUserSettingsReader(FUserFilename).Read();
    BackUpUserSettings();
    return settings;
  } catch (const std::exception& error) {
    LogExceptAction("ReadUserSettings", error, eaRemoved, {}, llWarn);
    return RestoreUserSettings();
  }
}

std::unique_ptr<TUserSettings> TSettingsBroker::RestoreUserSettings() const {
  const auto log = [this](const QString& message) {
    GetLogger()->Warn(QualifiedName("RestoreUserSettings", this), message);
  };
  if (FileExists(FUserFilename)) {
    const QString aside = FUserFilename + ".damaged";
    log(Format("File \"%s\" is set aside as \"%s\"", {FUserFilename, aside}));
    if (!MoveFileTo(FUserFilename, aside, true))
      log(Format("File \"%s\" could not be moved", {FUserFilename}));
  }
  try {
    auto settings = TUserSettingsReader(BackupFilename()).Read();
    if (!CopyFileTo(BackupFilename(), FUserFilename))
      log(Format("File \"%s\" could not be written", {FUserFilename}));
    log("The settings of the user come from their copy");
    return settings;
  } catch (const std::exception& error) {
    LogExceptAction("RestoreUserSettings", error, eaRemoved, "The program goes on with the default settings",
                    llWarn);
  }
  auto settings = std::make_unique<TUserSettings>();
  settings->SetLanguageId("de");
  return settings;
}

QString TSettingsBroker::BackupFilename() const {
  return FolderOf(FUserFilename) + "Backup/" + FileNameOf(FUserFilename);
}

void TSettingsBroker::BackUpUserSettings() const {
  if (!CreateFolder(FolderOf(BackupFilename())) || !CopyFileTo(FUserFilename, BackupFilename()))
    GetLogger()->Warn(QualifiedName("BackUpUserSettings", this),
                      Format("File \"%s\" could not be written", {BackupFilename()}));
}
