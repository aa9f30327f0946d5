#include "basket/customer/RegistrationPresenter.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/customer/AccountSettings.h"
#include "basket/customer/AddressFields.h"
#include "basket/customer/BonusSystemChecker.h"
#include "basket/customer/CustomerValidator.h"
#include "basket/customer/FormControls.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

namespace {

/// None for a failure that has no words of its own.
const char* RegistrationWarningFor(const std::exception& error) {
  if (IsOneOf<ENetworkConnectionFailed>(error))
    return "Ihr Kundenkonto konnte nicht angelegt werden.\rBitte überprüfen Sie Ihre Internetverbindung.";
  if (IsOneOf<ENetworkTransferException>(error))
    return "Ihr Kundenkonto konnte nicht angelegt werden,\rda der Server momentan nicht erreichbar "
           "ist.\rBitte versuchen Sie es später erneut.\r\rSollte das Problem weiterhin bestehen,\rwenden "
           "Sie sich bitte an unseren Kundendienst.";
  if (IsOneOf<ECustomerAlreadyExistsError>(error))
    return "Es existiert bereits ein Kundenkonto\rmit der eingegebenen E-Mailadresse.\r\rSollten Sie Ihr "
           "Passwort vergessen haben, \rklicken Sie bitte auf \"Passwort vergessen\" im Anmeldedialog.";
  return nullptr;
}

}  // namespace

TCustomerAccountRegistrationPresenter::TCustomerAccountRegistrationPresenter(
    QWidget* parent, std::shared_ptr<IShoppingBasketModel> model,
    std::shared_ptr<ICustomerAccount> customerAccount)
    : TCustomerDialogPresenter(parent, std::move(model)), FCustomerAccount(std::move(customerAccount)) {
  if (!FCustomerAccount) Raise(EParamNotAssignedException("CustomerAccount"));
}

void TCustomerAccountRegistrationPresenter::Init(const TCustomer& customer, bool customerCardEnabled,
                                                 const QString& customerCardNumber,
                                                 std::shared_ptr<IUIServices> uiServices) {
  if (!uiServices) Raise(EParamNotAssignedException("AppServices"));
  FCustomer.Assign(customer);
  FCustomerCardEnabled = customerCardEnabled;
  FCustomerCardNumber = customerCardNumber;
  FUIServices = std::move(uiServices);
}

void TCustomerAccountRegistrationPresenter::InitializationNeeded() {
  Window().pnlCustomer->Initialize(GetModel()->GetCountries(), GetModel()->GetSettings());
  Window().pnlCustomer->SetCustomer(FCustomer);
  Window().lblPasswordInfo->setText(Format(_("mindestens %d Zeichen"), {GetMinPasswordLength()}));
  Window().pnlCustomerCard->setVisible(FCustomerCardEnabled);
  if (FCustomerCardEnabled) Window().edtCustomerCard->setText(FCustomerCardNumber);
}

int TCustomerAccountRegistrationPresenter::GetMinPasswordLength() const {
  const auto length = TextToInt32(AccountSetting(GetModel()->GetSettings(), "minpasswordlength"));
  if (!length) Raise(EUserException(UserError(66)));
  return *length;
}

bool TCustomerAccountRegistrationPresenter::CheckFields() {
  const bool isCustomerValid = CheckCustomer(), isCardValid = CheckCustomerCard();
  return CheckPasswords() && isCustomerValid && isCardValid;
}

bool TCustomerAccountRegistrationPresenter::CheckCustomer() {
  Window().pnlCustomer->GetCustomer(FCustomer);
  const TBasketCustomerFields invalid =
      TShoppingBasketCustomerValidator::GetCustomerInvalidFields(FCustomer, GetModel()->GetCountries());
  Window().pnlCustomer->MarkInvalidFields(invalid);
  return invalid.IsEmpty();
}

bool TCustomerAccountRegistrationPresenter::CheckCustomerCard() {
  const QString number = Window().edtCustomerCard->text();
  const bool isValid = number.isEmpty() || TBonusSystemChecker::IsValidTamborin(number);
  FormControls::Mark(*Window().edtCustomerCard, !isValid);
  Window().lblCustomerCardWrong->setHidden(isValid);
  return isValid;
}

bool TCustomerAccountRegistrationPresenter::CheckPasswords() {
  const QString password = Window().edtPassword->text(), repetition = Window().edtPasswordRepeat->text();
  FormControls::Mark(*Window().edtPassword, password.isEmpty());
  FormControls::Mark(*Window().edtPasswordRepeat, repetition.isEmpty());
  const bool areFilled = !password.isEmpty() && !repetition.isEmpty();
  QString fault;
  if (areFilled && password != repetition)
    fault = _("Die eingegebenen Passwörter stimmen nicht überein.");
  else if (areFilled && password.size() < GetMinPasswordLength())
    fault = Format(_("Das Passwort muss mindestens %d Zeichen lang sein."), {GetMinPasswordLength()});
  Window().lblPasswordWrong->setText(fault);
  Window().lblPasswordWrong->setHidden(fault.isEmpty());
  return areFilled && fault.isEmpty();
}

void TCustomerAccountRegistrationPresenter::NotifyRegisterClick() {
  if (!CheckFields()) return;
  try {
    const TWaitCursor waiting;
    TKavCustomer account = TKavCustomer::FromCustomer(
        FCustomer, FCustomerCardEnabled ? std::optional(Window().edtCustomerCard->text()) : std::nullopt);
    account.Password = Window().edtPassword->text();
    FResult = TCustomerAccountCallResult(FCustomerAccount->RegisterNew(account));
    Window().SetModalResult(mrOk);
  } catch (const std::exception& error) {
    HandleRegisterException(error);
  }
}

void TCustomerAccountRegistrationPresenter::HandleRegisterException(const std::exception& error) {
  if (IsOneOf<ELoginFailed>(error)) {
    FUIServices->ShowInfoMessage(_("Ihr Kundenkonto wurde erfolgreich angelegt."));
  } else if (const char* warning = RegistrationWarningFor(error)) {
    FUIServices->ShowWarningMessage(_(warning));
  } else if (IsOneOf<EUserException>(error)) {
    LogExceptAction("HandleRegisterException", error, eaReRaised);
    throw;
  } else {
    LogExceptAction("HandleRegisterException", error, eaWrapped);
    Raise(EUserException(UserError(IsOneOf<ECustomerInvalidDataError>(error) ? 58 : 59)));
  }
  LogExceptAction("HandleRegisterException", error, eaRemoved,
                  Format("An exception of type %s with message \"%s\" occured while registering a new "
                         "customer-account. Exception is ignored.",
                         {ExceptionClassName(error), ExceptionMessage(error)}));
}
