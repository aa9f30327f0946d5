/*
 * Lays out the page view with its rulers, the corner between them and the zoom bar below. The view
 * and the zoom bar are made elsewhere and are only placed and set up here. After that the one
 * thing left to do is to switch the rulers' unit when the corner is clicked.
 */
#include "editors/creative/frame/DocumentArea.h"

#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "shell/state/Translation.h"

#include <QGridLayout>

namespace {

constexpr int RulerThickness = 21;
const TColor GroundColor = TColor::FromRgb(0xE2, 0xE3, 0xE1), RulerColor = TColor::FromRgb(0xFA, 0xF8, 0xF4),
             TickColor = TColor::FromRgb(0x6A, 0x72, 0x75);

/// Empty without the file: the view then draws a handle of its own.
QImage LoadHandle(const QString& name) { return LoadPicture(ResourcesFolder() + "Icons/" + name + ".png"); }

}  // namespace

TDocumentArea::TDocumentArea(TEditorContext& context, QWidget& zoomBar)
    : TPanel(&context.Window), FView(context.View), rsrCorner(new TdtpRsRulerCorner(this)) {
  setObjectName("pnlDoc");
  auto *top = new TdtpRsRuler(this, rdTop), *left = new TdtpRsRuler(this, rdLeft);
  top->setFixedHeight(RulerThickness);
  left->setFixedWidth(RulerThickness);
  rsrCorner->setObjectName("rsrCorner");
  rsrCorner->setFixedSize(RulerThickness, RulerThickness);
  rsrCorner->setToolTip(_("Millimeter"));
  rsrCorner->OnClick = [this] { rsrCornerClick(); };
  // The list's type is spelled out because the three pointers differ in type and could not be
  // deduced to a common one.
  for (TdtpRsBaseRuler* ruler : std::initializer_list<TdtpRsBaseRuler*>{top, left, rsrCorner}) {
    ruler->setProperty("skin", "RULER");
    ruler->SetFlat(true);
    ruler->SetScaleColor(RulerColor);
    ruler->SetTickColor(TickColor);
  }
  top->SetHairLine(true);
  left->SetHairLine(true);

  FView.setFrameShape(QFrame::NoFrame);
  FView.setAccessibleName(_("Seite"));
  FView.CentersPage = true;
  FView.SetRulerTop(top);
  FView.SetRulerLeft(left);
  FView.SetRulerCorner(rsrCorner);
  FView.SetCropHandlePictures(LoadHandle("CropHandle"), LoadHandle("CropHandleHover"));
  context.Document.SetColor(GroundColor);
  // Without the file the document keeps whatever mark it has.
  if (const QString mark = ResourcesFolder() + "Icons/IMAGEQUALITY.png"; FileExists(mark))
    context.Document.SetPictQuality(mark);

  auto* bottom = new TPanel(this);
  bottom->setObjectName("pnlDocumentBottom");
  bottom->setProperty("skin", "ZOOMBAR");
  auto* bar = new QHBoxLayout(bottom);
  bar->setContentsMargins(8, 2, 8, 1);
  bar->addStretch(1);
  bar->addWidget(&zoomBar);

  auto* grid = new QGridLayout(this);
  grid->setContentsMargins({});
  grid->setSpacing(0);
  grid->addWidget(rsrCorner, 0, 0);
  grid->addWidget(top, 0, 1);
  grid->addWidget(left, 1, 0);
  grid->addWidget(&FView, 1, 1);
  grid->addWidget(bottom, 2, 0, 1, 2);
  // Row 1 takes the spare height. The spare width goes to the view, as the left ruler and the
  // corner are fixed at 21.
  grid->setRowStretch(1, 1);
}

// Switches between centimetres and millimetres and leaves a view with another unit alone.
void TDocumentArea::rsrCornerClick() {
  const TRulerUnit unit = FView.RulerUnits();
  if (unit != ruCenti && unit != ruMilli) return;
  FView.SetRulerUnits(unit == ruCenti ? ruMilli : ruCenti);
  // unit still holds the value from before the switch, so the tooltip names the new one: coming
  // from ruCenti it says "Millimeter".
  rsrCorner->setToolTip(_(unit == ruCenti ? "Millimeter" : "Zentimeter"));
}
