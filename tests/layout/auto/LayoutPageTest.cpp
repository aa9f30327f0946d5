// Previews, applier and manager, on a page of a document.

#include "catalogue/types/LayoutExceptions.h"
#include "catalogue/types/PageTypeLayerTypes.h"
#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/DtpExtractor.h"
#include "document/tools/PageDocument.h"
#include "foundation/core/Context.h"
#include "layout/auto/LayoutApplier.h"
#include "layout/auto/LayoutManager.h"
#include "layout/auto/TemplatePreviewLayers.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "support/Pictures.h"
#include "support/RecordingLogger.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>
#include <QTest>
#include <QThreadPool>

namespace {

class LayoutPage : public testing::Test, public ILayoutUI {
 protected:
  LayoutPage() {
    RegisterDocumentClasses();
    Document.New();
    Page().SetTag(TPageTypeHelper::ToPageTag(ptCollage));
    Page().SetDocSize(300, 200);
    CreateFolder(Folder.filePath("Thumbnails"));
    CreateFolder(Folder.filePath("Resources/KeyAccount"));
    Picture("Resources/KeyAccount/Default.JPG", Qt::gray);
  }

  TdtpPage& Page() const { return *Document.GetPages(0); }
  QString Picture(const QString& name, QColor color) const {
    QImage picture(600, 400, QImage::Format_RGB32);
    picture.fill(color);
    picture.save(Folder.filePath(name), "JPG", 100);
    return Folder.filePath(name);
  }
  template <class T = TdtpCropBitmap>
  T& Add(TdtpShape& parent, const QString& name, QColor color = Qt::red, TFloatRect place = {0, 0, 90, 60}) {
    T& shape = parent.ShapeAddNew(std::make_unique<T>());
    if constexpr (std::is_base_of_v<TdtpBitmapShape, T>)
      shape.Image().LoadFromFile(Picture("Thumbnails/" + color.name() + ".jpg", color));
    shape.SetDocRect(place);
    shape.SetName(name);
    shape.SetTag(1);
    return shape;
  }
  QStringList Names() const {
    QStringList names;
    for (int i = 0; i < Page().GetShapeCount(); ++i) names << Page().GetShapes(i)->GetName();
    return names;
  }
  /// "r", "g", "b" or "w" for a pixel that is mostly that, "-" for a transparent one.
  static char ColorAt(const TBitmap32& bitmap, int x, int y) {
    const QColor color = bitmap.AsImage().pixelColor(x, y);
    if (color.alpha() == 0) return '-';
    if (color.lightness() > 240) return 'w';
    return color.red() > 200 ? 'r' : color.green() > 200 ? 'g' : color.blue() > 200 ? 'b' : '?';
  }

  void Start(TLayoutManager& manager, int boxCount) {
    manager.CreatePreviewsAllLayers(Page(), Config, {boxCount, 9, ltFormFitAndRasterFill, true}, 300, 0,
                                    nullptr);
  }
  void Finish() {
    ASSERT_TRUE(WaitUntil([this] { return Ended > 0; }));
    QThreadPool::globalInstance()->waitForDone();
    QCoreApplication::processEvents();
    EXPECT_EQ(std::exchange(Ended, 0), 1);
    EXPECT_EQ(std::exchange(Arrived, 0), Model.GetLayoutCount());
  }
  void RefreshVeririZadudePreviewItems() override {
    EXPECT_EQ(Ended, 0);
    ++Arrived;
  }
  void InvalidatePreviews() override { ++Invalidated; }
  void LayoutCreationFinished() override { ++Ended; }

  const QTemporaryDir Folder;
  TRecordingLog Log;
  TdtpDocument Document;
  const TLayoutApplier Applier{Folder.path(), Folder.path()};
  const TBitmap32 Grey{8, 8, {0xFF808080}};
  TDefVeririZadudeConfig Config{.LayoutTypes = {ltFormFitAndRasterFill, ltFullWithoutGaps, ltRotatedImages},
                                .AllowedColumnCount = {3, 4},
                                .MarginsLayout = {},
                                .Margins = {200, 200, 200, 200},
                                .MarginsRotated = {}};
  TLayoutModel Model;
  int Arrived = 0, Invalidated = 0, Ended = 0;
};

TEST_F(LayoutPage, ALayoutReplacesOnlyThePhotoBoxes) {
  Add(Page(), "BACKGROUND");
  Add(Page(), "BACKGROUNDLEFT").SetAllowSelect(false);
  const QString red = Add(Page(), "IMAGE").Image().GetFileName();
  Add(Add<TdtpGroupShape>(Page(), "PHOTOS"), "IMAGE");
  auto& mixed = Add<TdtpGroupShape>(Page(), "MIXED");
  Add(mixed, "IMAGE");
  Add<TdtpPolygonMemo>(mixed, "MEMO");
  CreateFolder(Folder.filePath("Images"));
  const QString full = Picture("Images/" + FileNameOf(red), Qt::red);

  Applier.Apply(
      Page(),
      {{0, {100, 200, 1100, 1200}, full, 2}, {0, {0, 0, 50, 50}, "gone.jpg", 1}, {0, {0, 0, 9, 9}, ""}}, 150,
      nullptr);
  ASSERT_EQ(Names(), QStringList({"BACKGROUND", "IMAGE", "IMAGE", "IMAGE", "MEMO"}));
  const auto box = [this](int index) -> auto& {
    return dynamic_cast<TdtpCropBitmap&>(*Page().GetShapes(index));
  };
  EXPECT_EQ(box(1).DocRect(), TFloatRect(10, 20, 110, 120));
  EXPECT_EQ(box(1).Image().GetFileName(), red);
  EXPECT_EQ(box(1).CropRect(), (TCropRect{100, 0, 500, 400}));
  EXPECT_EQ(QList({box(1).Tag(), box(2).Tag(), box(3).Tag()}), QList({2, 1, -1}));
  EXPECT_EQ(box(2).Image().GetFileName(), Folder.filePath("Thumbnails/gone.jpg")) << "it may come back";
  EXPECT_EQ(FileNameOf(box(3).Image().GetFileName()), "Default.JPG");

  // The second box fails, for there is nothing that an empty one could show.
  RemoveFile(Folder.filePath("Resources/KeyAccount/Default.JPG"));
  EXPECT_THROW(Applier.Apply(Page(), {{0, {0, 0, 9, 9}, full}, {0, {0, 0, 9, 9}, ""}}, 150, nullptr),
               ELayoutApplierException);
  EXPECT_EQ(Names().count("IMAGE"), 3);
}

TEST_F(LayoutPage, ThePreviewShowsWhatThePageThenShows) {
  Add(Page(), "BACKGROUND", Qt::blue, {0, 0, 150, 200});
  Add(Page(), "IMAGE", Qt::red);
  Add<TdtpBitmapShape>(Page(), "CLIPART", Qt::green, {140, 90, 160, 110});
  TImageFilenameResolver resolver;
  TDtpExtractor(Page()).FillResolver(resolver);
  TAdditionalLayers layers;
  layers.SetBackgroundLayer(TTemplatePreviewLayers(Page(), nullptr).GetLayerBitmap(pltBackground));
  layers.SetForegroundLayer(TTemplatePreviewLayers(Page(), nullptr).GetLayerBitmap(pltForeground));
  TTemplatePreview preview(Grey, layers, &resolver, 3000, 2000);
  preview.SetBoxInfos({{20, {500, 700, 2500, 1300}, 0}, {0, {2400, 1500, 2900, 1900}, -1}});
  Applier.Apply(Page(), TLayoutBoxInfosHelper::GetBoxLayout(preview.GetBoxInfos(), resolver), 150, nullptr);

  const TBitmap32& thumbnail = preview.GetThumbnail();
  const TBitmap32 page = Page().ExportToBitmap(300, 200, TStretchFilter::Linear, TDeviceType::dtPrinter);
  ASSERT_EQ(thumbnail.Bounds(), page.Bounds());
  EXPECT_EQ(ColorAt(thumbnail, 230, 55), 'r') << "its right end has risen";
  EXPECT_EQ(ColorAt(thumbnail, 150, 100), 'g');
  int differing = 0;
  for (int y = 1; y < 199; ++y)
    for (int x = 1; x < 299; ++x) differing += ColorAt(thumbnail, x, y) != ColorAt(page, x, y);
  EXPECT_LT(differing, 600) << "only along the edges";
  EXPECT_EQ(TTemplatePreview(Grey, layers, nullptr, 2970, 2100).GetThumbnail().Height(), 212);
}

TEST_F(LayoutPage, LayersHoldWhatLiesBelowAndAboveThePhotos) {
  TContext<TPageTypeLayerTypesFactory>::SetInstance(std::make_shared<TPageTypeLayerTypesFactory>());
  TPageTypeLayerPositionsConfiguration().Init();
  Page().SetTag(TPageTypeHelper::ToPageTag(ptCalendarMonthSheet));
  TDesign design;
  for (const TLayerType type : {ltBackground, ltVeririZadude, ltCalendar, ltCoverForeground}) {
    const auto layer = std::make_shared<TDesignLayer>();
    layer->SetLayerType(type);
    design.AddLayer(layer);
  }
  const auto at = [](float column) { return TFloatRect{40 * column, 0, 40 * column + 40, 40}; };
  Add<TdtpBitmapShape>(Page(), "DESIGNBACKGROUND", Qt::blue, at(0));
  Add<TdtpBitmapShape>(Page(), "DESIGNCALENDAR", Qt::green, at(1));
  Add<TdtpBitmapShape>(Page(), "DESIGNCOVERFOREGROUND", Qt::green, at(2));
  Add<TdtpBitmapShape>(Page(), "CLIPART", Qt::green, at(3)).SetTag(10001);
  auto& group = Add<TdtpGroupShape>(Page(), "GROUP", {}, {160, 0, 240, 40});
  Add<TdtpBitmapShape>(group, "CLIPART", Qt::green, at(0));
  const TdtpShape& photo = Add(group, "IMAGE", Qt::red, at(1));
  Document.SetModified(false);

  const auto row = [this](TTemplatePreviewLayerType type, const TDesign* of) {
    const TBitmap32 layer = TTemplatePreviewLayers(Page(), of).GetLayerBitmap(type);
    std::string colors;
    for (int column = 0; column < 6; ++column) colors += ColorAt(layer, 40 * column + 20, 20);
    return colors;
  };
  EXPECT_EQ(row(pltBackground, &design), "b-----");
  EXPECT_EQ(row(pltForeground, &design), "-g--g-");
  EXPECT_EQ(row(pltForeground, nullptr), "----g-");
  EXPECT_TRUE(photo.Visible());
  EXPECT_FALSE(Document.Modified());
  TContext<TPageTypeLayerTypesFactory>::SetInstance(nullptr);
}

TEST_F(LayoutPage, OnlyTheNewestJobFillsTheModel) {
  TdtpShape& photo = Add(Page(), "IMAGE");
  TLayoutManager manager(Grey, *this, Model);
  Start(manager, 5);
  QThreadPool::globalInstance()->waitForDone();  // its results wait in the queue
  Config.LayoutTypes += ltFullWithoutGaps;       // one box gives the same twice
  Start(manager, 1);
  Finish();
  ASSERT_EQ(Model.GetLayoutCount(), 3);
  for (int i = 0; i < 3; ++i) EXPECT_EQ(Model.GetBoxLayout(i).size(), 1);
  EXPECT_EQ(Model.GetBoxLayout(1)[0].Bounds, (TBounds{0, 0, 3000, 2000})) << "in the order of the types";
  EXPECT_EQ(ColorAt(Model.FetchScaledBitmap(0, {160, 160}), 75, 50), 'r');
  EXPECT_EQ(Model.GetScaledSize(0, {160, 160}), QSize(150, 100));
  EXPECT_EQ(Model.GetScaledSize(0, {400, 400}), QSize(300, 200));
  EXPECT_THROW(Model.FetchBitmap(3), ELayoutModelError);

  photo.SetTag(2);
  manager.UpdateImageInfos(Page());
  EXPECT_EQ(manager.GetBoxLayout(0)[0].ShapeTag, 2) << "the enhancement was switched off since";

  Add<TdtpBitmapShape>(Page(), "CLIPART", Qt::green, {100, 50, 200, 150});
  Invalidated = 0;
  manager.RefreshForegroundLayer(Page(), nullptr);
  EXPECT_EQ(Invalidated, 1);
  EXPECT_EQ(ColorAt(Model.FetchScaledBitmap(0, {160, 160}), 75, 50), 'g');
}

TEST_F(LayoutPage, EveryJobEndsAndNoSuggestionIsEmpty) {
  const QString file = Add(Page(), "IMAGE").Image().GetFileName();
  WriteFileSafely(file, "no picture");
  dynamic_cast<TdtpCropBitmap&>(*Page().GetShapes(0)).Image().LoadFromFile(file);
  TLayoutManager manager(Grey, *this, Model);
  Start(manager, 1);
  Finish();
  ASSERT_GT(Model.GetLayoutCount(), 0);
  EXPECT_EQ(Model.GetBoxLayout(0)[0].Filename, file) << "an unreadable photo keeps its box";

  Config.AllowedColumnCount = {1};
  Start(manager, 9);
  Finish();
  EXPECT_EQ(Model.GetLayoutCount(), 1) << "the plain grid";

  Config.AllowedColumnCount.clear();
  for (const char* logged : {"No column-count", "no layout-type exists"}) {
    Start(manager, 2);
    Finish();
    EXPECT_EQ(Model.GetLayoutCount(), 0);
    EXPECT_GT(Log.Count(logged), 0);
    Config.LayoutTypes.clear();
  }
}

TEST_F(LayoutPage, ALonePhotoOfADoublePageIsFirstOfferedThePageOnWhichItLies) {
  Page().SetTag(TPageTypeHelper::ToPageTag(ptPhotobookPage));
  Page().SetDocSize(426, 154);
  Config.SplitPercent = 500;
  TdtpShape& photo = Add(Page(), "IMAGE");
  TLayoutManager manager(Grey, *this, Model);
  const auto pagesOf = [this](int index) {
    const TBounds box = Model.GetBoxLayout(index)[0].Bounds;
    return box.Right <= 2130 ? "left" : box.Left >= 2130 ? "right" : "both";
  };
  for (const auto& [left, expected] : {std::pair{20, "left"}, {200, "left"}, {213, "right"}}) {
    photo.SetDocLeft(static_cast<float>(left));
    Start(manager, 1);
    Finish();
    ASSERT_GT(Model.GetLayoutCount(), 1);
    EXPECT_STREQ(pagesOf(manager.GentlestLayout()), expected);
    EXPECT_STREQ(pagesOf(0), expected);
    EXPECT_STREQ(pagesOf(Model.GetLayoutCount() - 1), "both");
  }
  for (const auto& [width, first, last] : {std::tuple{216, "left", "both"}, {305, "both", "left"}}) {
    photo.SetDocBounds(0, 0, static_cast<float>(width), 154);
    Start(manager, 1);
    Finish();
    EXPECT_STREQ(pagesOf(0), first) << "it lies there already";
    EXPECT_STREQ(pagesOf(Model.GetLayoutCount() - 1), last);
  }
  Config.SplitPercent = 0;
  Start(manager, 1);
  Finish();
  EXPECT_STREQ(pagesOf(0), "both") << "it has no fold";
}

TEST_F(LayoutPage, NothingArrivesOnceTheManagerHasGone) {
  Add(Page(), "IMAGE");
  for (const bool isDone : {false, true}) {
    TLayoutManager manager(Grey, *this, Model);
    Start(manager, 9);
    if (isDone) QThreadPool::globalInstance()->waitForDone();
  }
  Document.Clear();
  QThreadPool::globalInstance()->waitForDone();
  QCoreApplication::processEvents();
  EXPECT_EQ(Arrived + Ended, 0);
}

TEST(LayoutModel, KnowsALayoutInAnyOrder) {
  TLayoutModel model;
  const TImageBoxInfo left{0, {0, 0, 100, 100}, "a"}, right{0, {100, 0, 200, 100}, "b"};
  model.AddLayout({}, {left, right});
  EXPECT_TRUE(model.ContainsLayout({{0, {101, 0, 200, 99}, "b"}, left}));
  EXPECT_FALSE(model.ContainsLayout({{0, {102, 0, 200, 100}, "b"}, left}));
  EXPECT_FALSE(model.ContainsLayout({left}));
}

}  // namespace
