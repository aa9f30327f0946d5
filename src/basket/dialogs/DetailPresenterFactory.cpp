/*
 * Builds the presenters of the basket's dialogs on the caller's parent and model, and hands over
 * sole ownership. The pick point and voucher presenters are given their view here, made with the
 * legacy factory, while the customer dialogs take no view as an argument. Nothing is initialised
 * or run here, so start values and Init are left to the caller.
 */
#include "basket/dialogs/DetailPresenterFactory.h"

#include "shell/skin/DesignTools.h"

namespace TDetailPresenterFactory {

std::unique_ptr<TPickPointPresenter> CreatePickPointsPresenter(QWidget* parent, const TModel& model) {
  // LegacyFactory() is dereferenced at once, so it has to yield a factory by the time this is
  // called.
  return std::make_unique<TPickPointPresenter>(parent, std::make_shared<TPickPointsView>(*LegacyFactory()),
                                               model, mvmDesigned);
}

std::unique_ptr<TVoucherPresenter> CreateVoucherPresenter(QWidget* parent, const TModel& model) {
  return std::make_unique<TVoucherPresenter>(parent, std::make_shared<TVoucherView>(*LegacyFactory()), model,
                                             mvmDesigned);
}

std::unique_ptr<TCustomerAccountLoginPresenter> CreateCustomerAccountLoginPresenter(
    QWidget* parent, const TModel& model, const std::shared_ptr<ICustomerAccount>& customerAccount) {
  return std::make_unique<TCustomerAccountLoginPresenter>(parent, model, customerAccount);
}

std::unique_ptr<TCustomerAccountRegistrationPresenter> CreateCustomerAccountRegistrationPresenter(
    QWidget* parent, const TModel& model, const std::shared_ptr<ICustomerAccount>& customerAccount) {
  return std::make_unique<TCustomerAccountRegistrationPresenter>(parent, model, customerAccount);
}

std::unique_ptr<TDeliveryAddressPresenter> CreateDeliveryAddressPresenter(QWidget* parent,
                                                                          const TModel& model) {
  return std::make_unique<TDeliveryAddressPresenter>(parent, model);
}

}  // namespace TDetailPresenterFactory
