#include "basket/account/CustomerAccount.h"

#include "basket/account/CustomerAccountReaderFactory.h"
#include "basket/account/CustomerAccountRequestBuilder.h"
#include "basket/account/ExceptionKinds.h"
#include "basket/account/KavConnection.h"
#include "platform/text/Format.h"
#include "shell/state/PaintWhileWaiting.h"

#include <QScopeGuard>

namespace {

constexpr int LogoutTimeout = 1500;
constexpr auto InvalidDataText = "The provided customer-data are not valid";
constexpr auto LoginErrorText = "Unexpected error on customer-login";

EUnknownCustomerAccountError UnexpectedResponse(const QString& request, const TKavResponse& response) {
  return EUnknownCustomerAccountError(
      Format("Unexpected response on %s-request. Code: \"%s\"; StatusCode: %d; Message: \"%s\"",
             {request, response.Code, response.StatusCode, response.Msg}));
}

TKavCustomer CustomerOf(const TKavResponse& response) {
  const auto* customer = response.DataAs<TKavCustomer>();
  if (!customer) Raise(EInternalError("Expected interface IKavCustomer not supported from response.Data"));
  return *customer;
}

}  // namespace

TCustomerAccount::TCustomerAccount(const TProxySettings& proxySettings, const QString& portalId)
    : FProxySettings(proxySettings),
      FPortalId(portalId),
      FResponseReader(TCustomerAccountReaderFactory::CreateResponseReader()) {}

template <class... EPassing>
void TCustomerAccount::HandleException(const std::exception& error, const QString& method,
                                       const QString& message) const {
  if (IsOneOf<ENetworkConnectionFailed, ENetworkTransferException, EUnknownCustomerAccountError, EPassing...>(
          error)) {
    LogExceptAction(method, error, eaReRaised);
    throw;
  }
  LogExceptAction(method, error, eaWrapped);
  Raise(EUnknownCustomerAccountError(message), TRaisedIn(QualifiedName(method, this)));
}

TKavCustomer TCustomerAccount::Login(const TKavLoginData& loginData) {
  try {
    const TKavResponse response =
        Call(rcmPOST, "login", TCustomerAccountRequestBuilder::GetLoginRequest(loginData), {});
    if (!response.IsHttpOk()) {
      if (response.GetKavError() == kaeCustomerCredentialsInvalidError)
        Raise(EInvalidCustomerCredentialsError("The provided customer-credentials are not valid."));
      Raise(UnexpectedResponse("login", response));
    }
    const auto* login = response.DataAs<TKavCustomerLogin>();
    if (!login) Raise(EInternalError("Expected interface IKavCustomerLogin not supported from data"));
    FSessionId = login->SessionId;
    FLoggedIn = login->LoggedIn;
    TKavCustomer customer = GetInfo();
    FHasCustomerCard = !customer.GetCustomerCardNumber().isEmpty();
    return customer;
  } catch (const std::exception& error) {
    ResetLoginStatus();
    HandleException<EInvalidCustomerCredentialsError, EInvalidSessionError>(error, "Login", LoginErrorText);
  }
}

TKavCustomer TCustomerAccount::GetInfo() {
  try {
    const TKavResponse response = Call(rcmGET, "info", {}, {{"sessionId", FSessionId}});
    if (response.IsHttpOk()) return CustomerOf(response);
    if (response.GetKavError() != kaeCustomerSessionInvalidError)
      Raise(UnexpectedResponse("GetInfo", response));
    ResetLoginStatus();
    Raise(EInvalidSessionError("The provided session-id is not valid"));
  } catch (const std::exception& error) {
    HandleException<EInvalidSessionError>(error, "GetInfo", "Unexpected error on getting customer-info");
  }
}

void TCustomerAccount::Logout() {
  const auto loggedOut = qScopeGuard([this] { ResetLoginStatus(); });
  try {
    TRestConnection& connection = GetKavConnection();
    const auto usualTimeout =
        qScopeGuard([&connection, timeout = connection.GetTimeout()] { connection.SetTimeout(timeout); });
    connection.SetTimeout(LogoutTimeout);
    const TKavResponse response = Call(rcmPUT, "logout", {}, {{"sessionId", FSessionId}});
    if (response.IsHttpOk()) return;
    if (response.GetKavError() == kaeCustomerSessionInvalidError) Raise(EInvalidSessionError(response.Msg));
    Raise(UnexpectedResponse("logout", response));
  } catch (const std::exception& error) {
    HandleException<EInvalidSessionError>(error, "Logout", LoginErrorText);
  }
}

TKavCustomer TCustomerAccount::RegisterNew(const TKavCustomer& customer) {
  try {
    const TKavResponse response =
        Call(rcmPOST, "register", TCustomerAccountRequestBuilder::GetRegisterRequest(customer),
             {{"autoLogin", "false"}});
    if (!response.IsHttpOk()) {
      if (response.GetKavError() == kaeCustomerAlreadyExistingError)
        Raise(ECustomerAlreadyExistsError("Registration failed as customer exists already"));
      if (response.GetKavError() == kaeCustomerDataInvalidError)
        Raise(ECustomerInvalidDataError(InvalidDataText));
      Raise(EUnknownCustomerAccountError("Unknown error while trying to register a new customer-account"));
    }
    const TKavCustomer registered = CustomerOf(response);
    return LoginAfterRegistration(
        {registered.Email, registered.Password.isEmpty() ? customer.Password : registered.Password});
  } catch (const std::exception& error) {
    HandleException<ELoginFailed, ECustomerAlreadyExistsError, ECustomerInvalidDataError>(
        error, "RegisterNew", LoginErrorText);
  }
}

TKavCustomer TCustomerAccount::LoginAfterRegistration(const TKavLoginData& loginData) {
  try {
    return Login(loginData);
  } catch (const std::exception& error) {
    LogExceptAction("RegisterNew", error, eaWrapped);
    Raise(
        ELoginFailed(Format("Registration was successful but exception of type %s with message \"%s\" "
                            "occured while trying to login",
                            {ExceptionClassName(error), ExceptionMessage(error)})));
  }
}

void TCustomerAccount::Update(const TKavCustomer& customer) {
  try {
    const TKavResponse response =
        Call(rcmPUT, "update", TCustomerAccountRequestBuilder::GetUpdateRequest(customer),
             {{"sessionId", FSessionId}});
    if (response.IsHttpOk()) return;
    if (response.GetKavError() == kaeCustomerSessionInvalidError) Raise(EInvalidSessionError(response.Msg));
    if (response.GetKavError() == kaeCustomerDataInvalidError)
      Raise(ECustomerInvalidDataError(InvalidDataText));
    Raise(UnexpectedResponse("update", response));
  } catch (const std::exception& error) {
    HandleException<EInvalidSessionError, ECustomerInvalidDataError>(error, "Update",
                                                                     "Unexpected error on customer-update");
  }
}

TRestConnection& TCustomerAccount::GetKavConnection() {
  if (!FConnection) {
    FConnection = CreateKavConnection("KAVCUSTOMER", FProxySettings);
    FConnection->SetOnProgress(PaintWhileWaiting);
  }
  return *FConnection;
}

TKavResponse TCustomerAccount::Call(TRestCallMethod method, const QString& name, const QString& body,
                                    const std::map<QString, QString>& parameters) {
  TRestCallParams params;
  params.SetMethod(method);
  params.SetResource(Format("/customer/%s/%s", {FPortalId, name}));
  if (!body.isEmpty()) params.AddToBody(body, rctXml);
  for (const auto& [key, value] : parameters) params.AddParameter(key, value, rpkUrlSegment);
  return FResponseReader.Parse(name, GetKavConnection().ExecuteCall(params));
}

void TCustomerAccount::ResetLoginStatus() {
  FLoggedIn = FHasCustomerCard = false;
  FSessionId.clear();
}
