// How the crop window is built: the photo to the left, the tools beside it.

#include "document/crop/CropPictures.h"
#include "document/crop/EnhancementPanel.h"
#include "document/crop/HotSpotImage.h"
#include "document/crop/SliderRow.h"
#include "document/crop/frmCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/Panel.h"
#include "platform/controls/PlainScroller.h"
#include "platform/forms/ControlStyle.h"
#include "platform/text/Text.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QButtonGroup>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>
#include <QStackedWidget>
#include <QToolButton>

namespace {

constexpr int ToolsWidth = 300;

// Translates first and treats the line breaks afterwards, so the key looked up is the text with
// its original \r and \n.
QString Lines(const char* text) { return ToDisplayLines(_(QString::fromUtf8(text))); }

// Gives the control back in its own type, so that it can be created, named and passed on in a
// single expression.
template <class T>
T* Named(T* control, const char* name) {
  control->setObjectName(name);
  return control;
}

TPicture* Sign(TMessageSign sign, int size, const char* name) {
  auto* picture = Named(new TPicture, name);
  picture->SetImage(DrawMessageSign(sign, size, 2));
  picture->setFixedSize(size, size);
  return picture;
}

// The picture has more pixels than the room it takes. The control gets the size without the pixel
// ratio, which is also the unit of the spots' areas, so clicks and drawing agree. The spots' names
// are what tells them apart later.
THotSpotImage* HotSpots(const TSpotPicture& drawn, const char* name) {
  auto* image = Named(new THotSpotImage, name);
  image->SetImage(drawn.Image);
  image->setFixedSize(drawn.Image.deviceIndependentSize().toSize());
  for (const auto& spot : drawn.Spots) image->AddHotSpot(spot.Name, spot.Area);
  return image;
}

// Passing the panel to the layout installs it there, so a panel can go through here only once.
QVBoxLayout* Rows(QWidget* panel, int spacing) {
  auto* rows = new QVBoxLayout(panel);
  rows->setContentsMargins(14, 14, 14, 14);
  rows->setSpacing(spacing);
  return rows;
}

}  // namespace

TfrmCropBitmap::TfrmCropBitmap(QWidget* owner) : TForm(owner), FView(new TCropView) {
  setObjectName("frmCropBitmap");
  setWindowTitle(_("Bild bearbeiten"));
  resize(1040, 740);
  FView->setObjectName("imgView");
  auto* sign = Sign(TMessageSign::Warning, 56, "imgWarning");
  sign->setToolTip(
      Lines("Achtung!\n\rDie Bildqualität ist für eine Verwendung\n\rin dieser Größe nicht ausreichend."));
  // The sign gets the view as its parent and belongs to no layout; the view moves it along with
  // the frame.
  FView->SetSign(sign);
  // The signs and the text that warn of poor quality are gathered here, one over the photo now and
  // two more in BuildFooter, so that they can be switched together.
  FWarnings.push_back(sign);

  auto* photo = new QVBoxLayout;
  photo->setSpacing(8);
  photo->addWidget(
      Named(new QLabel(_("Wählen Sie den Bildausschnitt im Seitenverhältnis Ihrer Bildbox.")), "sLabel3"));
  photo->addWidget(FView, 1);
  auto* middle = new QHBoxLayout;
  middle->setContentsMargins(16, 14, 16, 14);
  middle->setSpacing(16);
  // Only the photo has a stretch, so it takes all the width that a larger window gains, while the
  // tools keep ToolsWidth.
  middle->addLayout(photo, 1);
  middle->addWidget(BuildTools());
  // Installing the outer layout on the window also makes the window the parent of the widgets in
  // the nested layouts.
  auto* all = new QVBoxLayout(this);
  all->setContentsMargins(0, 0, 0, 0);
  all->setSpacing(0);
  all->addLayout(middle, 1);
  all->addWidget(BuildFooter());

  // Connected at the end, when the tools and the footer exist, so that no signal of the view
  // arrives at a half-built window.
  connect(FView, &TCropView::FrameChanged, this, &TfrmCropBitmap::FrameChanged);
  connect(FView, &TCropView::PictureSizeChanged, this, &TfrmCropBitmap::RefreshPicture);
}

TfrmCropBitmap::~TfrmCropBitmap() = default;

QWidget* TfrmCropBitmap::BuildTools() {
  auto* tools = new QWidget;
  tools->setFixedWidth(ToolsWidth);
  auto* pages = new QStackedWidget;
  // The order counts: a page's index has to equal the id of its button, 0 for the cut and 1 for
  // the effects.
  pages->addWidget(BuildCutPanel());
  pages->addWidget(BuildEffectsPanel());

  auto* choice = new QButtonGroup(this);
  auto* buttons = new QHBoxLayout;
  buttons->setSpacing(6);
  const auto addButton = [&](const char* name, TCropIcon icon, const QString& text, const QString& hint) {
    auto* button = Named(new QToolButton, name);
    button->setIcon(DrawCropIcon(icon));
    button->setIconSize({24, 24});
    button->setText(text);
    button->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
    button->setToolTip(hint);
    button->setCheckable(true);
    button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    // The number of buttons so far becomes the id, so the first button gets 0 and the second 1.
    // The group is exclusive, as is usual in Qt, so choosing one button releases the other.
    choice->addButton(button, choice->buttons().size());
    buttons->addWidget(button);
    return button;
  };
  const QString effects = Lines("Helligkeit\r\nKontrast\r\nSättigung");
  addButton("btnCut", TCropIcon::Cut, _("Bildausschnitt"), _("Bildausschnitt"))->setChecked(true);
  // The button has room for the first line only, the brightness; the tooltip lists all three.
  addButton("btnEffects", TCropIcon::Effects, effects.section('\n', 0, 0), effects);
  // The id goes straight to the stack as the index of the page. The checked first button fits the
  // page that a new stack shows, so nothing has to be switched at the start.
  connect(choice, &QButtonGroup::idClicked, pages, &QStackedWidget::setCurrentIndex);

  auto* rows = new QVBoxLayout(tools);
  rows->setContentsMargins(0, 0, 0, 0);
  rows->setSpacing(8);
  rows->addLayout(buttons);
  rows->addWidget(NewPlainScroller(*pages), 1);
  return tools;
}

QWidget* TfrmCropBitmap::BuildCutPanel() {
  auto* panel = Named(new TPanel, "pnlCut");
  SetSkinSection(*panel, "PANEL");
  auto* positioning = HotSpots(DrawPositioning(), "hsiPositioning");
  auto* mirroring = HotSpots(DrawMirroring(), "hsiMirroring");
  // MoveFrame and Mirror are driven by the spots of the drawn pictures, so a name changed in
  // DrawPositioning or DrawMirroring has to be changed in these methods as well.
  connect(positioning, &THotSpotImage::HotSpotClick, this, &TfrmCropBitmap::MoveFrame);
  connect(mirroring, &THotSpotImage::HotSpotClick, this, &TfrmCropBitmap::Mirror);

  auto* hint = Named(new TPanel, "pnlHint");
  auto* lblHint = Named(new QLabel(Lines("Um das Seitenverhältnis der \r\nBildbox zu ändern, drücken \r\n"
                                         "Sie auf \"Abbrechen\". \r\nZiehen Sie anschließend die\r\n"
                                         "Seitenkanten der Bildbox in\r\ndas gewünschte Format.")),
                        "lblHint");
  auto* columns = new QHBoxLayout(hint);
  columns->setContentsMargins(0, 0, 0, 0);
  columns->setSpacing(10);
  columns->addWidget(Sign(TMessageSign::Information, 36, "imgHint"), 0, Qt::AlignTop);
  columns->addWidget(lblHint, 1);

  auto* rows = Rows(panel, 10);
  rows->addWidget(new QLabel(_("Ausschnitt-Position:")));
  rows->addWidget(positioning, 0, Qt::AlignHCenter);
  rows->addSpacing(8);
  rows->addWidget(new QLabel(_("Bild spiegeln:")));
  rows->addWidget(mirroring, 0, Qt::AlignHCenter);
  // Takes up the spare height, which keeps the hint at the bottom of the panel.
  rows->addStretch();
  rows->addWidget(hint);
  return panel;
}

QWidget* TfrmCropBitmap::BuildEffectsPanel() {
  auto* panel = Named(new TPanel, "pnlEffects");
  SetSkinSection(*panel, "PANEL");
  // Opacity runs from 0 to 255 and starts opaque. The two bars below run as far as
  // Adjustments::Limit to either side, with 0 for an unchanged photo: there BrightnessOf gives 0
  // and ContrastOf gives 1.
  FOpacity = Named(new TSliderRow("Opacity", _("Deckkraft:"), 0, 255, 255), "pnlToolsOpacity");
  FBrightness = new TSliderRow("Brightness", _("Helligkeit:"), -1000, 1000, 0);
  FContrast = new TSliderRow("Contrast", _("Kontrast:"), -1000, 1000, 0);
  // The three rows share both slots, so a further row only has to join this list to be heard.
  for (TSliderRow* row : {FOpacity, FBrightness, FContrast}) {
    connect(row, &TSliderRow::Moved, this, &TfrmCropBitmap::TakeAdjustments);
    connect(row, &TSliderRow::Applied, this, &TfrmCropBitmap::FinishAdjustment);
  }
  auto* light = Named(new TPanel, "pnlToolsBrightContrEffect");
  auto* lightRows = Rows(light, 18);
  // This panel lies inside another one that has margins already; its own would indent the two bars
  // against the opacity.
  lightRows->setContentsMargins(0, 0, 0, 0);
  lightRows->addWidget(FBrightness);
  lightRows->addWidget(FContrast);

  auto* rows = Rows(panel, 18);
  rows->addWidget(BuildEnhancementPanel());
  rows->addWidget(FOpacity);
  rows->addWidget(light);
  rows->addStretch();
  return panel;
}

QWidget* TfrmCropBitmap::BuildEnhancementPanel() {
  FEnhancement = new TEnhancementPanel;
  // The tag is set before the panel is updated, so that the update finds the new state.
  // ShowCropDialog copies the working box's tag to the real one after mrOk.
  connect(FEnhancement, &TEnhancementPanel::Switched, this, [this](bool isOn) {
    FBox.SetTag(EnhancementTag(isOn));
    UpdateEnhancementPanel();
  });
  connect(FEnhancement, &TEnhancementPanel::LampClicked, this, &TfrmCropBitmap::LampClicked);
  return FEnhancement;
}

QWidget* TfrmCropBitmap::BuildFooter() {
  auto* footer = Named(new TPanel, "FOOTER");
  SetSkinSection(*footer, "FOOTER");
  auto* sign = Sign(TMessageSign::Warning, 32, "imgWarningBottom");
  sign->setToolTip(Lines("Achtung! "));
  auto* text =
      Named(new QLabel(_("Die Bildqualität ist für eine Verwendung in dieser Größe nicht ausreichend.")),
            "lblWarningBottom");
  // Adds to the list that the constructor began with the sign over the photo.
  FWarnings.insert(FWarnings.end(), {sign, text});
  auto* backward = Named(new QPushButton(_("Abbrechen")), "btnBackward");
  auto* forward = Named(new QPushButton(_("Übernehmen")), "btnForward");
  SetSkinSection(*forward, "BUTTONPREF");
  forward->setDefault(true);
  // ShowCropDialog writes to the box only on mrOk, so the forward button has to keep that result.
  SetButtonResult(*backward, mrCancel);
  SetButtonResult(*forward, mrOk);
  auto* columns = new QHBoxLayout(footer);
  columns->setContentsMargins(16, 12, 16, 12);
  columns->setSpacing(10);
  columns->addWidget(sign);
  columns->addWidget(text, 1);
  // Hidden widgets take no room in a layout. Without this stretch the buttons would not stay at
  // the right while the warning is hidden.
  columns->addStretch();
  columns->addWidget(backward);
  columns->addWidget(forward);
  return footer;
}
