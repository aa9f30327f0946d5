#include "editors/creative/pages/ProductPreviewPanel.h"

#include "editors/creative/dialogs/EditorDialog.h"
#include "operations/shapes/EditorHelpers.h"
#include "platform/controls/PictureFile.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QPainter>
#include <QToolButton>

namespace {
QRect BoundsOf(TXmlNode node) {
  using CatalogueDocuments::Integer;
  return {Integer(node, "left"), Integer(node, "top"), Integer(node, "width"), Integer(node, "height")};
}

QImage PictureOfView(TXmlNode node) {
  return node ? LoadPicture(CreativeEditorTools::ResourceFile(node.AttributeOr("file"))) : QImage();
}
}  // namespace

/// The page, perhaps under a mask, slides behind a window in the picture of the product.
class TProductPreviewPanel::TProductPicture : public QWidget {
 public:
  QImage Background, Mask, Page;
  QRect BackgroundBounds{3, 3, 177, 155}, Window{5, 4, 155, 155};
  QPoint PagePlace;     ///< under the mask
  double Scrolled = 0;  ///< from 0 at the left end to 1 at the right one

 protected:
  void paintEvent(QPaintEvent*) override {
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.setClipRect(BackgroundBounds);
    painter.drawImage(BackgroundBounds.topLeft(), Background);
    painter.setClipRect(Window);
    const QSize size = (Mask.isNull() ? Page : Mask).deviceIndependentSize().toSize();
    const QSize hidden = size - Window.size();
    // What is smaller than the window stands in its middle.
    painter.translate(Window.topLeft() - QPoint(hidden.width() < 0
                                                    ? hidden.width() / 2
                                                    : static_cast<int>(Round(hidden.width() * Scrolled)),
                                                std::min(0, hidden.height() / 2)));
    if (!Mask.isNull()) painter.fillRect(QRect(QPoint(), size), Qt::white);
    painter.drawImage(Mask.isNull() ? QPoint() : PagePlace, Page);
    painter.drawImage(QPoint(), Mask);
  }
};

TProductPreviewPanel::TProductPreviewPanel(QWidget* parent)
    : TPanel(parent),
      pnlPreviewCup(NewControl<TPanel>("pnlPreviewCup")),
      pnlPreviewThumbnail(NewControl<TProductPicture>("pnlPreviewThumbnail")) {
  setObjectName("pnlPreview");
  SetSkinSection(*this, "STRIPPANEL");
  setFixedHeight(170);
  pnlPreviewThumbnail->setFixedSize(300, 160);
  pnlPreviewThumbnail->setAccessibleName(_("Produktvorschau"));
  (new QVBoxLayout(pnlPreviewCup))->setSpacing(2);
  btnPreviewLeft = NewViewButton("btnPreviewLeft", _("Links"), "LEFT", 0);
  btnPreviewMiddle = NewViewButton("btnPreviewMiddle", _("Mitte"), "MIDDLE", 0.5);
  btnPreviewRight = NewViewButton("btnPreviewRight", _("Rechts"), "RIGHT", 1);
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(5, 1, 5, 0);
  row->addStretch();
  row->addWidget(pnlPreviewThumbnail);
  row->addWidget(pnlPreviewCup, 0, Qt::AlignVCenter);
  row->addStretch();
}

QToolButton* TProductPreviewPanel::NewViewButton(const QString& name, const QString& caption,
                                                 const QString& view, double scrolled) {
  auto* button = NewControl<QToolButton>(name);
  button->setText(caption);
  button->setCheckable(true);
  button->setAutoExclusive(true);
  button->setFocusPolicy(Qt::TabFocus);
  button->setFixedWidth(84);
  pnlPreviewCup->layout()->addWidget(button);
  connect(button, &QToolButton::clicked, this, [=, this] { SetPreview(view, scrolled); });
  return button;
}

void TProductPreviewPanel::Describe(TXmlNode preview) {
  const TXmlNode components = preview.Child("components");
  FViews->Root().Clear();
  for (const TXmlNode component : components) FViews->Root().AppendCopy(component);
  const bool isCup = components.AttributeIs("type", "CUP");
  pnlPreviewCup->setVisible(isCup);
  // An article with a single view may call it otherwise.
  SetPreview(components.AttributeOr("default"), 0.5);
  (isCup ? btnPreviewRight : btnPreviewMiddle)->setChecked(true);
  SetPreview(isCup ? "RIGHT" : "MIDDLE", isCup ? 1 : 0.5);
}

void TProductPreviewPanel::SetPagePicture(const QImage& picture) {
  pnlPreviewThumbnail->Page = picture;
  pnlPreviewThumbnail->update();
}

void TProductPreviewPanel::SetPreview(const QString& view, double scrolled) {
  TProductPicture& picture = *pnlPreviewThumbnail;
  picture.Scrolled = scrolled;
  picture.update();
  const TXmlNode component = CatalogueDocuments::ById(FViews->Root(), "component", view);
  if (!component) return;
  if (const TXmlNode panel = component.Child("panel")) picture.setFixedSize(BoundsOf(panel).size());
  picture.Window = BoundsOf(component);
  const TXmlNode background = component.Child("background");
  picture.BackgroundBounds = BoundsOf(background);
  if (const QImage file = PictureOfView(background); !file.isNull()) picture.Background = file;
  if (const QImage mask = PictureOfView(component.Child("mask")); !mask.isNull()) {
    picture.Mask = mask;
    picture.PagePlace = BoundsOf(component.Child("mask")).topLeft();
  }
}
