#pragma once

#include "basket/context/DisplayContent.h"
#include "platform/forms/Frame.h"

class QLabel;

/// The widths that the lines of the list share with its heads.
namespace BasketColumns {
inline constexpr int Margin = 12, Gap = 8, Preview = 72, Quantity = 100, Price = 96;
/// Sets it to the right in a column of prices.
QLabel* AsPrice(QLabel* label);
}  // namespace BasketColumns

/// One line of the basket's list. Its object name is the id of its item.
class TBasketLineFrame : public TFrame {
  Q_OBJECT
 public:
  TBasketLineFrame();
  /// Again after each reload.
  virtual void InitItem(const TShoppingBasketDisplayItem& item) = 0;

 signals:
  void ActionChosen(const QString& id, TBasketItemActions action);
  void QuantityChanged(const QString& id, int newQuantity);

 protected:
  /// A word that stands for an action.
  QLabel* NewLink(const char* name, const QString& text, TBasketItemActions action);
  static void ShowText(QLabel& label, const QString& text);
};

/// The lines that are nothing but a text: the head of a sub-order, its sum, and the hint above the first one.
class TTextLineFrame : public TBasketLineFrame {
 public:
  void InitItem(const TShoppingBasketDisplayItem& item) override { ShowText(*FLabel, item.Description); }

 protected:
  TTextLineFrame(const char* labelName, const char* skinSection, Qt::Alignment alignment);

 private:
  QLabel* const FLabel;
};

struct TfrmShoppingBasketGroup : TTextLineFrame {
  TfrmShoppingBasketGroup() : TTextLineFrame("lblDescription", "BASKETGROUP", Qt::AlignLeft) {}
};

struct TfrmShoppingBasketHint : TTextLineFrame {
  TfrmShoppingBasketHint() : TTextLineFrame("lblDescription", "BASKETHINT", Qt::AlignLeft) {}
};

struct TfrmShoppingBasketSum : TTextLineFrame {
  TfrmShoppingBasketSum() : TTextLineFrame("lblTotal", "BASKETSUM", Qt::AlignRight) {}
};

/// Shipping, handling, or the voucher.
class TfrmShoppingBasketCharges : public TBasketLineFrame {
 public:
  TfrmShoppingBasketCharges();
  void InitItem(const TShoppingBasketDisplayItem& item) override;

 private:
  QLabel *const lblDescription, *const lblPrice, *const lblTotal;
};

/// The lines without a price, which can only be taken out.
class TRemovableLineFrame : public TBasketLineFrame {
 public:
  void InitItem(const TShoppingBasketDisplayItem& item) override {
    ShowText(*lblDescription, item.Description);
  }

 protected:
  TRemovableLineFrame(TBasketItemActions remove, const QString& textSection);

 private:
  QLabel* const lblDescription;
};

struct TfrmShoppingBasketBonusCard : TRemovableLineFrame {
  TfrmShoppingBasketBonusCard() : TRemovableLineFrame(biaBonusRemove, {}) {}
};

struct TfrmShoppingBasketOutOfReach : TRemovableLineFrame {
  TfrmShoppingBasketOutOfReach() : TRemovableLineFrame(biaDelete, "FORMERROR") {}
};
