#include "LookFixture.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpShadowEffects.h"
#include "editors/creative/look/ShapeEffects.h"
#include "editors/creative/lookdialogs/frmColors.h"

#include <QLineEdit>
#include <QRadioButton>

namespace {

class Effects : public TLookFixture {
 protected:
  /// The marks of the shapes on which the effect is switched on.
  template <class TEffect>
  QString Having() const {
    QStringList marks;
    for (int index = 0; index < Document.GetPageCount(); ++index)
      ForEachShape(*Document.GetLoadedPages(index), [&](TdtpShape& shape) {
        const TdtpBitmapShape* picture = ShapeRoles::AsBitmap(&shape);
        const TEffect* effect = picture ? picture->EffectByClass<TEffect>() : nullptr;
        if (effect && effect->Enabled() && !shape.TagVariant().isEmpty()) marks << shape.TagVariant();
      });
    marks.sort();
    return marks.join(' ');
  }
  static QString Stored(const char* entry, const char* attribute) {
    return TXmlDocument::FromFile(ResourcesFolder() + "Defaults.xml")
        ->Root()
        .Find(entry)
        .AttributeOr(attribute);
  }
};

TEST_F(Effects, ReachWhatTheirScopeHoldsAndAreUndoneAsOneStep) {
  Context.xmlProject->Root().SetAttribute("ieoffmessage", "0");
  Context.SaveProjectFile("test");
  ShowEmptyPage(3);
  AddPhotoBox(Photo, {30, 60, 110, 120}).SetTagVariant("far");
  Document.SetCurrentPageIndex(2);
  for (TdtpCropBitmap* box : AddGroupOfPhotos()) box->SetTagVariant("grouped");
  AddClipart().SetTagVariant("clipart");
  for (const char* role : {"chosen", "ground", "locked", "other"}) {
    TdtpCropBitmap& box = AddPhotoBox(Photo, {30, 60, 110, 120});
    box.SetTagVariant(role);
    if (box.TagVariant() == "ground") box.SetName("BACKGROUNDLEFT");
    box.SetAllowSelect(box.TagVariant() != "locked");
  }
  const struct {
    TShapeScope Scope;
    bool SelectsAny;
    const char *Framed, *Browned;
  } cases[] = {
      {scopeSelected, false, "", ""},
      {TShapeScope{}, true, "", ""},
      {scopeSelected, true, "chosen grouped grouped", "chosen ground grouped grouped"},
      {scopePage, false, "chosen grouped grouped other", "chosen clipart ground grouped grouped other"},
      {scopeProject, true, "chosen far grouped grouped other",
       "chosen clipart far ground grouped grouped other"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Browned);
    Context.UndoObj.UndoClear();
    Select({});
    for (TdtpShape* shape : ShapesOf(Context.Page()))
      if (each.SelectsAny &&
          (ShapeRoles::IsGroup(shape) || shape->TagVariant() == "chosen" || shape->TagVariant() == "ground"))
        Document.AddToSelection(shape);
    SetFrame(Context, each.Scope, TColor{0xFFFFFF}, 3);
    SetShadow(Context, each.Scope, true, TColor{});
    SetSepiaEffect(Context, each.Scope, ceSepia);
    EXPECT_EQ(Having<TdtpFrameEffect>(), each.Framed);
    EXPECT_EQ(Having<TdtpShadowEffect>(), each.Framed);
    EXPECT_EQ(Having<TdtpSepiaEffect>(), each.Browned);
    for (int i = 0; i < 3; ++i) Commands.acUndo.trigger();
    EXPECT_EQ(Having<TdtpFrameEffect>() + Having<TdtpShadowEffect>() + Having<TdtpSepiaEffect>(), "");
  }
}

TEST_F(Effects, TheFrameOfAGroupedPhotoIsNotCutOffAtTheGroupsEdge) {
  AddGroupOfPhotos();
  SetFrame(Context, scopeSelected, TColor::FromRgb(255, 0, 0), 8);
  Select({});
  EXPECT_EQ(Context.View.viewport()->grab().toImage().pixelColor(PixelOf(216, 170)), QColor(Qt::red));
}

TEST_F(Effects, TheFrameDialogShowsThePhotosFrameAndRemembersWhatIsConfirmed) {
  using TDialog = TfrmCreativeEditorFrames;
  const auto click = [](TDialog& dialog, const char* name, int times = 1) {
    while (times-- > 0) dialog.findChild<QAbstractButton*>(name)->click();
    return dialog.edtFrameWidth->text();
  };
  TdtpCropBitmap& box = AddPhotoBox(Photo, {30, 60, 110, 120});
  WhenShown<TDialog>([&](TDialog& dialog) {
    EXPECT_EQ(dialog.Selection(), scopePage);
    EXPECT_EQ(click(dialog, "btnFrameWidthMinus", 4), "1");
    EXPECT_EQ(click(dialog, "btnFrameWidthPlus", 12), "10");
    QTest::keyClick(&dialog, Qt::Key_Escape);
  });
  Commands.acFrame.trigger();
  EXPECT_EQ(Stored("frame", "width"), "1");
  SetFrame(Context, scopePage, {}, 0);
  EXPECT_EQ(box.GetEffectCount(), 0);

  Select({&box});
  SetFrame(Context, scopeSelected, TColor{0x0000FF}, 14);
  const TdtpFrameEffect& frame = *box.EffectByClass<TdtpFrameEffect>();
  EXPECT_EQ(frame.FrameSpacing(), 0);
  WhenShown<TDialog>([&](TDialog& dialog) {
    EXPECT_EQ(dialog.Selection(), scopeSelected);
    EXPECT_EQ(click(dialog, "btnFrameWidthPlus"), "14");
    click(dialog, "btnFrameWidthMinus", 9);
    SaveShot(dialog, "editor-frames");
    click(dialog, "chbEnabled");
    click(dialog, "btNext");
  });
  Commands.acFrame.trigger();
  EXPECT_FALSE(frame.Enabled());
  EXPECT_EQ(frame.FrameWidth(), 14);
  EXPECT_EQ(Stored("frame", "width") + Stored("frame", "color"), "5clRed");
}

TEST_F(Effects, AShadowIsGivenAlsoWhereItCannotBeRemembered) {
  TdtpCropBitmap& box = SelectedPhoto();
  const auto giveShadow = [&](size_t color) {
    WhenShown<TfrmCreativeEditorShadow>([color](TfrmCreativeEditorShadow& dialog) {
      WhenShown<TfrmColors>([color](TfrmColors& colors) {
        colors.PreDefinedColors[color]->click();
        colors.btNext->click();
      });
      dialog.btnShadowColor->click();
      SaveShot(dialog, "editor-shadow");
      dialog.findChild<QAbstractButton*>("btNext")->click();
    });
    Commands.acShadow.trigger();
    return ColorToText(box.EffectByClass<TdtpShadowEffect>()->Color());
  };
  EXPECT_EQ(giveShadow(2), "clSilver");
  EXPECT_EQ(Stored("shadow", "color"), "clSilver");
  Variables::xmlDefaults->SetRoot("defaults");
  EXPECT_EQ(giveShadow(0), "clWhite");
  EXPECT_EQ(Stored("shadow", "color"), "");
  RemoveFile(ResourcesFolder() + "Defaults.xml");
  CreateFolder(ResourcesFolder() + "Defaults.xml");
  Variables::xmlDefaults->Root().Append("shadow");
  EXPECT_EQ(giveShadow(7), "clBlack");
  EXPECT_EQ(box.GetEffectCount(), 1);
}

TEST_F(Effects, AColourEffectSwitchesTheEnhancementOffAndSaysSoOnce) {
  TdtpCropBitmap &first = AddPhotoBox(Photo, {30, 60, 110, 120}),
                 &second = AddPhotoBox(Photo, {130, 60, 210, 120});
  Context.UndoObj.UndoClear();
  SetSepiaEffect(Context, scopePage, ceOriginal);
  EXPECT_EQ(first.Tag(), 1);
  EXPECT_FALSE(Context.UndoObj.CanUndo()) << "it had none";
  WhenShown<TfrmCreativeEditorEffects>([](TfrmCreativeEditorEffects& dialog) {
    dialog.rbtGray->click();
    SaveShot(dialog, "editor-effects");
    dialog.findChild<QAbstractButton*>("btNext")->click();
  });
  ExpectEnhancementNote();
  Commands.acImageEffects.trigger();
  for (const TdtpCropBitmap* box : {&first, &second}) {
    const auto& sepia = *box->EffectByClass<TdtpSepiaEffect>();
    EXPECT_EQ(std::tuple(box->Tag(), box->GetEffectCount(), sepia.Depth(), sepia.Enabled()),
              std::tuple(2, 1, 0, true));
  }
}

}  // namespace
