/*
 * Leads the feedback dialog from loading to sending. BeforeShow creates FFiles, adds a picture if
 * wanted and builds the sheet; the later handlers rely on both being there. Saving and sending
 * begin with StoreAnswers, because the files know nothing of what is typed until then. Sending
 * runs through customer, terms, saving, archive and upload, and empties the files once all
 * addresses were reached. As messages are processed meanwhile, FBusy holds off a second click and
 * the closing of the window.
 */
#include "basket/feedback/frmFeedback.h"

#include "basket/customer/CheckBoxLabel.h"
#include "basket/customer/FormControls.h"
#include "basket/feedback/FeedbackSending.h"
#include "basket/feedback/FeedbackSheet.h"
#include "basket/feedback/frmFeedbackAddress.h"
#include "basket/model/Basket.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "foundation/tools/StringTools.h"
#include "platform/application/Messages.h"
#include "platform/controls/Panel.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/MainWindow.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/skin/DesignTools.h"
#include "shell/skin/Skin.h"
#include "shell/state/ExternalServices.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/UserErrorCodes.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QGuiApplication>
#include <QProgressBar>
#include <QScreen>
#include <QScrollArea>
#include <QScrollBar>

namespace {

void WarnOfFeedback(const QString& text) { MainApp.GetUIServices()->ShowWarningMessage(_(text)); }

/// Some desktops let no program see the screen; it can always see itself. Under Wayland an X11 program gets a
/// black picture.
QImage CaptureScreen() {
  QScreen* screen = MainWindow() ? MainWindow()->screen() : QGuiApplication::primaryScreen();
  const QPixmap whole = qEnvironmentVariableIsSet("WAYLAND_DISPLAY") ? QPixmap() : screen->grabWindow(0);
  // A null picture stands for a screen that could not be taken, and the main window steps in for
  // it. With no main window either, the result is a null image.
  return (whole.isNull() && MainWindow() ? MainWindow()->grab() : whole).toImage();
}

// Blanks alone do not count as a name. HasCustomer asks this before and after the address form, so
// both times the same rule decides.
bool IsKnownByName(const TCustomer& customer) {
  const TAddress& address = customer.GetBillingAddress();
  return !address.GetFirstname().trimmed().isEmpty() && !address.GetLastname().trimmed().isEmpty() &&
         StringTools::IsEmailValid(customer.GetEmail().trimmed());
}

/// Names the step in the wait window, and gives what moves its bar.
FeedbackSending::TProgress BeginWaitStep(const QString& caption) {
  frmPleaseWait->lblCaption->setText(_(caption));
  frmPleaseWait->pgbPleaseWait->setRange(0, 100);
  // The share is cut down to whole percent: 0.425 shows as 42. The work runs in the same thread as
  // the window, so without ProcessMessages the bar would not be repainted; this also lets clicks
  // through, which is why SendClick sets FBusy.
  const auto move = [](double share) {
    frmPleaseWait->pgbPleaseWait->setValue(static_cast<int>(share * 100));
    ProcessMessages();
  };
  move(0);
  return move;
}

}  // namespace

// lblTerms gets a reference to chbTerms while the members are initialised, so chbTerms has to stay
// declared before it.
TfrmFeedback::TfrmFeedback(QWidget* owner)
    : TForm(owner),
      sbxQuestions(new QScrollArea),
      pnlTerms(new TPanel),
      chbTerms(new QCheckBox),
      lblTerms(new TCheckBoxLabel(*chbTerms)),
      btnBackward(FormControls::NewButton("btnBackward", "Abbrechen")),
      btnSave(FormControls::NewButton("btnSave", "Speichern und schließen")),
      btnFeedback(FormControls::NewButton("btnFeedback", "Feedback abschicken", "BUTTONPREF")) {
  setObjectName("frmFeedback");
  setWindowTitle(ProgramTitle());
  setFixedSize(724, 528);
  QLabel* lblDescription = FormControls::NewLabel(
      "lblDescription",
      "Wir freuen uns sehr darüber, dass Sie uns dabei helfen die Orsel-Software noch besser zu machen. "
      "\r\nHier haben Sie die Möglichkeit uns Ihre Meinung mitzuteilen.\r\nGespannt warten wir auf Ihre "
      "Anregungen und Wünsche.\r\n\r\nHerzlichen Dank\r\nDas Orsel-Software-Programmiererteam");
  lblDescription->setWordWrap(true);
  sbxQuestions->setObjectName("sbxQuestions");
  sbxQuestions->setWidgetResizable(true);
  SetSkinSection(*sbxQuestions, "PANEL");
  SetUpTerms();

  auto* body = new QVBoxLayout;
  body->setContentsMargins(16, 14, 16, 8);
  body->setSpacing(10);
  body->addWidget(lblDescription);
  body->addWidget(sbxQuestions, 1);
  body->addWidget(pnlTerms);
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(0);
  rows->addLayout(body, 1);
  rows->addWidget(FormControls::NewBottomBar({btnBackward}, {btnSave, btnFeedback}));

  // Closes without StoreAnswers and Save: what was typed since the last save is dropped.
  SetButtonResult(*btnBackward, mrAbort);
  connect(btnSave, &QPushButton::clicked, this, [this] {
    // If saving fails, the window stays open and the entries are still there to try again.
    if (SaveFeedback(true)) SetModalResult(mrOk);
  });
  connect(btnFeedback, &QPushButton::clicked, this, &TfrmFeedback::SendClick);
}

void TfrmFeedback::SetUpTerms() {
  chbTerms->setObjectName("chbTerms");
  lblTerms->setObjectName("lblTerms");
  lblTerms->SetHtml(
      _(R"(Ich akzeptiere die <a href="TERMS">AGB</a> und die <a href="PRIVACYSTATEMENT">)"
        "Datenschutzerklärung</a> und bin damit einverstanden, dass mit meinem Feedback allgemeine "
        "Systeminformationen an den Dienstanbieter gesendet werden."));
  auto* row = new QHBoxLayout(pnlTerms);
  row->setContentsMargins(6, 4, 6, 4);
  row->setSpacing(2);
  row->addWidget(chbTerms, 0, Qt::AlignTop);
  row->addWidget(lblTerms, 1);
  // Takes back the colour with which SendClick points out the missing consent.
  connect(chbTerms, &QCheckBox::clicked, this, [this] { pnlTerms->SetColor(std::nullopt); });
  connect(lblTerms, &THtmlLabel::LinkActivated, this, [](const QString& link) {
    TExternalServices services(TContext<IOsTools>::GetInstance());
    if (link.toUpper() == "TERMS") services.ShowTerms();
    if (link.toUpper() == "PRIVACYSTATEMENT") services.ShowPrivacyStatement();
  });
}

void TfrmFeedback::BeforeShow() {
  try {
    // Loaded here and not in the constructor, so that a failure can be shown as a message and end
    // the dialog through its result.
    FFiles.emplace();
  } catch (const std::exception& error) {
    LogExceptAction("TfrmFeedback", "BeforeShow", error, eaRemoved, {}, llError);
    WarnOfFeedback(
        "Der Fragebogen konnte nicht gelesen werden.\rBitte wenden Sie sich an unseren Kundendienst.");
    return SetModalResult(mrAbort);
  }
  // Comes before BuildFeedback, since the sheet takes its rows from the list once and would miss a
  // later picture.
  if (FScreenshot) AddScreenshot();
  BuildFeedback();
  // The new picture stands last in the list, so the last note is the one that belongs to it.
  if (!FScreenshot || !FSheet->LastNote()) return;
  FSheet->LastNote()->setFocus();
  // Only the window that is shown knows how far it can scroll.
  PostTo(*this, [bar = sbxQuestions->verticalScrollBar()] { bar->setValue(bar->maximum()); });
}

void TfrmFeedback::AddScreenshot() {
  try {
    const QString file = FFiles->AddScreenshot(CaptureScreen());
    // The file is on the disk already, though the customer may still change their mind: any end
    // but mrOk deletes it again. The connection is made after the picture was saved, so there is a
    // file to delete.
    connect(this, &QDialog::finished, this, [file](int result) {
      if (result != mrOk) RemoveFile(file);
    });
  } catch (const std::exception& error) {
    // A failed picture costs a message but not the dialog; the questionnaire opens without it.
    LogExceptAction("TfrmFeedback", "AddScreenshot", error, eaRemoved, {}, llError);
    WarnOfFeedback("Das Bildschirmfoto konnte nicht gespeichert werden.");
  }
}

void TfrmFeedback::BuildFeedback() {
  // The click that asked for this may stand on the old sheet.
  if (QWidget* old = sbxQuestions->takeWidget()) ReleaseWindow(*old);
  // The scroll area owns the sheet from setWidget on. FSheet just points to the current one and
  // has to be set anew with each rebuild.
  FSheet = new TFeedbackSheet(*FFiles, MainApp.GetContainer()->GetSettings().GetLanguageId());
  sbxQuestions->setWidget(FSheet);
  FSheet->setAutoFillBackground(false);
  connect(FSheet, &TFeedbackSheet::RemoveClicked, this, &TfrmFeedback::RemoveScreenshot);
}

void TfrmFeedback::RemoveScreenshot(TXmlNode screenshot) {
  if (MainApp.GetUIServices()->GetUserConfirmation(
          _("Wollen Sie das aktuelle Bildschirmfoto\rwirklich löschen?")) != ctYes)
    return;
  // Brings the typed text into the nodes before the old sheet goes; otherwise the new one would
  // show the notes as they were. False leaves the list and the pictures on the disk alone, so the
  // removal becomes final with a later full save.
  SaveFeedback(false);
  FFiles->RemoveScreenshot(screenshot);
  QScrollBar* bar = sbxQuestions->verticalScrollBar();
  // Read before the rebuild, which replaces the sheet the position belongs to. It is set again in
  // a posted call, because the bar limits a value to its range and that range follows the new
  // layout.
  const int position = bar->value();
  BuildFeedback();
  PostTo(*this, [bar, position] { bar->setValue(position); });
}

bool TfrmFeedback::SaveFeedback(bool withScreenshots) {
  // Stays outside the try block: the entries reach the nodes even if the disk then refuses them.
  FSheet->StoreAnswers();
  try {
    FFiles->Save(withScreenshots);
    // Covers file errors alone; other exceptions pass on to the caller.
    return true;
  } catch (const EFileError& error) {
    LogExceptAction("TfrmFeedback", "SaveFeedback", error, eaRemoved, {}, llError);
    WarnOfFeedback(
        "Ihre Antworten konnten nicht gespeichert werden.\rBitte prüfen Sie, ob auf der Festplatte noch "
        "Platz ist.");
    return false;
  }
}

void TfrmFeedback::SendClick() {
  if (FBusy) return;
  {
    // The inner block ends the flag before SetModalResult is called below: CanClose refuses while
    // FBusy is set.
    const TBusyFlag busy(FBusy);
    // Has to come before IsModify, which would otherwise miss an answer given just now. With
    // nothing changed and nothing waiting, the click has no effect.
    FSheet->StoreAnswers();
    if (!FFiles->IsModify() || !HasCustomer()) return;
    if (!chbTerms->isChecked()) {
      pnlTerms->SetColor(TColor::FromRgb(0xEA, 0x9D, 0xA7));
      return WarnOfFeedback("Bitte bestätigen Sie die AGBs");
    }
    // Saved before sending, so that the answers lie on the disk and wait for another try if the
    // transfer fails.
    if (!SaveFeedback(true) || !Send()) return;
  }
  SetModalResult(mrOk);
}

// Shows the address form just when name or e-mail is missing. Its result is not asked for; the
// basket is tested again instead, so leaving the form without valid data gives false.
bool TfrmFeedback::HasCustomer() {
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  if (IsKnownByName(basket.GetCustomer())) return true;
  TfrmFeedbackAddress address(this, basket);
  LoadDesign(address);
  address.ShowModal();
  return IsKnownByName(basket.GetCustomer());
}

bool TfrmFeedback::Send() {
  IAppDataContainer& data = *MainApp.GetContainer();
  const TPleaseWait waiting(this, true);
  try {
    // Archive and upload are two steps, each with its own caption and a bar that starts at 0.
    const QString archive = FeedbackSending::WriteArchive(
        *FFiles, data.GetBasket().GetCustomer(), data.GetSettings(), BeginWaitStep("Feedbackgenerierung..."));
    const bool isSent =
        FeedbackSending::Upload(archive, data.GetSettings(), BeginWaitStep("Feedback-Übertragung..."), [] {
          WarnOfFeedback("Bitte überprüfen Sie Ihre Internetverbindung und \rversuchen Sie es erneut.");
        });
    // One address that was not reached is enough to keep the answers; SendClick then leaves the
    // window open.
    if (isSent) FFiles->Reset();
    return isSent;
  } catch (const std::exception& error) {
    // The cause goes into the log, while the customer gets the general message for code 67. This
    // covers an error in Reset too.
    LogExceptAction("TfrmFeedback", "Send", error, eaWrapped);
    Raise(EUserException(UserError(67)));
  }
}

void ShowFeedback(QWidget* owner, bool withScreenshot) {
  const TCallScope scope;
  TfrmFeedback form(owner);
  // Has to be set before the form is shown, as BeforeShow reads it.
  form.SetScreenshot(withScreenshot);
  LoadDesign(form);
  form.ShowModal();
}
