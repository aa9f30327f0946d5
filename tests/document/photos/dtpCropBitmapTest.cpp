#include "PhotoFixture.h"
#include "document/effects/RegisterEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/storage/dtpDefaults.h"
#include "support/RecordingLogger.h"

#include <thread>

using enum THitTestInfo;

namespace {

class CropBitmap : public PhotoFixture {
 protected:
  TdtpCropBitmap& Box = Host.Add<TdtpCropBitmap>();
};

/// The place in a map photo of a size that a pixel shows.
QPoint PlaceOf(TColor32 pixel, QSize photo) {
  return {pixel.Red() * photo.width() / 250, pixel.Green() * photo.height() / 250};
}

void ExpectShows(const TBitmap32& painted, const QRect& part, QSize photo, const std::string& what) {
  const int right = painted.Width() - 1, bottom = painted.Height() - 1;
  const QPoint corners[] = {PlaceOf(painted.Pixel(0, 0), photo),
                            PlaceOf(painted.Pixel(right, bottom), photo)};
  const QPoint wanted[] = {part.topLeft(), part.topLeft() + QPoint(part.width(), part.height())};
  for (int i = 0; i < 2; ++i) {
    EXPECT_NEAR(corners[i].x(), wanted[i].x(), photo.width() * 0.03) << what;
    EXPECT_NEAR(corners[i].y(), wanted[i].y(), photo.height() * 0.03) << what;
  }
}

QString TextsIn(TXmlNode node) {
  QString texts = node.Text();
  for (const TXmlNode child : node) texts += '|' + TextsIn(child);
  return texts;
}

}  // namespace

TEST_F(CropBitmap, PaintsItsPartOfThePhotoInEveryForm) {
  const QSize photo(1200, 800);
  const QString jpeg = SavePhoto("Thumbnails/a.jpg", 1200, 800),
                png = SavePhoto("Thumbnails/b.png", 1200, 800);
  QFile::copy(png, Path("Thumbnails/really-a-png.jpg"));
  Box.SetDocBounds(0, 0, 60, 60);
  for (const QString& file : {jpeg, png, Path("Thumbnails/really-a-png.jpg")}) {
    const std::string name = file.toStdString();
    Box.Image().LoadFromFile(file);
    EXPECT_FALSE(Box.GetPlaceholderVisible());
    EXPECT_EQ(Box.CropRect(), (TCropRect{200, 0, 1000, 800})) << "the middle, in the box's proportions";
    ExpectShows(Print(Box, 12), {200, 0, 800, 800}, photo, name + " in print");
    ExpectShows(PaintPage(Host.Page, 60, 60, 2), {200, 0, 800, 800}, photo, name + " on the screen");

    Box.SetCropRect({600, 400, 1000, 800});
    ExpectShows(PaintPage(Host.Page, 60, 60, 2), {600, 400, 400, 400}, photo, name + " after a change");
    Box.SetMirrored(true);
    TBitmap32 mirrored = PaintPage(Host.Page, 60, 60, 2);
    MirrorBitmap(mirrored);
    ExpectShows(mirrored, {600, 400, 400, 400}, photo, name + " mirrored");
    Box.SetMirrored(false);
    Box.SetCropRect({-500, 900, -100, 1000});
    ExpectShows(PaintPage(Host.Page, 60, 60, 2), {200, 0, 800, 800}, photo,
                "a part that is not in the photo");
  }
}

TEST_F(CropBitmap, PaintsInPiecesWhatItPaintsWhole) {
  Box.SetDocBounds(3.3F, 2.1F, 50, 40);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/a.jpg", 1500, 1000));
  const TBitmap32 whole = PaintPage(Host.Page, 60, 50, 8);
  TDeviceContext context;
  context.DeviceType = TDeviceType::dtPrinter;
  context.ActualDpm = context.CacheDpm = 8;
  for (int y = 0; y < 400; y += 100)
    for (int x = 0; x < 480; x += 160) {
      TBitmap32 piece(160, 100, {0xFFFFFFFF}), same(160, 100);
      const auto left = static_cast<float>(x) / 8, top = static_cast<float>(y) / 8;
      Host.Page.RenderShape(piece, {left, top, left + 20, top + 12.5F}, context, TShapeSpace::Own);
      DrawBitmap(same, {0, 0}, whole, {x, y, 160, 100}, TDrawMode::Opaque);
      EXPECT_LE(LargestDifference(piece, same), 2) << x << " " << y;
    }
}

TEST_F(CropBitmap, MovesThePhotoWithTheMouse) {
  const QString photo = SavePhoto("Thumbnails/a.jpg", 1000, 800);
  const struct {
    const char* Case;
    bool Mirrored, Flipped;
    float Angle;
    TFloatPoint Delta;
    TCropRect Expected;
  } cases[] = {
      {"to the right and down", false, false, 0, {10, 5}, {200, 250, 600, 550}},
      {"no further than the edge", false, false, 0, {-200, 0}, {600, 300, 1000, 600}},
      {"mirrored", true, false, 0, {10, 5}, {400, 250, 800, 550}},
      {"upside down", false, true, 0, {10, 5}, {200, 350, 600, 650}},
      {"a turned box", false, false, 180, {10, 5}, {400, 350, 800, 650}},
  };
  for (const auto& each : cases) {
    auto& box = Host.Add<TdtpCropBitmap>();
    box.SetDocBounds(0, 0, 40, 30);
    box.Image().LoadFromFile(photo);
    box.SetCropRect({300, 300, 700, 600});
    box.SetMirrored(each.Mirrored);
    box.SetFlipped(each.Flipped);
    box.DocRotate(each.Angle);
    box.PaintCrop(each.Delta);
    EXPECT_EQ(box.CropRect(), each.Expected) << each.Case;
    box.SetTag(-1);
    box.PaintCrop({3, 3});
    box.ResizeCrop(1);
    EXPECT_EQ(box.CropRect(), each.Expected) << "the customer has no photo there";
  }
  Box.SetDocBounds(0, 0, 40, 30);
  Box.Image().LoadFromFile(photo);
  Box.SetCropRect({300, 300, 700, 600});
  for (int i = 0; i < 50; ++i) Box.PaintCrop({-0.04F, 0});
  EXPECT_NEAR(Box.CropRect().Left, 320, 1) << "slow ways count too, although each is less than a pixel";
}

TEST_F(CropBitmap, CropsMoreOrLessWhileASideIsPulled) {
  Box.SetDocBounds(0, 0, 40, 20);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/a.jpg", 1000, 800));
  Box.SetCropRect({300, 300, 700, 500});
  Box.DraggingCropRect = Box.CropRect();
  Host.Hit = htRight;
  Host.Dragging = true;
  Box.SetDocBoundsAndAngleDrag(0, 0, 50, 20, 0);
  Box.SetDocBoundsAndAngleDrag(0, 0, 60, 20, 0);
  EXPECT_EQ(Box.CropRect(), (TCropRect{200, 300, 800, 500}));
  Host.Dragging = false;
  Box.DraggingCropRect = Box.CropRect();
  Box.SetDocSize(30, 20);
  EXPECT_EQ(Box.CropRect(), (TCropRect{350, 300, 650, 500})) << "the program may name a side, too";
  Box.SetCropRect({100, 100, 400, 300});
  Box.SetDocSize(40, 20);
  EXPECT_EQ(Box.CropRect(), (TCropRect{50, 100, 450, 300})) << "what it began with last time is forgotten";
  Host.Hit = htNone;
  Box.SetDocBounds(0, 0, 30, 20);
  EXPECT_EQ(Box.CropRect(), (TCropRect{50, 100, 450, 300})) << "without a side it sets the crop by itself";
}

TEST_F(CropBitmap, JudgesTheFullPhotoAndNotItsWorkingCopy) {
  SavePhoto("Images/a.jpg", 3000, 2000);
  SavePhoto("Images/Color.jpg", 300, 200);
  const struct {
    const char *Case, *File;
    TCropRect Crop;
    int Expected;
  } cases[] = {
      {"just too small", "a.jpg", {0, 0, 99, 49}, 0},
      {"just enough", "a.jpg", {0, 0, 100, 50}, 1},
      {"a colour", "Color.jpg", {0, 0, 10, 5}, 1},
      {"no full photo", "alone.jpg", {0, 0, 10, 5}, 1},
  };
  Box.SetDocBounds(0, 0, 100, 50);
  for (const auto& each : cases) {
    Box.Image().LoadFromFile(SavePhoto(QString("Thumbnails/") + each.File, 600, 400));
    Box.SetCropRect(each.Crop);
    EXPECT_EQ(Box.QualityIsGood(), each.Expected) << each.Case;
  }
  Box.Image().LoadFromFile(Path("Thumbnails/a.jpg"));
  Box.SetLowresDpm(40);
  EXPECT_EQ(Box.QualityIsGood(), 0) << "even the whole photo has too few pixels";
  Box.SetLowresDpm(20);
  Box.SetCropRect({0, 0, 500, 250});
  EXPECT_EQ(Box.GetQuality(), 25);

  QFile::remove(Path("Images/a.jpg"));
  Box.Image().LoadFromFile(Path("Thumbnails/a.jpg"));
  Box.SetCropRect({0, 0, 99, 49});
  EXPECT_EQ(Box.QualityIsGood(), 1);
  SavePhoto("Images/a.jpg", 3000, 2000);
  EXPECT_EQ(Box.QualityIsGood(), 0) << "a photo that is back is judged at once";

  auto& late = Host.Add<TdtpCropBitmap>();
  late.SetDocBounds(0, 0, 100, 50);
  late.ShowFile(Path("Thumbnails/late.jpg"));
  SavePhoto("Images/late.jpg", 3000, 2000);
  SavePhoto("Thumbnails/late.jpg", 600, 400);
  EXPECT_EQ(late.QualityIsGood(), 1) << "one that was away when it was chosen has no cut yet";
  EXPECT_EQ(late.GetQuality(), 127);
  EXPECT_FALSE(late.IsPictureMissing());
  EXPECT_EQ(late.CropRect(), late.GetDefaultCropRect()) << "or its order would be called repaired";
}

TEST_F(CropBitmap, WarnsBelowItsMiddleButNotInPrint) {
  SavePhoto("Images/a.jpg", 60, 40);
  Box.SetDocBounds(0, 0, 60, 40);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/a.jpg", 60, 40));
  const auto isMarked = [&](const TBitmap32& page) { return page.Pixel(60, 43).Blue() > 200; };
  const auto shows = [&] { return isMarked(PaintPage(Host.Page, 60, 40, 2)); };
  EXPECT_TRUE(shows());
  EXPECT_FALSE(isMarked(Print(Box, 2)));
  Box.SetTag(1000);
  EXPECT_FALSE(shows());
  Box.SetTag(1);
  Box.SetName("BACKGROUNDLEFT");
  EXPECT_FALSE(shows());
  Box.SetTagVariant("img");
  EXPECT_TRUE(shows());
  Host.Warns = false;
  EXPECT_FALSE(shows());
}

TEST_F(CropBitmap, ShowsItsHintWhereThePhotoIsDamaged) {
  const TRecordingLog log(llWarn);
  for (const char* name : {"Thumbnails/a.jpg", "Images/cut.jpg", "Images/text.jpg"})
    SavePhoto(name, 400, 300);
  QByteArray bytes = ReadFile(Path("Thumbnails/a.jpg"));
  WriteFileSafely(Path("Thumbnails/cut.jpg"), bytes.left(bytes.size() / 2));
  WriteFileSafely(Path("Thumbnails/text.jpg"), "no photo");
  const auto shown = CreateXmlForDtp("shape");
  Box.SetDocBounds(0, 0, 40, 30);
  Box.Image().LoadFromFile(Path("Thumbnails/a.jpg"));
  Box.SaveToXml(shown->Root());
  Host.Page.SetDocBounds(0, 0, 40, 30);
  for (const QString name : {"cut.jpg", "text.jpg"}) {
    const QString file = Path("Thumbnails/" + name);
    shown->Root().Find("Image").Find("FileName").SetText(file);
    auto& box = Host.Add<TdtpCropBitmap>();
    box.LoadFromXml(shown->Root());
    Host.Changes = 0;
    EXPECT_EQ(PaintPage(Host.Page, 40, 30, 2).Pixel(8, 8).Value, 0xFFFFFFFF) << name.toStdString();
    EXPECT_TRUE(box.IsEmpty() && box.GetPlaceholderVisible() && box.QualityIsGood()) << name.toStdString();
    Host.Missing.clear();
    EXPECT_EQ(Print(box, 10).Pixel(40, 40).Value, 0u) << "nobody wants the hint in print";
    EXPECT_EQ(Host.Missing, QStringList(file)) << "an order must not go on without it";
    EXPECT_EQ(Host.Changes, 0) << "looking at a page changes nothing";
    Host.Page.ShapeRemove(&box);
  }
  EXPECT_EQ(log.Count("PaintDib"), 1) << "the damaged one, once";
}

TEST_F(CropBitmap, SaysWhatIsMissingUntilItIsBack) {
  RegisterEffects();
  constexpr quint32 Photo = 0xFF20A060, Ground = 0xFFF3EFE6;
  const QByteArray photo = EncodePng(TBitmap32(400, 300, {Photo}));
  Host.Page.SetDocBounds(0, 0, 40, 30);
  Box.SetDocBounds(0, 0, 40, 30);
  const auto put = [&](const char* name) { WriteFileSafely(Path(name), photo); };
  const auto isNoted = [Ground](const TBitmap32& picture) {
    return std::ranges::count(picture.Pixels(), Ground) > 0;
  };
  for (const char* name : {"Thumbnails/a.png", "Images/a.png", "mask.png"}) put(name);
  Box.Image().LoadFromFile(Path("Thumbnails/a.png"));
  Box.SetCropRect({10, 20, 210, 170});
  auto& mask = Box.EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpBitmapMask>();
  mask.Image().SetStorage(rsExternal);
  mask.Image().LoadFromFile(Path("mask.png"));
  const auto stored = CreateXmlForDtp("shape");
  Box.SaveToXml(stored->Root());
  Host.Page.ShapeRemove(&Box);

  const struct {
    const char* Case;
    QStringList Away;
    int Tag;
    bool IsNoted, IsPhotoMissing;
  } cases[] = {
      {"all there", {}, 1, false, false},
      {"the working copy", {"Thumbnails/a.png"}, 1, true, true},
      {"the full photo, which is printed", {"Images/a.png"}, 1, true, true},
      {"the mask", {"mask.png"}, 1, true, false},
      {"everything", {"Thumbnails/a.png", "Images/a.png", "mask.png"}, 2, true, true},
      {"of a part that is not printed",
       {"Thumbnails/a.png", "Images/a.png", "mask.png"},
       10000,
       false,
       false},
      {"all back", {}, 1, false, false},
  };
  for (const auto& test : cases)
    for (const bool isEmpty : {false, true}) {
      SCOPED_TRACE(testing::Message() << test.Case << (isEmpty ? ", still empty" : ""));
      for (const QString& name : test.Away)
        isEmpty ? WriteFileSafely(Path(name), QByteArray()) : void(QFile::remove(Path(name)));
      auto& box = Host.Add<TdtpCropBitmap>();
      box.LoadFromXml(stored->Root());
      box.SetTag(test.Tag);
      Host.Changes = 0;
      EXPECT_EQ(isNoted(PaintPage(Host.Page, 40, 30, 8)), test.IsNoted);
      EXPECT_EQ(isNoted(Print(box, 8)), test.IsNoted) << "previews are prints";
      EXPECT_EQ(box.IsPictureMissing(), test.IsPhotoMissing);
      EXPECT_EQ(LacksPictures(Host.Page), test.IsNoted);
      EXPECT_EQ(Host.Changes, 0) << "looking at a page changes nothing";
      const auto again = CreateXmlForDtp("shape");
      box.SaveToXml(again->Root());
      for (const char* part : {"Image", "Effect", "CropRectLeft", "CropRectBottom"})
        EXPECT_EQ(TextsIn(again->Root().Find(part)), TextsIn(stored->Root().Find(part))) << "it keeps all";
      Host.Page.ShapeRemove(&box);
      for (const char* name : {"Thumbnails/a.png", "Images/a.png", "mask.png"}) put(name);
    }
}

TEST_F(CropBitmap, IsPaintedAsBeforeOnceItsFilesAreBack) {
  RegisterEffects();
  const QString names[] = {Path("Thumbnails/a.png"), Path("Images/a.png"), Path("mask.png")};
  SavePhoto("Thumbnails/a.png", 400, 300);
  SavePhoto("Images/a.png", 800, 600);
  TBitmap32 half(40, 40, {0xFFFFFFFF});
  FillRectangle(half, {0, 0, 20, 40}, {0xFF000000});
  WriteFileSafely(names[2], EncodePng(half));
  const QByteArray files[] = {ReadFile(names[0]), ReadFile(names[1]), ReadFile(names[2])};
  const struct {
    const char* Case;
    std::function<void(TdtpCropBitmap&)> Change;
  } boxes[] = {
      {"plain", [](TdtpCropBitmap&) {}},
      {"turned", [](TdtpCropBitmap& box) { box.SetDocAngle(20); }},
      {"in a turned group", [](TdtpCropBitmap& box) { box.Parent()->SetDocAngle(20); }},
      {"masked",
       [&](TdtpCropBitmap& box) {
         auto& mask = box.EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpBitmapMask>().Image();
         mask.SetStorage(rsExternal);
         mask.LoadFromFile(names[2]);
       }},
  };
  const struct {
    const char* Case;
    std::function<QByteArray(const QByteArray&)> Content;
  } states[] = {
      {"empty", [](const QByteArray&) { return QByteArray(); }},
      {"half", [](const QByteArray& whole) { return whole.left(whole.size() / 2); }},
      {"of full length, and nothing in it",
       [](const QByteArray& whole) { return QByteArray(whole.size(), 0); }},
  };
  const auto seek = [this] {
    std::vector<TdtpBitmapShape*> pictures;
    CollectAwaitingFiles(Host.Page, pictures);
    for (TdtpBitmapShape* picture : pictures) picture->IsPictureMissing();
  };
  Host.Page.ShapeRemove(&Box);
  for (const auto& [name, change] : boxes) {
    auto& group = Host.Add<TdtpShape>();
    group.SetDocBounds(10, 10, 40, 30);
    auto& box = group.ShapeAddNew(std::make_unique<TdtpCropBitmap>());
    box.SetDocBounds(0, 0, 40, 30);
    box.Image().LoadFromFile(names[0]);
    change(box);
    const TBitmap32 whole = PaintPage(Host.Page, 60, 60);
    // Other pages are looked at meanwhile.
    const auto paintAnew = [&] {
      Host.Page.DropPictures();
      Host.Page.CacheDrop();
      return PaintPage(Host.Page, 60, 60);
    };
    for (const QString& file : names) QFile::remove(file);
    EXPECT_GT(LargestDifference(paintAnew(), whole), 50) << name;
    WriteFileSafely(names[2], files[2]);
    for (const auto& [state, content] : states) {
      SCOPED_TRACE(testing::Message() << name << ", first " << state);
      for (int i = 0; i < 2; ++i) WriteFileSafely(names[i], content(files[i]));
      LacksPictures(Host.Page);
      EXPECT_GT(LargestDifference(PaintPage(Host.Page, 60, 60), whole), 50);
      Host.Page.DropPictures();
      seek();  // too soon for the rest of it
      for (int i = 0; i < 2; ++i) WriteFileSafely(names[i], files[i]);
      Host.Invalidated.clear();
      seek();
      EXPECT_FALSE(Host.Invalidated.empty()) << "all of it is painted, and not only what is due";
      Host.Invalidated.clear();
      EXPECT_LT(LargestDifference(PaintPage(Host.Page, 60, 60), whole), 20);
      EXPECT_FALSE(LacksPictures(Host.Page));
      EXPECT_TRUE(Host.Invalidated.empty()) << "or it would be painted for ever";
    }
    for (int i = 0; i < 2; ++i) QFile::rename(names[i], names[i] + ".away");
    PaintPage(Host.Page, 60, 60, 8);
    for (int i = 0; i < 2; ++i) QFile::rename(names[i] + ".away", names[i]);
    EXPECT_FALSE(LacksPictures(Host.Page));
    EXPECT_LT(LargestDifference(PaintPage(Host.Page, 60, 60), whole), 20) << "gone between look and painting";
    Host.Page.ShapeRemove(&group);
  }
}

TEST_F(CropBitmap, IsNotSoughtWhileSomethingIsDragged) {
  constexpr quint32 Ground = 0xFFF3EFE6;
  const auto isNoted = [this, Ground] {
    return std::ranges::count(PaintPage(Host.Page, 40, 30, 8).Pixels(), Ground) > 0;
  };
  Host.Page.SetDocBounds(0, 0, 40, 30);
  Box.SetDocBounds(0, 0, 40, 30);
  SavePhoto("Images/a.jpg", 400, 300);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/a.jpg", 400, 300));
  EXPECT_FALSE(isNoted());
  auto& outline = Host.Add<TdtpCropBitmap>();
  outline.SetTag(10000);  // never printed, and never noted
  outline.SetDocBounds(0, 0, 10, 10);
  outline.ShowFile(Path("outline.png"));
  const auto isOutlined = [this] {
    return PaintPage(Host.Page, 40, 30, 8).Pixel(40, 40).Value == 0xFF102030;
  };
  EXPECT_FALSE(isOutlined());
  QFile::remove(Path("Images/a.jpg"));
  WriteFileSafely(Path("outline.png"), EncodePng(TBitmap32(40, 40, {0xFF102030})));
  Host.Dragging = true;
  std::this_thread::sleep_for(std::chrono::milliseconds(1050));
  EXPECT_FALSE(isNoted() || isOutlined()) << "a slow disk would hold up each step";
  EXPECT_TRUE(Box.IsPictureMissing()) << "an order waits for the truth";
  Host.Dragging = false;
  EXPECT_TRUE(isNoted() && isOutlined());
}

TEST_F(CropBitmap, FindsItsMaskWhereTheProjectLiesNow) {
  SavePhoto("Thumbnails/mask.png", 40, 40);
  TdtpBitmapResource& mask = Box.EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpBitmapMask>().Image();
  mask.SetStorage(rsExternal);
  mask.SetFileName("C:\\Users\\Anna\\Projects\\1\\Thumbnails\\mask.png");
  EXPECT_TRUE(Box.IsMaskMissing());
  Host.MovedTo = Path("Thumbnails/");
  EXPECT_FALSE(Box.IsMaskMissing());
}

TEST_F(CropBitmap, KeepsItsCropWhenTheProjectHasMoved) {
  const QString photo = SavePhoto("Thumbnails/a.jpg", 1000, 800);
  Box.SetDocBounds(0, 0, 40, 30);
  Box.Image().LoadFromFile(photo);
  Box.SetCropRect({10, 20, 410, 320});
  const auto stored = CreateXmlForDtp("shape");
  Box.SaveToXml(stored->Root());
  const QString storedName = "C:\\Users\\Anna\\Projects\\1\\Thumbnails\\a.jpg";
  stored->Root().Find("Image").Find("FileName").SetText(storedName);
  Host.MovedTo = Path("Thumbnails/");
  auto& moved = Host.Add<TdtpCropBitmap>();
  moved.LoadFromXml(stored->Root());
  EXPECT_FALSE(moved.IsEmpty() || moved.GetPlaceholderVisible());
  EXPECT_EQ(moved.CropRect(), (TCropRect{10, 20, 410, 320}));
  EXPECT_EQ(moved.GetShapeCount(), 2) << "the hint is not doubled";
  ExpectShows(Print(moved, 4), {10, 20, 400, 300}, {1000, 800}, "moved");
  const auto again = CreateXmlForDtp("shape");
  moved.SaveToXml(again->Root());
  EXPECT_EQ(again->Root().Find("Image").Find("FileName").Text(), photo);
}

TEST_F(CropBitmap, WritesNoPreviewWhereAForeignDocumentWantsIt) {
  const QString photo = SavePhoto("Thumbnails/a.jpg", 100, 80);
  Host.Places()->DocumentFile = Path("book.dat");
  for (const char* storage : {"External", "Archive", "Embedded"}) {
    Box.Image().LoadFromFile(photo);
    const auto stored = CreateXmlForDtp("shape");
    Box.SaveToXml(stored->Root());
    const TXmlNode preview = stored->Root().Find("LowresImage");
    preview.Find("Storage").SetText(storage);
    preview.Find("FileName").SetText(Path("Thumbnails/victim.png"));
    preview.Find("ArchiveName").SetText("Page0001.xml");
    Host.Places()->Archive.StreamWrite("Page0001.xml", "the page");
    Box.LoadFromXml(stored->Root());
    PaintPage(Host.Page, 100, 80);
    const auto again = CreateXmlForDtp("shape");
    Box.SaveToXml(again->Root());
    Box.DropPictures();
    EXPECT_EQ(Host.Places()->Archive.StreamRead("Page0001.xml"), "the page") << storage;
    EXPECT_FALSE(QFile::exists(Path("Thumbnails/victim.png"))) << storage;
    EXPECT_TRUE(again->Root().Find("LowresImage").Find("ArchiveName").Text().isEmpty());
  }
}

TEST_F(CropBitmap, TakesThePhotosProportionsWhenAsked) {
  Box.SetDocBounds(10, 10, 100, 100);
  Box.SetAdaptAspectToImage(true);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/a.jpg", 400, 100));
  EXPECT_EQ(Box.DocRect(), (TFloatRect{-40, 35, 160, 85}));
  EXPECT_EQ(Box.CropRect(), (TCropRect{0, 0, 400, 100}));
}

TEST_F(CropBitmap, ShowsAgainWhatWasCutWhenItsProportionsReturn) {
  constexpr TCropRect AtTheEdge{0, 0, 800, 800}, Left{0, 200, 400, 600};
  Box.SetDocBounds(0, 0, 40, 40);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/a.jpg", 1200, 800));
  const auto widenAndReturn = [this](const std::function<void()>& meanwhile) {
    Box.PlaceKeepingCut(0, 0, 100, 40);
    meanwhile();
    Box.PlaceKeepingCut(0, 0, 40, 40);
    return Box.CropRect();
  };
  const auto nothing = [] {};
  EXPECT_EQ(widenAndReturn(nothing), Box.GetDefaultCropRect());
  Box.SetCropRect(AtTheEdge);
  EXPECT_EQ(widenAndReturn(nothing), AtTheEdge);
  EXPECT_EQ(widenAndReturn([this] { Box.SetAsBinaryString(Box.AsBinaryString()); }), AtTheEdge);
  EXPECT_EQ(widenAndReturn([&] { Box.SetCropRect({0, 320, 400, 480}); }), Left) << "a new choice counts";
  EXPECT_EQ(widenAndReturn([this] { Box.Image().LoadFromFile(SavePhoto("b.jpg", 1200, 800)); }),
            Box.GetDefaultCropRect())
      << "so does a new photo";
}

TEST_F(CropBitmap, IsCutAsIfItsPhotoHadBeenThereAllTheTime) {
  const QString photo = SavePhoto("Thumbnails/a.jpg", 1200, 800), gone = photo + ".away";
  SavePhoto("Images/a.jpg", 2400, 1600);
  Box.SetDocBounds(0, 0, 40, 40);
  Box.Image().LoadFromFile(photo);
  const auto place = [](TdtpCropBitmap& box, QSizeF size) {
    box.PlaceKeepingCut(0, 0, static_cast<float>(size.width()), static_cast<float>(size.height()));
  };
  const std::pair<const char*, TCropRect> cuts[] = {{"nobody has cut it", Box.CropRect()},
                                                    {"at the edge", {0, 0, 800, 800}},
                                                    {"a part", {500, 200, 700, 400}}};
  const QList<QSizeF> formats[] = {{{100, 40}}, {{31.7, 60}}, {{100, 40}, {40, 100}}, {{100, 40}, {40, 40}}};
  const std::pair<const char*, std::function<void(TdtpCropBitmap&)>> waysBack[] = {
      {"found while the page is shown", [](TdtpCropBitmap& box) { box.IsPictureMissing(); }},
      {"read anew", [](TdtpCropBitmap& box) { box.SetAsBinaryString(box.AsBinaryString()); }},
      {"in another format at once", [&place](TdtpCropBitmap& box) {
         place(box, {70, 50});
       }}};
  for (const auto& [cutName, cut] : cuts)
    for (const QList<QSizeF>& sizes : formats)
      for (const auto& [wayName, comeBack] : waysBack) {
        SCOPED_TRACE(testing::Message() << cutName << ", " << sizes.first().width() << ", " << wayName);
        place(Box, {40, 40});
        Box.SetCropRect(cut);
        auto& away = Host.Add<TdtpCropBitmap>();
        const QByteArray stored = Box.AsBinaryString();
        QFile::rename(photo, gone);
        away.SetAsBinaryString(stored);
        for (TdtpCropBitmap* box : {&Box, &away})
          for (const QSizeF& size : sizes) place(*box, size);
        QFile::rename(gone, photo);
        for (TdtpCropBitmap* box : {&Box, &away}) comeBack(*box);
        EXPECT_EQ(away.CropRect(), Box.CropRect());
        for (TdtpCropBitmap* box : {&Box, &away}) place(*box, {40, 40});
        EXPECT_EQ(away.CropRect(), Box.CropRect()) << "in its old proportions";
        Host.Page.ShapeRemove(&away);
      }

  Box.SetCropRect(Box.GetDefaultCropRect());
  auto& pulled = Host.Add<TdtpCropBitmap>();
  const QByteArray stored = Box.AsBinaryString();
  QFile::rename(photo, gone);
  pulled.SetAsBinaryString(stored);
  Host.Hit = htRight;
  for (const float width : {50, 70, 100}) pulled.SetDocSize(width, 40);
  Host.Hit = htNone;
  QFile::rename(gone, photo);
  Host.Changes = Host.Upgrades = 0;
  EXPECT_FALSE(pulled.IsPictureMissing());
  EXPECT_EQ(pulled.CropRect(), pulled.GetDefaultCropRect());
  EXPECT_EQ(Host.Changes, 0) << "looking at a page changes nothing";
  EXPECT_EQ(Host.Upgrades, 1) << "but it must not be printed as it was";
  pulled.SetAsBinaryString(pulled.AsBinaryString());
  EXPECT_EQ(Host.Upgrades, 1) << "once";
}

TEST_F(CropBitmap, CopiesStandOnTheirOwn) {
  RegisterPhotoShapes();
  Box.SetDocBounds(0, 0, 40, 30);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/a.jpg", 1000, 800));
  Box.SetCropRect({100, 100, 500, 400});
  const std::unique_ptr<TdtpShape> copy = Box.CreateCopy();
  Box.SetCropRect({0, 0, 400, 300});
  EXPECT_EQ(dynamic_cast<TdtpCropBitmap&>(*copy).CropRect(), (TCropRect{100, 100, 500, 400}));
  ExpectShows(Print(*copy, 4), {100, 100, 400, 300}, {1000, 800}, "the copy");
}

TEST_F(CropBitmap, ShowsTheOtherPhotoThatAnUndoStepBringsBack) {
  Box.SetDocBounds(0, 0, 60, 40);
  Box.Image().LoadFromFile(SavePhoto("a.png", 600, 400));
  const QByteArray before = Box.AsBinaryString();
  PaintPage(Host.Page, 60, 40, 2);
  WriteFileSafely(Path("b.png"), EncodePng(TBitmap32(600, 400, {0xFF0000FF})));
  Box.Image().LoadFromFile(Path("b.png"));
  EXPECT_EQ(PaintPage(Host.Page, 60, 40, 2).Pixel(60, 20).Value, 0xFF0000FF);
  Box.SetAsBinaryString(before);
  ExpectShows(PaintPage(Host.Page, 60, 40, 2), {0, 0, 600, 400}, {600, 400}, "undone");
}

TEST_F(CropBitmap, FindsItsFullPhotoAlsoWhereAnotherFolderIsCalledThumbnails) {
  for (const char* folder : {"Thumbnails/book/Thumbnails", "Thumbnails/book/Images"})
    QDir(Folder.path()).mkpath(folder);
  SavePhoto("Thumbnails/book/Images/a.png", 400, 300);
  Box.Image().LoadFromFile(SavePhoto("Thumbnails/book/Thumbnails/a.png", 200, 150));
  EXPECT_FALSE(Box.IsPictureMissing());
}
