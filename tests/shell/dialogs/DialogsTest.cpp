#include "foundation/core/Exceptions.h"
#include "platform/application/Messages.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/forms/MainWindow.h"
#include "platform/print/PrinterChoice.h"
#include "platform/web/BrowserPane.h"
#include "shell/dialogs/HtmlViewDialog.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/dialogs/MsgDlgHtm.h"
#include "shell/dialogs/MultilineMessageDialog.h"
#include "shell/dialogs/PleaseWaitOrder.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/modules/ControlTools.h"
#include "shell/services/OsSupportHint.h"
#include "shell/services/ViewerFrameMessage.h"
#include "shell/services/ViewerWebBrowser.h"
#include "shell/skin/DesignTools.h"
#include "shell/state/PaintWhileWaiting.h"
#include "shell/state/Variables.h"
#include "support/Hand.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>

#include <QCheckBox>
#include <QFile>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QPrinter>
#include <QProgressBar>
#include <QPushButton>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {
class Dialogs : public testing::Test {
 protected:
  TProgramParts Parts;
  IUIServices& Services = *MainApp.GetUIServices();
};

QPushButton* Button(TForm& form, const char* name) { return form.findChild<QPushButton*>(name); }

const char* const Prices =
    "<font face=\"Arial\" size=\"10\"><b>Abzüge</b> im 10 x 15 Format erhalten Sie zu attraktiven "
    "Staffelpreisen: </b><br><br><IND x=\"20\">1 - 49 Stück:<IND x=\"140\">0,19 EUR/Stück<br>"
    "<IND x=\"20\">50 - 99 Stück:<IND x=\"140\">0,17 EUR/Stück<br><IND x=\"20\">ab 100 Stück:"
    "<IND x=\"140\">0,15 EUR/Stück</font>";
}  // namespace

TEST_F(Dialogs, MessagesAndQuestionsGiveTheirAnswers) {
  const struct {
    const char* Shot;
    std::function<TConfirmationType(IUIServices&)> Ask;
    const char* Buttons;  ///< those that show
    const char* Pressed;  ///< one of them, "Escape" or "close"
    TConfirmationType Answer;
  } cases[] = {
      {"message_information",
       [](IUIServices& ui) {
         ui.ShowInfoMessage("Ihr Projekt wurde gespeichert.");
         return ctYes;
       },
       "btnOK", "btnOK", ctYes},
      {"message_warning",
       [](IUIServices& ui) {
         ui.ShowWarningMessage(
             "Auf dem Laufwerk ist nicht genug Platz, um das Fotobuch zu speichern.\r\rBitte "
             "löschen Sie nicht mehr benötigte Dateien oder wählen Sie in den Einstellungen ein "
             "anderes Projektverzeichnis. Ihre Gestaltung bleibt bis dahin geöffnet.");
         return ctYes;
       },
       "btnOK", "Escape", ctYes},
      {"message_confirmation",
       [](IUIServices& ui) { return ui.GetUserConfirmation("Möchten Sie die Seite wirklich löschen?"); },
       "btnYes btnNo", "btnNo", ctNo},
      {"message_long",
       [](IUIServices& ui) {
         return ui.GetUserConfirmation(
             "Diese Fotos wurden nicht gefunden:\r" +
             QString("/home/anna/Bilder/Urlaub an der See/IMG_2043.jpg\r").repeated(40));
       },
       "btnYes btnNo", "btnYes", ctYes},
      {nullptr, [](IUIServices& ui) { return ui.GetUserConfirmation("?"); }, "btnYes btnNo", "Escape",
       ctAbort},
      {nullptr, [](IUIServices& ui) { return ui.GetUserConfirmation("?"); }, "btnYes btnNo", "close",
       ctAbort},
      {"message_confirmation_advanced",
       [](IUIServices& ui) {
         return ui.GetUserConfirmationAdv(
             "Möchten Sie Ihre Änderungen speichern, bevor Sie den Editor verlassen?");
       },
       "btnYes btnNo btnAbort", "btnAbort", ctAbort},
      {"message_html",
       [](IUIServices& ui) {
         ui.ShowInfoMessageHtm(Prices);
         return ctYes;
       },
       "btnOK", "btnOK", ctYes},
      {"message_html_captions",
       [](IUIServices& ui) {
         return ui.GetUserConfirmationHtm(
             "Ihr Warenkorb enthält <b>3 Produkte</b>. Möchten Sie sie aufheben?",
             {"Aufheben", "Leeren", "unbenutzt"});
       },
       "btnYes btnNo", "btnYes", ctYes},
      {"message_html_long",
       [](IUIServices& ui) {
         return ui.GetUserConfirmationAdvHtm(QString("Zeile mit Text<br>").repeated(40));
       },
       "btnYes btnNo btnAbort", "btnNo", ctNo},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Shot ? test.Shot : test.Pressed);
    WhenShown([&](TForm& form) {
      QStringList shown;
      for (const char* name : {"btnOK", "btnYes", "btnNo", "btnAbort"})
        if (Button(form, name)->isVisible()) shown << name;
      EXPECT_EQ(shown.join(' '), test.Buttons);
      EXPECT_EQ(form.windowTitle(), "Velmora");
      EXPECT_LE(form.height(), 560) << "small screens must show the buttons";
      if (test.Shot) SaveShot(form, test.Shot);
      if (QString(test.Pressed) == "Escape")
        QTest::keyClick(&form, Qt::Key_Escape);
      else if (QString(test.Pressed) == "close")
        form.close();
      else
        Button(form, test.Pressed)->click();
    });
    EXPECT_EQ(test.Ask(Services), test.Answer);
  }
}

TEST_F(Dialogs, AQuestionOfThreeHasEqualButtonsAndAShortMessageTheHeightOfItsSign) {
  TfrmMsgDlg dialog;
  dialog.Initialize("ConfirmationAdvanced", "?");
  dialog.ShowForm();
  const auto& buttons = dialog.Buttons;
  EXPECT_EQ(buttons.btnYes->width(), buttons.btnAbort->width());
  EXPECT_EQ(buttons.btnNo->x() - buttons.btnYes->geometry().right() - 1, 10);
  EXPECT_EQ(dialog.height(), buttons.imgInformation->geometry().bottom() + 1 + 30 + 90);
}

TEST_F(Dialogs, AMessageWidensForLinesThatWereBrokenByHandButNotForAParagraph) {
  const QString line = "Es konnte keine Verbindung zu PayPal hergestellt werden.";
  TfrmMsgDlg word, lines, paragraph;
  word.Initialize("Warning", "Eins\rZwei");
  lines.Initialize("Warning", line + '\r' + line);
  paragraph.Initialize("Warning", line + ' ' + line);
  for (TfrmMsgDlg* each : {&word, &lines, &paragraph}) each->ShowForm();
  EXPECT_EQ(lines.lblMessage->height(), word.lblMessage->height());
  EXPECT_GT(lines.width(), word.width());
  EXPECT_EQ(paragraph.width(), word.width());
}

TEST_F(Dialogs, AProgressJobReportsAndCannotLeaveItsWindowOpen) {
  const auto run = [&](bool canAbort, const TProgressCallBack& job) {
    return Services.ExecuteModalProgress("Fotos werden übernommen",
                                         "Ihre Fotos werden in das Projekt kopiert.", canAbort, job);
  };
  EXPECT_EQ(run(true,
                [](IUIModalProgress& progress) {
                  progress.SetMax(40);
                  EXPECT_EQ(progress.GetPosition(), 0);
                  progress.SetPosition(13);
                  progress.SetHint(
                      "/home/anna/Bilder/Urlaub_an_der_See_mit_Oma_Opa_und_allen_Kindern_2023/IMG_2043.jpg");
                  auto* form = qobject_cast<TForm*>(QApplication::activeModalWidget());
                  ASSERT_TRUE(form);
                  EXPECT_EQ(form->findChild<QLabel*>("lblPosition")->text(), "13 / 40");
                  SaveShot(*form, "progress");
                  EXPECT_FALSE(progress.GetAborted());
                  Button(*form, "btnAbort")->click();
                  EXPECT_TRUE(progress.GetAborted());
                  EXPECT_TRUE(form->isVisible()) << "the job decides when it ends";
                  progress.Close(ctNo);
                }),
            ctNo);
  EXPECT_EQ(run(false,
                [](IUIModalProgress& progress) {
                  auto* form = qobject_cast<TForm*>(QApplication::activeModalWidget());
                  ASSERT_TRUE(form);
                  EXPECT_FALSE(Button(*form, "btnAbort")->isVisible());
                  form->close();
                  EXPECT_TRUE(form->isVisible());
                  EXPECT_FALSE(progress.GetAborted());
                  progress.Close(ctYes);
                }),
            ctYes);
  try {
    run(true, [](IUIModalProgress&) { throw std::runtime_error("disk full"); });
    ADD_FAILURE();
  } catch (const std::runtime_error& error) {
    EXPECT_STREQ(error.what(), "disk full");
  }
  EXPECT_EQ(QApplication::activeModalWidget(), nullptr);
  run(false, [](IUIModalProgress& progress) {
    const QWidget& form = *QApplication::activeModalWidget();
    const auto shown = [&] { return form.findChild<QLabel*>("lblPosition")->text(); };
    progress.SetPosition(50);
    progress.SetMax(20);
    EXPECT_EQ(shown(), "20 / 20");
    progress.SetPosition(-3);
    EXPECT_EQ(shown(), "0 / 20");
    progress.SetPosition(21);
    EXPECT_EQ(shown(), "20 / 20");
    progress.SetMax(0);
    EXPECT_EQ(shown(), "0 / 0");
    EXPECT_EQ(form.findChild<QProgressBar*>()->text(), "0%") << "empty, and not one that runs to and fro";
    progress.Close(ctYes);
  });
  // A job that gives no answer leaves the window to the user.
  EXPECT_EQ(run(false, [](IUIModalProgress&) { WhenShown([](TForm& form) { form.close(); }); }), ctNo);
}

TEST_F(Dialogs, TheWaitWindowGoesAwayWithItsScope) {
  QWidget owner;
  owner.resize(600, 400);
  owner.show();
  try {
    const TPleaseWait wait(&owner, true);
    ASSERT_TRUE(frmPleaseWait);
    frmPleaseWait->lblCaption->setText("Projekte werden aktualisiert...");
    frmPleaseWait->pgbPleaseWait->setValue(60);
    EXPECT_FALSE(owner.isEnabled());
    EXPECT_TRUE(frmPleaseWait->isEnabled());
    SaveShot(*frmPleaseWait, "please_wait");
    throw std::runtime_error("in the middle");
  } catch (const std::runtime_error&) {
  }
  EXPECT_FALSE(frmPleaseWait);
  EXPECT_TRUE(owner.isEnabled());
  EXPECT_FALSE(QApplication::overrideCursor());
  owner.setEnabled(false);
  PleaseWait(false, false, &owner);
  EXPECT_TRUE(owner.isEnabled());
}

TEST_F(Dialogs, AWaitWindowThatCannotBeShownLeavesNothingDisabled) {
  Variables::xmlPortal = TXmlDocument::FromBytes(
      "<portal><design><defaults><colors/></defaults><forms><form id='frmPleaseWait'><components><component "
      "name='lblCaption' "
      "color='grass'/></components></form></forms></design></portal>");
  QWidget owner;
  EXPECT_THROW(TPleaseWait(&owner, true), EConversionError);
  Variables::xmlPortal = nullptr;
  EXPECT_TRUE(owner.isEnabled());
  EXPECT_FALSE(frmPleaseWait);
  EXPECT_FALSE(QApplication::overrideCursor());
}

TEST_F(Dialogs, WaitWindowsStayUntilTheOutermostScopeEnds) {
  QWidget owner;
  {
    const TPleaseWait wait(&owner);
    { const TPleaseWait inner(&owner); }
    ASSERT_TRUE(frmPleaseWait);
    frmPleaseWait->close();
    EXPECT_TRUE(frmPleaseWait->isVisible());
    EXPECT_FALSE(owner.isEnabled());

    const TPleaseWaitProgress progress(&owner, "Artikel werden geladen...", 20);
    { TPleaseWaitProgress(&owner, "Anlässe werden geladen...", 5).SetPosition(3); }
    ASSERT_TRUE(frmPleaseWaitProgress);
    EXPECT_EQ(frmPleaseWaitProgress->pgbPleaseWait->value(), 3);
  }
  EXPECT_FALSE(frmPleaseWaitProgress);
  EXPECT_TRUE(owner.isEnabled());
}

TEST_F(Dialogs, WhatIsClickedDuringAWaitIsForgotten) {
  const std::pair<const char*, std::function<void(QWidget&, const std::function<void()>&)>> waits[] = {
      {"PleaseWait",
       [](QWidget& owner, const auto& work) {
         const TPleaseWait wait(&owner);
         work();
       }},
      {"PleaseWaitProgress",
       [](QWidget& owner, const auto& work) {
         TPleaseWaitProgress wait(&owner, "Projekt wird geladen...", 20);
         work();
         wait.SetPosition(20);
       }},
      {"ModalProgress",
       [this](QWidget&, const auto& work) {
         Services.ExecuteModalProgress("", "", true, [&](IUIModalProgress& progress) {
           work();
           progress.Close(ctYes);
         });
       }},
      {"a call to the shop", [](QWidget&, const auto& work) {
         work();
         PaintWhileWaiting({});
       }}};
  for (const auto& [name, wait] : waits) {
    QWidget owner;
    QPushButton button("Abbrechen", &owner);
    owner.show();
    int clicks = 0;
    QObject::connect(&button, &QPushButton::clicked, [&] { ++clicks; });
    const auto click = [&] {
      Hand::Point(button, {5, 5});
      Hand::Click(button, {5, 5});
    };
    wait(owner, click);
    ASSERT_TRUE(WaitUntil([] { return !IsForgettingInput(); }));
    ProcessMessages();
    EXPECT_EQ(clicks, 0) << name;
    click();
    ProcessMessages();
    EXPECT_EQ(clicks, 1) << name;
  }
}

TEST_F(Dialogs, PagesAreShownPrintedAndSaved) {
  QTemporaryDir folder;
  const QString page = folder.filePath("Terms.de"), pdf = folder.filePath("Terms.pdf");
  QFile file(page);
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write(
      "<h2>Lieferzeiten</h2><p>Fotob\xc3\xbc"
      "cher verlassen unser Haus nach <b>f\xc3\xbcnf Werktagen</b>, "
      "Abz\xc3\xbcge schon nach zwei.</p><ul><li>Kalender: 4 Tage</li><li>Karten: 3 Tage</li></ul>");
  file.close();
  const auto choice = SetPrinterChoice(PrintToPdf(pdf));
  WhenShown([&](TForm& form) {
    EXPECT_EQ(form.windowTitle(), "Lieferzeiten");
    EXPECT_TRUE(Button(form, "btnSave")->isVisible());
    SaveShot(form, "html_viewer");
    Button(form, "btnPrint")->click();
    QTimer::singleShot(50, &form, [&] {
      auto* dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
      ASSERT_TRUE(dialog);
      dialog->findChild<QLineEdit*>()->setText(folder.filePath("Copy"));
      QMetaObject::invokeMethod(dialog, "accept");
    });
    Button(form, "btnSave")->click();
    Button(form, "btnClose")->click();
  });
  Services.ShowHtmlFile("Lieferzeiten", page, true, 600, 400);
  EXPECT_GT(QFile(pdf).size(), 1000);
  EXPECT_EQ(QFile(folder.filePath("Copy.htm")).size(), QFile(page).size());
  SetPrinterChoice(choice);

  WhenShown([&](TForm& form) {
    EXPECT_EQ(Button(form, "btnClose")->text(), "OK");
    EXPECT_FALSE(Button(form, "btnPrint")->isVisible());
    form.close();
  });
  Services.ShowHtmlText("Hinweis", "Text", 400, 300, true);
  try {
    Services.ShowHtmlFile("x", folder.filePath("missing.de"), false, 400, 300);
    ADD_FAILURE();
  } catch (const EUserException& error) {
    EXPECT_EQ(error.Usercode(), 9);
    EXPECT_TRUE(error.InnerException());
  }
}

TEST_F(Dialogs, AFailingPrinterIsToldToTheUser) {
  const auto choice = SetPrinterChoice(PrintToPdf("/no/such/folder/x.pdf"));
  TfrmViewerHtml viewer;
  viewer.ShowForm();
  WhenShown([](TForm& form) {
    SaveShot(form, "printing_failed");
    Button(form, "btnOK")->click();
  });
  viewer.btnPrint->click();
  SetPrinterChoice(choice);
}

TEST_F(Dialogs, TheOtherWindowsBelongToTheSameFamily) {
  const auto shoot = [](TForm& form, const char* name) {
    form.ShowForm();
    ProcessMessages();
    SaveShot(form, name);
  };
  TfrmViewerHtmlMessage note;
  note.btnOk->show();
  note.btnOk->move(197, note.btnOk->y());
  note.btnClose->setText("Projektverzeichnis wählen");
  note.btnClose->setGeometry(323, note.btnClose->y(), 190, note.btnClose->height());
  note.chbDisable->hide();
  note.resize(529, 270);
  note.HTMLViewer->LoadText(
      "<font face=\"Arial\" size=\"10\"><b>Ihr Projektverzeichnis wurde nicht gefunden.</b><br><br>Das "
      "Verzeichnis "
      "\"Projekte\" liegt auf einem Laufwerk, das nicht mehr angeschlossen ist. Das Programm verwendet "
      "deshalb "
      "vorerst sein eigenes Verzeichnis.</font>");
  shoot(note, "html_message");

  TfrmPleaseWaitOrder order;
  order.lblTotal->setText("Gesamt: 2 von 5");
  order.lblProject->setText("Fotobuch \"Sommer an der See mit Oma, Opa und allen Kindern\" wird vorbereitet");
  order.pgbTotal->setValue(40);
  order.pgbProject->setValue(75);
  shoot(order, "please_wait_order");

  TfrmOsSupportHint hint;
  hint.imgLogo->SetImage(DrawMessageSign(TMessageSign::Information, 90, 1));
  hint.lblHint->SetHtml(
      "<b>Ihr Betriebssystem wird bald nicht mehr unterstützt.</b><br><br>Bitte installieren Sie die "
      "angebotenen Aktualisierungen, damit Sie Ihre Projekte auch künftig bestellen können. "
      "<a href=\"https://example.org\">Mehr erfahren</a>");
  shoot(hint, "os_support_hint");

  TfrmWebBrowser help;
  help.pnlDisable->setVisible(true);
  QTemporaryDir folder;
  QFile page(folder.filePath("HELP.de"));
  ASSERT_TRUE(page.open(QIODevice::WriteOnly));
  page.write(
      "<body style='font-family:Open Sans;margin:40px'><h1>Hilfe</h1><p>So entsteht Ihr "
      "Fotobuch.</p></body>");
  page.close();
  QSignalSpy loaded(help.wb, &TBrowserPane::NavigationFinished);
  help.wb->Navigate(page.fileName());
  help.ShowForm();
  EXPECT_TRUE(loaded.wait(20000));
  QTest::qWait(200);
  SaveShot(help, "help_browser");
  TfrmViewerFrameMessage message;
  message.btnYes->show();
  QSignalSpy message_loaded(message.WebBrowser, &TBrowserPane::NavigationFinished);
  message.WebBrowser->Navigate(page.fileName());
  message.ShowForm();
  EXPECT_TRUE(message_loaded.wait(20000));
  QTest::qWait(200);
  SaveShot(message, "web_page_message");
}

TEST_F(Dialogs, AMultilineDialogShowsOnlyWhatItWasGiven) {
  const auto view = TDialogViewFactory().CreateMultilineDialogView();
  WhenShown([](TForm& form) {
    EXPECT_FALSE(form.findChild<QLabel*>("lblHeadline")->isVisible());
    QTest::keyClick(form.focusWidget(), Qt::Key_Return);
  });
  EXPECT_TRUE(view->ExecuteView(nullptr, mvmDesigned));
  view->SetHeadline("Einige Fotos konnten nicht übernommen werden");
  view->SetTextAbove("Die folgenden Dateien sind beschädigt:");
  view->SetTextBelow("Alle anderen Fotos liegen in Ihrem Projekt.");
  view->SetCaptionOkButton("Zurück");
  for (int i = 1; i < 20; ++i) view->AddLine(QString("D:\\Bilder\\Urlaub\\IMG_%1.jpg").arg(2000 + i));
  WhenShown([](TForm& form) {
    SaveShot(form, "multiline_dialog");
    form.close();
  });
  EXPECT_FALSE(view->ExecuteView(nullptr, mvmDesigned));
}

TEST_F(Dialogs, BeforeTheStartHasInstalledThemTheServicesShowNothing) {
  MainApp.SetUIServices(nullptr);
  bool ran = false;
  EXPECT_EQ(MainApp.GetUIServices()->GetUserConfirmation("?"), ctAbort);
  EXPECT_EQ(
      MainApp.GetUIServices()->ExecuteModalProgress("", "", true, [&](IUIModalProgress&) { ran = true; }),
      ctAbort);
  EXPECT_FALSE(ran);
}

TEST(ControlTools, LocksAreCountedAndForgottenOnesUnlock) {
  TControlTools tools;
  QWidget control;
  auto first = tools.LockControl(&control);
  {
    auto second = tools.LockControl(&control);
    second.UnlockControl();
    second.UnlockControl();
    EXPECT_FALSE(control.updatesEnabled());
  }
  { const auto forgotten = tools.LockControl(&control); }
  EXPECT_FALSE(control.updatesEnabled());
  first.UnlockControl();
  EXPECT_TRUE(control.updatesEnabled());
  EXPECT_NO_THROW(tools.LockControl(nullptr).UnlockControl());
}
