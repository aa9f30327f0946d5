#pragma once

#include "basket/context/IShoppingBasketPresenter.h"
#include "platform/controls/Panel.h"

#include <QMap>

class IDesignTools;
class QButtonGroup;
class QLabel;
class TfraShoppingBasketBonusCardInput;

/// The right side of the basket's window: order path, delivery with the pick point, payment, and the card of
/// a partner. It shows what the presenter has decided; only the user's own clicks are told.
class TOptionsColumn : public TPanel {
  Q_OBJECT
 public:
  using TNotification = void (IShoppingBasketPresenter::*)();

  TOptionsColumn();

  void SetBasketOptions(const TBasketOptionsRec& options);
  void SetPickpointAddress(const QString& address);
  void SetPickpointMapEnabled(bool enabled);
  void UpdatePickpointWarnColor(bool warn);

  void AddBonusFrame(TBonusSystemId id, IDesignTools& designTools);
  void SetBonus(const QString& delivery);

 signals:
  void Clicked(TOptionsColumn::TNotification notification);
  void LinkActivated(const QString& link);
  void BonusChanged(const TBonusSystem& bonusSystem);

 private:
  /// Radio buttons of one kind, each in a panel with its labels; ids are the values of the kind.
  struct TChoices {
    QButtonGroup* Buttons;
    QMap<int, TPanel*> Panels;
  };

  TPanel* NewTransferPanel();
  TPanel* NewDeliveryPanel();
  TPanel* NewPaymentPanel();
  TPanel* NewChoice(TChoices& choices, int id, const char* panel, const char* button,
                    const QList<QWidget*>& beside, TNotification notification);
  QWidget* NewMapPicture(const char* name);
  template <class E>
  static void Show(const TChoices& choices, TEnumSet<E> visible, TEnumSet<E> selectable, E checked);

  TChoices FTransfers, FDeliveries, FPayments;
  QList<QWidget*> FMapPictures;
  QLabel *const lblShopAddress, *const lblPaymentHint;
  QWidget *pnlTransfer = nullptr, *sSplitter1 = nullptr, *pnlShopBurning = nullptr, *pnlShopAddress = nullptr,
          *pnlShopMaxSize = nullptr, *pnlPayment = nullptr;
  TfraShoppingBasketBonusCardInput* FBonusFrame = nullptr;
};
