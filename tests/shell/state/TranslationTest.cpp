/*
 * Tests the lookup of texts through _() with files written into a temporary program folder.
 * Translations come from a file for the language and one for the portal, and the portal's entry
 * wins. The fixture installs the translations before a test writes its files, so these must be
 * read no earlier than the first lookup. Bad entries and files are logged and skipped, and a text
 * without a translation is returned as it is.
 */
#include "foundation/core/Context.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "shell/state/Translations.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

namespace {
class Translation : public testing::Test {
 protected:
  Translation() {
    Settings.SetPrgDirectory(Folder.path() + "/");
    Settings.SetLanguageId("de");
    CreateFolder(Folder.path() + "/Resources/Translations");
    TContext<ITranslations>::SetInstance(std::make_shared<TTranslations>(Settings));
  }
  ~Translation() override { TContext<ITranslations>::SetInstance(nullptr); }
  void Write(const QString& name, const QByteArray& entries) {
    WriteFileSafely(Folder.path() + "/Resources/Translations/" + name,
                    "<translations>" + entries + "</translations>");
  }

  const QTemporaryDir Folder;
  TSettings Settings;
  const TRecordingLog Log;
};

TEST_F(Translation, PrefersThePortalsTexts) {
  // The language is "de" but the file is named DE.xml, so the case of the name must not matter.
  Write(
      "DE.xml",
      R"(<t key="Hallo" value="Guten Tag"/><t key="Fotobuch" value="Buch"/><t key="Eins\nZwei" value="1\n2"/>)");
  Write("de_portal.xml", R"(<t key="Fotobuch" value="Album"/><x key="Neu" value=""/>)");
  EXPECT_EQ(_("Hallo"), "Guten Tag");
  EXPECT_EQ(_("Fotobuch"), "Album");
  // In the raw string \n is a backslash and a letter, in key and value alike. Reading turns the
  // pair into a carriage return, which is what the lookup uses.
  EXPECT_EQ(_("Eins\rZwei"), "1\r2");
  // An empty value is a valid translation and does not fall back to the key. The node's name, here
  // x, plays no part.
  EXPECT_EQ(_("Neu"), "");
  EXPECT_EQ(_("hallo"), "hallo") << "keys are exact";
  TContext<ITranslations>::SetInstance(nullptr);
  EXPECT_EQ(_("Hallo"), "Hallo") << "before the start-up";
}

TEST_F(Translation, SkipsAndNamesBadEntries) {
  Write("de.xml", R"(<t key="a" value="1"/><t key="b"/><t key="" value="2"/><t key="a" value="3"/>)");
  // Of two entries with the same key the later one counts: a is first 1, then 3. The entry b has
  // no value and is left out, so its key comes back.
  EXPECT_EQ(_("a"), "3");
  EXPECT_EQ(_("b"), "b");
  EXPECT_EQ(Log.Count("Translation-node with index=2 is invalid"), 1);
  EXPECT_EQ(Log.Count("Translation for key \"a\" is duplicated"), 1);
  // No portal file was written, which costs a line in the log but not the other file's texts.
  EXPECT_EQ(Log.Count("de_portal.xml\" not found. Translation is not loaded"), 1);
}

TEST_F(Translation, KeepsTheGoodFileWhenTheOtherIsDamaged) {
  Write("de.xml", "<t key=");
  Write("de_portal.xml", R"(<t key="a" value="1"/>)");
  EXPECT_EQ(_("a"), "1");
  EXPECT_EQ(Log.Count("Error while reading translation-file"), 1);
}

TEST_F(Translation, OfTheSamplePortalIsSound) {
  for (const QString name : {"de.xml", "de_portal.xml"}) {
    const QHash<QString, QString> texts = TTranslationsFileReader("portal/Translations/" + name).Read();
    EXPECT_FALSE(texts.isEmpty()) << name.toStdString();
    // An entry that repeats its key would change nothing, because the key is shown anyway when
    // there is no translation.
    for (auto text = texts.begin(); text != texts.end(); ++text) EXPECT_NE(text.key(), text.value());
  }
  EXPECT_TRUE(Log.Lines().isEmpty()) << Log.Lines().join('\n').toStdString();
}
}  // namespace
