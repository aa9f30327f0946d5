#include "LookFixture.h"
#include "document/crop/frmCropBitmap.h"
#include "editors/creative/look/TurnedPhotos.h"
#include "support/FullDisk.h"

#include <QPainter>

namespace {

class PhotoCommands : public TLookFixture {
 protected:
  QStringList Files(const char* folder) const {
    return QDir(Context.ProjectFolder() + folder).entryList({"IMG1*", ".*"}, QDir::Files | QDir::Hidden);
  }
};

TEST(TurnedPhotos, AreNamedByHowFarTheyAreTurned) {
  const struct {
    const char *File, *Clockwise, *Back;
  } cases[] = {{"/p/A.JPG", "A_090.jpg", "A_270.jpg"},
               {"A_090.jpg", "A_180.jpg", "A.jpg"},
               {"A_180.jpg", "A_270.jpg", "A_090.jpg"},
               {"/my_270/A_270.jpg", "A.jpg", "A_180.jpg"},
               {"A_b.jpg", "A_b_090.jpg", "A_b_270.jpg"}};
  for (const auto& each : cases) {
    EXPECT_EQ(TurnedPhotoName(each.File, true), each.Clockwise);
    EXPECT_EQ(TurnedPhotoName(each.File, false), each.Back);
  }
}

TEST_F(PhotoCommands, FourTurnsComeBackToTheOriginalFile) {
  QImage photo(Photo);
  QPainter(&photo).fillRect(0, 0, 50, 50, Qt::red);
  photo.save(Photo);
  TdtpCropBitmap& box = SelectedPhoto();
  const QByteArray stored = ReadFile(ProjectPaths::DatFileOf(Variables::Project.FileName));
  Document.SetModified(false);
  Control("btnShapeRotateRight").click();
  EXPECT_GT(QImage(box.Image().GetFileName()).pixelColor(290, 10).red(), 200);
  EXPECT_EQ(QImage(Context.ProjectFolder() + "Images/IMG1_090.jpg").size(), QSize(1200, 1600));
  EXPECT_EQ(box.DocRect(), (TFloatRect{30, 60, 110, 120}));
  EXPECT_EQ(box.CropRect(), box.GetDefaultCropRect());
  EXPECT_TRUE(Document.Modified());
  EXPECT_EQ(ReadFile(ProjectPaths::DatFileOf(Variables::Project.FileName)), stored) << "nobody has saved";
  EXPECT_EQ(Context.UseCounts.CountOf(Photo), 1);

  for (int i = 0; i < 3; ++i) Control("btnShapeRotateRight").click();
  EXPECT_EQ(box.Image().GetFileName(), Photo);
  for (const char* folder : {"Images", "Thumbnails"})
    EXPECT_EQ(Files(folder).join(' '), "IMG1.JPG IMG1_090.jpg IMG1_180.jpg IMG1_270.jpg");

  box.SetMirrored(true);
  Control("btnShapeRotateRight").click();
  EXPECT_EQ(FileNameOf(box.Image().GetFileName()), "IMG1_270.jpg");
  box.SetFlipped(true);
  Control("btnShapeRotateLeft").click();
  EXPECT_EQ(FileNameOf(box.Image().GetFileName()), "IMG1_180.jpg");
  Commands.acUndo.trigger();
  EXPECT_EQ(CreativeEditorTools::IsFileUsedInDocument(Document, "IMG1_270.jpg"), 1);
}

TEST_F(PhotoCommands, APhotoThatCannotBeTurnedStaysAsItIs) {
  TdtpCropBitmap& box = SelectedPhoto();
  Context.UndoObj.UndoClear();
  {
    const TFullDisk full(2000);
    Commands.acShapeRotateLeft.trigger();
  }
  EXPECT_EQ(Files("Images").join(' '), "IMG1.JPG");
  WriteFileSafely(Photo, "kein Foto");
  Commands.acShapeRotateLeft.trigger();
  EXPECT_EQ(Messages->Shown.filter("nicht gedreht").size(), 2);
  EXPECT_EQ(box.Image().GetFileName(), Photo);
  EXPECT_FALSE(Context.UndoObj.CanUndo());
}

TEST_F(PhotoCommands, ZoomingKeepsTheMiddleAndTellsOnceWhenThePhotoGetsCoarse) {
  TdtpCropBitmap& box = SelectedPhoto();
  Control("btnShapeCropMinus").click();
  EXPECT_EQ(box.CropRect(), (TCropRect{0, 0, 400, 300}));
  for (int i = 0; i < 16; ++i) {
    Control("btnShapeCropPlus").click();
    if (i == 0) {
      EXPECT_EQ(box.CropRect(), (TCropRect{18, 14, 382, 287}));
    }
    ProcessMessages();
  }
  EXPECT_EQ(QualityMessages, 1);

  box.SetCropRect({100, 50, 121, 250});
  Control("btnShapeCropPlus").click();
  EXPECT_EQ(box.CropRect().ToRect().size(), QSize(20, 187));
  box.SetCropRect({300, 100, 400, 180});
  Control("btnShapeCropMinus").click();
  EXPECT_EQ(box.CropRect(), (TCropRect{290, 96, 400, 184}));
}

TEST_F(PhotoCommands, OnlyTheCropWindowOfADoubleClickExplainsTheEnhancement) {
  SelectedPhoto();
  for (const bool byButton : {true, false}) {
    WhenShown<TfrmCropBitmap>([byButton](TfrmCropBitmap& form) {
      EXPECT_EQ(!form.ImageEnhancementHintDialogEvent, byButton);
      if (!byButton) ExpectEnhancementNote();
      form.findChild<QAbstractButton*>("btnBrightnessMax")->click();
      form.reject();
    });
    if (byButton)
      Control("btnShapeCropping").click();
    else
      QTest::mouseDClick(Context.View.viewport(), Qt::LeftButton, {}, PixelOf(45, 75));
  }
}

TEST_F(PhotoCommands, TheFullPhotoBecomesAPaleBackground) {
  std::vector<TBackgroundChoice> choices;
  Context.Offers.AddBackground = [&](const TBackgroundChoice& choice) { choices.push_back(choice); };
  TdtpCropBitmap& box = SelectedPhoto();
  box.SetMirrored(true);
  Control("btnShapeAsBackground").click();
  ASSERT_EQ(choices.size(), 1);
  const auto& [file, kind, opacity, isFromPhoto, flipped, mirrored] = choices.front();
  EXPECT_EQ(
      std::tuple(file, kind, opacity, isFromPhoto, flipped, mirrored),
      std::tuple(Context.ProjectFolder() + "Images/IMG1.JPG", QString("STRETCH"), 120, true, false, true));
  EXPECT_FALSE(Document.HasSelection());

  RemoveFile(file);
  Select({&box});
  Control("btnShapeAsBackground").click();
  EXPECT_EQ(choices.size(), 1);
  EXPECT_EQ(Messages->Shown.size(), 1);
}

}  // namespace
