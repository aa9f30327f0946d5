#include "document/drawn/dtpGroupShape.h"
#include "operations/pages/PagePreviews.h"
#include "operations/shapes/PictureShapes.h"
#include "platform/images/ImageInfo.h"
#include "support/OperationsFixture.h"

namespace {
class PagePreviews : public TOperationsFixture {
 protected:
  /// Page 0 is empty, 300 x 200 mm and without margins.
  PagePreviews() {
    Open("CRD000003");
    Page(0).ShapeClear();
    Page(0).DocResize(300, 200);
    Page(0).SetMarginLeft(0);
    Page(0).SetMarginTop(0);
    Page(0).SetMarginRight(0);
    Page(0).SetMarginBottom(0);
  }

  std::unique_ptr<TdtpShape> Patch(const QString& name, int tag, const TShapePlace& place, quint32 color) {
    auto box = CreativeEditorTools::NewPhotoBox(120, place, 0,
                                                WritePicture("Test/" + name + ".png", {40, 40}, color));
    box->SetName(name);
    box->SetTag(tag);
    return box;
  }
  TdtpShape& AddPatch(const QString& name, int tag, const TShapePlace& place, quint32 color) {
    return Page(0).ShapeAddNew(Patch(name, tag, place, color));
  }

  TBitmap32 Picture() {
    CreativeEditorTools::GetPageJpg(Page(0), *Project, InProject("page.png"), 150, 150);
    return LoadImageFile(InProject("page.png"));
  }

  static constexpr quint32 Red = 0xFFFF0000, Blue = 0xFF0000FF, White = 0xFFFFFFFF;
};
}  // namespace

TEST_F(PagePreviews, ShowNeitherHintsNorPlaceholders) {
  float left = 0;
  for (const auto& [name, tag] : {std::pair{"IMAGE", 1},
                                  {"EMPTY", -1},
                                  {"HINTTEXT", 10001},
                                  {"MARGIN", 10001},
                                  {"DRAGDROPHINT", 10001}})
    AddPatch(name, tag, {std::exchange(left, left + 50), 0, 50, 200}, Red);
  auto& group = AddShape<TdtpGroupShape>(0, "GROUP");
  group.SetDocBounds(250, 0, 50, 200);
  group.ShapeAdd(Patch("INSIDE", -1, {0, 0, 50, 200}, Red));

  CreativeEditorTools::GetPagePreviewOld(Page(0), InProject("Previews/strip.jpg"));
  EXPECT_EQ(ReadImageInfo(InProject("Previews/strip.jpg")).Format, TImageFormat::Bmp);
  const TBitmap32 strip = LoadImageFile(InProject("Previews/strip.jpg")), picture = Picture();
  ASSERT_EQ(strip.Bounds().size(), QSize(1000, 667));
  ASSERT_EQ(picture.Bounds().size(), QSize(150, 100));
  for (const TBitmap32* each : {&strip, &picture}) {
    for (int i = 0; i < 6; ++i)
      EXPECT_EQ(each->Pixel(each->Width() * (2 * i + 1) / 12, 50).Value, i == 0 ? Red : White) << i;
    EXPECT_EQ(each->Pixel(each->Width() - 1, 50).Value, 0xFFC0C0C0);
  }
}

TEST_F(PagePreviews, LeaveThePageAsItWasAlsoAfterAFailure) {
  AddPatch("EMPTY", -1, {0, 0, 50, 50}, Red).SetSelected(true);
  AddPatch("HINTOFF", 10001, {0, 0, 50, 50}, Red).SetVisible(false);
  AddPatch("VISUAL", 10001, {0, 0, 50, 50}, Red);
  Document->SetHelperMethod(hmGrid);
  const int steps = Document->UndoCount();
  Picture();
  WriteFileSafely(InProject("file"), QByteArray("x"));
  EXPECT_THROW(CreativeEditorTools::GetPagePreviewOld(Page(0), InProject("file/strip.jpg")), EFileError);
  Shape(0, "VISUAL").SetHint(WriteResource("Test/damaged.png", "no picture"));
  EXPECT_THROW(Picture(), std::exception);

  EXPECT_EQ(QList({Shape(0, "EMPTY").Visible(), Shape(0, "HINTOFF").Visible(), Shape(0, "VISUAL").Visible()}),
            QList({true, false, true}));
  EXPECT_TRUE(Shape(0, "EMPTY").Selected());
  EXPECT_EQ(Document->HelperMethod(), hmGrid);
  EXPECT_EQ(Document->UndoCount(), steps);
  // What was changed before is still saved, and what was saved stays so.
  Document->SaveToFile(ProjectPaths::DatFileOf(File));
  Reopen(File);
  EXPECT_EQ(Names(0, true), "EMPTY HINTOFF VISUAL");
  CreativeEditorTools::GetPagePreviewOld(Page(0), InProject("strip.jpg"));
  EXPECT_FALSE(Document->Modified() || Page(0).Modified());
}

TEST_F(PagePreviews, CutTheMarginsOffAndShowACanvasEdge) {
  Page(0).SetMarginLeft(100);
  AddPatch("IMAGE", 1, {0, 0, 100, 200}, Red);
  AddPatch("HINTCANVASBORDER", 10001, {200, 0, 100, 100}, Red);
  WritePicture("KeyAccount/LIN/BOTTOMLEFTDEFAULT.png", {10, 10}, Blue);
  const TBitmap32 picture = Picture();
  ASSERT_EQ(picture.Bounds().size(), QSize(150, 150));
  EXPECT_EQ(picture.Pixel(20, 100).Value, White);
  EXPECT_EQ(picture.Pixel(110, 30).Value, Blue);
}

TEST_F(PagePreviews, AVisualMayStandOutAndHasItsOwnPictureForThem) {
  AddPatch("VISUAL", 10001, {220, 0, 100, 100}, Red)
      .SetHint(WritePicture("Test/preview.png", {40, 80}, Blue));
  const TBitmap32 picture = Picture();
  ASSERT_EQ(picture.Bounds().size(), QSize(150, 94));
  EXPECT_EQ(picture.Pixel(146, 20).Value, Blue);
  EXPECT_EQ(picture.Pixel(146, 70).Value, White);
}

TEST_F(PagePreviews, AVisualBehindThePageShowsWhereNothingIsEngraved) {
  AddPatch("VISUALBACK", 10001, {0, 0, 300, 200}, Blue);
  AddPatch("INK", 1, {0, 0, 100, 200}, 0xFF000000);
  AddPatch("GREY", 1, {100, 0, 100, 200}, 0xFF808080);
  const TBitmap32 picture = Picture();
  EXPECT_EQ(picture.Pixel(25, 50).Value, 0xFF000000);
  EXPECT_NEAR(picture.Pixel(75, 50).Red(), 64, 2);
  EXPECT_EQ(picture.Pixel(125, 50).Value, Blue);
}

TEST_F(PagePreviews, OfAProjectOnlyTheMissingOnesAreMadeAndABookShowsItsFront) {
  Open("CRD000001");
  CreateFolder(InProject("Previews"));
  WriteFileSafely(InProject("Previews/PREVIEW002.jpg"), QByteArray("kept"));
  CreativeEditorTools::CreatePagePreviews(*Project, File, nullptr);
  EXPECT_EQ(ListFiles(InProject("Previews")),
            QStringList({"PREVIEW001.jpg", "PREVIEW002.jpg", "PREVIEW003.jpg"}));
  EXPECT_EQ(ReadFile(InProject("Previews/PREVIEW002.jpg")), "kept");

  Open("ALB000020");
  CreativeEditorTools::MakePreviewImage(*Document, "ALB", ProjectsFolder, Variables::Project.GetName());
  const TImageFileInfo front = ReadImageInfo(InProject("Previews/PREVIEW000.jpg"));
  EXPECT_EQ(front.Format, TImageFormat::Jpeg);
  // Of 150 pixels for both halves and the spine.
  EXPECT_NEAR(front.Width, 150 * 210 / (210 + 9.8 + 210), 1.5);
  EXPECT_NEAR(1.0 * front.Width / front.Height, 210.0 / 297, 0.01);
}

TEST_F(PagePreviews, TheInkIsTheArticlesOrThatOfItsFirstAdditive) {
  using CreativeEditorTools::GetFontColor;
  TXmlNode article = CreativeEditorTools::CatalogueArticleOf(*Project);
  EXPECT_EQ(QList({GetFontColor(nullptr).Value, GetFontColor(Project.get()).Value}), QList({0U, 0U}));
  for (TXmlNode item : article.Child("additives").FirstChild()) item.SetAttribute("fontcolor", "$00102030");
  EXPECT_EQ(GetFontColor(Project.get()), TColor{0x102030});
  article.SetAttribute("fontcolor", "clRed");
  EXPECT_EQ(GetFontColor(Project.get()), TColor{0xFF});
}

TEST_F(PagePreviews, MonthSheetsAreNamedByTheirMonth) {
  using CreativeEditorTools::GetMonthSheetPageCaption;
  EXPECT_EQ(GetMonthSheetPageCaption("CAL", "CAL000001", -1, 5, 4), "4. Monat");
  EXPECT_EQ(GetMonthSheetPageCaption("CAL", "CAL000001", 2026, 11, 2), "12.2026");
  EXPECT_EQ(GetMonthSheetPageCaption("CAL", "CAL000001", 2026, 11, 3), "01.2027");
  EXPECT_EQ(GetMonthSheetPageCaption("CAL", "CAL000001", 2026, 12, 13), "12.2027");
  EXPECT_EQ(GetMonthSheetPageCaption("CAL", "CAL999999", 2026, 1, 1), "");
}
