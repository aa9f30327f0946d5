#include "../context/EditorFixture.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "editors/creative/content/ContentController.h"
#include "editors/creative/content/Ornaments.h"
#include "editors/creative/content/OwnTemplate.h"
#include "editors/creative/content/PageBackgrounds.h"
#include "editors/creative/content/TemplateRemoval.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "foundation/core/Exceptions.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/templates/ResourceLists.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageInfo.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/thumbnails/ExplorerList.h"
#include "support/FullDisk.h"
#include "support/Shots.h"
#include "support/TestContentLibrary.h"
#include "support/TestNetwork.h"

#include <QComboBox>
#include <QLineEdit>
#include <QMimeData>
#include <QPushButton>
#include <QRadioButton>
#include <QTest>
#include <QToolButton>

#include <random>

namespace {

class Content : public TEditorFixture {
 protected:
  struct TConsenting : TMessages {
    TConfirmationType GetUserConfirmation(const QString& question) override {
      return Shown << question, ctYes;
    }
  };

  static QString Resource(const QString& name) { return ResourcesFolder() + name; }
  TdtpShape* Shape(const QString& name, int page) {
    return CreativeEditorTools::FindShapeByName(name, *Document.GetLoadedPages(page));
  }
  QString PictureOf(const QString& name, int page) {
    return FileNameOf(ShapeRoles::AsBitmap(Shape(name, page))->Image().GetFileName());
  }
  std::vector<TPageSnapshot> Pages() {
    std::vector<TPageSnapshot> pages;
    for (int index = 0; index < Document.GetPageCount(); ++index)
      pages.emplace_back(*Document.GetLoadedPages(index));
    return pages;
  }
  void ExpectOneStep(const std::function<void()>& command) {
    const auto state = [this] { return std::pair(Pages(), ReadTemplateName(Context)); };
    const auto before = state();
    command();
    const auto after = state();
    EXPECT_FALSE(before == after);
    Context.UndoObj.Undo();
    EXPECT_TRUE(state() == before);
    Context.UndoObj.Reddo();
    EXPECT_TRUE(state() == after);
  }
  static std::vector<int> Shown(const TResourceSheet& sheet) {
    std::vector<int> shown;
    for (int index = 0; index < sheet.List->CountWithoutLastTile(); ++index)
      if (!sheet.List->CellRect(index).isEmpty()) shown.push_back(index);
    return shown;
  }
  static void Activate(TResourceSheet& sheet, const QString& name) {
    sheet.SelectFile(name);
    ASSERT_FALSE(sheet.SelectedFile().isEmpty()) << name.toStdString();
    QTest::keyClick(sheet.List, Qt::Key_Return);
  }
  TPageDrop Drop(TResourceSheet& sheet, const QString& name, TFloatPoint place) {
    sheet.SelectFile(name);
    TPageDrop drop{PixelOf(place.X, place.Y), place};
    const TBusyFlag updating(Context.Updating);
    Context.Drops.HandlerOf (*Context.Drops.MimeDataOf(*sheet.List))(drop);
    return drop;
  }
  QToolButton& Button(const char* name) { return *Window.findChild<QToolButton*>(name); }

  TContentController Controller{Context};
  TResourceTabs& Tabs = Controller.Tabs;
};

TEST_F(Content, AllPagesShareOneTiledPictureAndLockedOnesStay) {
  Open("ALB000020");
  ShowEmptyPage();
  SetBackground(Context, {{}, "COLORS"}, {"BACKGROUND", 4, 4}, TColor::FromRgb(255, 0, 0));
  Shape("BACKGROUND", 4)->SetAllowSelect(false);
  WhenShown<TfrmCreativeEditorBackground>([](TfrmCreativeEditorBackground& dialog) {
    dialog.rbtAllPages->click();
    SaveShot(dialog, "background-scope");
    dialog.findChild<QPushButton*>("btNext")->click();
  });
  ExpectOneStep([&] { Activate(Tabs.Backgrounds, "leinen"); });
  EXPECT_EQ(Shape("BACKGROUND", 1)->Hint(), "leinen.jpg");
  EXPECT_EQ(PictureOf("BACKGROUND", 1), PictureOf("BACKGROUND", Document.GetPageCount() - 1));
  EXPECT_EQ(Shape("BACKGROUND", 4)->Hint(), "clRed");
  SetBackground(Context, {{}, "CLEANING"}, {"BACKGROUND", 4, 4});
  EXPECT_FALSE(Shape("BACKGROUND", 4));
}

TEST_F(Content, HalvesLieOverTheWholeBackgroundAndAreCleanedSingly) {
  Open("ALB000020");
  ShowEmptyPage();
  for (const char* name : {"BACKGROUND", "BACKGROUNDRIGHT", "BACKGROUNDLEFT"})
    SetBackground(Context, {Resource("Backgrounds/strand.jpg"), "CROP"}, {name, 2, 2});
  EXPECT_EQ(Shape("BACKGROUNDLEFT", 2)->GetIndex(), Shape("BACKGROUND", 2)->GetIndex() + 1);
  EXPECT_FLOAT_EQ(Shape("BACKGROUNDRIGHT", 2)->DocLeft(), Context.Page().DocWidth() / 2);
  SetBackground(Context, {{}, "CLEANING"}, {"BACKGROUNDLEFT", 2, 2});
  EXPECT_TRUE(!Shape("BACKGROUND", 2) && !Shape("BACKGROUNDLEFT", 2) && Shape("BACKGROUNDRIGHT", 2));
}

TEST_F(Content, ASoftcoversSinglePageIsNotAskedAboutAndHasItsOwnTemplates) {
  Open("DPB000002");
  Document.SetCurrentPageIndex(1);
  Activate(Tabs.Backgrounds, "lichter");
  EXPECT_EQ(Shape("BACKGROUNDRIGHT", 1)->Hint(), "lichter.jpg");
  EXPECT_FALSE(Tabs.Masks.List->HasLastTile() || Tabs.Templates.More->isEnabled());
  ASSERT_FALSE(Shown(Tabs.Templates).empty());
  for (const int index : Shown(Tabs.Templates))
    EXPECT_EQ(Tabs.Templates.List->Item(index).Data.value<TItemObj>().PageTag, 172);
  Document.SetCurrentPageIndex(2);
  EXPECT_TRUE(Tabs.Masks.List->HasLastTile());
}

TEST_F(Content, AFoldedCardsOutsideIsOnePictureAndOneStep) {
  Open("CRD000001");
  ASSERT_EQ(Document.GetPageCount(), 3);
  const auto printed = [&](int page) {
    const auto info = ReadImageInfo(Context.ProjectFolder() + "Images/" + PictureOf("BACKGROUND", page));
    return QSize(info.Width, info.Height);
  };
  ExpectOneStep([&] { AddBackground(Context, {Resource("Backgrounds/strand.jpg"), "CROP"}); });
  EXPECT_EQ(PictureOf("BACKGROUND", 0), "strandF.JPG");
  EXPECT_EQ(PictureOf("BACKGROUND", 2), "strandB.JPG");
  const QSize cropped = printed(0);
  AddBackground(Context, {Resource("Backgrounds/strand.jpg"), "STRETCH"});
  EXPECT_NE(PictureOf("BACKGROUND", 0), "strandF.JPG");
  EXPECT_EQ(printed(0).height(), cropped.height() - 2);
  ExpectOneStep([&] { Button("btnBackgroundDelete").click(); });
  EXPECT_TRUE(!Shape("BACKGROUND", 0) && !Shape("BACKGROUND", 2));
}

TEST_F(Content, WhatIsDamagedIsToldAndChangesNothing) {
  Open("ALB000020");
  AddPhotoBox(NewPhoto("a.jpg"), {20, 20, 120, 95});
  const QString damaged = Context.ProjectFolder() + "damaged.jpg";
  WriteFileSafely(damaged, "<no picture");
  const auto before = Pages();
  for (const char* kind : {"TILE", "CROP", "STRETCH", "UNKNOWN"})
    EXPECT_FALSE(AddBackground(Context, {damaged, kind}));
  AddClipart(Context, damaged, {}, 2);
  SetMask(Context, scopePage, true, damaged);
  EXPECT_EQ(Messages->Shown.size(), 5);
  for (const QString& file : {damaged, damaged + ".missing"})
    EXPECT_THROW(ApplyTemplate(Context, file, {}), EUserException);
  EXPECT_TRUE(Pages() == before);
}

TEST_F(Content, OnAFullDiskThePageStaysAndNothingHalfWrittenIsUsedLater) {
  Open("CRD000001");
  AddPhotoBox(NewPhoto("a.jpg"), {20, 20, 80, 65});
  const auto files = [&] {
    return ListFiles(Context.ProjectFolder() + "Images") + ListFiles(Context.ProjectFolder() + "Thumbnails");
  };
  const auto pagesBefore = Pages();
  const QStringList filesBefore = files();
  {
    const TFullDisk full(200);
    for (const char* kind : {"TILE", "CROP", "STRETCH"})
      AddBackground(Context, {Resource("Backgrounds/strand.jpg"), kind});
    AddClipart(Context, Resource("Cliparts/herz.png"), {}, 2);
    SetMask(Context, scopePage, true, Resource("Masks/maske-kreis.png"));
    Activate(Tabs.Designs, "CRD000001_D03");
    EXPECT_FALSE(Drop(Tabs.Designs, "CRD000001_D03", {20, 20}).MarksModified);
    EXPECT_EQ(Messages->Shown.count(Messages->Shown.first()), 7) << "one sentence for all of them";
    Button("btnTemplateSave").click();
  }
  EXPECT_EQ(Messages->Shown.size(), 8);
  EXPECT_TRUE(Pages() == pagesBefore);
  EXPECT_EQ(files(), filesBefore);
}

TEST_F(Content, AFirstOwnTemplateFailsForTheReasonOfItsFolder) {
  Open("ALB000020");
  const QString folder = Resource("Templates/ALB/Local");
  WriteFileSafely(folder, "in the folder's place");
  try {
    SaveTemplate(Context);
    ADD_FAILURE() << "there is no folder for it";
  } catch (const EFileError& error) {
    EXPECT_EQ(error.File(), ResolvePath(folder) + '/') << "a full disk would look like a missing folder";
  }
}

TEST_F(Content, APhotoAsACardsBackgroundJoinsWithoutASeamAndCountsAsUsed) {
  Open("CRD000001");
  QImage ramp(1500, 1000, QImage::Format_RGB32);
  for (int x = 0; x < ramp.width(); ++x)
    for (int y = 0; y < ramp.height(); ++y) ramp.setPixel(x, y, qRgb(x / 6, y / 4, 0));
  NewPhoto("IMG1.JPG");
  const QString photo = Context.ProjectFolder() + "Images/IMG1.JPG";
  ramp.save(photo, nullptr, 100);
  for (const bool mirrored : {false, true}) {
    AddBackground(Context, {photo, "STRETCH", 120, true, false, mirrored});
    const auto printed = [&](int page) {
      return QImage(Context.ProjectFolder() + "Images/" + PictureOf("BACKGROUND", page))
          .mirrored(mirrored, false);
    };
    const QImage front = printed(0), back = printed(2);
    EXPECT_NEAR(qRed(back.pixel(back.width() - 1, 500)), qRed(front.pixel(0, 500)), 3) << mirrored;
    EXPECT_EQ(Shape("BACKGROUND", 2)->Mirrored(), mirrored);
    EXPECT_EQ(Context.UseCounts.CountOf("IMG1.JPG"), 1);
  }
}

TEST_F(Content, OnAFoldedCardNothingOfTheFormerBackgroundIsLeftInTheNext) {
  Open("CRD000001");
  NewPhoto("IMG1.JPG");
  const QString photo = Context.ProjectFolder() + "Images/IMG1.JPG";
  const auto expectBoth = [this](int opacity, bool mirrored) {
    for (const int page : {0, 2}) {
      const TdtpCropBitmap& box = *ShapeRoles::AsPhotoBox(Shape("BACKGROUND", page));
      EXPECT_EQ(box.MasterAlpha(), opacity) << page;
      EXPECT_EQ(box.Mirrored(), mirrored) << page;
      EXPECT_FALSE(box.HasEffect<TdtpBrightContrEffect>()) << page;
    }
  };
  const TFloatPoint place{20, 20};
  const TBackgroundChoice color{.FileName = {}, .Kind = "COLORS"};
  const std::vector<std::pair<const char*, std::function<void()>>> ways = {
      {"list", [this] { Activate(Tabs.Backgrounds, "lichter"); }},
      {"drop", [=, this] { Drop(Tabs.Backgrounds, "strand", place); }},
      {"design", [this] { Activate(Tabs.Designs, "CRD000001_D03"); }},
      {"colour", [=, this] { SetBackground(Context, color, {}); }}};
  for (const auto& [name, layNext] : ways) {
    SCOPED_TRACE(name);
    AddBackground(Context, {photo, "STRETCH", 120, true, false, true});
    expectBoth(120, true);
    for (const int page : {0, 2})
      ShapeRoles::AsPhotoBox(Shape("BACKGROUND", page))
          ->EffectAddClass<TdtpBrightContrEffect>()
          .SetBrightness(0.5F);
    ExpectOneStep(layNext);
    expectBoth(255, false);
  }
}

TEST_F(Content, AnOwnTemplateKeepsGroupsTextsEffectsAndTheSpinesTitle) {
  Open("ALB000020");
  const TShapePlace spine{Shape("COVERTITLESLAVE", 0)->DocLeft(), Shape("COVERTITLESLAVE", 0)->DocTop(), 0,
                          0};
  const QString linen = Shape("BACKGROUND", 0)->Hint();
  ApplyTemplate(Context, SaveTemplate(Context), {});
  ASSERT_TRUE(Shape("COVERTITLESLAVE", 0) && Shape("BACKGROUND", 0));
  EXPECT_NEAR(Shape("COVERTITLESLAVE", 0)->DocLeft(), spine.Left, 0.3);
  EXPECT_NEAR(Shape("COVERTITLESLAVE", 0)->DocTop(), spine.Top, 0.3);
  EXPECT_EQ(Shape("BACKGROUND", 0)->Hint(), linen);

  ShowEmptyPage();
  SetBackground(Context, {{}, "COLORS"}, {"BACKGROUNDLEFT", 2, 2}, TColor::FromRgb(1, 2, 3));
  TdtpCropBitmap& photo = AddPhotoBox(NewPhoto("a.jpg"), {20, 20, 120, 95});
  photo.EffectAddClass<TdtpFrameEffect>().SetFrameWidth(3);
  SetMask(Context, scopePage, true, Resource("Masks/maske-kreis.png"));
  TdtpPolygonMemo& text = AddTextBox("Am Meer", {30, 120, 130, 150});
  text.SetFontColor(TColor::FromRgb(200, 0, 0));
  text.SetAlignment(taRightJustify);
  const float photoTop = photo.DocTop(), textTop = text.DocTop();
  Select({&photo, &text});
  Document.Group();
  const QString file = SaveTemplate(Context);
  ShowEmptyPage(3);
  ApplyTemplate(Context, file, {});
  TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(Shape("IMAGE", 3));
  const TdtpPolygonText* words = ShapeRoles::AsText(Shape("MEMO", 3));
  ASSERT_TRUE(box && words && Shape("BACKGROUNDLEFT", 3));
  EXPECT_NEAR(box->DocTop(), photoTop, 0.3);
  EXPECT_TRUE(box->HasEffect<TdtpMaskEffect>());
  EXPECT_EQ(box->EffectByClass<TdtpFrameEffect>()->FrameWidth(), 3);
  EXPECT_NEAR(words->DocTop(), textTop, 0.3);
  EXPECT_NEAR(words->GetFontHeightPts(), 14, 0.01);
  EXPECT_TRUE(words->FontColor() == TColor::FromRgb(200, 0, 0) && words->Alignment() == taRightJustify);
  EXPECT_EQ(words->Text(), ShapeRoles::PlaceholderText);
}

TEST_F(Content, PhotosStayOnTheirPageWhicheverCameFirst) {
  Open("ALB000020");
  ShowEmptyPage();
  const float middle = Context.Page().DocWidth() / 2;
  AddPhotoBox(NewPhoto("right.jpg"), {middle + 20, 40, middle + 120, 115});
  AddPhotoBox(NewPhoto("left.jpg"), {20, 40, 120, 115});
  const QString own = SaveTemplate(Context);
  for (const QString& file : {own, Resource("Templates/ALB/ALB000020_P17.xml"), own}) {
    ApplyTemplate(Context, file, {});
    CreativeEditorTools::ForEachPhotoBox(Context.Page(), [middle](TdtpCropBitmap& box) {
      EXPECT_EQ(FileNameOf(box.Image().GetFileName()), box.DocLeft() < middle ? "left.jpg" : "right.jpg");
    });
  }
}

TEST_F(Content, ATemplateWithTooFewBoxesHasNoneForTheLastPhotoOfTheList) {
  Open("ALB000020");
  ShowEmptyPage();
  TXmlNode list = Context.xmlProject->Root().ChildOrAppend("images");
  for (const char* photo : {"first.jpg", "second.jpg", "last.jpg"})
    list.Append("image").SetAttribute("thumbnail", NewPhoto(photo));
  // Any of them may lie on top, and one was taken off the list.
  for (const auto& [photo, left] :
       {std::pair{"last.jpg", 20.F}, {"second.jpg", 40.F}, {"unlisted.jpg", 233.F}, {"first.jpg", 60.F}})
    AddPhotoBox(NewPhoto(photo), {left, 40, left + 100, 115});
  ApplyTemplate(Context, Resource("Templates/ALB/ALB000020_P18.xml"), {});
  QStringList photos;
  CreativeEditorTools::ForEachPhotoBox(
      Context.Page(), [&](TdtpCropBitmap& box) { photos << FileNameOf(box.Image().GetFileName()); });
  EXPECT_EQ(photos, QStringList({"second.jpg", "first.jpg", "unlisted.jpg"}));
}

TEST_F(Content, AnotherTemplateAndBackLeavesEachPhotoInItsBox) {
  Open("ALB000020");
  ShowEmptyPage();
  for (int i = 0; i < 4; ++i) AddPhotoBox(NewPhoto(QString("%1.jpg").arg(i)), {20, 40, 120, 115});
  const auto photosIn = [this](const char* name) {
    ApplyTemplate(Context, Resource(QString("Templates/ALB/ALB000020_%1.xml").arg(name)), {});
    QStringList photos;
    CreativeEditorTools::ForEachPhotoBox(
        Context.Page(), [&](TdtpCropBitmap& box) { photos << FileNameOf(box.Image().GetFileName()); });
    return photos;
  };
  const QStringList before = photosIn("P04");
  photosIn("P05");
  EXPECT_EQ(photosIn("P04"), before);
}

TEST_F(Content, ClipartsGetTheirStandardSizeAndTheirMasks) {
  Open("ALB000020");
  ShowEmptyPage();
  const QString wide = NewPhoto("wide.png", {400, 200});
  ExpectOneStep([&] { AddClipart(Context, wide, {}, 2); });
  const float width = Context.Page().DocWidth();
  EXPECT_NEAR(Shape("CLIPART", 2)->DocWidth(), 0.15 * width, 0.01);
  EXPECT_NEAR(Shape("CLIPART", 2)->DocHeight(), 0.075 * width, 0.01);
  EXPECT_NEAR(Shape("CLIPART", 2)->DocLeft(), 0.425 * width, 0.01);
  EXPECT_EQ(PictureOf("CLIPART", 2), "wide.png");
  Drop(Tabs.Cliparts, "lichtschein", {30, 40});
  EXPECT_FLOAT_EQ(Shape("CLIPART", 2)->DocTop(), 40);
  EXPECT_TRUE(ShapeRoles::AsBitmap(Shape("CLIPART", 2))->HasEffect<TdtpMaskEffect>());
}

/// Photos that are stored as PNG come as cliparts, too.
TEST_F(Content, ClipartsDroppedInACornerStayOnThePageBesideEachOther) {
  Open("DPB000002");
  const QString photo = NewPhoto("photo.png", {400, 300});
  const int last = Document.GetPageCount() - 1;
  for (const int index : {2, last}) {
    ShowEmptyPage(index);
    const TdtpPage& page = Context.Page();
    const float right = index == last ? page.DocWidth() / 2 : page.DocWidth();  // the rest is not printed
    for (int i = 0; i < 3; ++i) AddClipart(Context, photo, QPointF(right - 5, page.DocHeight() - 5), 2);
    std::vector<float> rooms;
    for (const TdtpShape* shape : ShapesOf(page)) {
      if (shape->GetName() != "CLIPART") continue;
      EXPECT_NEAR(shape->DocBottom(), page.DocHeight(), 0.01);
      rooms.push_back(std::round(right - shape->DocRight()));
    }
    EXPECT_EQ(rooms, (std::vector<float>{0, 10, 20}));
  }
}

TEST_F(Content, MasksGoOntoThePhotoUnderTheDropOrOntoAScope) {
  Open("ALB000020");
  ShowEmptyPage();
  AddPhotoBox(NewPhoto("a.jpg"), {20, 20, 120, 95});
  AddPhotoBox(NewPhoto("b.jpg"), {150, 20, 250, 95});
  const auto masked = [&] {
    QString marks;
    CreativeEditorTools::ForEachPhotoBox(
        Context.Page(), [&](TdtpCropBitmap& box) { marks += box.HasEffect<TdtpMaskEffect>() ? 'x' : '-'; });
    return marks;
  };
  Drop(Tabs.Masks, "maske-kreis", {200, 50});
  EXPECT_EQ(masked(), "-x");
  SetMask(Context, scopeProject, true, Resource("Masks/maske-kreis.png"));
  EXPECT_EQ(masked(), "xx");
  WhenShown<TfrmCreativeEditorMask>([](TfrmCreativeEditorMask& dialog) {
    EXPECT_EQ(dialog.Selection(), scopeSelected);
    dialog.findChild<QPushButton*>("btNext")->click();
  });
  Button("btnMasksDelete").click();
  EXPECT_EQ(masked(), "x-");
  Context.UndoObj.Undo();
  EXPECT_EQ(masked(), "xx");
  SetMask(Context, scopeProject, false, {});
  EXPECT_EQ(masked(), "--");
  CreativeEditorTools::ForEachPhotoBox(Context.Page(), [](TdtpCropBitmap& box) {
    box.SetPreserveAspect(true);  // as whoever selects it does
  });
  Context.UndoObj.ShapesSelect();
  for (const TShapeScope scope : {scopePage, scopeProject}) SetMask(Context, scope, false, {});
  Context.UndoObj.Undo();
  EXPECT_EQ(masked(), "xx") << "what removed nothing is no step";
}

TEST_F(Content, AShelfIsLookedUpWhereTheListComesFrom) {
  TXmlNode root = Variables::xmlResources->Root();
  for (const char* kind : {"cliparts", "masks"}) {
    TXmlNode own = root.AppendCopy(root.Child(kind));
    own.SetAttribute("product", "ALB");
    for (TXmlNode category : own.Child("categories"))
      if (!category.AttributeIs("id", "LST")) category.SetAttribute("id", "ALB" + category.AttributeOr("id"));
  }
  Open("ALB000020");
  for (TResourceSheet* sheet : {&Tabs.Cliparts, &Tabs.Masks})
    for (int shelf = 0; shelf < sheet->Categories->count(); ++shelf) {
      sheet->Categories->setCurrentIndex(shelf);
      emit sheet->Categories->activated(shelf);
      EXPECT_FALSE(Shown(*sheet).empty()) << sheet->Categories->currentText().toStdString();
    }
}

TEST_F(Content, TemplatesAreFilteredByPhotosAndKeepThoseOfThePage) {
  Open("ALB000020");
  ShowEmptyPage();
  AddPhotoBox(NewPhoto("a.jpg"), {20, 20, 120, 95});
  auto& counts = *Window.findChild<QComboBox*>("cbTemplatesImages");
  counts.setCurrentIndex(counts.findText("6 Foto(s)"));
  emit counts.activated(counts.currentIndex());
  ASSERT_FALSE(Shown(Tabs.Templates).empty());
  for (const int index : Shown(Tabs.Templates))
    EXPECT_EQ(Tabs.Templates.List->Item(index).Data.value<TItemObj>().ImageCount, 6);
  ExpectOneStep([&] { Activate(Tabs.Templates, "ALB000020_P07"); });
  int boxes = 0;
  CreativeEditorTools::ForEachPhotoBox(Context.Page(),
                                       [&](TdtpCropBitmap& box) { boxes += box.GetName() == "IMAGE"; });
  EXPECT_EQ(boxes, 6);
  EXPECT_EQ(Context.UseCounts.CountOf("a.jpg"), 1);
}

TEST_F(Content, AnOwnTemplateKeepsItsGeometryAndAloneCanBeDeleted) {
  const auto customer = std::make_shared<TConsenting>();
  MainApp.SetUIServices(customer);
  Open("ALB000020");
  ShowEmptyPage();
  const float half = Context.Page().DocWidth() / 2;
  const std::vector<TFloatRect> places = {
      {20, 20, 120, 95}, {half + 15, 30, half + 95, 90}, {0, 100, half + 40, 150}};
  for (const TFloatRect& place : places) AddPhotoBox(NewPhoto("a.jpg"), place).SetDocRect(place);
  AddClipart(Context, Resource("Cliparts/herz.png"), {}, 2);
  const int installed = Tabs.Templates.List->Count();
  Button("btnTemplateSave").click();
  ASSERT_EQ(Tabs.Templates.List->Count(), installed + 1);
  const QString own = ListFiles(Resource("Templates/ALB/Local"), "*.xml").value(0);

  ShowEmptyPage(3);
  Activate(Tabs.Templates, own);
  size_t count = 0;
  CreativeEditorTools::ForEachPhotoBox(Context.Page(), [&](TdtpCropBitmap& box) {
    const TFloatRect& place = places.at(count++);
    EXPECT_NEAR(box.DocLeft(), place.Left, 0.3);
    EXPECT_NEAR(box.DocTop(), place.Top, 0.3);
    EXPECT_NEAR(box.DocRight(), place.Right, 0.3);
    EXPECT_NEAR(box.DocBottom(), place.Bottom, 0.3);
  });
  EXPECT_EQ(count, places.size());
  EXPECT_TRUE(Shape("CLIPART", 3));

  Tabs.Templates.List->SelectAll();
  emit Tabs.Templates.List->SelectionChanged();
  Button("btnTemplateDelete").click();
  EXPECT_EQ(customer->Shown.last(), "Wollen Sie die ausgewählte Vorlage löschen?");
  EXPECT_EQ(Tabs.Templates.List->Count(), installed);
  EXPECT_TRUE(ListFiles(Resource("Templates/ALB/Local")).isEmpty());
  EXPECT_FALSE(Button("btnTemplateDelete").isEnabled());
}

TEST_F(Content, CoversAndSinglePagesComeBackFromTheirOwnTemplates) {
  Open("DPB000002");
  for (const int index : {0, 1, Document.GetPageCount() - 1}) {
    SCOPED_TRACE(index);
    ShowEmptyPage(index);
    const float left = index > 1 ? 30 : Context.Page().DocWidth() / 2 + 30;
    const TFloatRect place{left, 30, left + 80, 90};
    AddPhotoBox(NewPhoto("a.jpg"), place).SetDocRect(place);
    const QString file = SaveTemplate(Context);
    EXPECT_EQ(TXmlDocument::FromFile(file)->Root().AttributeOr("type"),
              index == 0 ? "PRINTBOOKCOVER" : "PRINTBOOKSHEET");
    ApplyTemplate(Context, file, {});
    ASSERT_TRUE(Shape("IMAGE", index));
    EXPECT_NEAR(Shape("IMAGE", index)->DocLeft(), place.Left, 0.5);
    EXPECT_NEAR(Shape("IMAGE", index)->DocBottom(), place.Bottom, 0.5);
    EXPECT_NEAR(Shape("IMAGE", index)->DocWidth(), 80, 0.5);
  }
}

TEST_F(Content, AKeptCoverComesBackOnABookOfAnyThickness) {
  const auto open = [this](int pages) {
    OpenFile(NewProject("ALB000020", 0, "pages;", QString::number(pages)));
    Document.SetCurrentPageIndex(0);
  };
  // The middle of each, counted from the edge of the spine on its side, then size and angle.
  const auto photos = [this] {
    const float middle = Context.Page().DocWidth() / 2;
    const float reach = (Shape("SPINERIGHT", 0)->DocLeft() - Shape("SPINELEFT", 0)->DocLeft() - 0.2F) / 2;
    std::vector<float> places;
    CreativeEditorTools::ForEachPhotoBox(Context.Page(), [&](TdtpCropBitmap& box) {
      const float x = (box.Left() + box.Right()) / 2 - middle, y = (box.Top() + box.Bottom()) / 2;
      if (box.GetName() == "IMAGE")
        places.insert(places.end(),
                      {x - std::copysign(reach, x), y, box.DocWidth(), box.DocHeight(), box.DocAngle()});
    });
    return places;
  };
  std::mt19937 random(1);
  const auto between = [&random](float least, float most) {
    return std::uniform_real_distribution<float>(least, most)(random);
  };
  // On a cover of fixed size the margins give the spine its room.
  for (const char* margin : {"margin_left", "margin_right"})
    CreativeEditorTools::GetPagesItem("ALB", "ALB000020", 100).SetAttribute(margin, "104");
  for (const char* fixedSize : {"0", "1"})
    for (const int pages : {24, 100}) {
      CreativeEditorTools::SectionOf(CreativeEditorTools::RequiredArticle("ALB", "ALB000020"),
                                     ptPhotobookCover)
          .SetAttribute("fixedsize", fixedSize);
      open(pages);
      for (const float angle : {0, 7, 90, 180, 263})
        for (const float side : {-1, 1}) {
          TdtpCropBitmap& box = AddPhotoBox(NewPhoto("a.jpg"), {0, 0, between(20, 60), between(20, 60)});
          box.SetDocAngle(angle);
          const float middle = Context.Page().DocWidth() / 2 + side * between(60, 160);
          box.DocMove(box.DocLeft() + middle - (box.Left() + box.Right()) / 2, between(60, 270));
        }
      TdtpPolygonMemo& note = AddTextBox("Paul 2024", {0, 0, 120, 8});
      note.SetName("ON THE SPINE");
      note.DocRotate(90);
      note.SetDocCenter(Context.Page().DocWidth() / 2, 150);
      const std::vector<float> kept = photos();
      const QString file = SaveTemplate(Context), withoutSpine = ChangeExtension(file, "-1.xml");
      const auto favourite = TXmlDocument::FromFile(file);
      EXPECT_EQ(favourite->Root().AttributeOr("spine"), pages == 24 ? "98" : "250");
      favourite->Root().RemoveAttribute("spine");
      favourite->SaveToFile(withoutSpine);
      for (const int others : {24, 100}) {
        open(others);
        for (const QString& used : {file, withoutSpine}) {
          SCOPED_TRACE(testing::Message() << fixedSize << ' ' << pages << ' ' << others << (used == file));
          ApplyTemplate(Context, used, {});
          const std::vector<float> places = photos();
          ASSERT_EQ(places.size(), kept.size());
          for (size_t i = 0; i < kept.size(); ++i) EXPECT_NEAR(places[i], kept[i], 0.3) << i;
          const TdtpShape& text = *Shape("ON THE SPINE", 0);
          if (used == file) {
            EXPECT_NEAR((text.Left() + text.Right()) / 2, Context.Page().DocWidth() / 2, 0.3);
          }
        }
      }
    }
}

TEST_F(Content, ADesignLocksACardUntilItIsDiscarded) {
  Open("CRD000001");
  Context.Sheets.SelectTab(tabCliparts);
  EXPECT_TRUE(Drop(Tabs.Designs, "CRD000001_D02", {10, 10}).MarksModified);
  EXPECT_TRUE(Context.Sheets.IsInFront(tabDesigns));
  EXPECT_EQ(Tabs.GetVisibleTabsString(), "000110");
  EXPECT_FALSE(Document.CanBitmapPaste);
  const auto isNamed = [] {
    const auto saved = TXmlDocument::FromFile(Variables::Project.FileName);
    return !CreativeEditorTools::SectionOf(saved->Root(), ptCardFrontSheet)
                .AttributeOr("templatename")
                .isEmpty();
  };
  EXPECT_FALSE(isNamed()) << "he may still refuse it";
  EXPECT_TRUE(Context.acFileSaveExecute() && isNamed());

  Activate(Tabs.Designs, "CRD000001_D03");
  Button("btnDesignDelete").click();
  EXPECT_TRUE(Context.Sheets.IsTabEnabled(tabCliparts) && Document.CanBitmapPaste);
  EXPECT_FALSE(Shape("BACKGROUND", 2));

  Activate(Tabs.Designs, "CRD000001_D03");
  Activate(Tabs.Templates, "CRD000001_F02");
  EXPECT_FALSE(IsPageLockedByDesign(Context) || Shape("BACKGROUND", 2));
  Document.SetCurrentPageIndex(2);
  EXPECT_FALSE(Context.Sheets.IsTabEnabled(tabTemplates) || Context.Sheets.IsTabEnabled(tabDesigns));
}

TEST_F(Content, AFoldedCardsDesignComesAndGoesWithItsPages) {
  Open("CRD000001");
  AddClipart(Context, Resource("Cliparts/herz.png"), {}, 2);
  const auto own = Pages();
  const std::function<void()> commands[] = {
      [&] { Activate(Tabs.Designs, "CRD000001_D03"); },   [&] { Activate(Tabs.Designs, "CRD000001_D05"); },
      [&] { Button("btnDesignDelete").click(); },         [&] { Activate(Tabs.Designs, "CRD000001_D05"); },
      [&] { Activate(Tabs.Templates, "CRD000001_F02"); }, [&] { Activate(Tabs.Templates, "CRD000001_F03"); }};
  for (const auto& command : commands) {
    ExpectOneStep(command);
    ASSERT_TRUE(Context.acFileSaveExecute(TUndoSteps::Kept));  // as a look at the preview does
  }
  for (size_t step = 0; step < std::size(commands); ++step) Context.UndoObj.Undo();
  EXPECT_TRUE(Pages() == own);
  EXPECT_FALSE(IsPageLockedByDesign(Context));
  EXPECT_TRUE(Context.Sheets.IsTabEnabled(tabCliparts) && Document.Modified());
}

TEST_F(Content, ANameWithoutItsDesignIsTakenOffACard) {
  Open("CRD000001");
  StoreTemplateName(Context, "Taufe");
  ASSERT_TRUE(Context.acFileSaveExecute());
  ExpectOneStep([&] { Button("btnDesignDelete").click(); });
  EXPECT_TRUE(Document.Modified() && !IsPageLockedByDesign(Context));
}

TEST_F(Content, TheBackOfAFoldedCardTakesTheLettersOfADesignWithItsBackground) {
  const auto addTexts = [this](const QString& article, int page) {
    Open(article);
    Document.SetCurrentPageIndex(page);
    const std::array texts = {&AddTextBox("Familie Sommer", {10, 10, 40, 20}),
                              &AddTextBox("2026", {10, 50, 40, 60})};
    for (TdtpPolygonMemo* text : texts) text->SetFontColor(TColor::FromRgb(100, 108, 111));
    Select({texts[1], &AddPhotoBox(NewPhoto("a.jpg"), {10, 70, 40, 90})});
    Document.Group();
    Document.SetCurrentPageIndex(0);
  };
  const auto colors = [this](int page) {
    std::set<int> all;
    ForEachShape(*Document.GetLoadedPages(page), [&all](TdtpShape& shape) {
      if (const auto* text = ShapeRoles::AsText(&shape))
        all.insert(static_cast<int>(text->FontColor().Value));
    });
    return all;
  };
  addTexts("CRD000001", 2);
  Activate(Tabs.Designs, "CRD000001_D06");
  EXPECT_EQ(colors(2), std::set{0xE2F5FF});
  Activate(Tabs.Designs, "CRD000001_D05");
  EXPECT_EQ(colors(2), std::set{0x604A7B});
  Button("btnDesignDelete").click();
  EXPECT_EQ(colors(2), std::set{0});

  Context.Close();
  addTexts("CRD000003", 1);
  ApplyTemplate(Context, Resource("Designs/CRD/CRD000003_D06.xml"), {.IsDesign = true});
  EXPECT_TRUE(Shape("BACKGROUND", 0));
  EXPECT_EQ(colors(1), std::set{0x6F6C64}) << "a postcard's stays white";
}

TEST_F(Content, ARemovedDesignStaysKnownAsNotInstalled) {
  Open("CRD000001");
  Tabs.RefreshResources("0000010;;;;;CRD000001_D04.xml;");
  const QString preview = Tabs.Designs.SelectedFile();
  ASSERT_EQ(FileNameOf(preview), "CRD000001_D04.jpg");
  WhenShown<TfrmViewerHtmlMessage>([](TfrmViewerHtmlMessage& question) {
    SaveShot(question, "design-delete");
    question.btnOk->click();
  });
  DeleteSelectedDesigns(Context, *Tabs.Designs.List);
  EXPECT_FALSE(FileExists(preview) || FileExists(TemplateFileBeside(preview)));
  EXPECT_TRUE(ReadFile(Resource("Resources.xml")).contains("installed=\"0\""));
  for (const char* answer : {"", "1", "0100000;unknown.png"}) Tabs.RefreshResources(answer);
  EXPECT_TRUE(Tabs.Cliparts.SelectedFile().isEmpty());
}

TEST_F(Content, TheLastTileOpensTheLibraryAndShowsWhatWasPickedThere) {
  Slots.Store<INetTransferFactory>(std::make_shared<TTestNetwork>());
  const TTestContentLibrary library;
  library.Answer("1001000;;;maske-stern.png;;;");
  Open("CRD000001");
  emit Tabs.Masks.List->ItemClicked(Tabs.Masks.List->Count() - 1, {});
  ProcessMessages();
  const QStringList asked = library.Asked();
  EXPECT_EQ(asked.mid(0, 6),
            QStringList({"CRD", "CRD000001", "Masks", "LST", "CRD000001", "CARDFRONTSHEET"}));
  EXPECT_EQ(asked.mid(11), QStringList({"Schließen", "111110"}));
  EXPECT_EQ(FileNameOf(Tabs.Masks.SelectedFile()), "maske-stern.png");
}

TEST_F(Content, ThePickerGivesWhatWasTypedAndKeepsOwnColoursWhenCancelled) {
  Open("CRD000001");
  const auto type = [](QLineEdit* edit, const char* text) {
    edit->selectAll();
    QTest::keyClicks(edit, text);
  };
  WhenShown<TfrmColors>([&](TfrmColors& picker) {
    type(picker.edtRed, "3x00");
    type(picker.edtGreen, "131");
    type(picker.edtBlue, "7");
    EXPECT_EQ(picker.edtRed->text(), "255");
    picker.btnSetColor->click();
    SaveShot(picker, "colour-picker");
    picker.btAbort->click();
  });
  Button("btnBackgroundColor").click();
  EXPECT_FALSE(Context.UndoObj.CanUndo());
  EXPECT_TRUE(ReadFile(Resource("Defaults.xml")).contains("$000783FF"));
  WhenShown<TfrmColors>([](TfrmColors& picker) { picker.btNext->click(); });
  Button("btnBackgroundColor").click();
  EXPECT_EQ(Shape("BACKGROUND", 0)->Hint(), "$000783FF");
}

}  // namespace
