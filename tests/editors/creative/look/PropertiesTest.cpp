#include "LookFixture.h"
#include "document/effects/dtpColorEffects.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/controls/ChoiceBox.h"
#include "support/WaitUntil.h"

#include <QAbstractItemView>
#include <QDoubleSpinBox>
#include <QLineEdit>
#include <QShortcut>
#include <QSlider>
#include <QWheelEvent>

namespace {

class Properties : public TLookFixture {
 protected:
  QSlider& Bar(const char* name) const { return Control<QSlider>(name); }
  void Type(QWidget& field, const QString& text, bool enter = true) {
    QTest::keyClick(&field, Qt::Key_A, Qt::ControlModifier);
    QTest::keyClick(&field, Qt::Key_Backspace);
    QTest::keyClicks(&field, text);
    if (enter) QTest::keyClick(&field, Qt::Key_Return);
  }
  void Type(const char* name, const QString& text) { Type(Control<QWidget>(name), text); }
  /// False when the control leaves it to what lies around it.
  static bool TurnWheelOver(QWidget& control) {
    const QPointF place = control.rect().center();
    QWheelEvent turn(place, control.mapToGlobal(place), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&control, &turn);
    return turn.isAccepted();
  }
  int UndoAll() {
    int steps = 0;
    for (; Context.UndoObj.CanUndo(); ++steps) Commands.acUndo.trigger();
    return steps;
  }
};

TEST_F(Properties, BarsSetTheEffectsAndShowThemAgain) {
  TdtpCropBitmap& box = SelectedPhoto();
  Control("btnBrightness").click();
  EXPECT_EQ(box.Tag(), 1) << "a neutral effect leaves the enhancement on";
  ASSERT_TRUE(box.HasEffect<TdtpBrightContrEffect>());
  for (const char* bar : {"trbSaturation", "trbBrightness"}) {
    box.SetTag(1);
    ExpectEnhancementNote();
    Bar(bar).setValue(-300);
    EXPECT_EQ(box.Tag(), 2) << bar;
  }
  Bar("trbSaturation").setValue(-400);
  Bar("trbBrightness").setValue(-990);
  Control("btnBrightnessMin").click();
  Bar("trbContrast").setValue(500);
  Control("btnOpacityMin").click();

  EXPECT_EQ(box.GetEffectCount(), 2);
  EXPECT_FLOAT_EQ(box.EffectByClass<TdtpBrightContrEffect>()->Brightness(), -200);
  EXPECT_FLOAT_EQ(box.EffectByClass<TdtpBrightContrEffect>()->Contrast(), 2.25);
  EXPECT_FLOAT_EQ(box.EffectByClass<TdtpHSLAdjustEffect>()->Saturation(), -0.4F);
  EXPECT_EQ(box.MasterAlpha(), 250);
  const auto shown = [this] {
    QStringList texts;
    for (const char* name : {"edtOpacity", "edtBrightness", "edtContrast", "edtSaturation"})
      texts << Control<QLineEdit>(name).text();
    return texts.join(' ');
  };
  Select({});
  EXPECT_EQ(shown(), "100 0 0 0");
  EXPECT_FALSE(Bar("trbOpacity").isEnabled());
  Select({&box});
  EXPECT_EQ(shown(), "98 -100 50 -40");

  Select({&AddClipart()});
  for (int i = 0; i < 2; ++i) Control("btnContrastMax").click();
  Control("btnSaturationMax").click();
  EXPECT_EQ(shown(), "100 0 4 0") << "a clipart has no saturation";
  Select({&AddTextBox("Sommer", {30, 200, 120, 215})});
  EXPECT_TRUE(Bar("trbOpacity").isEnabled());
  EXPECT_FALSE(Bar("trbContrast").isEnabled());
}

TEST_F(Properties, ABarActsOnceWhenMouseKeyOrWheelLetGo) {
  TdtpCropBitmap& box = SelectedPhoto();
  Context.UndoObj.UndoClear();
  QSlider& bar = Bar("trbOpacity");
  const QPoint handle(bar.width() - 8, bar.height() / 2);
  QTest::mousePress(&bar, Qt::LeftButton, {}, handle);
  for (const int way : {20, 50}) QTest::mouseMove(&bar, handle - QPoint(way, 0));
  const int pulled = bar.value();
  Context.UpdateMenu();
  EXPECT_LT(pulled, 255);
  EXPECT_EQ(box.MasterAlpha(), 255);
  QTest::mouseRelease(&bar, Qt::LeftButton, {}, handle - QPoint(50, 0));
  EXPECT_EQ(box.MasterAlpha(), pulled);

  for (int i = 0; i < 3; ++i) QTest::keyPress(&bar, Qt::Key_Left);
  EXPECT_EQ(box.MasterAlpha(), pulled);
  QTest::keyRelease(&bar, Qt::Key_Left);
  EXPECT_EQ(box.MasterAlpha(), pulled - 15);

  for (int i = 0; i < 2; ++i) TurnWheelOver(bar);
  EXPECT_EQ(box.MasterAlpha(), pulled - 15);
  EXPECT_TRUE(WaitUntil([&] { return box.MasterAlpha() < pulled - 15; }));
  EXPECT_EQ(box.MasterAlpha(), bar.value());
  EXPECT_EQ(UndoAll(), 3);
}

TEST_F(Properties, ABarLeavesTheWheelToWhomeverScrollsAndEndsWithTheMouseThatPullsIt) {
  const TdtpCropBitmap& box = SelectedPhoto();
  QSlider& bar = Bar("trbOpacity");
  Context.View.setFocus();
  EXPECT_FALSE(TurnWheelOver(bar));
  EXPECT_EQ(bar.value(), 255);

  const QPoint handle(bar.width() - 8, bar.height() / 2);
  QTest::mousePress(&bar, Qt::LeftButton, {}, handle);
  QTest::mouseMove(&bar, handle - QPoint(20, 0));
  QTest::keyClick(&bar, Qt::Key_Left);
  QTest::mouseClick(&bar, Qt::RightButton, {}, handle);
  EXPECT_EQ(box.MasterAlpha(), 255);
  QTest::mouseMove(&bar, handle - QPoint(50, 0));
  Context.View.setFocus();
  const int pulled = bar.value();
  EXPECT_LT(pulled, 240);
  EXPECT_EQ(box.MasterAlpha(), pulled) << "a window above it takes the release";
  QTest::mouseMove(&bar, handle);
  EXPECT_EQ(bar.value(), pulled) << "it does not hang on the mouse";
}

TEST_F(Properties, OnlyTheMeasuresThatWereChangedAreApplied) {
  TdtpCropBitmap& box = AddPhotoBox(Photo, {30.123F, 60.456F, 110.127F, 120.461F});
  TdtpCropBitmap& other = AddPhotoBox(Photo, {150, 60, 190, 90});
  Select({&box});
  Context.UndoObj.UndoClear();
  const float top = box.DocTop(), height = box.DocHeight();
  for (const char* button : {"btnShapeHeight", "btnShapeLeft", "btnShapeAngle"}) Control(button).click();
  EXPECT_FALSE(Context.UndoObj.CanUndo());

  Type("edtShapeLeft", "12.5");
  Type("edtShapeWidth", "40,25");
  EXPECT_NEAR(box.DocLeft(), 12.5, 0.001);
  EXPECT_EQ(box.DocWidth(), 40.25);
  EXPECT_EQ(std::pair(box.DocTop(), box.DocHeight()), std::pair(top, height));
  Type("edtShapeAngle", "-10");
  EXPECT_EQ(box.DocAngle(), 350);
  EXPECT_NEAR(box.Left() + box.Right(), 12.5 + 52.75, 0.01) << "it turns on the spot";
  EXPECT_NEAR(box.Top() + box.Bottom(), 2 * top + height, 0.01);
  EXPECT_NEAR(1.0 * box.CropRect().Width() / box.CropRect().Height(), 40.25 / height, 0.01)
      << "not stretched";
  Type("edtShapeHeight", "9000");
  EXPECT_NEAR(box.DocHeight(), 1.25 * Context.Page().DocHeight(), 0.01);
  ProcessMessages();
  EXPECT_EQ(QualityMessages, 1);

  Type("edtShapeWidth", "55");
  Select({&box, &other});
  Control("btnShapeHeight").click();
  EXPECT_EQ(other.DocWidth(), 40) << "what is only shown is not applied";
  Type("edtShapeWidth", "55");
  EXPECT_EQ(other.DocWidth(), 55) << "typed once more, it is for both";
  TdtpCropBitmap& third = AddPhotoBox(Photo, {150, 100, 190, 130});
  Select({&third, &other});
  Type("edtShapeHeight", "20");
  EXPECT_EQ(third.DocRect(), (TFloatRect{150, 100, 190, 120})) << "the width was meant for the former two";
  other.SetDocHeight(30);
  Select({&box, &other});

  other.SetAllowMove(false);
  Type("edtShapeWidth", "5");
  Type("edtShapeTop", "");
  EXPECT_EQ(other.DocRect(), (TFloatRect{150, 60, 160, 90}));
  EXPECT_EQ(box.DocWidth(), 10);
  EXPECT_NEAR(box.Top(), 0, 0.01);
  Select({&box});
  EXPECT_EQ(Control<QDoubleSpinBox>("edtShapeTop").value(), 0) << "as its edge is seen";

  other.SetName("BACKGROUND");
  Select({&other});
  EXPECT_TRUE(Control<QWidget>("pnlDimensions").isHidden());
}

TEST_F(Properties, UndoGoesToThePageOnceItHasTakenAMeasure) {
  TdtpCropBitmap& box = AddPhotoBox(Photo, {30, 60, 110, 120});
  Select({&box});
  Context.UndoObj.UndoClear();
  const QShortcut undo(Qt::CTRL | Qt::Key_Z, &Window, [this] { Commands.acUndo.trigger(); });
  auto& angle = Control<QWidget>("edtShapeAngle");
  angle.setFocus();
  Type(angle, "15");
  ASSERT_TRUE(Context.UndoObj.CanUndo());
  Type(angle, "20", false);
  QTest::keyClick(&angle, Qt::Key_Z, Qt::ControlModifier);
  EXPECT_TRUE(Context.UndoObj.CanUndo()) << "only typed so far";
  QTest::keyClick(&angle, Qt::Key_Return);
  QTest::keyClick(&angle, Qt::Key_Z, Qt::ControlModifier);
  EXPECT_TRUE(Context.UndoObj.CanReddo());
}

TEST_F(Properties, TheTextBoxShowsAndSetsTheFontWhichNewTextsTake) {
  TdtpPolygonMemo& text = AddTextBox("Sommer", {30, 100, 150, 115});
  text.SetFontName("Keine solche Schrift");
  Select({&text});
  auto& fonts = Control<TChoiceBox>("cboFont");
  EXPECT_EQ(fonts.placeholderText(), "Keine solche Schrift");
  EXPECT_FALSE(fonts.HasChoice());
  EXPECT_EQ(Control<QComboBox>("cboFontSize").currentText(), "14");
  EXPECT_TRUE(Control("btnTextLeftAlign").isChecked());

  const std::pair<const char*, float> sizes[] = {
      {"5", 6}, {"400", 320}, {"12,5", 12.5}, {",,", 12.5}, {"2x0", 20}};
  for (const auto& [typed, points] : sizes) {
    Type("cboFontSize", typed);
    EXPECT_NEAR(text.GetFontHeightPts(), points, 0.001) << typed;
  }
  Control("btnTextItalic").click();
  Control("btnTextItalic").click();
  EXPECT_EQ(text.FontName(), "Keine solche Schrift") << "until another one is chosen";
  ASSERT_TRUE(fonts.Choose("Times New Roman"));
  emit fonts.activated(fonts.currentIndex());
  for (const char* button : {"btnTextBold", "btnTextUnderline", "btnTextRightAlign"}) Control(button).click();
  WhenShown<TfrmColors>([](TfrmColors& colors) {
    colors.PreDefinedColors[32]->click();
    colors.btNext->click();
  });
  Control("btnFontColor").click();
  EXPECT_EQ(text.Alignment(), taRightJustify);
  EXPECT_FALSE(Context.UseDesignTextSettings);

  Commands.acShapeAddText.trigger();
  for (const TdtpPolygonText* each :
       {static_cast<TdtpPolygonText*>(&text), ShapeRoles::AsText(Document.GetSelection(0))}) {
    EXPECT_EQ(each->FontName(), "Times New Roman");
    EXPECT_EQ(each->FontStyle(), fsBold | fsUnderline);
    EXPECT_EQ(each->FontColor(), TColor{0x1D1DC9});
    EXPECT_NEAR(each->GetFontHeightPts(), 20, 0.001);
  }
}

TEST_F(Properties, TheListsAboveThePageLeaveTheWheelAloneAndOpenByTheArrowKeys) {
  TdtpPolygonMemo& text = AddTextBox("Sommer", {30, 100, 150, 115});
  text.SetFontName("Times New Roman");
  Select({&text});
  const TFloatRect place = text.DocRect();
  for (const char* name : {"cboFont", "cboFontSize"}) {
    auto& list = Control<QComboBox>(name);
    list.setFocus();
    EXPECT_FALSE(TurnWheelOver(list)) << name;
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Up}) {
      QTest::keyClick(&list, key);
      EXPECT_TRUE(list.view()->isVisible()) << name;
      list.hidePopup();
    }
  }
  EXPECT_EQ(text.FontName(), "Times New Roman");
  EXPECT_NEAR(text.GetFontHeightPts(), 14, 0.001);
  EXPECT_EQ(text.DocRect(), place);
}

TEST_F(Properties, WhoLeavesTheListsAboveThePageWithoutAChoiceTypesOnInTheText) {
  TdtpPolygonMemo& text = AddTextBox("", {30, 100, 150, 115});
  text.SetFontName("Times New Roman");
  Select({&text});
  Document.DoEditStart(&text);
  auto& fonts = Control<QComboBox>("cboFont");
  QTest::mouseClick(&fonts, Qt::LeftButton);
  EXPECT_TRUE(fonts.view()->isVisible());
  fonts.hidePopup();
  QTest::keyClicks(Window.focusWidget(), "Am ");
  auto& sizes = Control<QComboBox>("cboFontSize");
  sizes.setFocus();
  Type(sizes, "99", false);
  QTest::keyClick(&sizes, Qt::Key_Escape);
  QTest::keyClicks(Window.focusWidget(), "Meer");
  sizes.setFocus();
  sizes.showPopup();
  QTest::keyClick(sizes.view(), Qt::Key_Escape);
  EXPECT_FALSE(sizes.view()->isVisible());
  QTest::keyClicks(Window.focusWidget(), " 26");
  EXPECT_EQ(text.Text(), "Am Meer 26");
  EXPECT_EQ(text.FontName(), "Times New Roman");
  EXPECT_NEAR(text.GetFontHeightPts(), 14, 0.001);

  sizes.setFocus();
  Type(sizes, "21", false);
  QTest::mouseClick(&fonts, Qt::LeftButton);
  EXPECT_TRUE(fonts.view()->isVisible());
  fonts.hidePopup();
  QTest::keyClicks(Window.focusWidget(), "27");
  EXPECT_EQ(text.Text(), "Am Meer 2627");
  EXPECT_NEAR(text.GetFontHeightPts(), 21, 0.001);
}

TEST_F(Properties, AStyleChosenWhileTypingIsAStepOfItsOwnAndTheBoxKeepsClearOfTheText) {
  TdtpPolygonMemo& text = AddTextBox("", {30, 1, 150, 16});
  Select({&text});
  Context.UndoObj.UndoClear();
  Document.DoEditStart(&text);
  QTest::keyClicks(&Context.View, "Am");
  Control("btnTextItalic").click();
  for (int line = 0; line < 12; ++line) {
    QTest::keyClick(&Context.View, Qt::Key_Return);
    QTest::keyClicks(&Context.View, "Meer");
  }
  ASSERT_TRUE(text.IsEditing());
  const QWidget& box = Control<QWidget>("pnlToolsText");
  EXPECT_TRUE(box.isVisible());
  EXPECT_FALSE(box.geometry().intersects(
      text.BoundsRect().translated(Context.View.viewport()->mapTo(&Window, QPoint()))));
  EXPECT_EQ(UndoAll(), 3);
}

TEST_F(Properties, WhatWasTypedIsPrintedAlsoWhenAChangeMadeMeanwhileIsTakenBack) {
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"style", [&] { Control("btnTextBold").click(); }},
      {"size", [&] { Type("cboFontSize", "40"); }},
      {"alignment", [&] { Control("btnTextRightAlign").click(); }},
      {"opacity", [&] { Control("btnOpacityMin").click(); }},
      {"angle", [&] { Type("edtShapeAngle", "15"); }},
      {"guide", [&] {
         for (const auto event : {TRulerMouse::Down, TRulerMouse::Move, TRulerMouse::Up})
           Context.Page().RulerOnEvent(true, event, PixelOf(100, event == TRulerMouse::Down ? -5 : 80));
       }}};
  const auto shown = [this]() -> std::pair<QString, int> {
    const auto* text = ShapeRoles::AsText(CreativeEditorTools::FindShapeByName("MEMO", Context.Page()));
    return text ? std::pair(text->Text(), text->Tag()) : std::pair(QString(), 0);
  };
  const std::pair<QString, int> typed("Sommer", ContentTag),
      prompt(ShapeRoles::PlaceholderText, PlaceholderTag);
  for (const auto& [name, change] : changes) {
    SCOPED_TRACE(name);
    ShowEmptyPage();
    Commands.acShapeAddText.trigger();
    QTest::keyClicks(&Context.View, typed.first);
    change();
    ASSERT_TRUE(Context.Editing());
    for (const auto& expected : {typed, prompt}) {
      Commands.acUndo.trigger();
      EXPECT_EQ(shown(), expected);
    }
    for (int step = 0; step < 2; ++step) {
      Commands.acRedo.trigger();
      EXPECT_EQ(shown(), typed);
    }
    EXPECT_EQ(UndoAll(), 3);

    Commands.acShapeAddText.trigger();
    QTest::keyClicks(&Context.View, "S");
    change();
    QTest::keyClick(&Context.View, Qt::Key_Backspace);
    QTest::keyClicks(&Context.View, " ");
    Control("btnTextItalic").click();
    EXPECT_EQ(shown().second, prompt.second) << "an empty page is to be told of";
    Document.DoEditClose(true);
    EXPECT_EQ(shown(), prompt);
  }
}

TEST_F(Properties, WhoTypesASizeAndPressesAButtonBesideItTypesOnInTheText) {
  auto& sizes = Control<QComboBox>("cboFontSize");
  const struct {
    const char *Button, *Typed;
    float Points;
    int Steps;
  } cases[] = {{"btnTextBold", "400", 320, 1},
               {"btnTextBold", "", 14, 1},
               {"btnTextRightAlign", "400", 320, 1},
               {"btnTextDelete", "400", 320, 1},
               {"btnFontColor", "400", 320, 2}};  // its window opens over the new size
  for (const auto& [button, typed, points, steps] : cases) {
    SCOPED_TRACE(button);
    ShowEmptyPage();
    TdtpPolygonMemo& text = AddTextBox("Am Meer ", {30, 100, 150, 115});
    Select({&text});
    Document.DoEditStart(&text);
    QTest::keyClick(&Context.View, Qt::Key_End);
    Context.UndoObj.UndoClear();
    sizes.setFocus();
    Type(sizes, typed, false);
    if (QString(button) == "btnFontColor")
      WhenShown<TfrmColors>([](TfrmColors& colors) {
        colors.PreDefinedColors[32]->click();
        colors.btNext->click();
      });
    Control(button).click();
    EXPECT_NEAR(text.GetFontHeightPts(), points, 0.001);
    QTest::keyClicks(Window.focusWidget(), "2026");
    EXPECT_EQ(text.Text(), "Am Meer 2026");
    EXPECT_NEAR(text.GetFontHeightPts(), points, 0.001);
    EXPECT_EQ(UndoAll(), steps + 1);
  }
}

TEST_F(Properties, TheSpinesTitleStaysOnTheSpineAndTakesTheColourOfTheCovers) {
  Document.SetCurrentPageIndex(0);
  using CreativeEditorTools::FindShapeByName;
  TdtpPolygonText& spine = *ShapeRoles::AsText(FindShapeByName("COVERTITLESLAVE", Context.Page()));
  const int pages = 2 * (Document.GetPageCount() - 1);
  CreativeEditorTools::GetPagesItem("ALB", "ALB000020", pages).SetAttribute("maxfontsize", "80");
  const auto middle = [&spine] { return (spine.RealRect().Left + spine.RealRect().Right) / 2; };
  const float before = middle();
  Select({&spine});
  Type("cboFontSize", "28");
  EXPECT_NEAR(spine.GetFontHeightPts(), 22, 0.001);
  EXPECT_NEAR(middle(), before, 0.05);

  TdtpPolygonMemo& title = AddTextBox("Sommer", {250, 100, 380, 115});
  title.SetName("COVERTITLEMASTER");
  title.SetFontColor(TColor{0x123456});
  Select({&title});
  Control("btnTextBold").click();
  EXPECT_EQ(spine.FontColor(), TColor{0x123456});
}

TEST_F(Properties, AnEmptiedSizeWaitsForItsNumberWhileAMenuOrAnotherWindowIsOpen) {
  auto& sizes = Control<QComboBox>("cboFontSize");
  TdtpPolygonMemo& text = AddTextBox("Am Meer", {30, 100, 150, 115});
  Select({&text});
  for (const auto reason : {Qt::ActiveWindowFocusReason, Qt::PopupFocusReason}) {
    sizes.setFocus();
    Type(sizes, "", false);
    for (const auto type : {QEvent::FocusOut, QEvent::FocusIn}) {
      QFocusEvent event(type, reason);
      QApplication::sendEvent(&sizes, &event);
    }
    QTest::keyClicks(&sizes, "24");
    Context.View.setFocus();
    EXPECT_NEAR(text.GetFontHeightPts(), 24, 0.001) << reason;
  }
}

}  // namespace
