#include "../context/EditorFixture.h"
#include "editors/creative/extras/ExtrasController.h"
#include "editors/creative/extras/QrCodeShapes.h"
#include "editors/creative/extras/frmCreativeEditorBarcode.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/images/ImageFile.h"
#include "support/FullDisk.h"
#include "support/Shots.h"
#include "support/WhenShown.h"

#define ZX_USE_UTF8
#include <ZXing/ReadBarcode.h>

#include <QLabel>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QTest>
#include <QToolButton>

namespace {

class QrCodes : public TEditorFixture {
 protected:
  using TDialog = TfrmCreativeEditorBarcode;

  QrCodes() { Parts.Settings().SetPrgDirectory(ProgramFolder()); }

  static void ChooseKind(TDialog& dialog, TQrKind kind) {
    dialog.cboBarcode->setCurrentIndex(kind);
    emit dialog.cboBarcode->activated(kind);
  }
  static bool IsMarked(const QWidget* edit) { return edit->property("skin") == "EDITWARNING"; }
  static QString Scan(const QString& file) {
    const TBitmap32 picture = LoadImageFile(file);
    const auto result =
        ZXing::ReadBarcode({reinterpret_cast<const uchar*>(picture.Line(0)), picture.Width(),
                            picture.Height(), ZXing::ImageFormat::BGR, 4 * picture.Width(), 4});
    return QString::fromUtf8(reinterpret_cast<const char*>(result.bytes().data()),
                             qsizetype(result.bytes().size()));
  }
  TdtpBitmapShape* Code() {
    return ShapeRoles::AsQrCode(CreativeEditorTools::FindShapeByName("QRCODE", Context.Page()));
  }

  TExtrasController Extras{Context};
};

TEST_F(QrCodes, EveryKindIsReadBackFromItsPictureAndItsSettings) {
  Open("ALB000020");
  const struct {
    TQrKind Kind;
    QString Entry, Message, Encoded;
  } cases[] = {
      {qrWebsite, "müller.example/grüße", {}, "http://müller.example/grüße"},
      {qrWebsite, "https://a.example/?x=1&y=<2>", {}, "https://a.example/?x=1&y=<2>"},
      {qrWebsite, u"\u00A0https://a.example/a \r\n  long-way\n"_qs, {}, "https://a.example/along-way"},
      {qrEmail, "jörg@a.example", {}, "mailto:jörg@a.example"},
      {qrEmail, " a@a.example ", {}, "mailto:a@a.example"},
      {qrPhone, "+4930123", {}, "tel:+4930123"},
      {qrSms, "0171", "Um 12:30 im Café", "smsto:0171:Um 12:30 im Café"},
      {qrText, " Schöne Grüße\naus Köln €", {}, " Schöne Grüße\naus Köln €"}};
  for (const auto& each : cases) {
    ShowEmptyPage();
    TQrCode code;
    code.Color = TColor::FromRgb(20, 60, 120);
    code.SetContent(each.Kind, each.Entry, each.Message);
    AddQrCode(Context, code);
    EXPECT_EQ(Scan(Context.ProjectFolder() + "Images/" + FileNameOf(Code()->Image().GetFileName())),
              each.Encoded);
    TDialog dialog(nullptr);
    dialog.SetBarCodeText(Code()->TagVariant());
    EXPECT_EQ(dialog.GetBarcode().Text, each.Encoded);
    EXPECT_EQ(dialog.GetBarcode().Color, code.Color);
    EXPECT_EQ(dialog.edtSms->toPlainText(), each.Message);
  }
}

TEST_F(QrCodes, TheSymbolHasItsMarginsAndOldOrDamagedSettingsAreRead) {
  const TQrCode old = TQrCode::FromSettings(
      "<?xml "
      "version=\"1.0\"?>\r\n<Root><width>3</width><type>2</type><color>255</color><text>tel:1</text></Root>");
  EXPECT_EQ(old.Entry(), "1");
  const TBitmap32 picture = old.Draw();
  const TColor32 red{0xFFFF0000}, white{0xFFFFFFFF};
  EXPECT_EQ(picture.Width(), 354);
  EXPECT_TRUE(picture.Pixel(14, 14) == white && picture.Pixel(15, 15) == red);
  EXPECT_TRUE(picture.Pixel(337, 15) == red && picture.Pixel(338, 15) == white);
  for (const char* damaged : {"<a><type>1", "Hallo", "<a><type>9</type><text>x</text></a>"})
    EXPECT_EQ(TQrCode::FromSettings(damaged).Text, "") << damaged;
}

TEST_F(QrCodes, TheDialogStaysOpenUntilItHasACode) {
  Open("ALB000020");
  WhenShown<TDialog>([](TDialog& dialog) {
    SaveShot(dialog, "qrcode-website");
    dialog.edtUrl->insert(" www.a.example/a-\n long-way\n");
    EXPECT_EQ(dialog.edtUrl->text(), " www.a.example/a-long-way");
    EXPECT_EQ(dialog.GetBarcode().Text, "http://www.a.example/a-long-way");
    ChooseKind(dialog, qrSms);
    dialog.btNext->click();
    EXPECT_TRUE(IsMarked(dialog.edtSms) && IsMarked(dialog.edtSmsTo));
    EXPECT_EQ(dialog.focusWidget(), dialog.edtSmsTo);
    QTest::keyClicks(dialog.edtSmsTo, "+49 a");
    dialog.edtSmsTo->insert("17 / 1");  // as pasting does
    EXPECT_EQ(dialog.edtSmsTo->text(), "+49171");
    dialog.edtSms->setPlainText(QString(1200, u'ä'));
    dialog.btNext->click();
    EXPECT_TRUE(IsMarked(dialog.edtSms) && !IsMarked(dialog.edtSmsTo) && dialog.lblTooLong->isVisible());
    ProcessMessages();
    SaveShot(dialog, "qrcode-too-long");
    dialog.edtSms->setPlainText("Hallo");
    dialog.btnWidthMinus->click();
    EXPECT_EQ(dialog.edtWidth->text(), "3");
    for (int i = 0; i < 9; ++i) dialog.btnWidthPlus->click();
    dialog.btNext->click();
  });
  Context.Commands.acQRCode.trigger();
  ASSERT_TRUE(Code());
  EXPECT_NEAR(Code()->DocWidth(), 100, 0.1);
  EXPECT_FALSE(Code()->AllowRotate());
  EXPECT_EQ(Scan(Code()->Image().GetFileName()), "smsto:+49171:Hallo");
}

TEST_F(QrCodes, AChangedCodeKeepsItsPlaceAndCanBeTakenBack) {
  Open("ALB000020");
  AddQrCode(Context, {qrText, 3, {}, "alt"});
  Code()->SetDocBounds(20, 30, 45, 45);
  ASSERT_TRUE(Context.acFileSaveExecute());
  WhenShown<TDialog>([](TDialog& dialog) {
    EXPECT_FALSE(dialog.btnWidthPlus->isEnabled());
    dialog.edtText->setPlainText("neu");
    dialog.btNext->click();
  });
  Context.Offers.EditQrCode(*Code());
  EXPECT_TRUE(Document.Modified());
  EXPECT_EQ(Scan(Code()->Image().GetFileName()), "neu");
  EXPECT_EQ(std::tuple(Code()->DocLeft(), Code()->DocTop(), Code()->DocWidth(), Code()->DocHeight()),
            std::tuple(20, 30, 45, 45));
  Context.UndoObj.Undo();
  EXPECT_EQ(Scan(Code()->Image().GetFileName()), "alt");

  const TPageSnapshot before(Context.Page());
  const TFullDisk full(100);
  ChangeQrCode(Context, *Code(), {qrText, 3, {}, "voll"});
  AddQrCode(Context, {qrText, 3, {}, "voll"});
  EXPECT_EQ(Messages->Shown.size(), 2);
  EXPECT_TRUE(TPageSnapshot(Context.Page()) == before);
}

TEST_F(QrCodes, OnASoftcoversSinglePagesItLiesInThePrintedHalf) {
  Open("DPB000002");
  for (const auto& [page, share] : {std::pair{1, 0.75}, {2, 0.5}, {Document.GetPageCount() - 1, 0.25}}) {
    ShowEmptyPage(page);
    AddQrCode(Context, {qrText, 4, {}, "x"});
    EXPECT_NEAR(Code()->DocLeft() + 20, share * Context.Page().DocWidth(), 0.1) << page;
    Context.UndoObj.Undo();
    EXPECT_FALSE(Code());
  }
}

}  // namespace
