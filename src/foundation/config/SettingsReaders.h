#pragma once

#include "foundation/config/Settings.h"
#include "foundation/xml/DomXmlReader.h"

/// Reads "Settings.xml", what the portal fixes. The description of the bonus programme is taken in the given
/// language, which also becomes that of the settings.
class TGlobalSettingsReader : public TDomXmlReader<std::unique_ptr<TSettings>> {
  LOGGED_CLASS(TGlobalSettingsReader)
 public:
  TGlobalSettingsReader(const QString& filename, const QString& languageId)
      : TDomXmlReader(filename), FLanguageId(languageId) {}

 protected:
  std::unique_ptr<TSettings> Load(TXmlNode root) override;

 private:
  void ReadPortal(TXmlNode root, TSettings& settings) const;
  void ReadBonusSystem(TXmlNode node, TSettings& settings) const;
  void ReadCustomer(TXmlNode root, TSettings& settings) const;

  const QString FLanguageId;
};

/// Reads "UserSettings.xml", what the user chose.
class TUserSettingsReader : public TDomXmlReader<std::unique_ptr<TUserSettings>> {
  LOGGED_CLASS(TUserSettingsReader)
 public:
  using TDomXmlReader::TDomXmlReader;

 protected:
  std::unique_ptr<TUserSettings> Load(TXmlNode root) override;

 private:
  void ReadProxy(TXmlNode node, TProxySettings& proxy) const;
};
