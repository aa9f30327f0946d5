/*
 * Takes a typed voucher code to the shop and brings the answer into the basket. From
 * NotifyActivateClick, AskShop sends the code with the customer's billing data, Activate reads the
 * verdict, and Store changes the basket if the code was accepted. A blank code, a failed
 * connection or a blank answer leaves the window open for another try. A verdict, even a refusal,
 * closes it with mrOk and is kept in FVoucherValidityInfo.
 */
#include "basket/dialogs/VoucherPresenter.h"

#include "basket/account/VoucherChecker.h"
#include "basket/model/VoucherParser.h"
#include "basket/pricing/BasketPickpointHelper.h"
#include "foundation/net/NetTransfer.h"
#include "platform/forms/Guards.h"
#include "platform/text/Numbers.h"
#include "shell/state/ErrorHandler.h"
#include "shell/state/Translation.h"

namespace {

class TVoucherNotifyActivateErrorHandler : public TSimpleErrorHandler {
  LOGGED_CLASS(TVoucherNotifyActivateErrorHandler)

 protected:
  int GetDefaultUserErrorCode() const override { return 7; }
};

QString NotActivatedMessage() { return TVoucherParser().GetMessage({}); }

}  // namespace

void TVoucherPresenter::Init(const TSettings& settings, std::shared_ptr<IUIServices> uiServices) {
  if (!uiServices) Raise(EParamNotAssignedException("UIServices"));
  // Kept as a pointer, so the settings must live for as long as AskShop may be called.
  FSettings = &settings;
  FUIServices = std::move(uiServices);
}

void TVoucherPresenter::NotifyActivateClick() {
  try {
    const QString code = GetView()->GetVoucherCode();
    // Blanks alone count as no code, but a code with blanks around it is passed on as typed.
    if (code.trimmed().isEmpty()) {
      GetView()->MarkVoucherField();
      GetView()->SetFocusToVoucherField();
    } else if (const auto answer = AskShop(code)) {
      Activate(*answer);
    }
  } catch (const std::exception& error) {
    // Failures other than a missing connection, also those from parsing or storing, are handed to
    // this handler.
    THandler<TVoucherNotifyActivateErrorHandler>::Process(error);
  }
}

std::optional<QString> TVoucherPresenter::AskShop(const QString& code) const {
  const TCustomer& customer = GetModel()->GetBasket().GetCustomer();
  const TAddress& address = customer.GetBillingAddress();
  try {
    // Destroyed before the catch block runs, so the warning does not appear under a wait cursor.
    const TWaitCursor cursor;
    return TVoucherChecker(TConnectivityContext::GetNetTransferFactory()->CreateHttpTransfer())
        .GetVoucher({.code = code,
                     .customerZip = address.GetZip(),
                     .customerFirstname = address.GetFirstname(),
                     .customerLastname = address.GetLastname(),
                     .customerStreet = address.GetStreet(),
                     .customerEmail = customer.GetEmail(),
                     .portalId = FSettings->GetPortalId(),
                     .portalDb = FSettings->GetDbUrl(),
                     .language = FSettings->GetLanguageId().toUpper()});
  } catch (const ENetworkConnectionFailed&) {
    GetLogger()->Warn(QualifiedName("NotifyActivateClick", this),
                      "Voucher could not be activated because there is no internet-connection");
    FUIServices->ShowWarningMessage(
        _("Der Gutschein konnte nicht eingelöst werden.\rBitte überprüfen Sie Ihre Internetverbindung "
          "und\rversuchen Sie es erneut."));
    return std::nullopt;
  }
}

void TVoucherPresenter::Activate(const QString& answer) {
  // An answer that says nothing is no verdict on the code, which is worth another try.
  if (answer.trimmed().isEmpty()) return FUIServices->ShowWarningMessage(NotActivatedMessage());

  TVoucherParser parser;
  const TVoucherInfo voucher = parser.GetInfo(answer);
  const bool isAccepted = voucher.Reply == "VALID";
  FVoucherValidityInfo.Activate = true;
  // Store runs only for an accepted code. If it returns false, Valid is false although the shop
  // said VALID, and the general message takes the place of the parser's text for that reply.
  FVoucherValidityInfo.Valid = isAccepted && Store(voucher);
  FVoucherValidityInfo.Msg =
      isAccepted && !FVoucherValidityInfo.Valid ? NotActivatedMessage() : parser.GetMessage(voucher);
  GetView()->SetModalResult(mrOk);
}

bool TVoucherPresenter::Store(const TVoucherInfo& voucher) {
  TBasket& basket = GetModel()->GetBasket();
  auto update = basket.BeginEvent();
  if (!voucher.Pickpointid.isEmpty()) {
    const auto pickpoint = TextToInt32(voucher.Pickpointid);
    // Checked before anything is set, so a voucher that fails here leaves the basket's pick point
    // and voucher as they were. Text that is no number fails as well.
    if (!pickpoint || !TBasketPickpointHelper(GetModel()->GetPickpoints(), basket).IsOpen(*pickpoint))
      return false;
    // Compared before SetPickpoint, as afterwards the two would be equal. A basket with 12 and a
    // voucher for 15 gives true, and |= keeps a true from before.
    FVoucherValidityInfo.PickpointChanged |= basket.GetPickpoint() != *pickpoint;
    basket.SetPickpoint(*pickpoint);
  }
  basket.SetVoucher(voucher);
  update.EndEvent();
  return true;
}
