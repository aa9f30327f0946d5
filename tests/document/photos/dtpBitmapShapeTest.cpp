#include "PhotoFixture.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/dtpDefaults.h"
#include "document/text/dtpMemoShapes.h"
#include "support/WaitUntil.h"

using BitmapShape = PhotoFixture;

TEST_F(BitmapShape, TakesTheSizeOfItsPictureAt150Dpi) {
  auto& shape = Host.Add<TdtpBitmapShape>();
  shape.Image().LoadFromFile(SavePhoto("a.png", 600, 400));
  EXPECT_NEAR(shape.DocWidth(), 101.6, 0.001);
  EXPECT_NEAR(shape.DocHeight(), 67.733, 0.001);
  EXPECT_NEAR(shape.AspectRatio(), 1.5, 0.001);
}

TEST_F(BitmapShape, CountsItsPixelsAgainstTwoLimits) {
  auto& shape = Host.Add<TdtpBitmapShape>();
  EXPECT_EQ(shape.GetQuality(), 0);
  EXPECT_EQ(shape.QualityIsGood(), 1) << "nothing there is not poor";
  shape.Image().LoadFromFile(SavePhoto("a.png", 472, 236));
  shape.SetDocBounds(0, 0, 100, 50);
  EXPECT_EQ(shape.QualityIsGood(), 0) << "5 pixels per millimetre";
  EXPECT_EQ(shape.GetQuality(), 100) << "of 4.72";
  TdtpBitmapShape tolerant(100);
  tolerant.Image().LoadFromFile(Path("a.png"));
  tolerant.SetDocBounds(0, 0, 100, 50);
  EXPECT_EQ(tolerant.QualityIsGood(), 1);
}

TEST_F(BitmapShape, IsJudgedByTheFullPhotoAndAsksNoDiskWhileItIsDragged) {
  auto& shape = Host.Add<TdtpBitmapShape>();
  shape.Image().LoadFromFile(SavePhoto("Thumbnails/a.png", 400, 200));
  shape.SetDocBounds(0, 0, 100, 50);
  PaintPage(Host.Page, 100, 50, 1);
  EXPECT_EQ(shape.QualityIsGood(), 0) << "it has no other";
  Host.Dragging = true;
  SavePhoto("Images/a.png", 1000, 500);
  EXPECT_EQ(shape.QualityIsGood(), 0);
  Host.Dragging = false;
  EXPECT_FALSE(shape.IsPictureMissing());
  EXPECT_EQ(shape.QualityIsGood(), 1) << "a full photo that comes later counts";
  EXPECT_EQ(shape.GetQuality(), 212);
  Host.Dragging = true;
  QFile::remove(Path("Images/a.png"));
  EXPECT_EQ(shape.QualityIsGood(), 1);
  shape.DropPictures();
  EXPECT_EQ(shape.QualityIsGood(), 1) << "nor is it read again whenever its page is turned to";
}

TEST_F(BitmapShape, WarnsOnlyWhereTheCustomerCanMendIt) {
  auto& shape = Host.Add<TdtpBitmapShape>();
  shape.Image().LoadFromFile(SavePhoto("a.png", 40, 40));
  SavePhoto("QRCODE1.png", 40, 40);
  const struct {
    const char* Case;
    void (*Change)(TdtpBitmapShape&);
    bool Warns;
  } cases[] = {
      {"a poor picture", [](TdtpBitmapShape&) {}, true},
      {"an empty box", [](TdtpBitmapShape& s) { s.SetTag(-1); }, false},
      {"a part of the product", [](TdtpBitmapShape& s) { s.SetTag(1000); }, false},
      {"just none", [](TdtpBitmapShape& s) { s.SetTag(999); }, true},
      {"a background", [](TdtpBitmapShape& s) { s.SetName("BACKGROUND_1"); }, false},
      {"one of the customer", [](TdtpBitmapShape& s) { s.SetTagVariant("img"); }, true},
      {"warnings are off", [](TdtpBitmapShape& s) { s.SetShowQualityWarning(false); }, false},
  };
  for (const auto& each : cases) {
    each.Change(shape);
    shape.SetDocBounds(0, 0, 40, 40);
    EXPECT_EQ(PaintPage(Host.Page, 40, 40, 1).Pixel(20, 20).Value == Host.Symbol.Pixel(0, 0).Value,
              each.Warns)
        << each.Case;
  }
  shape.SetShowQualityWarning(true);
  shape.Image().LoadFromFile(Path("QRCODE1.png"));
  shape.SetDocBounds(0, 0, 40, 40);
  EXPECT_NE(PaintPage(Host.Page, 40, 40, 1).Pixel(20, 20).Value, Host.Symbol.Pixel(0, 0).Value);
}

TEST_F(BitmapShape, IsFoundWhereTheProjectLiesNow) {
  SavePhoto("Thumbnails/star.png", 60, 40);
  const QString storedName = "C:\\Users\\Anna\\Projects\\1\\Thumbnails\\star.png";
  Host.MovedTo = Path("Thumbnails/");
  for (const char* className : {"TdtpBitmapShape", "TdtpCropBitmap"}) {
    const auto stored = CreateXmlForDtp("shape"), again = CreateXmlForDtp("shape");
    WriteFloat(stored->Root(), "DocWidth", 30);
    WriteFloat(stored->Root(), "DocHeight", 10);
    const TXmlNode image = stored->Root().Append("Image");
    WriteText(image, "FileName", storedName);
    WriteText(image, "Storage", "External");
    auto& shape = dynamic_cast<TdtpBitmapShape&>(
        Host.Page.ShapeAddNew(std::unique_ptr<TdtpShape>(RetrieveShapeClass(className)())));
    shape.LoadFromXml(stored->Root());
    EXPECT_GT(Print(shape, 4).Pixel(118, 20).Red(), 200) << className;
    EXPECT_TRUE(Host.Missing.isEmpty()) << className;
    EXPECT_EQ(shape.DocRect(), (TFloatRect{0, 0, 30, 10})) << "it is no new picture";
    shape.SaveToXml(again->Root());
    EXPECT_EQ(again->Root().Find("Image").Find("FileName").Text(), Path("Thumbnails/star.png"));

    TPhotoHost otherProject;
    auto& pasted = dynamic_cast<TdtpBitmapShape&>(
        otherProject.Page.ShapeAddNew(std::unique_ptr<TdtpShape>(RetrieveShapeClass(className)())));
    pasted.SetAsBinaryString(shape.AsBinaryString());
    EXPECT_GT(Print(pasted, 4).Pixel(118, 20).Red(), 200) << "a copy still shows it: " << className;
  }
}

TEST_F(BitmapShape, LooksAsItWasLoadedWhenThatHappensInPlace) {
  auto& shape = Host.Add<TdtpBitmapShape>();
  shape.Image().LoadFromFile(SavePhoto("map.png", 60, 40));
  shape.SetDocBounds(10, 10, 30, 20);
  shape.SetFlipped(true);
  const auto stored = CreateXmlForDtp("shape");
  shape.SaveToXml(stored->Root());
  const TColor32 before = PaintPage(Host.Page, 50, 40).Pixel(60, 60);
  shape.SetMirrored(true);
  EXPECT_NE(PaintPage(Host.Page, 50, 40).Pixel(60, 60), before);
  Host.Invalidated.clear();
  shape.LoadFromXml(stored->Root());
  EXPECT_FALSE(Host.Invalidated.empty());
  EXPECT_EQ(PaintPage(Host.Page, 50, 40).Pixel(60, 60), before);
}

TEST_F(BitmapShape, KeepsTransparencyAndTheGroundBelowIt) {
  TBitmap32 picture(20, 10, {0xFFFF0000});
  FillRectangle(picture, {10, 0, 10, 10}, {0x00FF0000});
  auto& shape = Host.Add<TdtpBitmapShape>();
  shape.Image().SetBitmap(std::move(picture));
  for (const float angle : {0.0F, 180.0F}) {
    shape.SetDocBounds(0, 0, 20, 10);
    shape.DocRotate(angle);
    const TBitmap32 page = PaintPage(Host.Page, 20, 10, 4);
    const int red = angle == 0 ? 20 : 60;
    EXPECT_EQ(page.Pixel(red, 20).Value, 0xFFFF0000);
    EXPECT_EQ(page.Pixel(80 - red, 20).Value, 0xFFFFFFFF);
  }
}

TEST_F(BitmapShape, SnapsToThePhotoThatComesInPlaceOfItsHint) {
  auto& shape = Host.Add<TdtpSnapBitmap>();
  EXPECT_EQ(shape.DocRect(), (TFloatRect{0, 0, 120, 80}));
  EXPECT_EQ(shape.GetMemo()->Text(), "Place image here");
  EXPECT_TRUE(shape.GetPlaceholderVisible());
  shape.SetDocBounds(50, 50, 100, 100);
  EXPECT_EQ(shape.GetMemo()->DocRect().Left, 2);
  shape.Image().LoadFromFile(SavePhoto("a.jpg", 400, 100));
  EXPECT_EQ(shape.DocRect(), (TFloatRect{0, 75, 200, 125}));
  EXPECT_FALSE(shape.GetPlaceholderVisible());

  TdtpShape* found = nullptr;
  shape.GetHitTestInfoDblClickAt({300, 600}, found);
  EXPECT_EQ(found, &shape) << "the hint is no shape of its own";
}

TEST_F(BitmapShape, DecodesOnlyAsManyPhotosAtOnceAsFitIntoMemory) {
  WriteFileSafely(Path("large.jpg"), EncodeJpeg(TBitmap32(6000, 4000, {0xFF808080})));
  TdtpBitmapResource photo;
  photo.SetStorage(rsExternal);
  photo.LoadFromFile(Path("large.jpg"));
  std::vector<std::shared_ptr<TdtpPictureSource>> sources;
  for (int i = 0; i < 6; ++i) sources.push_back(TdtpPictureSource::Start(photo, {6000, 4000}));
  const auto readyCount = [&] { return std::ranges::count_if(sources, &TdtpPictureSource::IsReady); };
  EXPECT_TRUE(WaitUntil([&] { return readyCount() == 4; }));
  QTest::qWait(50);
  EXPECT_EQ(readyCount(), 4);
  EXPECT_EQ(sources[5]->GetBitmap()->Width(), 6000) << "who needs one now gets it";
  sources.erase(sources.begin(), sources.begin() + 2);
  EXPECT_TRUE(WaitUntil([&] { return readyCount() == 4; })) << "the next one's turn";
  EXPECT_EQ(TdtpPictureSource::Start(photo, {700, 100})->GetBitmap()->Width(), 750) << "an eighth is enough";
}
