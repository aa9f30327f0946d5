/*
 * Checks how the resource list is marked after a look at the files on disk. Each case writes its
 * files, builds a list with one entry, runs the check and then reads the saved list and the log.
 */
#include "products/lookups/InstalledResources.h"
#include "shell/state/Variables.h"
#include "support/ProgramFolderFixture.h"

using InstalledResources = TProgramFolderFixture;

TEST_F(InstalledResources, AreMarkedWhenAllThatBelongsToThemIsThere) {
  const auto design = [](const QByteArray& components) {
    return "<design><components>" + components + "</components></design>";
  };
  // Components of a design matter by kind: a missing background or clipart picture still leaves it
  // installed, a missing logo does not. The cases share one folder, so each uses its own file
  // names.
  const struct {
    const char *Category, *File;
    QByteArray Content;  ///< none: no such file
    bool HasThumbnail;
    const char* Installed;
    const char* Warning;
  } cases[] = {
      {"cliparts", "Star.png", "x", false, "1", ""},
      {"MASKS", "Heart.png", "", false, "0", ""},
      {"DESIGNS", "Sea.xml", design("<component type='BACKGROUND' name='BACKGROUND' filename='No.jpg'/>"),
       true, "1", ""},
      {"TEMPLATES", "Sun.xml", design("<component type='BITMAP' name='CLIPART' filename='No.jpg'/>"), true,
       "1", ""},
      {"TEMPLATES", "Logo.xml", design("<component type='BITMAP' name='LOGO' filename='Logo.png'/>"), true,
       "0", "Image Logo.png missing for:"},
      {"DESIGNS", "Plain.xml", design(""), false, "0", "Thumbnail missing for:"},
      {"DESIGNS", "Old.dat", design(""), true, "0", "Wrong File Extension in Resources.xml for 7"},
      {"DESIGNS", "Bare.xml", "<design/>", true, "0", "nodComponents missing for:"},
      {"DESIGNS", "Half.xml", "<design><compo", true, "0", "Unexpected Error while checking xml File"},
      {"DESIGNS", "Gone.xml", "", true, "0", ""},
      {"FONTS", "Any.ttf", "", false, "?", ""},
  };
  for (const auto& [category, file, content, hasThumbnail, installed, warning] : cases) {
    SCOPED_TRACE(file);
    if (!content.isEmpty()) WriteResource(file, content);
    if (hasThumbnail) WriteResource(ChangeExtension(file, ".jpg"), "x");
    // The mark starts as "?", which shows whether the check touched the entry: fonts keep it.
    Variables::xmlResources = TXmlDocument::FromBytes(
        "<resources><" + QByteArray(category) + " path='Resources\\'><files><file id='7' filename='" + file +
        "' installed='?'/></files></" + category + "></resources>");
    Log.Clear();
    PortalTools::CheckInstalledResources();
    // The saved file is read, not the document in memory, so the result must have been written.
    const auto saved = TXmlDocument::FromFile(ResourcesFolder() + "Resources.xml");
    EXPECT_EQ(saved->Root().FirstChild().Child("files").FirstChild().AttributeOr("installed"), installed);
    // An empty warning is found in each line, so the count must then equal the number of lines.
    EXPECT_EQ(Log.Count(warning), *warning ? 1 : static_cast<int>(Log.Lines().size()));
    // One line is logged in any case, and a warning adds a second.
    EXPECT_EQ(Log.Lines().size(), *warning ? 2 : 1) << Log.Lines().join('\n').toStdString();
  }
  Variables::FreeGlobalXmls();
}
