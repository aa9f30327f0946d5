#include "basket/offers/OfferTile.h"

#include "platform/controls/PictureFile.h"
#include "products/lookups/CatalogueDocuments.h"

#include <QPainter>

TOfferTile::TOfferTile(const QString& name, const QString& product, const QString& article)
    : FProduct(product), FArticle(article) {
  setObjectName(name + '_' + product + '_' + article);
  setCursor(Qt::PointingHandCursor);
}

TXmlNode TOfferTile::Description() const {
  using namespace CatalogueDocuments;
  return ById(SpecArticle(FProduct, FArticle).Child("descriptions"), "description",
              Settings().GetLanguageId());
}

void TOfferTile::SetHighlighted(bool highlighted) {
  FIsHighlighted = highlighted;
  update();
}

void TOfferTile::paintEvent(QPaintEvent*) {
  constexpr QRgb Edge = 0xDCD7CD;
  QPainter painter(this);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(FIsHighlighted ? FHighlightEdge : QColor(Edge));
  painter.setBrush(FIsHighlighted ? FHighlight : QColor(Qt::white));
  painter.drawRoundedRect(QRectF(contentsRect()).adjusted(0.5, 0.5, -0.5, -0.5), 6, 6);
}

/// The second half of a double click on what led here chooses nothing.
bool TOfferTile::event(QEvent* event) {
  const TClickStep step = FClicks.Follow(*this, *event);
  if (step == csClick) emit Clicked();
  return step != csNone || TFrame::event(event);
}

TFittedPicture::TFittedPicture(const QString& name) { setObjectName(name); }

void TFittedPicture::LoadFile(const QString& file) {
  FImage = LoadPicture(file);
  update();
}

void TFittedPicture::paintEvent(QPaintEvent*) {
  if (FImage.isNull()) return;
  QImage fitted = FImage.scaled(size() * devicePixelRatio(), Qt::KeepAspectRatio, Qt::SmoothTransformation);
  fitted.setDevicePixelRatio(devicePixelRatio());
  const QSize free = size() - fitted.deviceIndependentSize().toSize();
  QPainter(this).drawImage(free.width() / 2, free.height() / 2, fitted);
}
