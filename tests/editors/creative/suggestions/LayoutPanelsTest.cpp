#include "../context/EditorFixture.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/content/PageBackgrounds.h"
#include "editors/creative/photos/PhotoPlacement.h"
#include "editors/creative/photos/PhotosController.h"
#include "editors/creative/suggestions/LayoutPanels.h"
#include "layout/auto/LayoutApplier.h"
#include "layout/auto/PageLayouter.h"
#include "operations/photolist/PhotoList.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/images/ImageFile.h"
#include "shell/thumbnails/ThumbnailListView.h"
#include "support/Shots.h"
#include "support/UserErrorOf.h"
#include "support/WaitUntil.h"

#include <QMimeData>
#include <QPainter>
#include <QTest>
#include <QThreadPool>
#include <QToolButton>

#include <ranges>

namespace {

class LayoutPanels : public TEditorFixture {
 protected:
  void OpenBook(const QString& article = "ALB000021", int pageIndex = 2) {
    TChance::SetSource(1);
    Context.Sheets.SetInUse(tabLayouts, true);
    Context.Sheets.AddSheet(tabMasks, new QWidget);
    Context.Sheets.setFixedWidth(250);
    Open(article);
    ShowEmptyPage(pageIndex);
    Settle();
  }
  void Settle() {
    ProcessMessages();
    ASSERT_TRUE(WaitUntil([this] { return !Panels.Suggestions.IsAtWork(); }));
  }
  /// Some of the examples, as photos of the project.
  QStringList Photos(int count) const {
    QStringList files;
    for (const QString& name : ListFiles("examples", "*.jpg").mid(11, count)) {
      static QHash<QString, QByteArray> small;
      if (!small.contains(name))
        small[name] = EncodeJpeg(LoadImageFile("examples/" + name, TJpegScale::Eighth));
      LinkFileTo("examples/" + name, Context.ProjectFolder() + "Images/" + name);
      files << Context.ProjectFolder() + "Thumbnails/" + name;
      WriteFileSafely(files.back(), small[name]);
    }
    return files;
  }
  void Drop(const QStringList& photos, TFloatPoint place = {30, 30}) {
    const TBusyFlag busy(Context.Busy), updating(Context.Updating);
    TPhotoPlacement(Context).DropImagesToDocument(photos, place, nullptr);
  }
  std::vector<TdtpCropBitmap*> Boxes() const {
    std::vector<TdtpCropBitmap*> boxes;
    for (TdtpShape* shape : ShapesOf(Context.Page()))
      if (shape->GetName() == "IMAGE") boxes.push_back(ShapeRoles::AsPhotoBox(shape));
    return boxes;
  }
  void DropOnPage(TThumbnailList& list, int index) {
    const TBusyFlag busy(Context.Busy), updating(Context.Updating);
    list.SelectOnly(index);
    TPageDrop drop;
    Context.Drops.HandlerOf (*Context.Drops.MimeDataOf(list))(drop);
  }
  static void Choose(TChoiceBox& box, const QString& line) {
    box.setCurrentIndex(box.findText(line));
    emit box.activated(box.currentIndex());
  }
  static QString LinesOf(const TChoiceBox& box) {
    QStringList lines;
    for (int i = 0; i < box.count(); ++i) lines << box.itemText(i);
    return lines.join('|');
  }
  TPageSnapshot Snapshot() const { return TPageSnapshot(Context.Page()); }
  int BoxCount() const { return TDtpExtractor(Context.Page()).GetImageBoxCount(); }
  /// Whether the page's boxes have the sizes of that suggestion.
  bool Shows(int index) const {
    QList<int> wanted, shown;
    for (const TImageBoxInfo& box : Panels.Suggestions.GetLayoutModel().GetBoxLayout(index))
      wanted << box.Bounds.Right - box.Bounds.Left << box.Bounds.Bottom - box.Bounds.Top;
    for (const TdtpShape* shape : ShapesOf(Context.Page()))
      if (shape->GetName() == "IMAGE")
        shown << qRound(shape->DocWidth() * 10) << qRound(shape->DocHeight() * 10);
    return shown == wanted;
  }
  bool ShowsASuggestion() const {
    const int count = Panels.Suggestions.GetLayoutModel().GetLayoutCount();
    return std::ranges::any_of(std::views::iota(0, count), [this](int index) { return Shows(index); });
  }
  /// Of the photo that loses most above and below.
  double LeastHeightSeen() const {
    double least = 1;
    for (TdtpCropBitmap* box : Boxes())
      least = std::min(least, 1.0 * box->CropRect().Height() / box->Image().GetPictureSize().height());
    return least;
  }
  QString FavoritesFolder() const { return ResourcesFolder() + "Templates/ALB/Local/"; }
  /// The names of favourites count milliseconds.
  void SaveFavorite() {
    const qint64 now = QDateTime::currentMSecsSinceEpoch();
    ASSERT_TRUE(WaitUntil([now] { return QDateTime::currentMSecsSinceEpoch() != now; }));
    Auto.btnSave->click();
  }

  TLayoutPanels Panels{Context};
  TfraVeririZadude& Auto = *Panels.Sheet.fraVeririZadude;
  TfraLayoutFavorites& Kept = *Panels.Sheet.fraLayoutFavorites;
};

TEST_F(LayoutPanels, PhotosOnAnEmptyPageAreArrangedInTheStepOfTheirDrop) {
  OpenBook();
  EXPECT_EQ(Auto.cbbImages->currentText(), "Zufälligen Bildern");
  const QStringList photos = Photos(5);
  for (const TEditorTab tab : {tabMasks, tabLayouts}) {
    Context.Sheets.SelectTab(tab);
    const TPageSnapshot empty = Snapshot();
    Drop(photos);
    Settle();
    EXPECT_TRUE(ShowsASuggestion());
    EXPECT_EQ(Auto.cbbImages->currentText(), "5 Bildern");
    EXPECT_EQ(Context.UseCounts.CountOf(photos[4]), 1);
    SaveShot(Window, "layout-suggestions");
    const TPageSnapshot arranged = Snapshot();
    Context.UndoObj.Undo();
    EXPECT_TRUE(Snapshot() == empty);
    EXPECT_FALSE(Context.UndoObj.CanUndo());
    Context.UndoObj.Reddo();
    EXPECT_TRUE(Snapshot() == arranged);
    Context.UndoObj.Undo();
  }
}

TEST_F(LayoutPanels, PhotosOnPaperAreArrangedLikeThoseOnABarePage) {
  OpenBook();
  SetBackground(Context, {.FileName = {}, .Kind = "COLORS"}, {"BACKGROUND", 2, 2},
                TColor::FromRgb(214, 228, 220));
  Drop(Photos(3));
  Settle();
  EXPECT_TRUE(ShowsASuggestion());
  EXPECT_TRUE(CreativeEditorTools::FindShapeByName("BACKGROUND", Context.Page()));
}

TEST_F(LayoutPanels, SeveralPhotosAreArrangedWhereOneEmptyBoxWaits) {
  Context.Sheets.SetInUse(tabLayouts, true);
  for (const char* article : {"PRP000001", "ALB000021"}) {
    SCOPED_TRACE(article);
    Open(article);
    Settle();
    const TPageSnapshot empty = Snapshot();
    Drop(Photos(3));
    Settle();
    EXPECT_TRUE(ShowsASuggestion());
    Context.UndoObj.Undo();
    EXPECT_TRUE(Snapshot() == empty);
  }
}

TEST_F(LayoutPanels, AnEmptyBoxStaysWhereItIsWanted) {
  Context.Sheets.SetInUse(tabLayouts, true);
  struct : IDesignCatalogue {
    bool IsDesignServiceActive() override { return true; }
  } withoutDesign;
  const auto leave = [](TdtpCropBitmap&) {};
  const struct {
    const char* Name;
    std::function<void(TdtpCropBitmap&)> Change;
    int Photos;
    QStringList Others;
  } cases[] = {
      {"one photo", leave, 1, {}},
      {"one photo that can be read", leave, 1, {"missing.jpg"}},
      {"framed", [](TdtpCropBitmap& box) { box.EffectAddClass<TdtpFrameEffect>(); }, 2, {}},
      {"turned", [](TdtpCropBitmap& box) { box.SetDocAngle(5); }, 2, {}},
      {"a text beside it",
       [&](TdtpCropBitmap&) { AddShape(std::make_unique<TdtpPolygonMemo>(), "MEMO"); },
       2,
       {}},
      {"a design that was withdrawn", [&](TdtpCropBitmap&) { Context.PlugIn(withoutDesign); }, 2, {}},
  };
  for (const auto& [name, change, photos, others] : cases) {
    SCOPED_TRACE(name);
    Open("PRP000001");
    Settle();
    TdtpCropBitmap* box = Boxes().at(0);
    change(*box);
    const float left = box->DocLeft(), width = box->DocWidth();
    Drop(Photos(photos) + others);
    Settle();
    ASSERT_EQ(Boxes().at(0), box);
    EXPECT_EQ(box->DocLeft(), left);
    EXPECT_EQ(box->DocWidth(), width);
  }
  Context.Close();  // the catalogue ends here
}

TEST_F(LayoutPanels, TwoUprightPhotosKeepTheirHeadsOnACalendarsMonth) {
  TChance::SetSource(1);
  Context.Sheets.SetInUse(tabLayouts, true);
  for (int round = 0; round < 8; ++round) {
    Open("CAL000001");
    Settle();
    Drop({NewPhoto("a.jpg", {1000, 1500}), NewPhoto("b.jpg", {1000, 1500})});
    Settle();
    EXPECT_GE(LeastHeightSeen(), 0.9);
  }
}

TEST_F(LayoutPanels, TwoLyingPhotosLeaveALowCoversTitleFree) {
  TChance::SetSource(1);
  Context.Sheets.SetInUse(tabLayouts, true);
  for (int round = 0; round < 8; ++round) {
    Open("ALB000019");
    Settle();
    Drop({NewPhoto("a.jpg", {1500, 1000}), NewPhoto("b.jpg", {1500, 1000})});
    Settle();
    const float title = CreativeEditorTools::FindShapeByName("COVERTITLEMASTER", Context.Page())->DocTop();
    ASSERT_EQ(Boxes().size(), 2U);
    for (const TdtpCropBitmap* box : Boxes()) EXPECT_LE(box->DocBottom(), title);
  }
}

TEST_F(LayoutPanels, AnEmptyBoxOnPaperStaysOnItsSideAndLeavesThePaperToBeSeen) {
  OpenBook();
  SetBackground(Context, {.FileName = {}, .Kind = "COLORS"}, {"BACKGROUND", 2, 2},
                TColor::FromRgb(214, 228, 220));
  TPhotoPlacement(Context).AddEmptyBox();
  Settle();
  ASSERT_EQ(Boxes().size(), 1);
  EXPECT_LT(Boxes()[0]->RealRect().Right, Context.Page().DocWidth() / 2);
  EXPECT_TRUE(Boxes()[0]->Selected());
}

TEST_F(LayoutPanels, NothingHidesTheTitleOfACoverWithoutPhotos) {
  Open("ALB000021");
  for (TdtpShape* shape : ShapesOf(Context.Page()))
    if (shape->GetName() == "IMAGE") Context.Page().ShapeRemove(shape);
  Context.SetVisibilityOfDragDropHintOfPage(Context.Page());
  EXPECT_FALSE(CreativeEditorTools::FindShapeByName("DRAGDROPHINT", Context.Page())->Visible());
}

TEST_F(LayoutPanels, TheFirstLayoutIsDroppedWhenTheCustomerGoesOn) {
  OpenBook();
  const QStringList photos = Photos(3);
  const std::function<void()> interruptions[] = {[this] { Document.SetCurrentPageIndex(3); },
                                                 [this] {
                                                   AddTextBox("Sommer", {20, 20, 80, 40});
                                                 },
                                                 [&] {
                                                   Drop({photos[0]}, {250, 30});
                                                 },
                                                 [this] { Context.UndoObj.Undo(); }};
  for (const auto& interrupt : interruptions) {
    ShowEmptyPage();
    Drop(photos);
    interrupt();
    const TPageSnapshot dropped(*Document.GetLoadedPages(2)), shown = Snapshot();
    Settle();
    EXPECT_TRUE(TPageSnapshot(*Document.GetLoadedPages(2)) == dropped);
    EXPECT_TRUE(Snapshot() == shown);
  }
}

TEST_F(LayoutPanels, TheFirstLayoutWaitsForACommandAndEndsWithTheEditor) {
  OpenBook();
  const QStringList photos = Photos(3);
  Drop(photos);
  {
    const TBusyFlag busy(Context.Busy);
    const TPageSnapshot dropped = Snapshot();
    QThreadPool::globalInstance()->waitForDone();
    for (int round = 0; round < 3; ++round) ProcessMessages();
    ASSERT_GT(Auto.List->Count(), 0);
    emit Auto.List->ItemActivated(0);
    EXPECT_TRUE(Snapshot() == dropped);
  }
  Settle();
  EXPECT_TRUE(ShowsASuggestion());

  ShowEmptyPage();
  Drop(photos);
  const TPageSnapshot dropped = Snapshot();
  Context.Close();
  QThreadPool::globalInstance()->waitForDone();
  Settle();
  EXPECT_TRUE(Snapshot() == dropped);
}

/// The first suggestions would cut off more.
TEST_F(LayoutPanels, PhotosOnAnEmptyPageKeepTheirHeads) {
  OpenBook();
  const QStringList photos{NewPhoto("a.jpg", {800, 1200}), NewPhoto("b.jpg", {900, 1200}),
                           NewPhoto("c.jpg", {1200, 800})};
  for (int round = 0; round < 8; ++round) {
    ShowEmptyPage();
    Drop(photos.mid(0, 2 + round % 2));
    Settle();
    ASSERT_TRUE(ShowsASuggestion());
    EXPECT_GE(LeastHeightSeen(), 0.75);
  }
}

TEST_F(LayoutPanels, PhotosOnACoverAreNotFoldedOver) {
  OpenBook("ALB000019", 0);
  TdtpPage& page = Context.Page();
  Drop(Photos(6), {0.6F * page.DocWidth(), 30});
  Settle();
  ASSERT_EQ(Boxes().size(), 6U);
  constexpr float rounding = 1;
  for (const TdtpCropBitmap* box : Boxes()) {
    EXPECT_GT(box->DocTop(), page.GetMarginTop() - rounding);
    EXPECT_LT(box->DocRight(), page.DocWidth() - page.GetMarginRight() + rounding);
    EXPECT_LT(box->DocBottom(), page.DocHeight() - page.GetMarginBottom() + rounding);
  }
}

/// The layouts of one type differ, and many cut off a quarter.
TEST_F(LayoutPanels, AnUprightPhotoKeepsItsHeadAndFillsAPageOfItsShape) {
  const struct {
    const char* Article;
    QSize Photo;
    double LeastHeight, LeastSize;  ///< of the photo that is seen, and of the page that it covers
  } cases[] = {{"ALB000021", {900, 1200}, 0.85, 0.4}, {"ALB000020", {1080, 1920}, 0.79, 0.95}};
  for (const auto& [article, size, leastHeight, leastSize] : cases) {
    SCOPED_TRACE(article);
    OpenBook(article);
    const QString photo = NewPhoto("hoch.jpg", size);
    const float pageSize = Context.Page().DocWidth() / 2 * Context.Page().DocHeight();
    int poor = 0;
    for (int round = 0; round < 20; ++round) {
      ShowEmptyPage();
      Drop({photo});
      Settle();
      const TdtpCropBitmap& box = *Boxes().at(0);
      poor += LeastHeightSeen() < leastHeight || box.DocWidth() * box.DocHeight() < leastSize * pageSize;
    }
    EXPECT_LE(poor, 2);
  }
}

TEST_F(LayoutPanels, ALonePhotoStaysOnItsPageWhereEnoughOfItIsSeen) {
  const struct {
    QSize Photo;
    bool GoesAcross;
  } cases[] = {{{900, 1200}, false}, {{1200, 900}, false}, {{1500, 1000}, false}, {{2700, 900}, true}};
  for (const char* article : {"ALB000019", "ALB000020", "ALB000021"}) {
    OpenBook(article);
    const float fold = Context.Page().DocWidth() / 2;
    for (const auto& [size, goesAcross] : cases) {
      const QString photo = NewPhoto(QString("%1.jpg").arg(size.width()), size);
      for (const float left : {30.F, fold - 5, fold + 5}) {
        SCOPED_TRACE(testing::Message() << article << ' ' << size.width() << " at " << left);
        ShowEmptyPage();
        Drop({photo}, {left, 30});
        Settle();
        const TdtpCropBitmap& box = *Boxes().at(0);
        EXPECT_EQ(box.DocLeft() < fold - 1, goesAcross || left < fold);
        EXPECT_EQ(box.DocRight() > fold + 1, goesAcross || left > fold);
        EXPECT_GE(LeastHeightSeen(), 0.75);
        // It can always be laid across both.
        const int last = Panels.Suggestions.GetLayoutModel().GetLayoutCount() - 1;
        const TBounds bounds = Panels.Suggestions.GetLayoutModel().GetBoxLayout(last).at(0).Bounds;
        EXPECT_TRUE(bounds.Left < fold * 10 - 100 && bounds.Right > fold * 10 + 100);
      }
    }
  }
}

TEST_F(LayoutPanels, PhotosPlacedByEnterDoNotCoverTheFirst) {
  TPhotosController controller(Context);
  TPhotoList& list = *controller.Panel().vrtPool;
  Row->insertWidget(0, &controller.Panel());
  OpenBook("ALB000019");
  for (const QString name : {"a.jpg", "b.jpg"}) list.AddPhoto(NewPhoto(name), name);
  for (const int photo : {0, 1}) {
    list.SelectOnly(photo);
    QTest::keyClick(&list, Qt::Key_Return);
    Settle();
    Select({Boxes()[0]});  // as it is once he has moved or cut it
  }
  ASSERT_EQ(Boxes().size(), 2U);
  EXPECT_LE(Boxes()[1]->DocRight(), Boxes()[0]->DocLeft());

  for (const bool hasBackground : {false, true}) {
    ShowEmptyPage();
    Drop({NewPhoto("c.jpg")});
    Settle();
    if (hasBackground) {
      const TdtpPage& page = Context.Page();
      AddPhotoBox(NewPhoto("d.jpg"), {0, 0, page.DocWidth(), page.DocHeight()}).SetName("BACKGROUND");
    }
    QTest::keyClick(&list, Qt::Key_Return);
    ASSERT_EQ(Boxes().size(), 2U);
    EXPECT_GE(Boxes()[1]->DocLeft(), Boxes()[0]->DocRight());
  }
}

TEST_F(LayoutPanels, ASuggestionIsOneStepOrNone) {
  OpenBook();
  const QStringList photos = Photos(4);
  Drop(photos);
  Settle();
  const TPageSnapshot four = Snapshot();
  Choose(*Auto.cbbImages, "3 Bildern");
  Settle();
  ASSERT_GE(Auto.List->Count(), 3);
  emit Auto.List->ItemActivated(1);
  Settle();
  EXPECT_TRUE(Shows(1));
  EXPECT_EQ(
      std::ranges::count(photos, 0, [&](const QString& photo) { return Context.UseCounts.CountOf(photo); }),
      1);
  DropOnPage(*Auto.List, 2);
  EXPECT_TRUE(Shows(2));
  Context.UndoObj.Undo();
  Context.UndoObj.Undo();
  EXPECT_TRUE(Snapshot() == four);

  Choose(*Auto.cbbImages, "6 Bildern");
  Settle();
  RemoveFile(CreativeEditorTools::PlaceholderPictureFile());  // for the two empty boxes
  EXPECT_EQ(UserErrorOf([this] { DropOnPage(*Auto.List, 0); }), 22);
  EXPECT_TRUE(Snapshot() == four);
  EXPECT_TRUE(Context.UndoObj.CanReddo());
}

TEST_F(LayoutPanels, APhotoThatHasLeftThePoolComesBackAsAnEmptyBox) {
  OpenBook();
  const QStringList photos = Photos(2);
  Drop(photos);
  Settle();
  Choose(*Auto.cbbImages, "2 Bildern");
  Settle();
  // As a suggestion with fewer boxes takes it off the page, without new suggestions.
  TLayoutApplier(ProgramFolder(), Context.ProjectFolder())
      .Apply(Context.Page(), {{0, {100, 100, 900, 900}, photos[0], 1}}, 150, nullptr);
  RemoveFile(photos[1]);
  DropOnPage(*Auto.List, 0);
  QList<int> tags;
  for (const TdtpShape* shape : ShapesOf(Context.Page()))
    if (shape->GetName() == "IMAGE") tags << shape->Tag();
  EXPECT_EQ(tags.size(), 2);
  EXPECT_EQ(tags.count(-1), 1);
}

TEST_F(LayoutPanels, SuggestionsFollowThePageAndItsPhotos) {
  OpenBook("ALB000021", 0);
  const QString photo = NewPhoto("IMG1.JPG");
  for (int i = 0; i < 8; ++i) AddPhotoBox(photo, {250, 30, 300, 80});
  Settle();
  EXPECT_EQ(LinesOf(*Auto.cbbImages),
            "1 Bild|2 Bildern|3 Bildern|4 Bildern|5 Bildern|6 Bildern|8 Bildern|Zufälligen Bildern");
  ASSERT_GT(Auto.List->Count(), 0);
  const TBoxLayout onCover = Panels.Suggestions.GetLayoutModel().GetBoxLayout(0);
  EXPECT_EQ(onCover.size(), 8);
  for (const TImageBoxInfo& box : onCover)
    EXPECT_GT(box.Bounds.Left, Context.Page().DocWidth() * 10 / 2 - 100);

  Context.Sheets.SelectTab(tabMasks);
  Document.SetCurrentPageIndex(1);
  EXPECT_FALSE(Panels.Suggestions.IsAtWork());
  EXPECT_EQ(Auto.List->Count(), 0);
  Context.Sheets.SelectTab(tabLayouts);
  Settle();
  EXPECT_GT(Auto.List->Count(), 0);
}

TEST_F(LayoutPanels, FavoritesAreSavedListedUsedAndDeleted) {
  // They need no templates of the shop.
  for (TXmlNode kind : Variables::xmlResources->Root())
    if (kind.HasName("templates")) kind.SetAttribute("article", "OTHER");
  OpenBook();
  Panels.Sheet.btnLayoutsFavorites->click();
  EXPECT_TRUE(Kept.List->HintPanel()->isVisible());
  EXPECT_EQ(FindNamedControl(Window, "lblHint"), nullptr) << "the window's design means its footer";
  SaveShot(Window, "layout-favorites-none");
  const QStringList photos = Photos(3);
  for (const int count : {3, 1, 2, 2}) {
    ShowEmptyPage();
    Drop(photos.mid(0, count));
    Settle();
    SaveFavorite();
  }
  EXPECT_EQ(Messages->Shown.count("Die Vorlage wurde unter \"Favoriten\" gespeichert."), 4);
  WriteFileSafely(FavoritesFolder() + "ALB000021_0.xml", "<template");
  Panels.RefreshFavorites();
  EXPECT_EQ(LinesOf(*Kept.cbbImages), "<Alle>|1 Foto(s)|2 Foto(s)|3 Foto(s)");
  EXPECT_EQ(Kept.List->Count(), 4) << "the damaged one hides no other";
  Document.SetCurrentPageIndex(0);
  EXPECT_EQ(Kept.List->Count(), 0) << "none for a cover";

  ShowEmptyPage(4);
  AddPhotoBox(photos[0], {20, 20, 120, 95});
  emit Kept.List->ItemActivated(0);
  EXPECT_EQ(BoxCount(), 3);
  EXPECT_EQ(Context.UseCounts.CountOf(photos[0]), 2);
  Choose(*Kept.cbbImages, "2 Foto(s)");
  ASSERT_EQ(Kept.List->Count(), 2);
  EXPECT_FALSE(Kept.btnDelete->isEnabled());
  DropOnPage(*Kept.List, 1);
  EXPECT_EQ(BoxCount(), 2);

  struct TAgreeing : TNullUiServices {
    TConfirmationType GetUserConfirmation(const QString&) override { return ctYes; }
  };
  MainApp.SetUIServices(std::make_shared<TAgreeing>());
  emit Kept.List->SelectionChanged();
  Kept.btnDelete->click();
  EXPECT_EQ(Kept.List->Count(), 3);
  EXPECT_EQ(ListFiles(FavoritesFolder(), "*.xml;*.jpg").size(), 7);
}

TEST_F(LayoutPanels, OnACalendarPhotosStayInTheAreaAndTheLayerOfTheDesign) {
  struct TOneDesign : IDesignCatalogue {
    bool IsDesignServiceActive() override { return true; }
    std::shared_ptr<const TDesign> GetCurrentDesign() override { return Design; }
    TDefVeririZadudeConfig GetAdaptedVeririZadudeConfig(const TDefVeririZadudeConfig& config) override {
      TDefVeririZadudeConfig adapted = config;
      adapted.MarginsLayout = {100, 100, 100, 1500};
      return adapted;
    }
    const std::shared_ptr<TDesign> Design = std::make_shared<TDesign>();
  } designs;
  for (const TLayerType type : {ltVeririZadude, ltForeground}) {
    const auto layer = std::make_shared<TDesignLayer>();
    layer->SetLayerType(type);
    designs.Design->AddLayer(layer);
  }
  Context.PlugIn(designs);
  OpenBook("CAL000001");
  const TdtpShape& tape = AddShape(std::make_unique<TdtpBitmapShape>(), "DESIGNFOREGROUND");
  const auto expectPhotosInPlace = [&] {
    EXPECT_EQ(BoxCount(), 2);
    for (const TdtpShape* shape : ShapesOf(Context.Page()))
      if (shape->GetName() == "IMAGE") {
        EXPECT_LT(shape->GetIndex(), tape.GetIndex());
        EXPECT_LT(shape->DocBottom(), Context.Page().DocHeight() - 149);
      }
  };
  // A month begins with a box, and its day may have words.
  AddTextBox("Paul", {20, 250, 60, 260});
  TPhotoPlacement(Context).AddEmptyBox();
  Settle();
  Drop(Photos(2));
  Settle();
  EXPECT_TRUE(ShowsASuggestion());
  expectPhotosInPlace();
  Panels.Sheet.btnLayoutsFavorites->click();
  SaveFavorite();
  ASSERT_EQ(Kept.List->Count(), 1);
  emit Kept.List->ItemActivated(0);
  expectPhotosInPlace();
  TPhotoPlacement(Context).AddEmptyBox();
  Drop(Photos(2));
  Settle();
  EXPECT_FALSE(ShowsASuggestion()) << "what was placed before stays where it is";
  Context.Close();
}

TEST_F(LayoutPanels, EachFailureReachesTheCustomerUnderItsNumber) {
  struct TFailing : IDesignCatalogue, TNullUiServices {
    std::shared_ptr<const TDesign> GetCurrentDesign() override { throw std::runtime_error("no design"); }
    TConfirmationType GetUserConfirmation(const QString&) override { throw std::runtime_error("no window"); }
  };
  const auto failing = std::make_shared<TFailing>();
  OpenBook();
  const auto onPageOfTag = [this](int tag, const std::function<void()>& act) {
    const TBusyFlag updating(Context.Updating);
    const auto wayBack = qScopeGuard([this, own = Context.Page().Tag()] { Context.Page().SetTag(own); });
    Context.Page().SetTag(tag);
    act();
  };
  const auto zoom = [](TListFrame& frame) {
    QObject::connect(frame.List, &TThumbnailList::ColumnsChanged,
                     [] { throw std::runtime_error("no room"); });
    frame.findChild<QToolButton*>("btnPreviewPlus")->click();
  };
  // Each leaves the editor as the next one needs it.
  const std::pair<int, std::function<void()>> cases[] = {
      {11,
       [this] {
         const auto wayBack = qScopeGuard([own = MainApp.GetContainer()] { MainApp.SetContainer(own); });
         MainApp.SetContainer(nullptr);
         Panels.IsVeririZadudeActive();
       }},
      {15,
       [&] {
         onPageOfTag(TPageTypeHelper::ToPageTag(ptCanvas), [this] { Panels.CreateAutoLayoutsAllLayers(); });
       }},
      {18, [&] { onPageOfTag(4711, [this] { Panels.Favorites.RefreshFavorites(); }); }},
      {19,
       [this] {
         Panels.Suggestions.Clear();
         Auto.List->AddItem({});
         Auto.List->grab();
         Panels.Suggestions.Clear();
       }},
      {27, [&] { zoom(Auto); }},
      {28, [&] { zoom(Kept); }},
      {24,
       [&] {
         MainApp.SetUIServices(failing);
         Kept.List->AddItem("favorite.jpg");
         Kept.List->SelectOnly(0);
         Kept.ItemSelectionsChanged();
         Kept.btnDelete->click();
       }},
      {16,
       [&] {
         Context.PlugIn(*failing);
         Panels.CreateAutoLayoutsAllLayers();
       }},
      {17, [this] {
         Panels.RefreshAutoLayoutPreviewsForeground();
         Settle();
       }}};
  for (const auto& [number, fail] : cases) EXPECT_EQ(UserErrorOf(fail), number);
  Context.Close();
}

TEST_F(LayoutPanels, CardsAndTheSoftcoverHaveNone) {
  Open("ALB000021");
  EXPECT_TRUE(Panels.IsVeririZadudeActive());
  for (const QString& article : DesignedArticles())
    if (article.startsWith("CRD") || article.startsWith("DPB")) {
      Context.xmlProject->Root().SetAttribute("product", article.left(3));
      Context.xmlProject->Root().SetAttribute("article", article);
      EXPECT_FALSE(Panels.IsVeririZadudeActive()) << article.toStdString();
    }
}

class SampleLayouts : public LayoutPanels, public testing::WithParamInterface<std::pair<const char*, int>> {};

/// Leaves a sheet with a row for each number of photos and a column for each type.
TEST_P(SampleLayouts, MostTypesSuitThePhotosAndNoBoxIsASliver) {
  const auto [article, pageIndex] = GetParam();
  OpenBook(article, pageIndex);
  for (const QString& photo : Photos(12)) AddPhotoBox(photo, {0, 0, 9, 9});
  TImageFilenameResolver resolver;
  TDtpExtractor(Context.Page()).FillResolver(resolver);
  TPageInfo page = TDtpExtractor(Context.Page()).GetPageInfo();
  page.SpineWidth = Context.GetSpineWidth();
  const TDefVeririZadudeConfig config = VeririZadudeOf(Context)->GetConfig(Context.PageType());
  ASSERT_EQ(config.LayoutTypes.size(), 9);

  const QList<int> counts = {1, 2, 3, 4, 5, 6, 8, 12};
  const QSize cell(200, 200 * page.Height / page.Width + 6);
  QImage sheet(cell.width() * 9, cell.height() * int(counts.size()), QImage::Format_RGB32);
  sheet.fill(Qt::darkGray);
  QPainter painter(&sheet);
  const TBitmap32 grey(1, 1, {0xFF808080});
  const TAdditionalLayers layers;
  int tried = 0, found = 0;
  for (int row = 0; row < counts.size() && counts[row] <= config.MaxBoxCount; ++row)
    for (int column = 0; column < 9; ++column) {
      TTemplatePreview preview(grey, layers, &resolver, page.Width, page.Height, cell.width() - 6);
      preview.SetBoxInfos(TPageLayouter(config, TChance(++tried))
                              .CreatePageLayout(page, resolver.GetInputImageArray(),
                                                {counts[row], 0, config.LayoutTypes[column], true}));
      if (preview.GetBoxInfos().isEmpty()) continue;
      ++found;
      painter.drawImage(column * cell.width() + 3, row * cell.height() + 3, preview.GetThumbnail().AsImage());
      for (const TLayoutBoxInfo& box : preview.GetBoxInfos()) {
        const auto [shorter, longer] =
            std::minmax({box.Bounds.Right - box.Bounds.Left, box.Bounds.Bottom - box.Bounds.Top});
        EXPECT_GE(shorter, 170) << counts[row] << " photos, type " << column;
        EXPECT_LE(longer, 3.3 * shorter) << counts[row] << " photos, type " << column;
      }
    }
  EXPECT_GE(found, tried * 2 / 3);
  QDir().mkpath("build/shots");
  sheet.save(QString("build/shots/layout-types-%1-%2.png").arg(article).arg(pageIndex));
}

INSTANTIATE_TEST_SUITE_P(Shop, SampleLayouts,
                         testing::Values(std::pair("ALB000019", 2), std::pair("ALB000020", 2),
                                         std::pair("ALB000021", 2), std::pair("ALB000021", 0),
                                         std::pair("LIN000001", 0), std::pair("PRP000004", 0)));

}  // namespace
