#pragma once

#include "basket/ui/BasketList.h"
#include "basket/ui/CustomerFrame.h"
#include "basket/ui/OptionsColumn.h"
#include "platform/forms/Form.h"
#include "shell/skin/IDesignTools.h"

#include <QCheckBox>

/// The basket's window: the customer's data above the list with its total, the options beside them, and the
/// terms with "Kaufen" below. It passes on what the customer does.
class TfrmShoppingBasket : public TForm, public IDesignable, public IReferencingPresenter {
  Q_OBJECT
 public:
  TfrmShoppingBasket();

  void SetPresenter(IViewPresenter* presenter) override;
  void UpdateDesign() override;
  std::shared_ptr<IDesignTools> GetDesignTools() const override { return FDesignTools; }
  void SetDesignTools(std::shared_ptr<IDesignTools> value) override { FDesignTools = std::move(value); }

  /// Several requests before the next event make one reload. None comes while "Kaufen" is held down.
  void PostReload();
  void MarkTerms(bool marked);

  TfrmShoppingBasketCustomer* const fraShoppingBasketCustomer;
  TBasketList* const pnlBasket;
  TOptionsColumn* const pnlRight;
  QLabel* const lblTotal;
  QPushButton *const btnVoucher, *const btnForward;
  QCheckBox* const chbTerms;

 protected:
  void showEvent(QShowEvent* event) override;
  bool focusNextPrevChild(bool next) override;

 private:
  QWidget* NewTotalPanel();
  QWidget* NewBottomPanel();
  QPushButton* NewButton(const char* name, const QString& text, const char* skinSection,
                         TOptionsColumn::TNotification notification);
  void Notify(TOptionsColumn::TNotification notification);
  void FollowLink(const QString& link);

  IShoppingBasketPresenter* FPresenter = nullptr;
  std::shared_ptr<IDesignTools> FDesignTools;
  QWidget* pnlTerms = nullptr;
  bool FIsReloadPosted = false, FIsReloadDue = false;
};
