#pragma once

#include "foundation/config/PoolSettings.h"
#include "foundation/config/ProxySettings.h"

/// What the user chose: the part of the settings that is written back. Changes are told only when a value
/// differs.
class TUserSettings : public TEntity {
  LOGGED_CLASS(TUserSettings)
 public:
  TProxySettings& GetProxySettings() { return FProxySettings; }
  const TProxySettings& GetProxySettings() const { return FProxySettings; }
  const QString& GetLanguageId() const { return FLanguageId; }
  void SetLanguageId(const QString& value) { Set(FLanguageId, value); }
  const QString& GetProjectsPath() const { return FProjectsPath; }
  void SetProjectsPath(const QString& value) { Set(FProjectsPath, value); }
  const QString& GetAwayProjectsPath() const { return FAwayProjectsPath; }
  void SetAwayProjectsPath(const QString& value) { Set(FAwayProjectsPath, value); }
  const TPoolSettings& GetPool() const { return FPool; }
  void SetPool(const TPoolSettings& value) { Set(FPool, value); }

  void Assign(const TEntity& source) override;

 private:
  template <class T>
  void Set(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Change();
  }

  TProxySettings FProxySettings{this};
  QString FLanguageId, FProjectsPath, FAwayProjectsPath;
  TPoolSettings FPool;
};

/// Declares GetName and SetName of one value that any thread may read. The setter tells a change only when
/// the value differs.
#define SETTING(Type, Name)                                  \
 public:                                                     \
  Type Get##Name() const { return F##Name.GetValue(); }      \
  void Set##Name(const Type& value) { Set(F##Name, value); } \
                                                             \
 private:                                                    \
  TThreadSafeProp<Type> F##Name

/// The settings of the running program: what the portal fixes ("Settings.xml"), what the user chose
/// ("UserSettings.xml", written back at every change), and where the program lies.
class TSettings : public TEntity {
  LOGGED_CLASS(TSettings)

  SETTING(QString, CurrencyId);
  SETTING(QString, CurrencySymbol);  ///< stands behind shown prices
  SETTING(QString, LanguageId);      ///< in lower case, "de"
  SETTING(int, VatStandard);         ///< in hundredths of a percent
  SETTING(int, VatReduced);
  SETTING(QString, PortalId);
  SETTING(QString, Release);
  SETTING(QString, ReleaseDate);
  SETTING(QString, Company);
  SETTING(QString, Title);
  SETTING(QChar, DecimalSeparator);
  SETTING(QString, WebUrl);
  SETTING(QString, DbUrl);
  SETTING(QString, ResourcesUrl);
  SETTING(QString, BonusPartnerId);
  SETTING(QString, BonusCardId);
  SETTING(QString, BonusDescription);
  SETTING(QString, ProjectsPath);  ///< like every folder here with a trailing slash
  /// The folder that the user had chosen before it went out of reach and the program took another, or before
  /// he moved all projects but those that were not whole yet: they may come back. "" when that never
  /// happened.
  SETTING(QString, AwayProjectsPath);
  SETTING(bool, PoolImageAutoRotate);
  SETTING(QString, PoolPath);
  SETTING(QString, PrgDirectory);
  SETTING(QString, PrgFileName);
  SETTING(bool, ShowCustomerAreaCodeField);
  SETTING(QChar, PhoneSeparator);
  SETTING(bool, Geoblocking);
  SETTING(QString, CalendarCountryCode);
  SETTING(QString, CalendarRegionCode);
  SETTING(QString, ImageProgram);  ///< converts pictures (TImageMagickTools); "" for the system's own

 public:
  /// Listeners to its end still see its values.
  ~TSettings() override { NotifyDelete(); }

  bool GetAllowHiddenPickpointSearch() const { return FAllowHiddenPickpointSearch.GetValue(); }
  /// Tells no change.
  void SetAllowHiddenPickpointSearch(bool value) { FAllowHiddenPickpointSearch.SetValue(value); }

  TPoolImageSource GetPoolImageSource() const { return FPoolImageSource.GetValue(); }
  void SetPoolSource(TPoolImageSource value) { Set(FPoolImageSource, value); }

  /// Changed through the child itself, whose changes arrive here.
  TProxySettings& GetProxySettings() { return FProxySettings; }
  const TProxySettings& GetProxySettings() const { return FProxySettings; }

  /// From a TUserSettings the user's part; from another TSettings everything but the folder and the source of
  /// the image pool.
  void Assign(const TEntity& source) override;

 private:
  template <class T>
  void Set(TThreadSafeProp<T>& member, const T& value) {
    if (member.GetValue() == value) return;
    member.SetValue(value);
    Change();
  }
  void AssignUserPart(const TUserSettings& source);
  void AssignSettings(const TSettings& source);

  TThreadSafeProp<bool> FAllowHiddenPickpointSearch;
  TThreadSafeProp<TPoolImageSource> FPoolImageSource;
  TProxySettings FProxySettings{this};
};

#undef SETTING
