#include "basket/ui/ArticleFrames.h"

#include "basket/ui/Boxes.h"
#include "basket/ui/OnClick.h"
#include "basket/ui/QuantityEdit.h"
#include "platform/controls/Picture.h"
#include "shell/state/Translation.h"

#include <QPushButton>
#include <QToolButton>

TArticleLineFrame::TArticleLineFrame(int previewSize)
    : imgPreview(NewControl<TPicture>("imgPreview")),
      edtQuantity(NewControl<TQuantityEdit>("edtQuantity")),
      FPictures(Boxes::Row(0, {Boxes::Stretch})),
      FLinks(Boxes::Row(6, {NewLink("lblEdit", "Bearbeiten", biaEdit)})),
      FBottom(Boxes::Row(0, {FLinks, Boxes::Stretch})),
      lblDescription(FormControls::NewWrappingLabel("lblDescription")),
      lblPrice(BasketColumns::AsPrice(FormControls::NewLabel("lblPrice", {}))),
      lblTotal(BasketColumns::AsPrice(FormControls::NewLabel("lblTotal", {}, "BASKETSTRONG"))),
      btnQuantityMinus(NewStepButton("btnQuantityMinus", "−", _("Eins weniger"), -1)),
      btnQuantityPlus(NewStepButton("btnQuantityPlus", "+", _("Eins mehr"), 1)) {
  using namespace Boxes;
  using namespace BasketColumns;
  AddLink(NewLink("lblDelete", "Löschen", biaDelete));
  imgPreview->setFixedSize(previewSize, previewSize);
  FPictures->addWidget(imgPreview, 0, Qt::AlignTop);
  TPanel* pictures = NewPanel("pnlPreview", FPictures);
  pictures->setFixedWidth(Preview);
  // A long title without blanks must not push the prices out of view.
  lblDescription->setMinimumWidth(100);
  lblDescription->setAlignment(Qt::AlignTop | Qt::AlignLeft);

  TPanel* quantity =
      NewPanel("pnlQuantity", Row(2, {btnQuantityMinus, edtQuantity, btnQuantityPlus}), "BASKETQUANTITY");
  quantity->setFixedSize(Quantity, 26);
  connect(edtQuantity, &TQuantityEdit::QuantityChanged, this,
          [this](int value) { emit QuantityChanged(objectName(), value); });

  QBoxLayout* top =
      Row(Gap, {TGrowing{lblDescription}, Column(0, {Row(Gap, {quantity, lblPrice, lblTotal}), Stretch})});
  setLayout(Row(Gap, {pictures, Column(2, {top, FBottom})}, {Margin, 6, Margin, 7}));
}

void TArticleLineFrame::AddLink(QLabel* link) {
  FLinks->addWidget(FormControls::NewLabel({}, "|", "BASKETITEM_INACTIVE_LABEL"));
  FLinks->addWidget(link);
}

QToolButton* TArticleLineFrame::NewStepButton(const char* name, const QString& sign, const QString& hint,
                                              int step) {
  auto* button = NewControl<QToolButton>(name);
  button->setText(sign);
  button->setToolTip(hint);
  connect(button, &QToolButton::clicked, this, [this, step] { edtQuantity->Step(step); });
  return button;
}

void TArticleLineFrame::InitItem(const TShoppingBasketDisplayItem& item) {
  ShowText(*lblDescription, TextOf(item));
  ShowPreview(item.Preview);
  edtQuantity->ShowQuantity(item.QuantityCaption);
  lblPrice->setText(item.PriceCaption);
  lblTotal->setText(item.TotalCaption);
  btnQuantityMinus->setEnabled(item.EnabledButtons.Contains(bebQuantityMinus));
  btnQuantityPlus->setEnabled(item.EnabledButtons.Contains(bebQuantityPlus));
}

void TArticleLineFrame::SetQuantityVisible(bool visible) {
  for (QWidget* control : std::initializer_list<QWidget*>{btnQuantityMinus, edtQuantity, btnQuantityPlus})
    control->setHidden(!visible);
}

/// Without one the picture of the portal's design stays.
void TArticleLineFrame::ShowPreview(const QImage& preview) {
  if (preview.isNull() || std::exchange(FPreviewKey, preview.cacheKey()) == preview.cacheKey()) return;
  const qreal density = devicePixelRatioF();
  const QSize room = imgPreview->size() * density;
  const QImage fitted = preview.scaled(room, Qt::KeepAspectRatio, Qt::SmoothTransformation)
                            .convertToFormat(QImage::Format_ARGB32);
  QImage centred =
      fitted.copy({QPoint(fitted.width() - room.width(), fitted.height() - room.height()) / 2, room});
  centred.setDevicePixelRatio(density);
  imgPreview->SetImage(centred);
}

TfrmShoppingBasketItem::TfrmShoppingBasketItem()
    : TArticleLineFrame(BasketColumns::Preview),
      lblPreview(NewLink("lblPreview", "Vorschau", biaPreview)),
      btnCrossselling(FormControls::NewButton("btnCrossselling", {}, "BASKETSMALL")),
      pnlCrossselling(Boxes::NewPanel("pnlCrossselling", Boxes::Row(0, {btnCrossselling}))) {
  AddLink(lblPreview);
  FBottom->addWidget(pnlCrossselling);
  connect(btnCrossselling, &QPushButton::clicked, this,
          [this] { emit ActionChosen(objectName(), biaCrossselling); });
  OnClick(*imgPreview, [this] {
    if (lblPreview->isEnabled()) emit ActionChosen(objectName(), biaPreview);
  });
}

void TfrmShoppingBasketItem::InitItem(const TShoppingBasketDisplayItem& item) {
  TArticleLineFrame::InitItem(item);
  const bool hasPreview = item.ItemActions.Contains(biaPreview);
  lblPreview->setEnabled(hasPreview);
  SetSkinSection(*lblPreview, hasPreview ? "BASKETLINK" : "BASKETITEM_INACTIVE_LABEL");
  imgPreview->setCursor(hasPreview ? Qt::PointingHandCursor : Qt::ArrowCursor);
  SetQuantityVisible(item.VisibleElements.Contains(bveQuantity));
  pnlCrossselling->setHidden(!item.VisibleElements.Contains(bveCrossselling));
  btnCrossselling->setEnabled(item.EnabledButtons.Contains(bebCrossselling));
  btnCrossselling->setText(QString(item.CrosssellingCaption).replace('&', "&&"));
}

TfrmShoppingBasketCrossselling::TfrmShoppingBasketCrossselling() : TArticleLineFrame(54) {
  FPictures->insertWidget(0, NewControl<TPicture>("imgArrow"), 0, Qt::AlignTop);
  edtQuantity->setReadOnly(true);
  edtQuantity->setFocusPolicy(Qt::NoFocus);
}
