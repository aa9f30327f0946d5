#pragma once

#include "basket/offers/OfferTile.h"

class QCheckBox;
class QLabel;

class TfrmCrosssellingTile : public TOfferTile {
  Q_OBJECT
 public:
  TfrmCrosssellingTile(const QString& product, const QString& article);
  void SetSelected(bool value);

  TFittedPicture* const imgPreview;
  QLabel *const lblDescriptionHeader, *const lblDescription;
  QCheckBox* const chbSelected;

 private:
  void LoadPreviewDescription();
};
