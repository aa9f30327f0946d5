#pragma once

#include "foundation/config/Settings.h"
#include "foundation/xml/DomXmlWriter.h"

/// Writes the user's part of the settings to "UserSettings.xml", which only he may read: it holds the
/// password of his proxy. The proxy that was entered by hand is written whatever the mode, so that it
/// survives.
class TUserSettingsWriter : public TDomXmlWriter<TSettings> {
  LOGGED_CLASS(TUserSettingsWriter)
 public:
  using TDomXmlWriter::TDomXmlWriter;

 protected:
  void Save(const QString& filename, const std::shared_ptr<TXmlDocument>& document,
            TSettings& settings) override;
  /// Deleting the settings leaves the file as it is.
  void Remove(const QString&, const std::shared_ptr<TXmlDocument>&, TSettings&) override {}
};
