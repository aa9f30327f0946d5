#include "foundation/config/Settings.h"

TPoolImageSource StrToPoolImageSource(const QString& text) {
  return text == PoolImageSourceToStr(pisHardDrive) ? pisHardDrive : pisUnknown;
}

QString PoolImageSourceToStr(TPoolImageSource source) { return source == pisHardDrive ? "harddrive" : ""; }

void TUserSettings::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TUserSettings&>(source);
  auto token = BeginEvent();
  SetPool(other.FPool);
  FProxySettings.Assign(other.FProxySettings);
  SetLanguageId(other.FLanguageId);
  SetProjectsPath(other.FProjectsPath);
  SetAwayProjectsPath(other.FAwayProjectsPath);
  token.EndEvent();
}

void TSettings::Assign(const TEntity& source) {
  auto token = BeginEvent();
  if (const auto* user = dynamic_cast<const TUserSettings*>(&source))
    AssignUserPart(*user);
  else
    AssignSettings(dynamic_cast<const TSettings&>(source));
  token.EndEvent();
}

void TSettings::AssignUserPart(const TUserSettings& source) {
  SetPoolImageAutoRotate(source.GetPool().ImageAutoRotated);
  SetPoolPath(source.GetPool().Path);
  SetPoolSource(source.GetPool().Source);
  SetLanguageId(source.GetLanguageId());
  FProxySettings.Assign(source.GetProxySettings());
  SetProjectsPath(source.GetProjectsPath());
  SetAwayProjectsPath(source.GetAwayProjectsPath());
}

void TSettings::AssignSettings(const TSettings& source) {
  SetCurrencyId(source.GetCurrencyId());
  SetCurrencySymbol(source.GetCurrencySymbol());
  SetPoolImageAutoRotate(source.GetPoolImageAutoRotate());
  SetRelease(source.GetRelease());
  SetReleaseDate(source.GetReleaseDate());
  SetCompany(source.GetCompany());
  SetWebUrl(source.GetWebUrl());
  SetDbUrl(source.GetDbUrl());
  SetResourcesUrl(source.GetResourcesUrl());
  SetTitle(source.GetTitle());
  SetPortalId(source.GetPortalId());
  SetLanguageId(source.GetLanguageId());
  SetVatStandard(source.GetVatStandard());
  SetVatReduced(source.GetVatReduced());
  FProxySettings.Assign(source.FProxySettings);
  SetDecimalSeparator(source.GetDecimalSeparator());
  SetProjectsPath(source.GetProjectsPath());
  SetAwayProjectsPath(source.GetAwayProjectsPath());
  SetBonusCardId(source.GetBonusCardId());
  SetBonusPartnerId(source.GetBonusPartnerId());
  SetBonusDescription(source.GetBonusDescription());
  SetPrgDirectory(source.GetPrgDirectory());
  SetPrgFileName(source.GetPrgFileName());
  SetShowCustomerAreaCodeField(source.GetShowCustomerAreaCodeField());
  SetPhoneSeparator(source.GetPhoneSeparator());
  SetImageProgram(source.GetImageProgram());
  SetAllowHiddenPickpointSearch(source.GetAllowHiddenPickpointSearch());
  SetGeoblocking(source.GetGeoblocking());
  SetCalendarCountryCode(source.GetCalendarCountryCode());
  SetCalendarRegionCode(source.GetCalendarRegionCode());
}
