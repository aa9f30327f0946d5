/*
 * Builds the dialogs for frames, shadows and colour effects on top of TScopeDialog, and gives the
 * choices to the caller through FrameWidth and effSelected. Frames and shadows start from the
 * remembered values that EffectDefaults finds, and their Accept writes them back when btNext is
 * clicked. The colour effects remember nothing and start at the original. AddSettings and
 * AddColorSetting lay out what frames and shadows have in common.
 */
#include "editors/creative/lookdialogs/EffectDialogs.h"

#include "editors/creative/context/RememberedValues.h"
#include "editors/creative/dialogs/Stepper.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "platform/controls/Panel.h"
#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QCheckBox>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QRegularExpression>
#include <QToolButton>

namespace {

constexpr int ThinnestFrame = 1, WidestFrame = 10;

/// Only a portal that has the entry wants it remembered.
TXmlNode EffectDefaults(const char* entry) {
  // An empty node stands for both no defaults and no such entry. Reading from it gives the
  // fallback values, and Accept tests for it before writing.
  return Variables::xmlDefaults ? Variables::xmlDefaults->Root().Find(entry) : TXmlNode();
}

QFormLayout& AddSettings(QBoxLayout& body, QCheckBox& enabled) {
  auto* form = new QFormLayout;
  form->setHorizontalSpacing(16);
  form->setVerticalSpacing(10);
  form->setLabelAlignment(Qt::AlignLeft | Qt::AlignVCenter);
  // Ticked whenever the dialog is built; this state is not among the remembered values.
  enabled.setChecked(true);
  form->addRow(&enabled);
  // Form and gap go in front of whatever the body already holds.
  body.insertLayout(0, form);
  body.insertSpacing(1, 4);
  return *form;
}

QLabel* SettingCaption(const QString& name, const QString& caption) {
  // The caption comes in untranslated and is looked up here, so callers pass the German text as it
  // stands.
  QLabel* label = NewLabel(name, _(caption));
  label->setWordWrap(false);
  label->setMinimumHeight(36);
  return label;
}

TColorField* AddColorSetting(QFormLayout& form, const QString& name, const QString& caption,
                             TXmlNode defaults) {
  // The name serves twice: "FrameColor" makes the field "btnFrameColor" and the caption
  // "lblFrameColor".
  auto* field = NewControl<TColorField>("btn" + name);
  field->setFixedSize(144, 36);
  field->setText(_("Farbe wählen"));
  // A missing or unreadable colour becomes TColor{0}.
  field->SetColor(TextToColor(defaults.AttributeOr("color")).value_or(TColor{0}));
  QObject::connect(field, &TColorField::clicked, field, [field] {
    // Closing the colour window without a choice leaves the field as it was.
    if (const auto color = TfrmColors::Execute(field->window(), field->Color())) field->SetColor(*color);
  });
  form.addRow(SettingCaption("lbl" + name, caption), field);
  return field;
}

}  // namespace

TfrmCreativeEditorFrames::TfrmCreativeEditorFrames(QWidget* owner)
    : TScopeDialog(owner, "frmCreativeEditorFrames", _("Rahmen")),
      edtFrameWidth(NewControl<QLineEdit>("edtFrameWidth")),
      chbEnabled(NewControl<QCheckBox>("chbEnabled", _("Rahmen aktivieren"))) {
  const TXmlNode defaults = EffectDefaults("frame");
  QFormLayout& form = AddSettings(*Body, *chbEnabled);
  btnFrameColor = AddColorSetting(form, "FrameColor", "Randfarbe:", defaults);
  edtFrameWidth->setText(defaults.AttributeOr("width", "1"));
  // Written a second time to replace remembered text by the number read from it: "abc" turns into
  // "1".
  edtFrameWidth->setText(QString::number(ShownWidth()));
  // The width changes through the two buttons alone, which is why the field takes no focus and is
  // left out of the tab order below.
  edtFrameWidth->setReadOnly(true);
  edtFrameWidth->setFocusPolicy(Qt::NoFocus);
  edtFrameWidth->setAlignment(Qt::AlignCenter);
  const TStepper stepper(*edtFrameWidth);
  stepper.btnQuantityMinus->setObjectName("btnFrameWidthMinus");
  stepper.btnQuantityPlus->setObjectName("btnFrameWidthPlus");
  stepper.Row->addWidget(NewLabel("lblFrameUnit", _("Punkt")), 1);
  form.addRow(SettingCaption("lblFrameWidth", "Randstärke:"), stepper.Row);
  connect(stepper.btnQuantityMinus, &QToolButton::clicked, this, [this] {
    // At 1 the click does nothing; the plus button stops in the same way at 10.
    if (ShownWidth() > ThinnestFrame) edtFrameWidth->setText(QString::number(ShownWidth() - 1));
  });
  connect(stepper.btnQuantityPlus, &QToolButton::clicked, this, [this] {
    if (ShownWidth() < WidestFrame) edtFrameWidth->setText(QString::number(ShownWidth() + 1));
  });
  connect(btNext, &QPushButton::clicked, this, &TfrmCreativeEditorFrames::Accept);
  KeepTabOrder({chbEnabled, btnFrameColor, stepper.btnQuantityMinus, stepper.btnQuantityPlus});
}

int TfrmCreativeEditorFrames::ShownWidth() const {
  static const QRegularExpression digits("^\\d+$");
  const QString text = edtFrameWidth->text();
  // Digits too large for 32 bits, such as "99999999999", give the widest frame; other unreadable
  // text gives the thinnest.
  return TextToInt32(text).value_or(text.contains(digits) ? WidestFrame : ThinnestFrame);
}

// SetFrame takes 0 as switching off, so an unticked box needs no separate flag.
int TfrmCreativeEditorFrames::FrameWidth() const { return chbEnabled->isChecked() ? ShownWidth() : 0; }

void TfrmCreativeEditorFrames::Accept() {
  TXmlNode defaults = EffectDefaults("frame");
  if (!defaults) return;
  // The width shown is stored even when the box is unticked, so it is there again next time.
  // FrameWidth would give 0 in that case.
  defaults.SetAttribute("width", edtFrameWidth->text());
  defaults.SetAttribute("color", ColorToText(btnFrameColor->Color()));
  SaveRememberedValues();
}

TfrmCreativeEditorShadow::TfrmCreativeEditorShadow(QWidget* owner)
    : TScopeDialog(owner, "frmCreativeEditorShadow", _("Schatten")),
      chbEnabled(NewControl<QCheckBox>("chbEnabled", _("Schatten aktivieren"))) {
  // AddSettings runs first as an argument, so the tick box stands above the colour row.
  btnShadowColor = AddColorSetting(AddSettings(*Body, *chbEnabled), "ShadowColor",
                                   "Schattenfarbe:", EffectDefaults("shadow"));
  connect(btNext, &QPushButton::clicked, this, &TfrmCreativeEditorShadow::Accept);
  KeepTabOrder({chbEnabled, btnShadowColor});
}

void TfrmCreativeEditorShadow::Accept() {
  TXmlNode defaults = EffectDefaults("shadow");
  if (!defaults) return;
  // As with frames, the colour is kept whether or not the shadow is activated.
  defaults.SetAttribute("color", ColorToText(btnShadowColor->Color()));
  SaveRememberedValues();
}

TfrmCreativeEditorEffects::TfrmCreativeEditorEffects(QWidget* owner)
    : TScopeDialog(owner, "frmCreativeEditorEffects", _("Effekte")) {
  TPanel* effects = NewChoices("pnlEffects", "Farben");
  rbtOriginal = AddChoice(*effects, "rbtOriginal", "Original");
  rbtGray = AddChoice(*effects, "rbtGray", "Schwarzweiß");
  rbtSepia = AddChoice(*effects, "rbtSepia", "Sepia");
  // With one button checked from the start, effSelected has an answer even if nobody clicks.
  rbtOriginal->setChecked(true);
  Body->insertWidget(0, effects);
  Body->insertSpacing(1, 4);
  KeepTabOrder({rbtOriginal, rbtGray, rbtSepia});
}

TColorEffect TfrmCreativeEditorEffects::effSelected() const {
  // ceNone is left for the case that no button is checked; SetSepiaEffect then changes nothing.
  return rbtOriginal->isChecked() ? ceOriginal
         : rbtGray->isChecked()   ? ceGray
         : rbtSepia->isChecked()  ? ceSepia
                                  : ceNone;
}
