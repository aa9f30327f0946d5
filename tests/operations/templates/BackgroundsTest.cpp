#include "operations/templates/BackgroundPictures.h"
#include "operations/templates/Backgrounds.h"
#include "platform/graphics/Draw.h"
#include "platform/images/ImageInfo.h"
#include "support/OperationsFixture.h"

namespace {
class Backgrounds : public TOperationsFixture {
 protected:
  void Add(int page, const CreativeEditorTools::TBackground& background) {
    CreativeEditorTools::AddBackgroundToPage(*Project, Page(page), background, page);
  }
  QString PreviewOf(int page, const QString& name = "BACKGROUND") const {
    return Shape<TdtpCropBitmap>(page, name).Image().GetFileName();
  }
  TBitmap32 FullPictureOf(int page, const QString& name = "BACKGROUND") const {
    return LoadImageFile(InProject("Images/" + FileNameOf(PreviewOf(page, name))));
  }
  /// Red on the left, blue on the right.
  static QString WriteHalves(QSize size) {
    TBitmap32 picture(size.width(), size.height(), {0xFF0000FF});
    FillRectangle(picture, {0, 0, size.width() / 2, size.height()}, {0xFFFF0000});
    const QString file = WriteResource("Test/halves.png", {});
    SaveImageFile(picture, file);
    return file;
  }
  static QString WriteGradient(const QByteArrayList& colors) {
    return WriteResource(
        "Test/gradient.xml",
        "<gradient><colors><color value='" + colors.join("'/><color value='") + "'/></colors></gradient>");
  }
};
}  // namespace

TEST_F(Backgrounds, HalvesLieAboveTheWholeOneWhichReplacesThem) {
  Open("ALB000020");
  AddShape<TdtpCropBitmap>(1, "IMAGE");
  Add(1, {.Kind = "COLORS", .Opacity = 100, .Color = {0xFF}});
  Add(1, {.Kind = "COLORS", .Name = "BACKGROUNDRIGHT"});
  Shape(1, "BACKGROUNDRIGHT").SetMasterAlpha(50);
  Add(1, {.Kind = "COLORS", .Name = "BACKGROUNDRIGHT", .Color = {0xFF0000}});
  Add(1, {.Kind = "PLAID"});
  Add(1, {.Kind = "COLORS", .Name = "GROUND"});
  EXPECT_EQ(Names(1), "BACKGROUND BACKGROUNDRIGHT IMAGE");
  const TdtpShape &whole = Shape(1, "BACKGROUND"), &half = Shape(1, "BACKGROUNDRIGHT");
  EXPECT_EQ(PlaceOf(half), "213 0 213 303");
  EXPECT_EQ(whole.Hint() + half.Hint(), "clRedclBlue");
  EXPECT_EQ(QList({whole.MasterAlpha(), half.MasterAlpha(), whole.Tag(), half.Tag()}),
            QList({100, 255, 1, 1}));
  EXPECT_FALSE(half.AllowMove());
  EXPECT_GT(FullPictureOf(1, "BACKGROUNDRIGHT").Pixel(9, 9).Blue(), 250);
  Add(1, {.Kind = "COLORS"});
  EXPECT_EQ(Names(1), "BACKGROUND IMAGE");
}

TEST_F(Backgrounds, APictureIsCopiedOnceAndKeepsItsNameInTheHint) {
  Open("CRD000003");
  const QString file = WritePicture("Test/sea.jpg", {3000, 1500}, 0xFF0080FF);
  Add(0, {file, "STRETCH"});
  Add(1, {file, "CROP"});
  EXPECT_EQ(PreviewOf(0), PreviewOf(1));
  EXPECT_EQ(ReadImageInfo(PreviewOf(1)).Width, 1024);
  WritePicture("Test/sea.jpg", {3000, 1500}, 0xFF00FF80);
  Add(1, {file, "CROP"});
  EXPECT_NE(PreviewOf(0), PreviewOf(1));
  EXPECT_EQ(ReadImageInfo(PreviewOf(1)).Width, 2000);
  EXPECT_EQ(Shape(1, "BACKGROUND").Hint(), "sea.jpg");
}

TEST_F(Backgrounds, TilesCoverThePage) {
  Open("CRD000003");
  Page(0).DocResize(127, 50.8F);
  Add(0, {WriteHalves({100, 70}), "TILE"});
  const TBitmap32 picture = FullPictureOf(0);
  ASSERT_EQ(picture.Bounds().size(), QSize(750, 300));
  EXPECT_GT(picture.Pixel(725, 295).Red(), 240);
  EXPECT_GT(picture.Pixel(675, 295).Blue(), 240);
  EXPECT_EQ(ReadImageInfo(PreviewOf(0)).Width, 500);
}

TEST_F(Backgrounds, OnAFoldedCardTheLeftHalfIsTheBack) {
  Open("CRD000001");
  for (const auto& [kind, size] : {std::pair{"CROP", QSize(3000, 1000)}, {"TILE", QSize(1310, 2000)}}) {
    Add(2, {WriteHalves(size), kind});
    EXPECT_GT(FullPictureOf(2).Pixel(50, 50).Red(), 240) << kind;
    EXPECT_GT(FullPictureOf(0).Pixel(50, 50).Blue(), 240) << kind;
    EXPECT_TRUE(PreviewOf(0).endsWith("F.JPG") && PreviewOf(2).endsWith("B.JPG"));
    EXPECT_EQ(Names(0).count("BACKGROUND"), 1);
    EXPECT_FALSE(Names(1).contains("BACKGROUND"));
  }
  Document->SaveToFile(ProjectPaths::DatFileOf(File));
  Add(0, {WriteGradient({"clRed", "clBlue"}), "GRADIENT"});
  Document->SaveToFile(ProjectPaths::DatFileOf(File));
  Reopen(File);
  EXPECT_TRUE(PreviewOf(2).endsWith("B.PNG"));
  EXPECT_EQ(CreativeEditorTools::SetCardCropSize({140, 100}, {3000, 1000}), QSize(2800, 1000));
  EXPECT_EQ(CreativeEditorTools::SetCardCropSize({140, 100}, {1000, 1000}), QSize(1000, 358));
}

TEST_F(Backgrounds, TheOldOneStaysWhenThePictureCannotBeMade) {
  Open("CRD000003");
  Add(0, {.Kind = "COLORS"});
  const QString before = PreviewOf(0);
  EXPECT_THROW(Add(0, {WriteGradient({"clRed"}), "GRADIENT"}), EMathError);
  EXPECT_THROW(Add(0, {WriteResource("Test/damaged.jpg", "no picture"), "TILE"}), std::exception);
  EXPECT_EQ(PreviewOf(0), before);
}

TEST_F(Backgrounds, AGradientRunsThroughAllItsColours) {
  const QString file = WriteGradient({"clRed", "clLime", "clBlue"});
  const auto rows = [&](int height, const QList<int>& wanted) {
    TBitmap32 picture(2, height);
    CreativeEditorTools::GetGradientBitmap(picture, file);
    QStringList colors;
    for (const int row : wanted) colors << QString::number(picture.Pixel(1, row).Value, 16).mid(2);
    return colors.join(' ');
  };
  EXPECT_EQ(rows(100, {0, 25, 50, 99}), "ff0000 7f7f00 00ff00 0000ff");
  EXPECT_EQ(rows(101, {50, 100}), "00ff00 0000ff");
  EXPECT_EQ(rows(2, {0, 1}), "ff0000 00ff00");

  const TPictureStore store(Folder.path());
  const QString preview = CreativeEditorTools::AddGradientPicture(file, {2000, 10}, store);
  EXPECT_EQ(ReadImageInfo(store.ImageFile(FileNameOf(preview))).Width, 10000);
}
