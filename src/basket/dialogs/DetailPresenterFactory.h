/*
 * Offers a caller the way to get a basket dialog's presenter and to run it: create it, hand over
 * its start values, then call ExecuteAndFinalize.
 */
#pragma once

#include "basket/customer/DeliveryAddressDialog.h"
#include "basket/customer/LoginDialog.h"
#include "basket/customer/RegistrationPresenter.h"
#include "basket/dialogs/PickPointPresenter.h"
#include "basket/dialogs/VoucherPresenter.h"

#include <QScopeGuard>

/// The presenters of the basket's dialogs, each with its view. One serves one showing.
namespace TDetailPresenterFactory {
using TModel = std::shared_ptr<IShoppingBasketModel>;

// SetInitialPickPoint names the row to start on; without it the id is 0.
std::unique_ptr<TPickPointPresenter> CreatePickPointsPresenter(QWidget* parent, const TModel& model);
// Init has to follow before the dialog runs, as it brings the settings and the services for
// messages.
std::unique_ptr<TVoucherPresenter> CreateVoucherPresenter(QWidget* parent, const TModel& model);
std::unique_ptr<TCustomerAccountLoginPresenter> CreateCustomerAccountLoginPresenter(
    QWidget* parent, const TModel& model, const std::shared_ptr<ICustomerAccount>& customerAccount);
std::unique_ptr<TCustomerAccountRegistrationPresenter> CreateCustomerAccountRegistrationPresenter(
    QWidget* parent, const TModel& model, const std::shared_ptr<ICustomerAccount>& customerAccount);
std::unique_ptr<TDeliveryAddressPresenter> CreateDeliveryAddressPresenter(QWidget* parent,
                                                                          const TModel& model);
}  // namespace TDetailPresenterFactory

/// Runs the dialog, and finalises it whatever happens.
template <class R>
R ExecuteAndFinalize(IModalDetailPresenter<R>& dialog, QWidget* owner) {
  // The result of Execute is complete before the guard calls Finalize, and an exception from
  // Execute passes through the guard too. Finalize itself must not throw, since it runs in a
  // destructor.
  const auto finalize = qScopeGuard([&dialog] { dialog.Finalize(); });
  return dialog.Execute(owner);
}
