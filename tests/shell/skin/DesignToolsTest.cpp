#include "foundation/core/Exceptions.h"
#include "platform/controls/Panel.h"
#include "platform/forms/Form.h"
#include "platform/forms/Frame.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "shell/skin/DesignColors.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Variables.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QCheckBox>
#include <QLabel>
#include <QLineEdit>
#include <QProgressBar>
#include <QPushButton>
#include <QSlider>
#include <QToolButton>

namespace {
const char* const Design = R"(<portal><design>
 <defaults>
  <colors>
   <color id="Blue" type="value" color="$00FF0000"/><color id="Link" color="blue"/>
   <color id="A" color="B"/><color id="B" color="A"/><color id="Bad" type="value" color="grass"/>
  </colors>
  <components>
   <component name="tadvprogressbar" color="Blue" colorto="clWhite"/>
   <component name="TEasyListview" bordercolor="clRed" borderselectcolor="Link" textselectcolor="clBlack"/>
  </components>
 </defaults>
 <forms>
  <form id="FRMPROBE" de="Neuer Titel" height="222"><components>
   <component name="LBLTITLE" de="{COMPANY} und {COMPANY}" color="Link"/>
   <component name="chbAgain" color="Blue"/>
   <component name="btnBuy" de="Kaufen" enabled="0"/>
   <component name="btnGlyph" image="missing.png"/>
   <component name="edtName" maxlength="12"/>
   <component name="edtFree" maxlength="0"/>
   <component name="pnlBack" color="clWhite" visible="0"/>
   <component name="lblInFrame" de="nicht erreichbar"/>
   <component name="notThere" de="x"/>
  </components></form>
  <form id="fraProbe"><components><component name="lblInFrame" color="clRed"/></components></form>
 </forms></design></portal>)";

class TfrmProbe : public TForm {
 public:
  TfrmProbe() {
    setObjectName("frmProbe");
    resize(420, 180);
    const std::pair<QWidget*, const char*> controls[] = {
        {&Title, "lblTitle"}, {&Again, "chbAgain"}, {&Buy, "btnBuy"},        {&Glyph, "btnGlyph"},
        {&Name, "edtName"},   {&Free, "edtFree"},   {&Back, "pnlBack"},      {&Frame, "fraProbe"},
        {&Bar, "pgbProbe"},   {&List, "lstProbe"},  {&InFrame, "lblInFrame"}};
    for (const auto& [control, name] : controls) control->setObjectName(name);
  }
  QLabel Title{"alt", this};
  QCheckBox Again{"Nicht mehr zeigen", this};
  QPushButton Buy{"Buy", this};
  QToolButton Glyph{this};
  QLineEdit Name{this}, Free{this};
  TPanel Back{this};
  TFrame Frame{this};
  QLabel InFrame{"im Rahmen", &Frame};
  QProgressBar Bar{this};
  TThumbnailList List{this};
};

class DesignTools : public testing::Test {
 protected:
  DesignTools() { Variables::xmlPortal = TXmlDocument::FromBytes(Design); }
  ~DesignTools() override { Variables::xmlPortal = nullptr; }
  TXmlNode Colors() const {
    return Variables::xmlPortal->Root().Child("design").Child("defaults").Child("colors");
  }
  TProgramParts Parts;
};
}  // namespace

TEST_F(DesignTools, ColoursComeFromTheTableOrAreRead) {
  const struct {
    const char* Value;
    quint32 Color;
  } cases[] = {{"BLUE", 0x00FF0000},  {"Link", 0x00FF0000},    {" ", 0},   {"", 0},
               {"clRed", 0x000000FF}, {"$00010203", 0x010203}, {"12", 12}, {"A", 0}};
  for (const auto& test : cases)
    EXPECT_EQ(GetDesignColor(Colors(), test.Value).Value, test.Color) << test.Value;
  EXPECT_EQ(GetDesignColor({}, "clRed").Value, 0U);
  EXPECT_THROW(GetDesignColor(Colors(), "Bad"), EConversionError);
  EXPECT_THROW(GetDesignColor(Colors(), "grass"), EConversionError);
}

TEST_F(DesignTools, AppliesThePortalsDesignToAWindow) {
  TfrmProbe form;
  form.Glyph.setIcon(QPixmap(8, 8));
  for (int i = 0; i < 2; ++i) LoadDesign(form);
  EXPECT_EQ(form.windowTitle(), "Neuer Titel");
  EXPECT_EQ(form.height(), 222);
  EXPECT_EQ(form.Title.text(), "Velmora Fotomanufaktur und Velmora Fotomanufaktur");
  EXPECT_TRUE(form.Title.styleSheet().contains("#0000ff"));
  EXPECT_EQ(form.Again.text(), "") << "a listed check box without text loses it";
  EXPECT_EQ(form.Buy.text(), "Kaufen");
  EXPECT_FALSE(form.Buy.isEnabled());
  EXPECT_TRUE(form.Glyph.icon().isNull());
  EXPECT_EQ(form.Name.maxLength(), 12);
  EXPECT_GT(form.Free.maxLength(), 1000) << "0 is no limit";
  EXPECT_EQ(form.Back.Color(), TColor{0xFFFFFF});
  EXPECT_TRUE(form.Back.isHidden());
  EXPECT_TRUE(form.Bar.styleSheet().contains("#0000ff"));
  EXPECT_EQ(form.List.Colors().Border, QColor(255, 0, 0));
  EXPECT_EQ(form.InFrame.text(), "im Rahmen") << "a frame has names of its own";

  GetFrameDesign(form.Frame);
  EXPECT_EQ(form.InFrame.text(), "");
  EXPECT_TRUE(form.InFrame.styleSheet().contains("#ff0000"));
}

TEST_F(DesignTools, APortalWithoutDesignChangesNothing) {
  Variables::xmlPortal = TXmlDocument::FromBytes("<portal/>");
  TfrmProbe form;
  LoadDesign(form);
  EXPECT_EQ(form.Title.text(), "alt");
  EXPECT_EQ(form.height(), 180);
}
