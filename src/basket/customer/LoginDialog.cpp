#include "basket/customer/LoginDialog.h"

#include "basket/account/ExceptionKinds.h"
#include "basket/customer/AccountSettings.h"
#include "basket/customer/FormControls.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

#include <QBoxLayout>

namespace {

/// None for a failure that has no words of its own.
const char* LoginWarningFor(const std::exception& error) {
  if (IsOneOf<ENetworkConnectionFailed>(error))
    return "Der Login konnte nicht durchgeführt werden.\rBitte überprüfen Sie Ihre Internetverbindung.";
  if (IsOneOf<ENetworkTransferException>(error))
    return "Der Login konnte nicht durchgeführt werden,\rda der Server im Moment nicht erreichbar "
           "ist.\rBitte versuchen Sie es später erneut.\r\rSollte das Problem weiterhin bestehen,\rwenden "
           "Sie sich bitte an unseren Kundendienst.";
  if (IsOneOf<EInvalidSessionError>(error))
    return "Der Login konnte nicht durchgeführt werden.\rBitte versuchen Sie es später erneut.\r\rSollte das "
           "Problem weiterhin bestehen,wenden Sie sich bitte an unseren Kundendienst.";
  return nullptr;
}

}  // namespace

TfrmShoppingBasketCustomerAccountLogin::TfrmShoppingBasketCustomerAccountLogin(QWidget* owner)
    : TForm(owner),
      edtEmail(FormControls::NewEdit("edtEmail")),
      edtPassword(FormControls::NewPasswordEdit("edtPassword", "Passwort")),
      lblForgotPassword(new THtmlLabel),
      lblLoginFailed(FormControls::NewLabel("lblLoginFailed",
                                            "Ihre Anmeldung war nicht erfolgreich. Bitte überprüfen \r\nSie "
                                            "Ihre Angaben und versuchen Sie es erneut.",
                                            "FORMERROR")),
      btnLogin(FormControls::NewButton("btnLogin", "Jetzt anmelden", "BUTTONPREF")) {
  setObjectName("frmShoppingBasketCustomerAccountLogin");
  setWindowTitle(ProgramTitle());
  edtEmail->setPlaceholderText(_("E-Mail"));
  edtEmail->setMinimumWidth(330);
  lblForgotPassword->setObjectName("lblForgotPassword");
  btnLogin->setDefault(true);

  auto* rows = new QVBoxLayout(this);
  rows->setSizeConstraint(QLayout::SetFixedSize);
  rows->setContentsMargins(20, 20, 20, 20);
  rows->setSpacing(10);
  rows->addWidget(FormControls::NewLabel("lblHint", "Melden Sie sich hier mit Ihren Benutzerdaten an."));
  rows->addWidget(edtEmail);
  rows->addWidget(edtPassword);
  rows->addWidget(lblForgotPassword, 0, Qt::AlignRight);
  rows->addWidget(lblLoginFailed);
  rows->addWidget(btnLogin);
  lblLoginFailed->hide();

  connect(btnLogin, &QPushButton::clicked, this, [this] {
    if (FPresenter) FPresenter->NotifyLoginClick();
  });
  connect(lblForgotPassword, &THtmlLabel::LinkActivated, this, [](const QString& link) { OpenLink(link); });
}

void TfrmShoppingBasketCustomerAccountLogin::SetPresenter(IViewPresenter* presenter) {
  FPresenter = dynamic_cast<TCustomerAccountLoginPresenter*>(presenter);
}

TCustomerAccountLoginPresenter::TCustomerAccountLoginPresenter(
    QWidget* parent, std::shared_ptr<IShoppingBasketModel> model,
    std::shared_ptr<ICustomerAccount> customerAccount)
    : TCustomerDialogPresenter(parent, std::move(model)), FCustomerAccount(std::move(customerAccount)) {
  if (!FCustomerAccount) Raise(EParamNotAssignedException("CustomerAccount"));
}

void TCustomerAccountLoginPresenter::Init(const QString& email, std::shared_ptr<IUIServices> uiServices) {
  if (!uiServices) Raise(EParamNotAssignedException("AppServices"));
  FEmail = email;
  FUIServices = std::move(uiServices);
}

void TCustomerAccountLoginPresenter::InitializationNeeded() {
  const QString address = AccountSetting(GetModel()->GetSettings(), "passwordforgeturl");
  Window().lblForgotPassword->SetHtml(Format(
      _(R"(<a href="%s"><font color="1E90FF">Passwort vergessen?</font></a>)"), {address.toHtmlEscaped()}));
  Window().edtEmail->setText(FEmail);
  (FEmail.isEmpty() ? Window().edtEmail : Window().edtPassword)->setFocus();
}

bool TCustomerAccountLoginPresenter::CheckFields() {
  bool areFilled = true;
  for (QLineEdit* edit : {Window().edtPassword, Window().edtEmail}) {
    FormControls::Mark(*edit, edit->text().isEmpty());
    if (!edit->text().isEmpty()) continue;
    areFilled = false;
    edit->setFocus();
    Window().lblLoginFailed->show();
  }
  return areFilled;
}

void TCustomerAccountLoginPresenter::NotifyLoginClick() {
  if (!CheckFields()) return;
  try {
    const TWaitCursor waiting;
    FResult = TCustomerAccountCallResult(
        FCustomerAccount->Login({Window().edtEmail->text(), Window().edtPassword->text()}));
    Window().SetModalResult(mrOk);
  } catch (const std::exception& error) {
    HandleLoginException(error);
  }
}

void TCustomerAccountLoginPresenter::HandleLoginException(const std::exception& error) {
  if (IsOneOf<EInvalidCustomerCredentialsError>(error)) {
    Window().lblLoginFailed->show();
  } else if (const char* warning = LoginWarningFor(error)) {
    FUIServices->ShowWarningMessage(_(warning));
  } else {
    LogExceptAction("HandleLoginException", error, eaWrapped);
    Raise(EUserException(UserError(56)));
  }
  LogExceptAction("HandleLoginException", error, eaRemoved);
}
