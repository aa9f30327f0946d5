/*
 * Turns the XML files of a language into one table from built-in text to translation.
 * GetTranslations has TTranslationsFileReader read two files, merges their tables and from then on
 * hands out the same table by reference. Read deals with missing and broken files and leaves the
 * single nodes to Load.
 */
#include "shell/state/Translations.h"

#include "platform/files/Paths.h"
#include "platform/text/Format.h"

namespace {
/// Files write "\n" for the line break that built-in texts have.
QString WithLineBreaks(QString text) { return text.replace("\\n", "\r"); }
}  // namespace

QHash<QString, QString> TTranslationsFileReader::Read() const {
  const QString place = QualifiedName("Read", this);
  if (!FileExists(FFilename)) {
    GetLogger()->Info(place, Format("File \"%s\" not found. Translation is not loaded", {FFilename}));
    return {};
  }
  // An exception from Load ends up here too, and the entries it had gathered are dropped with it,
  // so a file that raises half way gives an empty table.
  try {
    const auto document = TXmlDocument::FromFile(FFilename);
    if (document->Root()) return Load(document->Root());
    GetLogger()->Warn(
        place, Format("Document-element of file \"%s\" is missing. Translation is not loaded", {FFilename}));
  } catch (const std::exception& error) {
    LogExceptAction("Read", error, eaRemoved);
    GetLogger()->Error(
        place, Format("Error while reading translation-file \"%s\" ignored. Translation is not loaded",
                      {FFilename}));
  }
  return {};
}

QHash<QString, QString> TTranslationsFileReader::Load(TXmlNode root) const {
  const QString place = QualifiedName("Load", this);
  QHash<QString, QString> translations;
  // Goes up before the first check, so the first node has index 0 and skipped nodes count as well;
  // the number in the log is thus the position in the file.
  qint64 index = -1;
  for (const TXmlNode node : root) {
    ++index;
    // A node without one of the attributes is passed over silently; only a key that is there but
    // empty is logged.
    if (!node.HasAttribute("key") || !node.HasAttribute("value")) continue;
    const QString key = WithLineBreaks(node.AttributeOr("key"));
    if (key.isEmpty()) {
      GetLogger()->Warn(place, Format("Translation-node with index=%d is invalid and ignored in file \"%s\"",
                                      {index, FFilename}));
      continue;
    }
    if (translations.contains(key))
      GetLogger()->Warn(place,
                        Format("Translation for key \"%s\" is duplicated and overwritten in file \"%s\"",
                               {key, FFilename}));
    translations[key] = WithLineBreaks(node.AttributeOr("value"));
  }
  return translations;
}

const QHash<QString, QString>& TTranslations::GetTranslations() {
  // If the reading raises, call_once leaves the flag unset and the next call tries again. Threads
  // that arrive meanwhile wait for the finished table.
  std::call_once(FIsRead, [this] {
    const QString language =
        FSettings.GetPrgDirectory() + "Resources/Translations/" + FSettings.GetLanguageId();
    FTranslations = TTranslationsFileReader(language + ".xml").Read();
    // Inserting a hash replaces the values of keys that are already there, so the portal's file
    // has to come second.
    FTranslations.insert(TTranslationsFileReader(language + "_portal.xml").Read());
  });
  return FTranslations;
}
