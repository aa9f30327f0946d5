/*
 * Works out whether the photo in a box can be enhanced automatically, and shows the answer as a
 * switch with a coloured lamp. EnhancementStateOf derives the state from the box's tag, name and
 * colour effects, and SetTagOfNewPhoto asks it whether a new tag can stay. The panel changes no
 * box itself: a click leaves as a signal, and the state to show comes back through ShowState.
 */
#include "document/crop/EnhancementPanel.h"

#include "document/crop/CropPictures.h"
#include "document/crop/HotSpotImage.h"
#include "document/effects/dtpColorEffects.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "platform/controls/ControlClass.h"
#include "platform/forms/ControlStyle.h"
#include "platform/text/Text.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QEvent>
#include <QLabel>

namespace {

/// In the order of TEnhancementState.
constexpr struct {
  // EnhancementLooks is indexed with the state itself, so esUnavailable (0) takes the grey row and
  // esOn (2) the green one. FLamps is filled in the same order.
  const char *Lamp, *Light, *Text, *Ground;
} EnhancementLooks[] = {{"imgEnhancementGRAY", "#b9b5aa", "", "#f8f8f8"},
                        {"imgEnhancementYELLOW", "#efb52f", "#b6a051", "#fef7e4"},
                        {"imgEnhancementGREEN", "#4fa845", "#458b3b", "#ddf0da"}};

}  // namespace

TEnhancementState EnhancementStateOf(const TdtpCropBitmap& box) {
  const auto* sepia = box.EffectByClass<TdtpSepiaEffect>();
  const auto* light = box.EffectByClass<TdtpBrightContrEffect>();
  const auto* colors = box.EffectByClass<TdtpHSLAdjustEffect>();
  // An effect that is present but neutral does not count as a correction: brightness 0 with
  // contrast 1, or saturation 0. Sepia has no neutral setting here and counts as soon as it is
  // enabled.
  const bool isChanged =
      (sepia && sepia->Enabled()) ||
      (light && light->Enabled() && (light->Brightness() != 0 || light->Contrast() != 1)) ||
      (colors && colors->Enabled() && colors->Saturation() != 0);
  const bool isOwnPhoto =
      box.Tag() != PlaceholderTag && (!box.GetName().contains("BACKGROUND") || box.TagVariant() == "img");
  if (isChanged || !isOwnPhoto) return esUnavailable;
  return box.Tag() == PlainPictureTag ? esOff : esOn;
}

void SetTagOfNewPhoto(TdtpCropBitmap& box, int tag) {
  box.SetTag(tag);
  // The tag has to be in the box before the question, because EnhancementStateOf reads it from
  // there. A placeholder is left out, as it is unavailable in any case and would otherwise lose
  // its tag here.
  if (tag != PlaceholderTag && EnhancementStateOf(box) == esUnavailable) box.SetTag(PlainPictureTag);
}

bool IsColorEffect(const TdtpEffect* effect) {
  return dynamic_cast<const TdtpColorLUTEffect*>(effect) ||
         dynamic_cast<const TdtpColorFunctionEffect*>(effect);
}

TEnhancementPanel::TEnhancementPanel()
    : shpEnhancement(new TPanel),
      chbEnhancement(new QCheckBox),
      lblEnhancement(
          new QLabel(ToDisplayLines(_("Bildoptimierung für das\n\rausgewählte Bild einschalten")))) {
  setObjectName("pnlToolsEnhancement");
  shpEnhancement->setObjectName("shpEnhancement");
  SetControlClasses(*shpEnhancement, {"TShape"});
  SetControlStyle(*shpEnhancement, "border-radius", "6px");
  lblEnhancement->setObjectName("lblEnhancement");
  lblEnhancement->installEventFilter(this);
  chbEnhancement->setObjectName("chbEnhancement");
  chbEnhancement->setAccessibleName(lblEnhancement->text().simplified());
  chbEnhancement->setFocusPolicy(Qt::TabFocus);
  // Qt emits clicked for the user and for click(), but not for setChecked(), so ShowState cannot
  // set off Switched.
  connect(chbEnhancement, &QCheckBox::clicked, this, &TEnhancementPanel::Switched);

  auto* socket = new QWidget;
  for (const auto& look : EnhancementLooks) {
    const QImage picture = DrawLamp(QColor(look.Light));
    QPainterPath everywhere;
    everywhere.addRoundedRect({{0, 0}, picture.deviceIndependentSize()}, 6, 6);
    auto* lamp = new THotSpotImage(socket);
    lamp->setObjectName(look.Lamp);
    lamp->setToolTip(_("Was ist die Bildoptimierung?"));
    lamp->SetImage(picture);
    lamp->setFixedSize(picture.deviceIndependentSize().toSize());
    lamp->AddHotSpot("LAMP", everywhere);
    // The lamps lie on top of one another in the socket, and ShowState makes one of them visible.
    socket->setFixedSize(lamp->size());
    connect(lamp, &THotSpotImage::HotSpotClick, this, [this, lamp] { emit LampClicked(lamp); });
    FLamps.push_back(lamp);
  }
  auto* columns = new QHBoxLayout(shpEnhancement);
  columns->setContentsMargins(6, 6, 4, 6);
  columns->setSpacing(4);
  columns->addWidget(socket);
  columns->addWidget(chbEnhancement);
  columns->addWidget(lblEnhancement, 1);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->addWidget(shpEnhancement);
  // FShown is still empty, so this first call passes the early return and sets the colours. It
  // needs the lamps to exist already.
  ShowState(esUnavailable);
}

void TEnhancementPanel::ShowState(TEnhancementState state) {
  // The check box toggles itself on a click, so it is set even when the state is the same as
  // before. If esOff is shown, the customer clicks and the answer is esOff again, the tick
  // disappears here.
  chbEnhancement->setEnabled(state != esUnavailable);
  chbEnhancement->setChecked(state == esOn);
  if (std::exchange(FShown, state) == state) return;
  lblEnhancement->setEnabled(state != esUnavailable);
  SetControlStyle(*lblEnhancement, "color", EnhancementLooks[state].Text);
  SetControlStyle(*shpEnhancement, "background-color", EnhancementLooks[state].Ground);
  for (size_t i = 0; i < FLamps.size(); ++i) FLamps[i]->setVisible(i == state);
}

bool TEnhancementPanel::eventFilter(QObject*, QEvent* event) {
  // A click on the label works like one on the check box. On a disabled check box click() does
  // nothing, so esUnavailable stays without effect.
  if (event->type() == QEvent::MouseButtonRelease) chbEnhancement->click();
  return false;
}
