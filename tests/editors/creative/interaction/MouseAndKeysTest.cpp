#include "InteractionFixture.h"
#include "document/effects/dtpColorEffects.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "support/WaitUntil.h"

#include <QLineEdit>
#include <QTimer>
#include <QToolButton>

namespace {

using TMouseAndKeysTest = TInteractionFixture;

TEST_F(TMouseAndKeysTest, AKeyMeansWhatTheControlWithTheKeyboardMakesOfIt) {
  TThumbnailList list(&Window), pool(&Window);
  pool.setObjectName("vrtPool");
  QLineEdit field("Titel", &Window);
  const struct {
    const char* Name;
    QKeyCombination Key;
    QWidget* Focused;
    bool IsSelected;
    size_t Left;  ///< of two shapes, of which the second was added last
  } cases[] = {{"cuts on the page", Qt::CTRL | Qt::Key_X, nullptr, true, 0},
               {"is used up without a selection", Qt::CTRL | Qt::Key_X, nullptr, false, 2},
               {"undoes in a list", Qt::CTRL | Qt::Key_X, &list, true, 1},
               {"belongs to a field", Qt::CTRL | Qt::Key_X, &field, true, 2},
               {"deletes on the page", Qt::Key_Delete, nullptr, true, 0},
               {"deletes from a list", Qt::Key_Delete, &list, true, 0},
               {"never deletes from a field", Qt::Key_Delete, &field, true, 2},
               {"is used up among the photos", Qt::Key_Delete, &pool, true, 2},
               {"never reaches the view", Qt::SHIFT | Qt::Key_Delete, nullptr, true, 2}};
  for (const auto& each : cases) {
    ShowEmptyPage();
    for (const float top : {20.0F, 60.0F}) AddTextBox(ShapeRoles::PlaceholderText, {20, top, 80, top + 20});
    if (each.IsSelected) Press(Qt::CTRL | Qt::Key_A);
    Press(each.Key, each.Focused);
    EXPECT_EQ(Content().size(), each.Left) << each.Name;
    if (each.Left > 0) continue;
    Commands.acUndo.trigger();
    EXPECT_EQ(Content().size(), 2U) << each.Name;
  }
}

TEST_F(TMouseAndKeysTest, WhileATextIsEditedItsKeysWorkOnTheTextAlone) {
  Select({&AddPhotoBox(Photo, {20, 20, 120, 95})});
  Commands.acCopy.trigger();
  TdtpPolygonMemo& text = AddTextBox("Urlaub", {20, 120, 120, 140});
  Select({&text});
  Interaction.Texts.acTextEdit.trigger();
  const TFloatRect place = text.DocRect();
  const auto typed = [&] { return text.Text(); };
  Press(Qt::CTRL | Qt::Key_Left);
  Type("s");
  EXPECT_EQ(typed(), "Urlausb");
  TThumbnailList list(&Window);
  Press(Qt::CTRL | Qt::Key_A, &list);
  EXPECT_TRUE(text.IsEditing());
  Press(Qt::CTRL | Qt::Key_A);
  Type("Meer");
  EXPECT_EQ(typed(), "Meer");
  Press(Qt::CTRL | Qt::Key_V);
  EXPECT_EQ(typed(), "Meer") << "a copied photo is no text";
  Press(Qt::CTRL | Qt::Key_A);
  Press(Qt::Key_Delete);
  EXPECT_EQ(typed(), "");
  EXPECT_EQ(text.DocLeft(), place.Left);
  EXPECT_EQ(text.DocTop(), place.Top);
  EXPECT_EQ(Document.GetSelectionCount(), 1);
  EXPECT_EQ(ShapeRoles::AsBitmap(Content()[0])->Image().GetFileName(), Photo);
}

TEST_F(TMouseAndKeysTest, WhatWasTypedComesBackAfterItWasMarkedAndReplacedByMistake) {
  const std::function<void()> mistakes[] = {[this] { Type("m Abend"); }, [this] { Press(Qt::Key_Backspace); },
                                            [this] { Press(Qt::CTRL | Qt::Key_X, nullptr, "\x18"); },
                                            [this] { Interaction.Texts.acTextDelete.trigger(); },
                                            [this] {
                                              QInputMethodEvent accented;
                                              accented.setCommitString("é");
                                              QApplication::sendEvent(&Context.View, &accented);
                                            }};
  for (const auto& mistake : mistakes) {
    SCOPED_TRACE(&mistake - mistakes);
    ShowEmptyPage();
    Select({&AddTextBox("", {20, 120, 120, 140})});
    Interaction.Texts.acTextEdit.trigger();
    const auto shown = [this] { return ShapeRoles::AsText(Content().at(0))->Text(); };
    Type("Ein langer Tag");
    Press(Qt::CTRL | Qt::Key_A, nullptr, "\x01");
    mistake();
    EXPECT_NE(shown(), "Ein langer Tag");
    Commands.acUndo.trigger();
    EXPECT_EQ(shown(), "Ein langer Tag");
  }
}

TEST_F(TMouseAndKeysTest, WhoSavesWhileTypingTypesOnWhereHeWas) {
  TdtpPolygonMemo& text = AddTextBox("", {20, 120, 120, 140});
  Select({&text});
  Interaction.Texts.acTextEdit.trigger();
  for (const auto& [typed, wanted] : {std::pair{"Am Mr", "Am Mr"}, {"e", "Am Mer"}, {"e", "Am Meer"}}) {
    Type(typed);
    if (typed == QString("Am Mr")) Press(Qt::Key_Left);
    Press(Qt::CTRL | Qt::Key_S);
    EXPECT_EQ(text.Text(), wanted);
    EXPECT_FALSE(Document.Modified());
  }
  Press(Qt::SHIFT | Qt::Key_Left);
  Press(Qt::CTRL | Qt::Key_S);
  Type("h");
  EXPECT_EQ(text.Text(), "Am Mehr") << "what was marked still is";
  Press(Qt::CTRL | Qt::Key_A);
  Type(" ");
  Press(Qt::CTRL | Qt::Key_S);
  Type("Neu");
  EXPECT_EQ(text.Text(), "Neu") << "nothing of the prompt that stood there meanwhile";
}

TEST_F(TMouseAndKeysTest, KeysAlignAndARunOfArrowsIsOneStep) {
  Select({&AddPhotoBox(Photo, {20, 20, 120, 95})});
  const TFloatRect margins = Context.Page().MarginRect();
  for (int i = 0; i < 5; ++i) Press(Qt::Key_Right);
  EXPECT_EQ(Content()[0]->DocLeft(), 25);
  Press(Qt::CTRL | Qt::Key_Up);
  EXPECT_EQ(Content()[0]->DocTop(), margins.Top - 1);
#ifndef Q_OS_WIN
  Press(Qt::SHIFT | Qt::CTRL | Qt::Key_Dollar, nullptr, "$", 13);
#else
  Press(Qt::SHIFT | Qt::CTRL | Qt::Key_Dollar, nullptr, "$", 5);
#endif
  EXPECT_EQ(Content()[0]->DocLeft(), margins.Left);
  Press(QKeyCombination(Qt::ControlModifier | Qt::KeypadModifier, Qt::Key_1));
  EXPECT_FLOAT_EQ(Content()[0]->DocBottom(), margins.Bottom);
  for (int i = 0; i < 4; ++i) Commands.acUndo.trigger();
  EXPECT_EQ(Content()[0]->DocLeft(), 20);
  EXPECT_EQ(Content()[0]->DocTop(), 20);
}

TEST_F(TMouseAndKeysTest, EachDragOfOneShapeIsAStep) {
  AddPhotoBox(Photo, {40, 40, 140, 115});
  Drag(PixelOf(50, 50), PixelOf(70, 60));
  const float first = Content()[0]->DocLeft();
  EXPECT_NEAR(first, 60, 2);
  Drag(PixelOf(70, 60), PixelOf(95, 60));
  EXPECT_NEAR(Content()[0]->DocLeft(), 85, 3);
  Commands.acUndo.trigger();
  EXPECT_NEAR(Content()[0]->DocLeft(), first, 0.001);
  Commands.acUndo.trigger();
  EXPECT_EQ(Content()[0]->DocLeft(), 40);
}

TEST_F(TMouseAndKeysTest, WhileSomethingIsDraggedKeysAndNewSizesWait) {
  TdtpShape& box = AddPhotoBox(Photo, {40, 40, 140, 115});
  Select({&box});
  Commands.acCopy.trigger();
  Document.SetModified(true);
  Drag(PixelOf(50, 50), PixelOf(80, 60), {}, [&] {
    for (const QKeyCombination key : {Qt::CTRL | Qt::Key_S, Qt::CTRL | Qt::Key_V, Qt::CTRL | Qt::Key_X,
                                      QKeyCombination(Qt::Key_Right), QKeyCombination(Qt::Key_Delete)})
      Press(key);
    EXPECT_TRUE(Document.Modified()) << "not saved";
    Window.resize(700, 300);
    QTest::qWait(100);
    EXPECT_TRUE(box.Selected());
  });
  ASSERT_EQ(Content().size(), 1U);
  EXPECT_NEAR(box.DocLeft(), 70, 2);
  EXPECT_TRUE(WaitUntil([&] { return !box.Selected(); })) << "the page is fitted to the window";
  Commands.acUndo.trigger();
  EXPECT_EQ(Content()[0]->DocLeft(), 40);

  Drag(PixelOf(50, 50), PixelOf(80, 60), {}, [&] { Press(Qt::Key_Escape); });
  EXPECT_EQ(Content()[0]->DocLeft(), 40) << "the one key that has a meaning then";
}

TEST_F(TMouseAndKeysTest, ADragThatIsPutBackIsNoStep) {
  const auto addText = [this](const TFloatRect& place) -> TdtpShape& {
    TdtpPolygonMemo& text = AddTextBox("Ein Sommer am Meer", place);
    text.SetFontHeightPts(17);
    return text;
  };
  addText({20, 20, 90, 30});
  addText({120, 40, 190, 50}).DocRotate(33);
  AddPhotoBox(Photo, {20, 60, 90, 112});
  Select({&addText({220, 20, 290, 30}), &AddPhotoBox(Photo, {220, 40, 290, 92})});
  Document.Group();
  const auto places = [this] {
    std::vector<QRect> all;
    for (const TdtpShape* shape : Content()) all.push_back(shape->BoundsRect());
    return all;
  };
  Context.UndoObj.ShapesSelect();
  Content()[0]->DocMove(20, 150);
  const auto moved = places();
  Commands.acUndo.trigger();
  const auto before = places();

  const auto putBack = [&](const TdtpShape& held) {
    const auto pixelOf = [&held](float across, float down) {
      return held.ShapeToScreen({across * held.DocWidth(), down * held.DocHeight()}).toPoint();
    };
    const QPoint body = pixelOf(0.2F, 0.3F), corner = pixelOf(1, 1);
    const int belowTheView = Context.View.height() * 2;
    Drag(body, body + QPoint(0, belowTheView));
    Drag(body, body + QPoint(40, 20), {}, [this] { Press(Qt::Key_Escape); });
    Drag(corner, corner - QPoint(40, 20), {}, [this] { Press(Qt::Key_Escape); });
    EXPECT_EQ(places(), before) << held.ClassName().toStdString();
    EXPECT_TRUE(Context.UndoObj.CanReddo()) << held.ClassName().toStdString();
  };
  for (TdtpShape* shape : Content()) {
    Select({shape});
    putBack(*shape);
  }
  Press(Qt::CTRL | Qt::Key_A);
  putBack(*Content()[0]);
  Commands.acRedo.trigger();
  EXPECT_EQ(places(), moved);
}

TEST_F(TMouseAndKeysTest, TwoPhotosSwapPlacesInOneStep) {
  const QString other = NewPhoto("IMG2.JPG", {1200, 1600});
  AddPhotoBox(Photo, {20, 20, 120, 95});
  AddPhotoBox(other, {240, 20, 300, 120}).SetTag(PlainPictureTag);
  Drag(PixelOf(30, 30), PixelOf(260, 60), Qt::ControlModifier);
  const auto fileOf = [this](size_t index) {
    return ShapeRoles::AsBitmap(Content()[index])->Image().GetFileName();
  };
  EXPECT_EQ(fileOf(0), other);
  EXPECT_EQ(Content()[0]->Tag(), PlainPictureTag);
  EXPECT_EQ(Content()[0]->DocWidth(), 100);
  Commands.acUndo.trigger();
  EXPECT_EQ(fileOf(0), Photo);
  EXPECT_EQ(fileOf(1), other);
}

TEST_F(TMouseAndKeysTest, PhotosThatSwapTakeAlongWhatIsTheirsAndTheBoxesKeepTheRest) {
  AddPhotoBox(Photo, {20, 20, 120, 95}).SetMirrored(true);
  TdtpCropBitmap& corrected = AddPhotoBox(NewPhoto("IMG2.JPG"), {240, 20, 340, 95});
  corrected.SetFlipped(true);
  corrected.DocRotate(10);
  corrected.EffectAddClass<TdtpBrightContrEffect>().SetBrightness(40);
  AddPhotoBox(NewPhoto("DEFAULT.JPG"), {20, 150, 120, 225}).SetTag(PlaceholderTag);
  const auto shown = [this] {
    QStringList boxes;
    for (TdtpShape* shape : Content())
      boxes << QString("%1 %2%3%4 %5")
                   .arg(FileNameOf(ShapeRoles::AsBitmap(shape)->Image().GetFileName()))
                   .arg(shape->Tag())
                   .arg(shape->Mirrored() ? "m" : "")
                   .arg(shape->Flipped() ? "f" : "")
                   .arg(shape->DocAngle());
    return boxes.join(", ");
  };
  const QString before = shown();
  EXPECT_EQ(before, "IMG1.JPG 1m 0, IMG2.JPG 1f 10, DEFAULT.JPG -1 0");
  Drag(PixelOf(30, 30), PixelOf(290, 60), Qt::ControlModifier);
  EXPECT_EQ(shown(), "IMG2.JPG 1f 0, IMG1.JPG 2m 10, DEFAULT.JPG -1 0")
      << "corrected by hand, printed as it is";
  Select({&corrected});
  Press(Qt::Key_Delete);
  EXPECT_EQ(shown(), "IMG2.JPG 1f 0, Default.jpg -1 10, DEFAULT.JPG -1 0");
  Commands.acUndo.trigger();
  Drag(PixelOf(30, 160), PixelOf(290, 60), Qt::ControlModifier);
  EXPECT_EQ(shown(), "IMG2.JPG 1f 0, DEFAULT.JPG -1 10, IMG1.JPG 2m 0");
  for (int i = 0; i < 2; ++i) Commands.acUndo.trigger();
  EXPECT_EQ(shown(), before);
}

TEST_F(TMouseAndKeysTest, AGuideIsAStep) {
  Context.Page().RulerOnEvent(true, TRulerMouse::Down, {100, -5});
  Context.Page().RulerOnEvent(true, TRulerMouse::Move, PixelOf(100, 80));
  Context.Page().RulerOnEvent(true, TRulerMouse::Up, PixelOf(100, 80));
  ASSERT_EQ(Context.Page().PageGuides().GetGuideCount(), 1);
  Commands.acUndo.trigger();
  EXPECT_EQ(Context.Page().PageGuides().GetGuideCount(), 0);
  Commands.acRedo.trigger();
  EXPECT_EQ(Context.Page().PageGuides().GetGuideCount(), 1);
}

TEST_F(TMouseAndKeysTest, SelectingAtTheEdgeAndZoomingLeaveTheDocumentUnmodified) {
  QStringList banners;
  Context.Offers.SetRandMessage = [&](bool trimming, bool, bool picture) {
    banners << (!picture ? "none" : trimming ? "near" : "cut");
  };
  const float margin = Context.Page().GetMarginLeft();
  ASSERT_GT(margin, 1);
  const std::pair<float, const char*> cases[] = {
      {margin + 3.5F, "none"}, {margin + 2, "near"}, {margin - 0.4F, "cut"},
      {0.4F, "none"},          {-5, "cut"},          {-200, "none"}};
  for (const auto& [left, banner] : cases) {
    TdtpShape& box = AddPhotoBox(Photo, {left, 40, left + 100, 115});
    Document.SetModified(false);
    Context.UndoObj.UndoClear();
    Select({&box});
    EXPECT_EQ(banners.last(), banner) << left;
    Window.findChild<QToolButton*>("btnDocumentZoomPlus")->click();
    EXPECT_EQ(banners.last(), "none");
    EXPECT_FALSE(Document.Modified() || Context.UndoObj.CanUndo()) << left;
  }
}

TEST_F(TMouseAndKeysTest, AWideTextIsSaidToBeCutOffOnlyWhereItsWordsAre) {
  bool isWarned = false;
  Context.Offers.SetRandMessage = [&](bool, bool text, bool) { isWarned = text; };
  TdtpPolygonMemo& text = AddTextBox("Ben 9", {0, 0, 180, 10});
  text.SetAlignment(taCenter);
  for (const auto& [middle, expected] : {std::pair(30.F, false), {3.F, true}, {-30.F, true}}) {
    text.DocMove(middle - 90, 60);
    Select({&text});
    EXPECT_EQ(isWarned, expected) << middle;
  }
  text.SetText("Alles Liebe zum Geburtstag\nOma");
  text.DocRotate(20);
  text.SetDocCenter(120, Context.Page().DocHeight() - 19);
  Select({&text});
  EXPECT_FALSE(isWarned) << "a corner of turned lines in which no word stands";
}

TEST_F(TMouseAndKeysTest, AtTheSheetsEdgeWordsAndQrCodesAreSaidToBeCutOffAndPhotosAreNot) {
  bool isCut = false;
  Context.Offers.SetRandMessage = [&](bool trimming, bool, bool) { isCut = !trimming; };
  TdtpShape& photo = AddPhotoBox(Photo, {0, 0, Context.Page().DocWidth(), Context.Page().DocHeight()});
  TdtpShape& text = AddTextBox("Ben 9", {40, 60, 140, 70});
  TdtpShape& code = AddPhotoBox(Photo, {40, 100, 70, 130});
  code.SetName("QRCODE");
  const float margin = Context.Page().MarginRect().Bottom + 0.001F;  // as rounding leaves it
  for (TdtpShape* shape : {&text, &code})
    for (const auto& [top, expected] : {std::pair(margin - shape->DocHeight(), false), {0.F, true}}) {
      SCOPED_TRACE(shape->GetName().toStdString() + " at " + std::to_string(top));
      shape->DocMove(40, top);
      Select({shape});
      EXPECT_EQ(isCut, expected);
      Select({&photo, shape});
      EXPECT_EQ(isCut, expected);
      isCut = !expected;
      Document.Group();
      EXPECT_EQ(isCut, expected);
      Document.Ungroup();
    }
}

TEST_F(TMouseAndKeysTest, TheWholePageFitsAfterANewSizeOfTheWindow) {
  auto& list = *Window.findChild<TChoiceBox*>("cbxZoom");
  emit list.activated(1);
  EXPECT_FALSE(Context.View.viewport()->rect().contains(Context.Page().BoundsRect()));
  Window.resize(700, 300);
  ASSERT_TRUE(WaitUntil([&] { return list.currentText() == "Ganze Seite"; }));
  const QRect view = Context.View.viewport()->rect(), page = Context.Page().BoundsRect();
  EXPECT_TRUE(view.contains(page));
  EXPECT_GT(page.height(), view.height() * 2 / 3);
}

TEST_F(TMouseAndKeysTest, OnAnEnlargedPageTheLinesOfANewTextAreSeenThoughItsBoxIsWiderThanTheView) {
  static struct : IDesignCatalogue {
    std::optional<TFloatRect> GetTextBoxPosition(TdtpPage& page) override {
      return TFloatRect{0, page.DocHeight() - 40, page.DocWidth(), page.DocHeight() - 20};
    }
  } wide;
  Context.PlugIn(wide);
  Window.resize(600, 580);
  ProcessMessages();
  emit Window.findChild<TChoiceBox*>("cbxZoom")->activated(0);  // 300%
  Context.View.ScrollBy(10000, -10000);
  Commands.acShapeAddText.trigger();
  for (int line = 0; line < 2; ++line) {
    Type("I");
    Press(Qt::Key_Return);
  }
  const auto& text = dynamic_cast<const TdtpPolygonMemo&>(*Document.GetSelection(0));
  const TFloatPoint caret = text.CaretPositions().at(static_cast<size_t>(text.CaretIndex()));
  EXPECT_TRUE(Context.View.viewport()->rect().contains(text.ShapeToScreen(caret).toPoint()));
}

TEST_F(TMouseAndKeysTest, ADoubleClickMeansWhatStandsInFrontOfASelectedPhotosHandle) {
  const float left = Context.Page().DocWidth() / 2 - 30, top = Context.Page().DocHeight() / 2 - 20;
  const TFloatRect middle{left, top, left + 60, top + 40};
  const auto doubleClicked = [this](TdtpShape& selected) {
    Select({&selected});
    QString opened;
    QTimer::singleShot(0, &Window, [&opened] {
      const auto window = qobject_cast<TForm*>(QApplication::activeModalWidget());
      if (!window) return;
      opened = "crop window";
      window->reject();
    });
    const QPoint handle =
        selected.ShapeToScreen({selected.DocWidth() / 2, selected.DocHeight() / 2}).toPoint();
    QTest::mouseClick(Context.View.viewport(), Qt::LeftButton, {}, handle);
    QTest::mouseDClick(Context.View.viewport(), Qt::LeftButton, {}, handle);
    ProcessMessages();
    if (TdtpShape* edited = Document.Interaction.EditedShape) opened += edited->GetName();
    CreativeEditorTools::EditClose(Document);
    return opened;
  };
  TdtpCropBitmap& paper = AddPhotoBox(Photo, {0, 0, Context.Page().DocWidth(), Context.Page().DocHeight()});
  EXPECT_EQ(doubleClicked(paper), "crop window");
  TdtpShape& heart = AddShape(std::make_unique<TdtpBitmapShape>(), "CLIPART");
  heart.SetDocRect(middle);
  EXPECT_EQ(doubleClicked(paper), "crop window") << "a clipart has nothing to open";
  TdtpCropBitmap& inner = AddPhotoBox(Photo, middle);
  EXPECT_EQ(doubleClicked(paper), "crop window");
  EXPECT_FALSE(inner.Thumbnail.isEmpty()) << "its own";
  TdtpPolygonMemo& text = AddTextBox("Sommer", middle);
  text.SetAlignment(taCenter);
  text.DocMove(left, Context.Page().DocHeight() / 2 - text.DocHeight() / 2);
  EXPECT_EQ(doubleClicked(paper), "MEMO");
  Select({&text, &AddPhotoBox(Photo, {20, 20, 60, 50})});
  Document.Group();
  EXPECT_EQ(doubleClicked(paper), "MEMO") << "also in a group";
  TdtpCropBitmap& front = AddPhotoBox(NewPhoto("IMG2.JPG"), middle);
  EXPECT_EQ(doubleClicked(front), "crop window") << "the text lies behind";
}

TEST_F(TMouseAndKeysTest, WhoClicksIntoAPromptBeforeTypingReplacesItAsWell) {
  Commands.acShapeAddText.trigger();
  const auto click = [this] {
    const TFloatRect box = Content()[0]->RealRect();
    const QPoint middle = PixelOf((box.Left + box.Right) / 2, (box.Top + box.Bottom) / 2);
    Drag(middle, middle + QPoint(2, 0));
  };
  click();
  Type("Oma");
  EXPECT_EQ(ShapeRoles::AsText(Content()[0])->Text(), "Oma");
  click();
  Type("-");
  EXPECT_GT(ShapeRoles::AsText(Content()[0])->Text().size(), 1) << "his own words stay";
}

TEST_F(TMouseAndKeysTest, ADoubleClickOnAPhotoOpensItAlsoAtTheSideOfASelectedText) {
  TdtpCropBitmap& photo = AddPhotoBox(Photo, {20, 20, 100, 140});
  TdtpPolygonMemo& text = AddTextBox("Oma\r\nOpa\r\nIda", {70, 60, 170, 80});
  text.SetAlignment(taRightJustify);
  Select({&text});
  int opened = 0;
  QTimer::singleShot(0, &Window, [&opened] {
    const auto window = qobject_cast<TForm*>(QApplication::activeModalWidget());
    if (!window) return;
    ++opened;
    window->reject();
  });
  const QPoint side = text.ShapeToScreen({0, text.DocHeight() / 2}).toPoint();
  QTest::mouseClick(Context.View.viewport(), Qt::LeftButton, {}, side);
  QTest::mouseDClick(Context.View.viewport(), Qt::LeftButton, {}, side);
  ProcessMessages();
  EXPECT_EQ(opened, 1);
  EXPECT_FALSE(photo.Thumbnail.isEmpty());
}

TEST_F(TMouseAndKeysTest, APhotoThatBecomesTooCoarseIsToldOnce) {
  TdtpShape& box = AddPhotoBox(NewPhoto("IMG3.JPG", {800, 600}), {20, 20, 60, 50});
  Select({&box});
  for (const float width : {300.0F, 320.0F}) {
    box.DocResize(width, width * 0.75F);
    ProcessMessages();
    EXPECT_EQ(QualityMessages, 1);
  }
  // One that is gone when its turn comes is not looked at.
  box.DocResize(40, 30);
  ProcessMessages();
  box.DocResize(300, 225);
  Context.Page().ShapeRemove(&box);
  ProcessMessages();
  EXPECT_EQ(QualityMessages, 1);
}

TEST_F(TMouseAndKeysTest, AQrCodeStaysLargeEnoughToBeRead) {
  TdtpShape& code = AddShape(std::make_unique<TdtpBitmapShape>(), "QRCODE");
  code.DocResize(20, 40);
  EXPECT_EQ(QSizeF(code.DocWidth(), code.DocHeight()), QSizeF(30, 30));
}

TEST_F(TMouseAndKeysTest, TheToolBoxOfASingleShapeStandsBesideIt) {
  TdtpShape &box = AddPhotoBox(Photo, {60, 60, 160, 135}), &text = AddTextBox("Sommer", {220, 60, 300, 80});
  const QWidget &image = *Window.findChild<QWidget*>("pnlToolsImage"),
                &words = *Window.findChild<QWidget*>("pnlToolsText");
  QTest::mousePress(Context.View.viewport(), Qt::RightButton, {}, PixelOf(70, 70));
  QTest::mouseRelease(Context.View.viewport(), Qt::RightButton, {}, PixelOf(70, 70));
  EXPECT_TRUE(box.Selected() && image.isVisible() && !words.isVisible());
  EXPECT_LT(image.geometry().bottom(), Context.View.mapTo(&Window, PixelOf(60, 60)).y());
  Select({&text});
  EXPECT_TRUE(!image.isVisible() && words.isVisible());
  Select({&text, &box});
  EXPECT_FALSE(image.isVisible() || words.isVisible());
}

}  // namespace
