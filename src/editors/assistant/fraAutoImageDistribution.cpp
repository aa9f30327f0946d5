#include "editors/assistant/fraAutoImageDistribution.h"

#include "editors/assistant/ColorSwatches.h"
#include "editors/assistant/SampleRow.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/dialogs/Stepper.h"
#include "platform/controls/Panel.h"
#include "platform/text/Format.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QLabel>
#include <QRadioButton>
#include <QScrollArea>
#include <QSlider>
#include <QToolButton>
#include <QWheelEvent>

namespace {
constexpr QSize LargestColumn(1480, 560);

QString PhotoWord(int count) { return count == 1 ? _("Bild") : _("Bilder"); }

QLabel* NewLine(const QString& name, const QString& text = {}, const QString& section = {}) {
  QLabel* label = NewLabel(name, text, section);
  label->setWordWrap(false);
  return label;
}

QWidget* NewSettingsCard(const QString& name, QLayout* content) {
  auto* card = NewControl<TPanel>(name);
  SetSkinSection(*card, "PANEL");
  content->setContentsMargins(18, 10, 18, 12);
  card->setLayout(content);
  return card;
}

/// A large number between the two parts of its sentence.
QWidget* NewCountBox(const QString& name, const QList<QLabel*>& parts, QLabel* note = nullptr) {
  auto* box = NewControl<TPanel>(name);
  SetSkinSection(*box, "ASSISTANTCOUNTBOX");
  box->setMinimumWidth(226);
  auto* rows = new QVBoxLayout(box);
  auto* sentence = new QHBoxLayout;
  sentence->setSpacing(10);
  sentence->addStretch();
  for (QLabel* part : parts) sentence->addWidget(part);
  sentence->addStretch();
  parts.first()->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  rows->addLayout(sentence);
  if (note) rows->addWidget(note, 0, Qt::AlignHCenter);
  return box;
}

/// The wheel scrolls the page, and must not double the book in passing.
struct TAverageBar : QSlider {
  using QSlider::QSlider;
  void wheelEvent(QWheelEvent* event) override { event->ignore(); }
};

}  // namespace

TfraAutoImageDistribution::TfraAutoImageDistribution(QWidget* owner) : TFrame(owner) {
  setObjectName("fraAutoImageDistribution");
  auto* content = NewControl<TPanel>("pnlMain");
  SetSkinSection(*content, "BAR");
  // In a large window the cards keep together, at the top of its middle.
  auto* column = new QWidget;
  column->setMaximumSize(LargestColumn);
  auto* middle = new QGridLayout(content);
  middle->setContentsMargins(24, 10, 24, 10);
  middle->setSpacing(0);
  middle->addWidget(column, 0, 1);
  middle->addItem(new QSpacerItem(0, 0, QSizePolicy::Expanding, QSizePolicy::Expanding), 1, 0);
  middle->addItem(new QSpacerItem(0, 0, QSizePolicy::Expanding, QSizePolicy::Expanding), 1, 2);
  middle->setColumnStretch(1, 1);
  middle->setRowStretch(0, 1);
  auto* cards = new QVBoxLayout(column);
  cards->setContentsMargins({});
  cards->setSpacing(10);
  cards->addWidget(pnlPageSelection = CreatePageSelectionPanel());
  cards->addWidget(CreateColorSchemePanel());
  cards->addWidget(CreateDistributionPanel(), 1);
  auto* scrollBox = new QScrollArea;
  scrollBox->setFrameShape(QFrame::NoFrame);
  scrollBox->setFocusPolicy(Qt::NoFocus);
  scrollBox->setWidgetResizable(true);
  scrollBox->setWidget(content);
  auto* all = new QVBoxLayout(this);
  all->setContentsMargins({});
  all->addWidget(scrollBox);
  setFocusProxy(trbAvgImages);
  GetFrameDesign(*this);
}

QWidget* TfraAutoImageDistribution::CreatePageSelectionPanel() {
  rbtAllPages =
      NewControl<QRadioButton>("rbtAllPages", _("Gestaltete Seiten verwerfen und Bilder neu verteilen"));
  rbtUndesignedPages = NewControl<QRadioButton>(
      "rbtUndesignedPages", _("Gestaltete Seiten erhalten und übrige Bilder auf leere Seiten verteilen"));
  connect(rbtAllPages, &QRadioButton::clicked, this, [this] { emit PageSelectionChanged(apsAll); });
  connect(rbtUndesignedPages, &QRadioButton::clicked, this,
          [this] { emit PageSelectionChanged(apsUndesigned); });
  auto* rows = new QVBoxLayout;
  rows->addWidget(NewLine("lblPageSelection", _("Bereits gestaltete Seiten"), "DIALOGHEADLINE"));
  rows->addWidget(rbtAllPages);
  rows->addWidget(rbtUndesignedPages);
  return NewSettingsCard("pnlPageSelection", rows);
}

QWidget* TfraAutoImageDistribution::CreateColorSchemePanel() {
  pnlColorSchemes = NewControl<TColorSwatches>("pnlColorSchemes");
  connect(pnlColorSchemes, &TColorSwatches::Chosen, this, &TfraAutoImageDistribution::ColorSchemeChosen);
  auto* words = new QVBoxLayout;
  words->setSpacing(0);
  words->addWidget(NewLine("lblColorScheme", _("Farbgestaltung"), "DIALOGHEADLINE"));
  words->addWidget(
      NewLabel("lblColorSchemeHint", _("Farbgestaltung für die Seitenhintergründe:"), "DIALOGNOTE"));
  auto* row = new QHBoxLayout;
  row->setSpacing(0);
  row->addLayout(words, 1);
  row->addWidget(pnlColorSchemes);
  row->addStretch(1);
  return NewSettingsCard("pnlColorScheme", row);
}

QWidget* TfraAutoImageDistribution::CreateDistributionPanel() {
  lblImgCount = NewLine("lblImgCount", {}, "ASSISTANTCOUNT");
  lblImagesPart2 = NewLine("lblImagesPart2");
  lblDistributedImageCount = NewLine("lblDistributedImageCount", {}, "FORMHINT");
  lblPageCount = NewLine("lblPageCount", {}, "ASSISTANTCOUNT");
  lblPagesPart2 = NewLine("lblPagesPart2");
  auto* figures = new QHBoxLayout;
  figures->setSpacing(28);
  figures->addStretch();
  figures->addWidget(NewCountBox("pnlImages",
                                 {NewLine("lblImagesPart1", _("Sie haben")), lblImgCount, lblImagesPart2},
                                 lblDistributedImageCount));
  figures->addLayout(CreateAverageControls(), 1);
  figures->addWidget(NewCountBox(
      "pnlPages", {NewLine("lblPagesPart1", _("Ihr Buch\r\nbeinhaltet")), lblPageCount, lblPagesPart2}));
  figures->addStretch();

  pnlTemplatePreview = NewControl<TSampleRow>("pnlTemplatePreview");
  pnlTemplatePreview->setMinimumHeight(80);
  auto* rows = new QVBoxLayout;
  rows->addWidget(NewLine("lblDistribution", _("Bildverteilung und Layout"), "DIALOGHEADLINE"));
  rows->addLayout(figures);
  rows->addWidget(NewLine("lblTemplatePreview", _("Layoutbeispiele:"), "DIALOGNOTE"));
  rows->addWidget(pnlTemplatePreview, 1);
  return NewSettingsCard("pnlDistribution", rows);
}

QLayout* TfraAutoImageDistribution::CreateAverageControls() {
  trbAvgImages = NewControl<TAverageBar>("trbAvgImages", Qt::Horizontal);
  trbAvgImages->setPageStep(1);
  const TStepper stepper(*trbAvgImages);
  trbAvgImages->setMaximumWidth(QWIDGETSIZE_MAX);
  (btnAvgImgMinus = stepper.btnQuantityMinus)->setObjectName("btnAvgImgMinus");
  (btnAvgImgPlus = stepper.btnQuantityPlus)->setObjectName("btnAvgImgPlus");
  connect(trbAvgImages, &QSlider::valueChanged, this, &TfraAutoImageDistribution::AverageChanged);
  connect(btnAvgImgMinus, &QToolButton::clicked, this,
          [this] { trbAvgImages->triggerAction(QSlider::SliderSingleStepSub); });
  connect(btnAvgImgPlus, &QToolButton::clicked, this,
          [this] { trbAvgImages->triggerAction(QSlider::SliderSingleStepAdd); });

  QLabel* description =
      NewLine("lblAvgImgDescription", _("Durchschnittliche Bildanzahl pro Doppelseite:"), "DIALOGNOTE");
  description->setBuddy(trbAvgImages);
  auto* values = new QHBoxLayout;
  values->addWidget(lblMinAvgImg = NewLine("lblMinAvgImg", {}, "FORMHINT"), 1, Qt::AlignLeft);
  values->addWidget(lblAvgImg = NewLine("lblAvgImg", {}, "DIALOGSTRONG"));
  values->addWidget(lblMaxAvgImg = NewLine("lblMaxAvgImg", {}, "FORMHINT"), 1, Qt::AlignRight);
  auto* rows = new QVBoxLayout;
  rows->setSpacing(3);
  rows->addWidget(description, 0, Qt::AlignHCenter);
  rows->addLayout(stepper.Row);
  rows->addLayout(values);
  return rows;
}

void TfraAutoImageDistribution::SetImageCount(int totalImageCount, int distributedImageCount,
                                              bool distributedImageCountVisible) {
  lblImgCount->setNum(totalImageCount);
  lblImagesPart2->setText(PhotoWord(totalImageCount) + '\n' + _("ausgewählt"));
  lblDistributedImageCount->setText(Format(_("davon %d bereits verteilt"), {distributedImageCount}));
  lblDistributedImageCount->setVisible(distributedImageCountVisible);
}

void TfraAutoImageDistribution::SetImageCountControlsEnabled(bool minus, bool plus) {
  // The keyboard stays with the slider when the button that had it goes off.
  if ((!minus && btnAvgImgMinus->hasFocus()) || (!plus && btnAvgImgPlus->hasFocus()))
    trbAvgImages->setFocus();
  btnAvgImgMinus->setEnabled(minus);
  btnAvgImgPlus->setEnabled(plus);
}

void TfraAutoImageDistribution::SetPageCount(int count) {
  lblPageCount->setNum(count);
  lblPagesPart2->setText(count == 1 ? _("Seite") : _("Seiten"));
}

void TfraAutoImageDistribution::SetAverageImagesPerPageText(int average) {
  lblAvgImg->setText(Format(_("ca. %d %s pro Doppelseite"), {average, PhotoWord(average)}));
}

void TfraAutoImageDistribution::SetAverageImagesPerPageValue(int average) {
  const QSignalBlocker silent(trbAvgImages);
  trbAvgImages->setValue(average);
}

void TfraAutoImageDistribution::SetAverageImagesPerPageConstraint(TMinMaxConstraint constraint) {
  const QSignalBlocker silent(trbAvgImages);
  trbAvgImages->setRange(constraint.Min, constraint.Max);
  lblMinAvgImg->setText(Format(_("Min. %d %s"), {constraint.Min, PhotoWord(constraint.Min)}));
  lblMaxAvgImg->setText(Format(_("Max. %d %s"), {constraint.Max, PhotoWord(constraint.Max)}));
}

void TfraAutoImageDistribution::SetPageSelectionVisibility(bool visible) {
  pnlPageSelection->setVisible(visible);
}

void TfraAutoImageDistribution::SetPageSelection(TBookAssistantPageSelection selection) {
  if (selection != apsAll && selection != apsUndesigned)
    Raise(EUnexpectedCaselabel(Format("PageSelection %d is not handled", {selection})));
  (selection == apsAll ? rbtAllPages : rbtUndesignedPages)->setChecked(true);
}

void TfraAutoImageDistribution::LoadColorSchemes(const std::vector<TColor>& colors) {
  pnlColorSchemes->SetColors(colors);
}

void TfraAutoImageDistribution::SetActiveColorScheme(int index) { pnlColorSchemes->Mark(index); }

void TfraAutoImageDistribution::ShowSampleTemplatePreviews(const std::vector<TBitmap32>& bitmaps) {
  pnlTemplatePreview->SetSamples(bitmaps);
}
