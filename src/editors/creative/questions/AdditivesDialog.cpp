#include "editors/creative/questions/AdditivesDialog.h"

#include "editors/creative/context/EditorContext.h"
#include "editors/creative/dialogs/PriceText.h"
#include "foundation/core/LoggedObject.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/controls/DigitsOnly.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/text/Numbers.h"
#include "products/lookups/ArticleDescriptions.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QButtonGroup>
#include <QLabel>
#include <QLineEdit>
#include <QRadioButton>
#include <QToolButton>

#include <algorithm>

namespace {
constexpr int MostCopies = 999;

TPicture* NewOfferPicture(const TAdditivesChoice::TOffer& offer, QSize size) {
  auto* picture = NewControl<TPicture>("img" + offer.Id);
  picture->setFixedSize(size);
  if (!offer.Picture.isEmpty()) picture->LoadFile(offer.Picture);
  return picture;
}
}  // namespace

bool TfrmCreativeEditorAdditives::ChangeAdditives(TXmlDocument& project, const QString& projectFile,
                                                  int& quantity, QWidget* owner) {
  TfrmCreativeEditorAdditives dialog(owner, project, quantity);
  const bool isConfirmed = dialog.ShowModal() == mrOk;
  quantity = dialog.Copies();
  if (!isConfirmed) return false;
  const TAdditivesChoice former(project);
  dialog.FChoice.SaveAdditives(project);
  try {
    CreativeEditorTools::SaveProjectFile(project, projectFile, "TfrmCreativeEditorAdditives.ChangeAdditives");
  } catch (const std::exception& error) {
    // The basket charges what the file says, so nobody may go on showing another price.
    former.SaveAdditives(project);
    LogExceptAction("TfrmCreativeEditorAdditives", "ChangeAdditives", error, eaRemoved, projectFile, llError);
    ShowSaveFailure(error);
    return false;
  }
  return true;
}

TfrmCreativeEditorAdditives::TfrmCreativeEditorAdditives(QWidget* owner, const TXmlDocument& project,
                                                         int quantity)
    : TEditorDialog(owner, "frmCreativeEditorAdditives", _("Bestellmenge")),
      edtQuantity(NewControl<QLineEdit>("edtQuantity")),
      Stepper(*edtQuantity),
      lblTotal(NewLabel("lblTotal", {}, "DIALOGPRICE")),
      btnBackward(AddButton("btnBackward", _("Abbrechen"), mrAbort)),
      btnForward(AddMainButton("btnForward", _("In den Warenkorb"), mrOk)),
      FChoice(project) {
  layout()->setSizeConstraint(QLayout::SetFixedSize);
  Body->setContentsMargins(24, 14, 24, 12);
  Body->setSpacing(6);
  auto* header = new QHBoxLayout;
  header->addWidget(NewLabel("lblProduct", _("Ihr Produkt:"), "DIALOGNOTE"), 0, Qt::AlignBaseline);
  header->addWidget(NewLabel("lblArticle", PortalTools::GetDescriptionAdv(project, false), "DIALOGHEADLINE"),
                    1);
  Body->addLayout(header);
  Body->addWidget(NewLabel("lblQuantity", _("Bitte geben Sie Ihre Bestellmenge an:")));
  Body->addWidget(GetQuantities());
  Body->addStrut(700 - 48);
  if (!FChoice.SurfaceType.isEmpty()) {
    setWindowTitle(_("Bestellmenge und Papieroberfläche"));
    Body->addWidget(NewLabel("lblSurface", _("Wählen Sie eine Papieroberfläche:")));
    Body->addWidget(GetSurfaces());
    Body->addStrut(794 - 48);
  }
  Footer->insertWidget(0, btnBackward);
  Footer->insertWidget(2, lblTotal, 1);
  lblTotal->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  Footer->insertSpacing(3, 12);
  for (QLabel* label : findChildren<QLabel*>())
    if (!label->objectName().isEmpty()) label->setWordWrap(false);

  SetUpCopiesField();
  if (quantity < 1) quantity = TextToInt32(project.Root().AttributeOr("quantity")).value_or(1);
  edtQuantity->setText(QString::number(std::clamp(quantity, 1, MostCopies)));
}

void TfrmCreativeEditorAdditives::SetUpCopiesField() {
  edtQuantity->setAlignment(Qt::AlignCenter);
  edtQuantity->setAccessibleName(_("Menge"));
  edtQuantity->setValidator(new TDigitsOnly(*edtQuantity, TDigitsOnly::Around, "[0-9]{0,3}"));
  const auto setCopies = [this](int copies) {
    edtQuantity->setText(QString::number(std::clamp(copies, 1, MostCopies)));
  };
  connect(edtQuantity, &QLineEdit::textChanged, this, [this, setCopies](const QString& text) {
    if (text == "0") setCopies(1);
    UpdateTotalPrice();
  });
  connect(edtQuantity, &QLineEdit::editingFinished, this, [this, setCopies] { setCopies(Copies()); });
  connect(Stepper.btnQuantityMinus, &QToolButton::clicked, this,
          [this, setCopies] { setCopies(edtQuantity->text().toInt() - 1); });
  connect(Stepper.btnQuantityPlus, &QToolButton::clicked, this,
          [this, setCopies] { setCopies(edtQuantity->text().toInt() + 1); });
}

QWidget* TfrmCreativeEditorAdditives::GetQuantities() {
  auto* panel = NewControl<TPanel>("pnlQuantity");
  auto* row = new QHBoxLayout(panel);
  row->setContentsMargins(0, 0, 0, 6);
  row->setSpacing(5);
  for (const auto& offer : FChoice.Quantities()) {
    auto* choice = NewControl<QRadioButton>("rbt" + offer.Id, offer.Caption);
    TPicture* picture = NewOfferPicture(offer, {110, 60});
    row->addWidget(picture);
    row->addWidget(choice);
    row->addSpacing(14);
    choice->setChecked(offer.Id == FChoice.QuantityType);
    ChooseByClickOn(*picture, *choice);
    connect(choice, &QRadioButton::clicked, this, [this, id = offer.Id] {
      FChoice.QuantityType = id;
      UpdateTotalPrice();
    });
  }
  row->addStretch();
  row->addSpacing(10);
  row->addWidget(NewLabel("lblCopies", _("Menge")));
  row->addSpacing(4);
  row->addLayout(Stepper.Row);
  return panel;
}

QWidget* TfrmCreativeEditorAdditives::GetSurfaces() {
  auto* panel = NewControl<TPanel>("pnlSurface");
  auto* row = new QHBoxLayout(panel);
  row->setContentsMargins({});
  row->setSpacing(4);
  auto* choices = new QButtonGroup(this);
  for (const auto& offer : FChoice.Surfaces()) {
    FSurfaces.push_back(NewSurfacePanel(offer));
    row->addWidget(FSurfaces.back().Panel);
    choices->addButton(FChoiceOf.value(FSurfaces.back().Panel));
  }
  row->addStretch();
  return panel;
}

TfrmCreativeEditorAdditives::TSurfacePanel TfrmCreativeEditorAdditives::NewSurfacePanel(
    const TAdditivesChoice::TOffer& offer) {
  auto* panel = NewControl<TPanel>("pnl" + offer.Id);
  panel->setFixedSize(196, 380);
  const auto place = [panel](QWidget* control, const QRect& bounds) {
    control->setParent(panel);
    control->setGeometry(bounds);
  };
  place(NewOfferPicture(offer, {180, 320}), {8, 30, 180, 320});
  QLabel* title = NewLabel("tit" + offer.Id, offer.Caption, "SURFACETITLE");
  title->setAlignment(Qt::AlignCenter);
  place(title, {26, 6, 144, 22});
  QLabel* price = NewLabel("pri" + offer.Id, {}, "SURFACEPRICE");
  price->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
  place(price, {8, 352, 180, 25});

  auto* description = new QWidget;
  auto* lines = new QVBoxLayout(description);
  lines->setContentsMargins({});
  lines->setSpacing(10);
  for (const QString& line : offer.Lines)
    lines->addWidget(NewLabel({}, line, lines->isEmpty() ? "SURFACEFIRSTLINE" : "SURFACELINE"));
  lines->addStretch();
  place(description, {20, 170, 160, 176});

  auto* choice = NewControl<QRadioButton>("rbt" + offer.Id);
  choice->setAccessibleName(offer.Caption);
  choice->setChecked(offer.Id == FChoice.SurfaceType);
  place(choice, {8, 6, 22, 22});
  ChooseByClickOn(*panel, *choice);
  connect(choice, &QRadioButton::clicked, this, [this, id = offer.Id] {
    FChoice.SurfaceType = id;
    UpdateTotalPrice();
  });
  return {offer, panel, price};
}

void TfrmCreativeEditorAdditives::ChooseByClickOn(QWidget& control, QRadioButton& choice) {
  control.setCursor(Qt::PointingHandCursor);
  control.installEventFilter(this);
  FChoiceOf.insert(&control, &choice);
}

bool TfrmCreativeEditorAdditives::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() != QEvent::MouseButtonPress || !FChoiceOf.contains(watched))
    return TEditorDialog::eventFilter(watched, event);
  FChoiceOf.value(watched)->click();
  return true;
}

int TfrmCreativeEditorAdditives::Copies() const { return std::max(1, edtQuantity->text().toInt()); }

void TfrmCreativeEditorAdditives::UpdateTotalPrice() {
  for (const TSurfacePanel& surface : FSurfaces) {
    SetSkinSection(*surface.Panel, surface.Offer.Id == FChoice.SurfaceType ? "SURFACECHOSEN" : "SURFACE");
    if (surface.Offer.IsSpecified) surface.Price->setText(PriceText(FChoice.PriceWith(surface.Offer.Id)));
  }
  lblTotal->setText(_("Gesamtbetrag") + ' ' + PriceText(qint64(FChoice.Price()) * Copies()));
}
