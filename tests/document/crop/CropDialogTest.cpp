#include "document/crop/CropDialog.h"
#include "document/crop/HotSpotImage.h"
#include "document/effects/RegisterEffects.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/photos/RegisterPhotoShapes.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Jpeg.h"
#include "platform/images/Png.h"
#include "support/Pictures.h"
#include "support/ProgramParts.h"
#include "support/TestShapeHost.h"

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QLineEdit>
#include <QSlider>
#include <QTemporaryDir>
#include <QTest>

namespace {

class CropDialog : public testing::Test {
 protected:
  CropDialog() {
    RegisterPhotoShapes();
    RegisterEffects();
    Save("Thumbnail.jpg", {600, 400});
    Save("Full.png", {1800, 1200});
    Box.SetDocBounds(0, 0, 150, 100);
    Box.SetTag(1);
    Box.SetName("IMAGE");
    Box.Image().LoadFromFile(Folder.filePath("Thumbnail.jpg"));
    Box.SetCropRect({150, 100, 450, 300});
    Box.Thumbnail = Folder.filePath("Thumbnail.jpg");
    Box.Duplicate = Folder.filePath("Full.png");
    Host.Changes = 0;
  }
  void Save(const QString& name, QSize size) const {
    const TBitmap32 photo = PhotoLike(size.width(), size.height());
    WriteFileSafely(Folder.filePath(name), name.endsWith("png") ? EncodePng(photo) : EncodeJpeg(photo));
  }

  /// Opens the window, lets `act` work in it, and leaves it by a button.
  bool Edit(const std::function<void(TfrmCropBitmap&)>& act, const char* button = "btnForward") {
    WhenShown([&](TForm& form) {
      act(dynamic_cast<TfrmCropBitmap&>(form));
      Click(form, button);
    });
    return ShowCropDialog(Box, CreateCropDialog());
  }
  static void Click(TForm& form, const char* button) {
    auto* found = form.findChild<QAbstractButton*>(button);
    ASSERT_NE(found, nullptr) << button;
    found->click();
  }
  /// The middle of a hot spot by its place in the picture.
  static void ClickAt(TForm& form, const char* image, QPoint place) {
    QTest::mouseClick(form.findChild<THotSpotImage*>(image), Qt::LeftButton, {}, place);
  }
  static QWidget& View(TForm& form) { return *form.findChild<QWidget*>("imgView"); }
  static bool Warns(TForm& form) { return form.findChild<QWidget*>("lblWarningBottom")->isVisible(); }

  TProgramParts Parts;
  QTemporaryDir Folder;
  TTestShapeHost Host;
  TdtpCropBitmap& Box = Host.Add<TdtpCropBitmap>();
};

const QPoint Left(23, 75), Right(127, 75), Up(75, 23), Centre(75, 75), MirrorAcross(36, 26);

}  // namespace

TEST_F(CropDialog, TakesOverTheFrameOnlyWhenConfirmed) {
  const auto moveFrame = [](TfrmCropBitmap& form) {
    ClickAt(form, "hsiPositioning", Left);
    ClickAt(form, "hsiPositioning", Up);
    SaveShot(form, "crop_window");
  };
  EXPECT_FALSE(Edit(moveFrame, "btnBackward"));
  EXPECT_EQ(Box.CropRect(), (TCropRect{150, 100, 450, 300}));
  EXPECT_EQ(Host.Changes, 0);
  EXPECT_TRUE(Edit(moveFrame));
  EXPECT_EQ(Box.CropRect(), (TCropRect{144, 96, 444, 296})) << "a hundredth of the photo at a time";
  EXPECT_GT(Host.Changes, 0);
  EXPECT_TRUE(Edit([](TfrmCropBitmap& form) {
    for (int i = 0; i < 60; ++i) ClickAt(form, "hsiPositioning", Right);
  }));
  EXPECT_EQ(Box.CropRect(), (TCropRect{300, 96, 600, 296}));
  Box.SetTag(-1);
  EXPECT_FALSE(ShowCropDialog(Box, CreateCropDialog())) << "no photo of the customer, no window";
}

TEST_F(CropDialog, GivesTheCropOfTheStoredPhotoFromAMirroredOne) {
  EXPECT_TRUE(Edit([](TfrmCropBitmap& form) {
    ClickAt(form, "hsiMirroring", MirrorAcross);
    EXPECT_EQ(form.CropBox(), (TCropRect{150, 100, 450, 300}));
    ClickAt(form, "hsiPositioning", Left);
  }));
  EXPECT_TRUE(Box.Mirrored());
  EXPECT_EQ(Box.CropRect(), (TCropRect{156, 100, 456, 300}));
  EXPECT_TRUE(Edit([](TfrmCropBitmap& form) { ClickAt(form, "hsiPositioning", Left); }));
  EXPECT_EQ(Box.CropRect(), (TCropRect{162, 100, 462, 300}));
}

TEST_F(CropDialog, WarnsWhenTheFrameGetsTooSmallForThePaper) {
  // 4.72 pixels per millimetre are 709 of the full photo, and 236 of the one that is shown.
  EXPECT_TRUE(Edit([](TfrmCropBitmap& form) {
    EXPECT_FALSE(Warns(form));
    // The photo fills the view in one direction, and the frame is its middle half.
    const QSize quarter = QSize(600, 400).scaled(View(form).size(), Qt::KeepAspectRatio) / 4;
    const QPoint middle = View(form).rect().center();
    QTest::mousePress(&View(form), Qt::LeftButton, {},
                      middle + QPoint(quarter.width() - 4, quarter.height() - 4));
    QTest::mouseMove(&View(form), middle);
    QTest::mouseRelease(&View(form), Qt::LeftButton, {}, middle);
    EXPECT_TRUE(Warns(form));
    SaveShot(form, "crop_window_warning");
  }));
  EXPECT_EQ(Box.CropRect().Width(), 236) << "and smaller it does not get";
  Box.Duplicate = Folder.filePath("gone.jpg");
  EXPECT_TRUE(Edit([](TfrmCropBitmap& form) { EXPECT_TRUE(Warns(form)); }));
  Box.SetName("BACKGROUNDLEFT");
  EXPECT_TRUE(Edit([](TfrmCropBitmap& form) { EXPECT_FALSE(Warns(form)); }));
}

TEST_F(CropDialog, EnhancesByHandOrByItself) {
  int hints = 0, switchedOff = 0;
  const auto open = [&](const std::function<void(TfrmCropBitmap&)>& act) {
    return Edit([&](TfrmCropBitmap& form) {
      form.ImageEnhancementHintDialogEvent = [&](QWidget* lamp) { hints += lamp->isVisible(); };
      form.ImageEnhancementOffDialogEvent = [&] { ++switchedOff; };
      Click(form, "btnEffects");
      act(form);
    });
  };
  const auto bar = [](TForm& form, const char* name) { return form.findChild<QSlider*>(name); };
  EXPECT_TRUE(open([&](TfrmCropBitmap& form) {
    ClickAt(form, "imgEnhancementGREEN", {10, 10});
    SaveShot(form, "crop_window_effects");
    Click(form, "chbEnhancement");
    EXPECT_EQ(form.WorkingBox().Tag(), 2);
    SaveShot(form, "crop_window_plain");
    Click(form, "chbEnhancement");
    Click(form, "btnBrightnessMax");
    Click(form, "btnBrightnessMax");
    EXPECT_EQ(form.WorkingBox().Tag(), 2);
    EXPECT_FALSE(form.findChild<QWidget*>("chbEnhancement")->isEnabled());
    bar(form, "trbContrast")->setValue(990);
    Click(form, "btnContrastMax");
    EXPECT_EQ(bar(form, "trbContrast")->value(), 1000);
    bar(form, "trbOpacity")->setValue(102);
    EXPECT_EQ(form.findChild<QLineEdit*>("edtOpacity")->text(), "40");
    SaveShot(form, "crop_window_changed");
  }));
  EXPECT_EQ(hints, 1);
  EXPECT_EQ(switchedOff, 1);
  EXPECT_EQ(Box.Tag(), 2);
  EXPECT_EQ(Box.MasterAlpha(), 102);
  const auto* light = Box.EffectByClass<TdtpBrightContrEffect>();
  EXPECT_FLOAT_EQ(light->Brightness(), 8);
  EXPECT_FLOAT_EQ(light->Contrast(), 4);

  EXPECT_TRUE(open([&](TfrmCropBitmap& form) {
    EXPECT_EQ(bar(form, "trbBrightness")->value(), 40);
    EXPECT_EQ(bar(form, "trbContrast")->value(), 1000);
    Click(form, "btnBrightness");
    Click(form, "btnContrast");
    Click(form, "chbEnhancement");
  }));
  EXPECT_EQ(Box.Tag(), 1);
  EXPECT_EQ(switchedOff, 1);
}

TEST_F(CropDialog, ShowsWhatTheMaskLeavesOfThePhoto) {
  auto& mask = Box.EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpPolygonMask>();
  mask.SetStyle(TdtpPolygonMaskStyle::psShape);
  mask.SetEnabled(true);
  EXPECT_TRUE(Edit([](TfrmCropBitmap& form) {
    SaveShot(form, "crop_window_mask");
    const QImage shown = View(form).grab().toImage();
    const QPoint middle = shown.rect().center();
    const QRgb inside = shown.pixel(middle), corner = shown.pixel(middle - QPoint(150, 95));
    EXPECT_GT(qGreen(corner), qGreen(inside) + 20);
  }));
}
