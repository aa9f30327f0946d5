#pragma once

#include "basket/ui/LineFrames.h"

class QBoxLayout;
class QPushButton;
class QToolButton;
class TPicture;
class TQuantityEdit;

/// What the line of a project and that of an extra share: picture, text, links, quantity and prices.
class TArticleLineFrame : public TBasketLineFrame {
 public:
  void InitItem(const TShoppingBasketDisplayItem& item) override;

 protected:
  explicit TArticleLineFrame(int previewSize);
  virtual QString TextOf(const TShoppingBasketDisplayItem& item) const { return item.Description; }
  void AddLink(QLabel* link);
  void SetQuantityVisible(bool visible);

  TPicture* const imgPreview;
  TQuantityEdit* const edtQuantity;
  QBoxLayout *const FPictures, *const FLinks, *const FBottom;

 private:
  QToolButton* NewStepButton(const char* name, const QString& sign, const QString& hint, int step);
  void ShowPreview(const QImage& preview);

  QLabel *const lblDescription, *const lblPrice, *const lblTotal;
  QToolButton *const btnQuantityMinus, *const btnQuantityPlus;
  qint64 FPreviewKey = 0;
};

class TfrmShoppingBasketItem : public TArticleLineFrame {
 public:
  TfrmShoppingBasketItem();
  void InitItem(const TShoppingBasketDisplayItem& item) override;

 private:
  QLabel* const lblPreview;
  QPushButton* const btnCrossselling;
  QWidget* const pnlCrossselling;
};

/// The line of an article that was taken along: its quantity changes by the buttons alone.
class TfrmShoppingBasketCrossselling : public TArticleLineFrame {
 public:
  TfrmShoppingBasketCrossselling();

 protected:
  QString TextOf(const TShoppingBasketDisplayItem& item) const override {
    return item.Description + "\r\r" + item.ProjectTitle;
  }
};
