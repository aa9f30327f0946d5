#pragma once

#include "basket/offers/OfferTile.h"

class QLabel;
class QPushButton;
class THtmlLabel;

class TfrmUpsellingTile : public TOfferTile {
  Q_OBJECT
 public:
  TfrmUpsellingTile(const QString& product, const QString& article);

  THtmlLabel *const lblDescriptionHeader, *const lblDescriptionText;
  TFittedPicture* const imgPreview;
  QLabel* const lblPrice;
  QPushButton* const btnForward;

 protected:
  void enterEvent(QEnterEvent*) override { SetHighlighted(true); }
  void leaveEvent(QEvent*) override { SetHighlighted(false); }

 private:
  void LoadSettings();
};
