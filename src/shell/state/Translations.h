#pragma once

#include "foundation/config/Settings.h"
#include "platform/xml/Xml.h"
#include "shell/state/Translation.h"

#include <mutex>

/// Reads one file of translations. What is wrong with it is logged and gives fewer translations, never a
/// failure.
class TTranslationsFileReader : public TLoggedInterfacedObject {
  LOGGED_CLASS(TTranslationsFileReader)
 public:
  explicit TTranslationsFileReader(const QString& filename) : FFilename(filename) {}
  QHash<QString, QString> Read() const;

 private:
  QHash<QString, QString> Load(TXmlNode root) const;
  const QString FFilename;
};

/// Joins the general file of a language with the portal's own, which takes precedence. Reads them once, at
/// the first text that is asked for; another language takes effect at the next start.
class TTranslations : public TLoggedInterfacedObject, public ITranslations {
  LOGGED_CLASS(TTranslations)
 public:
  /// The settings must live until then.
  explicit TTranslations(const TSettings& settings) : FSettings(settings) {}
  const QHash<QString, QString>& GetTranslations() override;

 private:
  const TSettings& FSettings;
  std::once_flag FIsRead;
  QHash<QString, QString> FTranslations;
};
