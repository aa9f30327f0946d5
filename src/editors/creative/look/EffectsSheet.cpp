/*
 * Builds the sheet with bars for opacity, brightness, contrast and saturation and with fields for
 * size, position and angle. Entries pass through Run, which drops them while the editor is busy,
 * updating or closed, and otherwise calls the matching setter with the busy flag set. In the other
 * direction, each menu update reads the selection back into the bars and fields, and shows a hint
 * when nothing is selected.
 */
#include "editors/creative/look/EffectsSheet.h"

#include "document/crop/Adjustments.h"
#include "document/crop/SliderRow.h"
#include "document/effects/dtpColorEffects.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/look/MeasureField.h"
#include "editors/creative/look/ShapeProperties.h"
#include "platform/forms/Guards.h"
#include "shell/state/Translation.h"

#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QScrollArea>
#include <QToolButton>

namespace {

constexpr int Opaque = 255;
constexpr float MostOfPage = 1.25F;

// An effect that is present but switched off counts as none, so its bar shows the neutral 0.
template <class TEffect>
const TEffect* ActiveEffect(const TdtpEffectShape* shape) {
  const TEffect* effect = shape ? shape->EffectByClass<TEffect>() : nullptr;
  return effect && effect->Enabled() ? effect : nullptr;
}

}  // namespace

// The measure fields are missing from this list because NewDimensions creates them while
// pnlDimensions is being initialised.
TEffectsSheet::TEffectsSheet(TEditorContext& context, QWidget& enhancementPanel)
    : TEditorController(context),
      FOpacity(NewBar("Opacity", "Deckkraft:", 0, Opaque, Opaque, SetOpacity)),
      FBrightness(
          NewBar("Brightness", "Helligkeit:", -Adjustments::Limit, Adjustments::Limit, 0, SetBrightness)),
      FContrast(NewBar("Contrast", "Kontrast:", -Adjustments::Limit, Adjustments::Limit, 0, SetContrast)),
      FSaturation(
          NewBar("Saturation", "Sättigung:", -Adjustments::Limit, Adjustments::Limit, 0, SetSaturation)),
      pnlDimensions(NewDimensions()),
      lblSelectHint(
          NewLabel("lblSelectHint",
                   _("Klicken Sie auf der Seite ein Foto, ein Clipart oder einen Text an, um es hier "
                     "zu verändern."),
                   "DIALOGNOTE")) {
  auto* controls = NewControl<TPanel>("pnlEffects");
  SetSkinSection(*controls, "PROPERTIES");
  auto* rows = new QVBoxLayout(controls);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addWidget(&enhancementPanel);
  // The hint takes the place of the fields, so that the bars never jump.
  auto* foot = new QWidget;
  auto* place = new QGridLayout(foot);
  place->setContentsMargins({});
  // Fields and hint share one cell of the grid and so lie on top of each other.
  place->addWidget(pnlDimensions, 0, 0);
  place->addWidget(lblSelectHint, 0, 0);
  QSizePolicy keepsRoom = pnlDimensions->sizePolicy();
  // A hidden widget normally gives up its room in a layout, and the sheet would then shift with
  // each change of selection.
  keepsRoom.setRetainSizeWhenHidden(true);
  pnlDimensions->setSizePolicy(keepsRoom);
  for (QWidget* row : QWidgetList{FOpacity, FBrightness, FContrast, FSaturation, foot}) {
    // The rows draw apart as far as the window has room.
    auto* gap = new QWidget;
    gap->setMinimumHeight(3);
    gap->setMaximumHeight(20);
    // The gaps stretch ten times as strongly as the end of the sheet, up to 20 pixels each; what
    // is left then goes to the bottom. The five gaps take between 15 and 100 pixels together.
    rows->addWidget(gap, 10);
    rows->addWidget(row);
  }
  rows->addStretch(1);
  auto* sheet = new QScrollArea;
  sheet->setFrameShape(QFrame::NoFrame);
  sheet->setFocusPolicy(Qt::NoFocus);
  sheet->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  // The content follows the sheet's width, which is why no horizontal scroll bar is needed.
  sheet->setWidgetResizable(true);
  sheet->setWidget(controls);
  Context.Sheets.AddSheet(tabEffects, sheet);

  Context.Commands.acColorCorrection.Serve([this] { Context.Sheets.SelectTab(tabEffects); });
  Hear(Context.Notices.UpdateMenu, [this] {
    const std::vector<TdtpShape*> selected = Document.SelectedShapes();
    ShowBars(selected);
    ShowMeasures(selected);
    lblSelectHint->setVisible(selected.empty());
  });
}

TSliderRow* TEffectsSheet::NewBar(const QString& name, const QString& caption, int minimum, int maximum,
                                  int start, void (*set)(TEditorContext&, int)) {
  auto* bar = NewControl<TSliderRow>("pnlTools" + name, name, _(caption), minimum, maximum, start);
  bar->layout()->setSpacing(1);
  bar->findChild<QLineEdit*>()->setFixedWidth(40);
  for (QToolButton* button : bar->findChildren<QToolButton*>()) button->setIconSize({16, 16});
  // The position is read only when the change runs. Capturing by value is needed, as `bar` and
  // `set` are locals that are gone by the time the signal comes.
  connect(bar, &TSliderRow::Applied, this, [=, this] { Run([=, this] { set(Context, bar->Position()); }); });
  return bar;
}

QWidget* TEffectsSheet::NewDimensions() {
  auto* panel = NewControl<TPanel>("pnlDimensions");
  auto* grid = new QGridLayout(panel);
  grid->setContentsMargins({});
  grid->setHorizontalSpacing(4);
  grid->setVerticalSpacing(2);
  // The first two columns share the spare width equally, and the column of the buttons gets only
  // what it needs.
  for (const int column : {0, 1}) grid->setColumnStretch(column, 1);
  edtShapeHeight = new TMeasureField("edtShapeHeight", _("Höhe"));
  edtShapeWidth = new TMeasureField("edtShapeWidth", _("Breite"));
  edtShapeLeft = new TMeasureField("edtShapeLeft", _("Abstand vom linken Rand"));
  edtShapeTop = new TMeasureField("edtShapeTop", _("Abstand vom oberen Rand"));
  edtShapeAngle = new TMeasureField("edtShapeAngle", _("Grad gegen den Uhrzeigersinn"));
  // The height stands first on the sheet, whereas SetDimensions is given the width first. Each
  // side is passed 1.25 times the page's own as its bound, 250 for a page 200 wide.
  AddMeasures(*grid, "Höhe | Breite (mm):", {edtShapeHeight, edtShapeWidth}, "btnShapeHeight", [this] {
    SetDimensions(Context, edtShapeWidth->TakeEntry(MostOfPage * Context.Page().DocWidth()),
                  edtShapeHeight->TakeEntry(MostOfPage * Context.Page().DocHeight()));
  });
  AddMeasures(*grid, "Position X | Y (mm):", {edtShapeLeft, edtShapeTop}, "btnShapeLeft",
              [this] { SetPositions(Context, edtShapeLeft->TakeEntry(), edtShapeTop->TakeEntry()); });
  AddMeasures(*grid, "Drehwinkel", {edtShapeAngle}, "btnShapeAngle",
              [this] { SetAngle(Context, edtShapeAngle->TakeEntry()); });
  return panel;
}

// Appends one group of caption, fields and button below what the grid already holds, so the order
// of the calls is the order on the sheet.
void TEffectsSheet::AddMeasures(QGridLayout& grid, const QString& caption,
                                const std::vector<TMeasureField*>& fields, const QString& buttonName,
                                const std::function<void()>& apply) {
  const auto run = [this, apply] { Run(apply); };
  auto* label = new QLabel(_(caption));
  // An empty QGridLayout already reports one row, hence the test of its count. The first pair gets
  // its caption in row 0 and its fields in row 1, the second pair rows 2 and 3, and the angle
  // follows with a spacer in row 4 and everything else in row 5.
  int row = grid.count() == 0 ? 0 : grid.rowCount(), column = 0;
  // A single field has room for its caption beside it.
  if (fields.size() == 1) {
    grid.setRowMinimumHeight(row++, 2);
    grid.addWidget(label, row, column++);
  } else {
    // The caption spans both fields and the button.
    grid.addWidget(label, row++, 0, 1, 3);
  }
  for (TMeasureField* field : fields) {
    grid.addWidget(field, row, column++);
    // Confirming any one field applies the whole group, just as the button does.
    connect(field, &TMeasureField::Entered, this, run);
  }
  auto* button = NewControl<QToolButton>(buttonName);
  button->setText(_("Ändern"));
  button->setFocusPolicy(Qt::TabFocus);
  SetSkinSection(*button, "PANELBUTTON");
  grid.addWidget(button, row, column);
  connect(button, &QToolButton::clicked, this, run);
}

// A change that comes at the wrong moment is dropped and not kept for later. The flag also stops a
// second change from starting out of the first, for instance when a control sends its signal
// meanwhile.
void TEffectsSheet::Run(const std::function<void()>& change) {
  if (Context.Busy || Context.Updating || !Context.IsOpen()) return;
  const TBusyFlag busy(Context.Busy);
  change();
}

/// Several shapes have no one value: the colours' bars stay where they are then.
void TEffectsSheet::ShowBars(const std::vector<TdtpShape*>& selected) {
  using namespace ShapeRoles;
  // One picture among the selected shapes is enough to enable the bars.
  const bool hasPicture = std::ranges::any_of(selected, AsBitmap);
  FBrightness->setEnabled(hasPicture);
  FContrast->setEnabled(hasPicture);
  FOpacity->setEnabled(hasPicture || std::ranges::any_of(selected, AsText));
  // Unlike the colours, opacity is shown for several shapes too, taken from the first one. With
  // nothing selected the bar stands at 255.
  FOpacity->SetPosition(selected.empty() ? Opaque : selected.front()->MasterAlpha());
  if (selected.size() > 1) return;
  // With no shape, or one that is no picture, the pointer stays null and the three bars below go
  // to 0.
  const TdtpBitmapShape* picture = selected.empty() ? nullptr : AsBitmap(selected.front());
  const auto* light = ActiveEffect<TdtpBrightContrEffect>(picture);
  const auto* colors = ActiveEffect<TdtpHSLAdjustEffect>(picture);
  FBrightness->SetPosition(light ? Adjustments::BrightnessPosition(light->Brightness()) : 0);
  FContrast->SetPosition(light ? Adjustments::ContrastPosition(light->Contrast()) : 0);
  FSaturation->SetPosition(colors ? Adjustments::SaturationPosition(colors->Saturation()) : 0);
}

void TEffectsSheet::ShowMeasures(const std::vector<TdtpShape*>& selected) {
  // With several shapes the fields keep the numbers last shown, and are visible if at least one
  // shape takes measures. An empty selection matches nothing, so the fields make way for the hint.
  if (selected.size() != 1)
    return pnlDimensions->setVisible(
        std::ranges::any_of(selected, [](TdtpShape* shape) { return TakesMeasures(*shape); }));
  TdtpShape* shape = selected.front();
  const bool isText = ShapeRoles::AsText(shape), isPicture = ShapeRoles::AsBitmap(shape);
  // A text keeps its fields whatever its name is, while a picture named as a background has them
  // hidden.
  pnlDimensions->setVisible(isText || (isPicture && !shape->GetName().contains("BACKGROUND")));
  if (!isText && !isPicture) return;
  edtShapeHeight->Show(shape->DocHeight());
  edtShapeWidth->Show(shape->DocWidth());
  edtShapeLeft->Show(shape->Left());
  edtShapeTop->Show(shape->Top());
  edtShapeAngle->Show(shape->DocAngle());
}
