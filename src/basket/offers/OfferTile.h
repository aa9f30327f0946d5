#pragma once

#include "platform/forms/ClickTracker.h"
#include "platform/forms/Frame.h"
#include "platform/xml/Xml.h"

#include <QImage>

/// A card that offers one article. A click anywhere on it is a click on the offer.
class TOfferTile : public TFrame {
  Q_OBJECT
  // For the skin.
  Q_PROPERTY(QColor highlight MEMBER FHighlight)
  Q_PROPERTY(QColor highlightEdge MEMBER FHighlightEdge)
 public:
  const QString& GetProduct() const { return FProduct; }
  const QString& GetArticle() const { return FArticle; }

 signals:
  void Clicked();

 protected:
  TOfferTile(const QString& name, const QString& product, const QString& article);
  /// What the catalogue says of the article in the user's language; none when it says nothing.
  TXmlNode Description() const;
  void SetHighlighted(bool highlighted);
  void paintEvent(QPaintEvent* event) override;
  bool event(QEvent* event) override;

 private:
  const QString FProduct, FArticle;
  QColor FHighlight{0xBCDBED}, FHighlightEdge{0x7FB0CC};
  bool FIsHighlighted = false;
  TClickTracker FClicks;
};

/// Shows a picture in its middle, as large as it fits without being distorted; nothing for a missing file.
class TFittedPicture : public QWidget {
  Q_OBJECT
 public:
  explicit TFittedPicture(const QString& name);
  void LoadFile(const QString& file);
  const QImage& Image() const { return FImage; }

 protected:
  void paintEvent(QPaintEvent* event) override;

 private:
  QImage FImage;
};
