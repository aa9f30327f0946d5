/*
 * Reads lists, colour schemes, the feedback mark and the log setup from XML files written into the
 * program folder. Each test writes its file first and then asks the reader, so the answer belongs
 * to the content just written. The lists raise exceptions for faulty or unknown entries, with
 * fonts as an exception, while the log setup falls back to defaults so that logging works whatever
 * the file holds.
 */
#include "foundation/config/LoggerSetupReader.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "foundation/core/Exceptions.h"
#include "support/ProgramFolderFixture.h"

using PredefinedXmlHelper = TProgramFolderFixture;

TEST_F(PredefinedXmlHelper, ReadsItsLists) {
  WriteResource("Predefined.xml", R"(<predefined>
    <inforesources><r id="Masterdata.xml" de="Artikel"/></inforesources>
    <laserfonts><laserfont articleids="LAS123;LAS4"><font id="Arial"/><font id="Georgia"/></laserfont>
      <laserfont articleids="LAS12"><font id="Verdana"/></laserfont></laserfonts>
    <fonts><font id="Arial"><file>arial.ttf</file><file>arialbd.ttf</file></font></fonts>
    <bgcolorschemes defaultindex="1">
      <bgcolorscheme coverfontcolor="clWhite" coverbgcolor="$00332211"><color>255</color></bgcolorscheme>
      <!-- kept for later --><bgcolorscheme coverfontcolor="0" coverbgcolor="0"><color>0</color></bgcolorscheme>
    </bgcolorschemes></predefined>)");
  const TPredefinedXmlHelper helper;
  // The language is given as "DE", the attribute is "de".
  EXPECT_EQ(helper.GetInfoResources("DE"), std::vector<TInfoResource>({{"Masterdata.xml", "Artikel"}}));
  // "LAS12" is contained in "LAS123;LAS4", and the first hit counts. Its own entry with Verdana
  // comes later and is not reached, so the order of the nodes matters.
  EXPECT_EQ(helper.GetLaserFonts("LAS12"), QStringList({"Arial", "Georgia"}))
      << "part of an id that stands before";
  EXPECT_THROW(helper.GetLaserFonts("LAS9"), EReadException);
  EXPECT_EQ(helper.GetFontFiles("Arial"), QStringList({"arial.ttf", "arialbd.ttf"}));
  // An unknown font gives an empty list, where an unknown article raises.
  EXPECT_TRUE(helper.GetFontFiles("Gothic").isEmpty());
  const auto schemes = helper.GetBgColorSchemes();
  // The XML comment between the two schemes is not taken for a scheme.
  ASSERT_EQ(schemes.size(), 2u);
  EXPECT_EQ(schemes[0].CoverFontColor, TColor::FromRgb(255, 255, 255));
  // The lowest byte is red: $00332211 holds red 0x11, green 0x22 and blue 0x33. By the same rule
  // the plain number 255 is pure red.
  EXPECT_EQ(schemes[0].CoverBgColor, TColor::FromRgb(0x11, 0x22, 0x33));
  EXPECT_EQ(schemes[0].BgColors, std::vector<TColor>({TColor::FromRgb(255, 0, 0)}));
  // The default index counts from zero, so 1 marks the second scheme.
  EXPECT_TRUE(!schemes[0].IsDefault && schemes[1].IsDefault);
}

TEST_F(PredefinedXmlHelper, RefusesBrokenSchemes) {
  // A wrong child, an unreadable colour and absent attributes share one message. Another one
  // appears where no scheme is found at all.
  const std::pair<const char*, const char*> cases[] = {
      {"<bgcolorscheme coverfontcolor='0' coverbgcolor='0'><tone>0</tone></bgcolorscheme>",
       "Error on reading background-color-scheme"},
      {"<bgcolorscheme coverfontcolor='0' coverbgcolor='red'><color>0</color></bgcolorscheme>",
       "Error on reading background-color-scheme"},
      {"<bgcolorscheme/><other/>", "Error on reading background-color-scheme"},
      {"<other/>", "Childnodes bgcolorscheme in Node bgcolorschemes expected"}};
  for (const auto& [schemes, message] : cases) {
    WriteResource("Predefined.xml", QByteArray("<p><bgcolorschemes>") + schemes + "</bgcolorschemes></p>");
    try {
      TPredefinedXmlHelper().GetBgColorSchemes();
      ADD_FAILURE() << schemes;
    } catch (const EReadException& error) {
      EXPECT_EQ(error.Message(), message);
    }
  }
}

TEST_F(PredefinedXmlHelper, TellsWhetherThereIsFeedback) {
  // "1" and "true" in any case mean yes; other text or no attribute means no.
  const std::pair<const char*, bool> cases[] = {
      {"modify='1'", true}, {"modify='True'", true}, {"modify='no'", false}, {"", false}};
  for (const auto& [attribute, isModified] : cases) {
    WriteResource("Feedback.xml", QByteArray("<feedback ") + attribute + "/>");
    EXPECT_EQ(TFeedbackXmlHelper().IsFeedbackModified(), isModified) << attribute;
  }
}

TEST_F(PredefinedXmlHelper, TheLogIsSetUpInAnyCase) {
  const auto read = [](const QByteArray& entries) {
    WriteResource("Logger.xml", "<loggings>" + entries + "</loggings>");
    return TLoggerSetupReader(ProgramFolder()).Read();
  };
  // Has to come before the first call of read, which creates Logger.xml.
  EXPECT_EQ(TLoggerSetupReader(ProgramFolder()).Read(), TLoggerSetup()) << "without a file";
  const TLoggerSetup setup = read(R"(<logging id="UPDATER" level="TRACE"/>
    <logging id="CLIENT" level="debug" dir="" basefilename="Client" numberoflogfiles="3"/>)");
  // The entry of the UPDATER stands first but is passed over. The empty "dir" keeps the default
  // folder.
  EXPECT_EQ(setup.LogLevel, llDebug);
  EXPECT_EQ(setup.BaseFilename, "Client");
  EXPECT_EQ(setup.NumberOfLogFiles, 3);
  EXPECT_EQ(setup.LogDirectory, TLoggerSetup().LogDirectory);
  // An unknown level becomes llInfo.
  EXPECT_EQ(read(R"(<logging id="CLIENT" level="loud"/>)").LogLevel, llInfo);
  // A missing or empty level gives the whole default setup, even though the entry names a file. So
  // do a torn file and one without entries.
  for (const char* entry : {R"(<logging id="CLIENT" basefilename="Client"/>)",
                            R"(<logging id="CLIENT" basefilename="Client" level=""/>)", "<logging id=", ""})
    EXPECT_EQ(read(entry), TLoggerSetup()) << entry;
}
