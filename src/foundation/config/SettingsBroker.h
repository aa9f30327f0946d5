#pragma once

#include "foundation/config/Settings.h"
#include "foundation/core/Broker.h"

/// Joins the portal's "Settings.xml" and the user's "UserSettings.xml" into one object, and writes the user's
/// part.
///
/// A user's file that is lost or damaged never keeps the program from starting: its copy in the folder
/// "Backup" takes its place, and without one the defaults do, while the damaged file is set aside.
class TSettingsBroker : public TLoggedInterfacedObject, public IBroker {
  LOGGED_CLASS(TSettingsBroker)
 public:
  TSettingsBroker(const QString& globalFilename, const QString& userFilename)
      : FGlobalFilename(globalFilename), FUserFilename(userFilename) {}

  /// For TSettings alone, else EReadException; the id means nothing.
  std::unique_ptr<TEntity> GetObject(TEntityClass entityClass, const QString& id) override;
  void SaveObject(TEntity& entity, const QString& id) override;
  void DeleteObject(TEntity&, const QString&) override {}

 private:
  std::unique_ptr<TUserSettings> ReadUserSettings() const;
  std::unique_ptr<TUserSettings> RestoreUserSettings() const;
  QString BackupFilename() const;
  void BackUpUserSettings() const;

  const QString FGlobalFilename, FUserFilename;
};
