#include "DocumentFixture.h"
#include "platform/graphics/Draw.h"
#include "platform/graphics/Stretch.h"
#include "platform/graphics/Turn.h"
#include "support/Pictures.h"
#include "support/SampleDocument.h"
#include "support/TestShapeHost.h"

#include <QPainter>

namespace {

class PagePainting : public DocumentTest {
 protected:
  /// As the view shows it, with some of its ground.
  static TBitmap32 Show(TdtpDocument& document, TDeviceType device = TDeviceType::dtScreen) {
    constexpr float dpm = 3;
    TdtpPage& page = *document.GetCurrentPage();
    TBitmap32 picture(static_cast<int>((page.DocWidth() + 10) * dpm),
                      static_cast<int>((page.DocHeight() + 10) * dpm), {0xFFC8C8C8});
    TDeviceContext context;
    context.DeviceType = device;
    context.Background = ToColor32(page.GetPageColor(), 0);
    context.ActualDpm = context.CacheDpm = dpm;
    page.RenderShape(picture, {-5, -5, page.DocWidth() + 5, page.DocHeight() + 5}, context, TShapeSpace::Own);
    return picture;
  }

  /// Something that looks different from every side.
  static void FillPage(TdtpDocument& document) {
    Add(document, {10, 10, 100, 60}).SetFillColor({0x0000FF});
    Add<TdtpEllipseShape>(document, {40, 80, 90, 130}).SetFillColor({0xFF8000});
    auto& text = Add<TdtpPolygonMemo>(document, {20, 140, 100, 190});
    text.SetWordWrap(true);
    text.SetFontHeight(12);
    text.SetText("Ein Sommer am Meer");
    text.SetDocWidth(80);
  }
};

TEST_F(PagePainting, PaperAndHelperLines) {
  TdtpDocument document;
  document.GetCurrentPage()->SetDocSize(120, 200);
  FillPage(document);
  document.SetDefaultBackgroundTiled(true);
  document.DefaultBackgroundImage().SetBitmap(PhotoLike(240, 160));
  document.GetCurrentPage()->PageGuides().AddGuideDirect({0, 70}, {120, 70});
  document.SetHelperMethod(hmGrid);
  TBitmap32 screen = Show(document);
  SaveShot(screen, "page with helper lines");
  TBitmap32 print = Show(document, TDeviceType::dtPrinter);
  SaveShot(print, "page without helper lines");
  const auto pixel = [](const TBitmap32& picture, float x, float y) {
    return picture.Pixel(static_cast<int>((x + 5) * 3), static_cast<int>((y + 5) * 3));
  };
  EXPECT_EQ(TColor32{0xFFFF0000}, pixel(screen, 118, 70)) << "the guide is red";
  EXPECT_NE(TColor32{0xFFFF0000}, pixel(print, 118, 70));
  EXPECT_EQ(TColor32{0xFFC8C8C8}, pixel(print, 121, 100)) << "a print has no shadow";
  EXPECT_NE(TColor32{0xFFC8C8C8}, pixel(screen, 120.7F, 100));

  document.SetHelperMethod(hmPattern);
  TBitmap32 pattern = Show(document);
  EXPECT_EQ(TColor32{0xFFB0B0B0}, pixel(pattern, 0.5F, 0.5F));
  EXPECT_EQ(TColor32{0xFFFFFFFF}, pixel(pattern, 3.2F, 0.5F));
}

TEST_F(PagePainting, PiecesOfAPrintMakeAWholePageWhicheverWayItLies) {
  TdtpDocument document;
  document.GetCurrentPage()->SetDocSize(120, 200);
  FillPage(document);
  const QRect sheet(30, 20, 1500, 2500);
  const auto print = [&](const TdtpPrintOptions& options, const QRect& target) {
    TBitmap32 paper(1560, 2540, {0xFF808080});
    QImage image = paper.AsImage();
    QPainter painter(&image);
    document.GetCurrentPage()->Print(painter, target, options);
    return paper;
  };
  const TBitmap32 upright = print({}, sheet);
  TBitmap32 page(1500, 2500);
  DrawBitmap(page, {0, 0}, upright, sheet, TDrawMode::Opaque);
  TBitmap32 small = Stretched(page, {300, 500}, TStretchFilter::Linear);
  SaveShot(small, "printed page");

  for (const bool mirrored : {false, true})
    for (const bool flipped : {false, true})
      for (int rotation = 0; rotation < 4; ++rotation) {
        SCOPED_TRACE(QString("%1 %2 %3").arg(rotation).arg(mirrored).arg(flipped).toStdString());
        const bool isTurned = rotation % 2 == 1;
        // A turned page fits a sheet of this shape with room above and below.
        const QRect target = isTurned ? QRect(0, 100, 1500, 1300) : sheet;
        const TBitmap32 printed =
            print({.Rotation = rotation, .Mirrored = mirrored, .Flipped = flipped}, target);
        TBitmap32 expected = isTurned ? Stretched(page, {900, 1500}, TStretchFilter::Linear) : page;
        if (rotation == 1) TurnLeft(expected);
        if (rotation == 2) TurnAround(expected);
        if (rotation == 3) TurnRight(expected);
        if (mirrored) MirrorBitmap(expected);
        if (flipped) FlipBitmap(expected);
        TBitmap32 found(expected.Width(), expected.Height());
        const QPoint corner = isTurned ? QPoint(0, 300) : sheet.topLeft();
        DrawBitmap(found, {0, 0}, printed, {corner, found.Bounds().size()}, TDrawMode::Opaque);
        EXPECT_LT(MeanDifference(expected, found), 0.5);
        EXPECT_EQ(TColor32{0xFF808080}, printed.Pixel(corner.x() + 5, corner.y() - 1));
      }
}

TEST_F(PagePainting, APageThatWasNeverOpenedIsPrintedWhole) {
  TdtpDocument made;
  made.PageAdd();
  made.SetCurrentPageIndex(1);
  made.GetCurrentPage()->SetDocBounds(0, 0, 420, 105);
  Add(made, {300, 0, 420, 105}).SetFillColor({0x0000FF});
  made.SaveToFile(File());
  const auto load = [&](TdtpDocument& document) {
    document.LoadFromFile(File());
    return document.GetPages(1);
  };
  TdtpDocument first, second;
  const auto thumbnail = load(first)->GetThumbnail24Bit(200);
  ASSERT_TRUE(thumbnail);
  EXPECT_EQ(QSize(200, 50), thumbnail->Bounds().size());
  QImage paper(420, 105, QImage::Format_RGB32);
  QPainter painter(&paper);
  load(second)->Print(painter, paper.rect(), {});
  EXPECT_EQ(QColor(Qt::red), paper.pixelColor(400, 50));
  EXPECT_EQ(QColor(Qt::white), paper.pixelColor(280, 50));
}

TEST_F(PagePainting, Thumbnails) {
  TdtpDocument document;
  document.SetColor({0x00C0FF});
  document.SetThumbnailWidth(160);
  document.SetThumbnailHeight(120);
  document.GetCurrentPage()->SetDocSize(120, 200);
  FillPage(document);
  TdtpPage& page = *document.GetCurrentPage();
  TBitmap32 thumbnail = *page.GetThumbnail();
  SaveShot(thumbnail, "thumbnail");
  ASSERT_EQ(QSize(160, 120), thumbnail.Bounds().size());
  EXPECT_EQ(TColor32{0xFFFFC000}, thumbnail.Pixel(2, 60));
  EXPECT_EQ(TColor32{0xFF000000}, thumbnail.Pixel(80, 0)) << "its frame";
  EXPECT_EQ(TColor32{0xFFFF0000}, thumbnail.Pixel(60, 20));
  EXPECT_FALSE(page.IsThumbnailModified());
  page.GetShapes(0)->SetDocLeft(30);
  EXPECT_TRUE(page.IsThumbnailModified());
  EXPECT_EQ(TColor32{0xFFFFFFFF}, page.GetThumbnail()->Pixel(55, 20));
  EXPECT_EQ(QSize(200, 333), page.GetThumbnail24Bit(200)->Bounds().size());
}

TEST_F(PagePainting, ThumbnailsAreRenewedOneByOneWhenAllIsQuiet) {
  TdtpDocument document;
  TTestView view;
  document.SetView(&view);
  FillWithPages(document, 3);
  for (int i = 0; i < 3; ++i) document.GetPages(i)->SetIsThumbnailModified(true);
  QString renewed;
  document.OnPageChanged = [&](TdtpPage* page) { renewed += page->GetName(); };
  document.AutoPageUpdate = true;
  document.Animate();
  EXPECT_EQ("", renewed) << "the last change is too young";
  document.PageUpdateInterval = 0;
  document.Interaction.State = vsDrag;
  document.PageUpdateInterval = 5;
  QThread::msleep(10);
  document.Animate();
  EXPECT_EQ("", renewed) << "the mouse is at work";
  document.Interaction.State = vsNone;
  QThread::msleep(10);
  document.Animate();
  EXPECT_EQ("A", renewed);
  document.Animate();
  document.Animate();
  document.Animate();
  EXPECT_EQ("ABC", renewed);
}

TEST_F(PagePainting, TheSampleDocumentOpens) {
  QTemporaryDir folder;
  const TSampleDocument sample{
      .Folder = folder.path(),
      .Photo = [](int width, int height, unsigned) { return PhotoLike(width, height); },
      .Pages = 3,
      .Photos = 2,
      .WorkingCopy = {600, 400}};
  TdtpDocument document;
  document.LoadFromFile(sample.Make());
  ASSERT_EQ(3, document.GetPageCount());
  EXPECT_EQ(420, document.PageWidth());
  TBitmap32 page = Show(document);
  SaveShot(page, "page of the sample document");

  QStringList missing;
  document.OnPictureMissing = [&](TdtpShape&, const QString& file) { missing += QFileInfo(file).fileName(); };
  QFile::remove(folder.filePath("Thumbnails/photo1.jpg"));
  document.SetCurrentPageIndex(1);
  document.GetCurrentPage()->GetThumbnail();
  EXPECT_EQ(QStringList(), missing) << "a thumbnail is no print";
  Show(document, TDeviceType::dtPrinter);
  EXPECT_EQ(QStringList({"photo1.jpg", "photo1.jpg", "photo1.jpg"}), missing);
}

}  // namespace
