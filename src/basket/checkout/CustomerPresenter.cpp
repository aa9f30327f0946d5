#include "basket/checkout/CustomerPresenter.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/checkout/BasketErrorHandlers.h"
#include "basket/customer/BonusSystemChecker.h"
#include "basket/customer/CustomerValidator.h"
#include "basket/dialogs/DetailPresenterFactory.h"
#include "foundation/config/PortalXmlHelper.h"
#include "platform/text/Text.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"
#include "shell/state/Variables.h"

TCustomerPresenter::TCustomerPresenter(IShoppingBasketPresenter& parent, IApplicationServices& appServices,
                                       std::shared_ptr<ICustomerAccount> customerAccount,
                                       std::shared_ptr<IShoppingBasketModel> model,
                                       IShoppingBasketCustomerView& customerView, QWidget* dialogOwner)
    : FParent(parent),
      FAppServices(appServices),
      FCustomerAccount(std::move(customerAccount)),
      FModel(std::move(model)),
      FView(customerView),
      FDialogOwner(dialogOwner) {
  if (!FModel) Raise(EParamNotAssignedException("Model"));
  if (!FCustomerAccount) Raise(EParamNotAssignedException("CustomerAccount"));
  FView.UpdatePresenter(this);
}

void TCustomerPresenter::Initialize() {
  HandledBy<TLoginErrorHandler>([this] {
    const TBasket& basket = FModel->GetBasket();
    const TCustomer& customer = basket.GetCustomer();
    FDeliveryAddress.Assign(customer.GetDeliveryAddress());
    // Baskets of earlier versions keep the name of a company that no form shows any more.
    if (FDeliveryAddress.GetTitle() != CustomerTitle::Company) FDeliveryAddress.SetCompany({});

    FView.InitializeFields(FModel->GetCountries(), FModel->GetSettings());
    FView.ShowCustomer(customer);
    // Where the shop delivers to every country, nobody could see or change it.
    FView.SetDeliveryAddressActive(IsGeoblocking() && customer.GetDeliveryAddressActive());
    NoteShownCustomer();

    FView.SetCustomerCardVisible(IsCustomerCardEnabled());
    const TBonusSystem& card = basket.GetBonusSystem();
    FView.SetCustomerCardNumber(card.Id == bsiTamborin && IsCustomerCardEnabled() ? card.CardId : QString());
    FView.UpdateCustomerAccountVisibilities(FCustomerAccount->GetLoggedIn(), HasSoundCustomerCard());
    UpdateDeliveryAddress();
  });
}

void TCustomerPresenter::SaveCustomerData() {
  TBasket& basket = FModel->GetBasket();
  auto update = basket.BeginEvent();
  TCustomer& customer = basket.GetCustomer();
  FView.ReadCustomer(customer);
  customer.SetDeliveryAddress(FDeliveryAddress);
  customer.SetDeliveryAddressActive(FView.GetDeliveryAddressActive());
  if (const QString card = GetCustomerCardNumber(); !card.isEmpty())
    basket.SetBonusSystem({bsiTamborin, card});
  else if (basket.GetBonusSystem().Id == bsiTamborin)
    basket.RemoveBonusSystem();
  update.EndEvent();
}

TBasketCustomerFields TCustomerPresenter::GetInvalidFields() {
  SaveCustomerData();
  return TShoppingBasketCustomerValidator::GetCustomerInvalidFields(FModel->GetBasket().GetCustomer(),
                                                                    FModel->GetCountries());
}

bool TCustomerPresenter::GetIsCustomerCardValid() const {
  const QString card = GetCustomerCardNumber();
  return !IsCustomerCardEnabled() || card.isEmpty() || TBonusSystemChecker::IsValidTamborin(card);
}

bool TCustomerPresenter::GetIsDeliveryAddressValid() const {
  if (!IsGeoblocking() || !FView.GetDeliveryAddressActive() || !FModel->GetBasket().GoesHome()) return true;
  return TShoppingBasketCustomerValidator::GetCustomerDeliveryAddressInvalidFields(
             FDeliveryAddress, ZipLengthOf(FModel->GetCountries(), DeliveryCountryId))
      .IsEmpty();
}

QString TCustomerPresenter::GetCustomerFieldDescription(TBasketCustomerField field) {
  constexpr const char* Names[] = {"Anrede",     "Firma", "Vorname", "Nachname", "Straße",
                                   "Hausnummer", "PLZ",   "Ort",     "Land",     "E-Mail"};
  static_assert(std::size(Names) == bcfEMail + 1);
  return _(Names[field]);
}

std::optional<QString> TCustomerPresenter::GetShownCardNumber() const {
  if (!IsCustomerCardEnabled()) return std::nullopt;
  return GetCustomerCardNumber();
}

bool TCustomerPresenter::IsCustomerCardEnabled() const {
  return TPortalXmlHelper(FModel->GetSettings(), Variables::xmlPortal)
      .GetEnabledPortalModules()
      .contains(pmCustomerCard);
}

bool TCustomerPresenter::HasSoundCustomerCard() const {
  return FCustomerAccount->GetHasCustomerCard() &&
         TBonusSystemChecker::IsValidTamborin(GetCustomerCardNumber());
}

bool TCustomerPresenter::LivesAbroad() const {
  const QString id = FView.GetCountryId();
  return FModel->GetCountries().HasCountry(id) && !SameText(id, QString(DeliveryCountryId));
}

void TCustomerPresenter::UpdateDeliveryAddress() {
  if (IsGeoblocking() && LivesAbroad()) FView.SetDeliveryAddressActive(true);
  FView.UpdateDeliveryAddress(IsGeoblocking() && FModel->GetBasket().GoesHome(),
                              FView.GetDeliveryAddressActive(), !LivesAbroad(), GetDeliveryAddressText());
}

QString TCustomerPresenter::GetDeliveryAddressText() const {
  if (!GetIsDeliveryAddressValid()) return {};
  const TAddress& to = FDeliveryAddress;
  const QString head =
      to.GetTitle() == CustomerTitle::Company ? to.GetCompany() + "\n\r" : to.GetTitle() + ' ';
  return head + Format(_("%s %s\n\r%s %s\n\r%s %s\n\rDeutschland"),
                       {to.GetFirstname(), to.GetLastname(), to.GetStreet(), to.GetStreetnumber(),
                        to.GetZip(), to.GetCity()});
}

void TCustomerPresenter::NotifyCountryChange() {
  HandledBy<TLoginErrorHandler>([this] {
    if (!LivesAbroad() && !GetIsDeliveryAddressValid()) FView.SetDeliveryAddressActive(false);
    UpdateDeliveryAddress();
    FParent.NotifyCountryChange(FView.GetCountryId());
  });
}

void TCustomerPresenter::NotifyCustomerInvalidFieldExit() {
  HandledBy<TLoginErrorHandler>([this] {
    FView.MarkInvalidFields(GetInvalidFields(), !GetIsCustomerCardValid(), !GetIsDeliveryAddressValid());
  });
}

void TCustomerPresenter::NotifyDeliveryAddressEdit() {
  HandledBy<TLoginErrorHandler>([this] {
    SaveCustomerData();
    const auto address = ExecuteAndFinalize(
        *TDetailPresenterFactory::CreateDeliveryAddressPresenter(FDialogOwner, FModel), FDialogOwner);
    if (!address) return;
    FDeliveryAddress.Assign(*address);
    FModel->GetBasket().GetCustomer().HasChosenDeliveryAddress = true;
    UpdateDeliveryAddress();
    SaveCustomerData();
  });
}

void TCustomerPresenter::NotifySelectDeliveryAddress() {
  if (FView.GetDeliveryAddressActive()) FModel->GetBasket().GetCustomer().HasChosenDeliveryAddress = true;
  UpdateDeliveryAddress();
}

void TCustomerPresenter::NotifyCustomerAccountLogin() {
  HandledBy<TLoginErrorHandler>([this] {
    TCustomer typed;
    FView.ReadCustomer(typed);
    const auto dialog =
        TDetailPresenterFactory::CreateCustomerAccountLoginPresenter(FDialogOwner, FModel, FCustomerAccount);
    dialog->Init(typed.GetEmail(), FAppServices.GetUIServices());
    TakeAccount(ExecuteAndFinalize(*dialog, FDialogOwner));
  });
}

void TCustomerPresenter::NotifyCustomerAccountRegister() {
  HandledBy<TRegisterErrorHandler>([this] {
    SaveCustomerData();
    const auto dialog = TDetailPresenterFactory::CreateCustomerAccountRegistrationPresenter(
        FDialogOwner, FModel, FCustomerAccount);
    dialog->Init(FModel->GetBasket().GetCustomer(), IsCustomerCardEnabled(), GetCustomerCardNumber(),
                 FAppServices.GetUIServices());
    TakeAccount(ExecuteAndFinalize(*dialog, FDialogOwner));
  });
}

void TCustomerPresenter::TakeAccount(const TCustomerAccountCallResult& result) {
  if (!result.GetSuccess()) return;
  const QString country = FView.GetCountryId();
  if (ShowsSomebodyElse(*result.GetCustomer())) ForgetShownCustomer();
  ApplyAccountData(*result.GetCustomer());
  if (IsCustomerCardEnabled() && !result.GetCustomerCardId().isEmpty())
    FView.SetCustomerCardNumber(result.GetCustomerCardId());
  FView.UpdateCustomerAccountVisibilities(true, HasSoundCustomerCard());
  FView.SetShouldUpdateCustomerAccount(false);
  if (FView.GetCountryId() != country) NotifyCountryChange();
  NotifyCustomerInvalidFieldExit();
}

void TCustomerPresenter::NoteShownCustomer() {
  TCustomer shown;
  FView.ReadCustomer(shown);
  FEmailBefore = shown.GetEmail();
}

bool TCustomerPresenter::ShowsSomebodyElse(const TCustomer& account) const {
  TCustomer shown;
  FView.ReadCustomer(shown);
  const auto isSame = [](const QString& left, const QString& right) {
    return SameText(left.trimmed(), right.trimmed());
  };
  return !shown.GetEmail().isEmpty() && isSame(shown.GetEmail(), FEmailBefore) &&
         !isSame(shown.GetEmail(), account.GetEmail()) &&
         !isSame(shown.GetBillingAddress().GetFirstname(), account.GetBillingAddress().GetFirstname());
}

void TCustomerPresenter::ForgetShownCustomer() {
  TCustomer nobody;
  nobody.GetBillingAddress().SetCountryID(FView.GetCountryId());
  FView.ShowCustomer(nobody);
  FView.SetCustomerCardNumber({});
  if (FModel->GetBasket().GetCustomer().HasChosenDeliveryAddress) return;
  FDeliveryAddress.Assign(TAddress());
  FView.SetDeliveryAddressActive(false);
  UpdateDeliveryAddress();
}

/// What the account lacks stays as it was typed.
void TCustomerPresenter::ApplyAccountData(const TCustomer& account) {
  TCustomer shown;
  FView.ReadCustomer(shown);
  const auto take = [](auto& target, auto set, const QString& value) {
    if (!value.isEmpty()) (target.*set)(value);
  };
  const TAddress& from = account.GetBillingAddress();
  TAddress& to = shown.GetBillingAddress();
  const auto isAnother = [](const QString& theirs, const QString& ours) {
    return !theirs.trimmed().isEmpty() && theirs.trimmed() != ours;
  };
  // Another person may have another salutation, and parts of two addresses lead nowhere: he is asked.
  if (!to.GetFirstname().isEmpty() && isAnother(from.GetFirstname(), to.GetFirstname())) to.SetTitle({});
  const bool hasMoved =
      isAnother(from.GetStreet(), to.GetStreet()) || isAnother(from.GetCity(), to.GetCity());
  if (hasMoved)
    for (const auto set :
         {&TAddress::SetStreet, &TAddress::SetStreetnumber, &TAddress::SetZip, &TAddress::SetCity})
      (to.*set)({});
  take(to, &TAddress::SetTitle, from.GetTitle());
  take(to, &TAddress::SetCompany, from.GetCompany());
  take(to, &TAddress::SetFirstname, from.GetFirstname());
  take(to, &TAddress::SetLastname, from.GetLastname());
  take(to, &TAddress::SetStreet, from.GetStreet());
  take(to, &TAddress::SetStreetnumber, from.GetStreetnumber());
  take(to, &TAddress::SetZip, from.GetZip());
  take(to, &TAddress::SetCity, from.GetCity());
  // One that the shop's list lacks is asked for once: what he has chosen instead stays.
  if (hasMoved || FModel->GetCountries().HasCountry(from.GetCountryID()))
    take(to, &TAddress::SetCountryID, from.GetCountryID());
  take(shown, &TCustomer::SetEmail, account.GetEmail());
  take(shown, &TCustomer::SetPhone, account.GetPhone());
  take(shown, &TCustomer::SetMobile, account.GetMobile());
  FView.ShowCustomer(shown);
}

void TCustomerPresenter::NotifyCustomerAccountLogout() {
  NoteShownCustomer();
  // The session ends even when the shop does not hear of it.
  FView.SetShouldUpdateCustomerAccount(false);
  FView.UpdateCustomerAccountVisibilities(false, false);
  const QString method = "NotifyCustomerAccountLogout";
  try {
    FCustomerAccount->Logout();
  } catch (const EUserException& error) {
    LogExceptAction(method, error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    if (!IsOneOf<ENetworkConnectionFailed, ENetworkTransferException, EInvalidSessionError>(error)) {
      LogExceptAction(method, error, eaWrapped);
      Raise(EUserException(UserError(57)));
    }
    LogExceptAction(
        method, error, eaRemoved,
        Format("An exception of type %s with message \"%s\" occured while logging out. Exception is ignored.",
               {ExceptionClassName(error), ExceptionMessage(error)}));
  }
}
