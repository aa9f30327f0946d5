/*
 * Drives the feedback form end to end: it opens over a small main window, is operated through its
 * widgets, and the checks then look at what a local test shop received and what stayed on disk. A
 * test hands its actions to Open, which registers them before the form is shown, so they run while
 * the form is up and the checks after Open see the outcome. Answers, the screenshot list and the
 * pictures lie in files, so a later Open within one test starts from what the earlier one left.
 */
#include "basket/customer/AddressFields.h"
#include "basket/customer/FormControls.h"
#include "basket/feedback/frmFeedback.h"
#include "basket/feedback/frmFeedbackAddress.h"
#include "foundation/config/CryptingTools.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Panel.h"
#include "platform/forms/MainWindow.h"
#include "sampleshop/FeedbackService.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/skin/Skin.h"
#include "support/BasketProgram.h"
#include "support/HttpServer.h"
#include "support/KeptMessages.h"
#include "support/Shots.h"
#include "support/TestShop.h"
#include "support/WhenShown.h"

#include <QCheckBox>
#include <QPlainTextEdit>
#include <QRadioButton>
#include <QScopeGuard>
#include <QScrollArea>
#include <QScrollBar>
#include <QTest>

namespace {

class Feedback : public testing::Test {
 protected:
  Feedback() {
    LoadSkin("portal/KeyAccount/Skin.qss");
    Main.resize(300, 200);
    Main.show();
    SetMainWindow(&Main);
  }

  // The action has to be registered before ShowFeedback, which brings up the form it waits for.
  // Checks that follow a call rely on the action having run by the time Open returns.
  void Open(bool withScreenshot, const std::function<void(TfrmFeedback&)>& act) {
    WhenShown<TfrmFeedback>(act);
    ShowFeedback(&Main, withScreenshot);
  }
  template <class T>
  static QList<T*> Named(const TfrmFeedback& form, const QString& start) {
    // The name's beginning is used as a regular expression anchored at the start, so "Shot_" finds
    // the note fields of all listed screenshots. Only the scrolled content is searched; labels
    // outside it need findChild on the form.
    return form.sbxQuestions->widget()->findChildren<T*>(QRegularExpression('^' + start));
  }
  static void Answer(TfrmFeedback& form) {
    // Index 2 is the third button, which the sent file holds as rating index 3. The note carries
    // markup characters and an empty line to show that the former survive and the latter is not
    // stored.
    Named<QWidget>(form, "QR_2").at(0)->findChildren<QRadioButton*>().at(2)->click();
    Named<QPlainTextEdit>(form, "QN_5").at(0)->insertPlainText("Mehr <Rahmen> & Farben\n\nDanke");
  }
  static void SetUploads(const QStringList& addresses) {
    const auto connections = TXmlDocument::FromFile(ResourcesFolder() + "Connections.xml");
    TXmlNode uploads = connections->Root().Child("uploads");
    // The old addresses go first, so the list given is the whole list afterwards; an empty one
    // leaves no upload address at all.
    uploads.Clear();
    for (const QString& address : addresses)
      uploads.Append("upload").SetAttribute("url", TCryptingTools().GetEncrypt(address));
    connections->SaveToFile(ResourcesFolder() + "Connections.xml");
  }
  static QStringList Pictures() { return ListFiles(ProgramFolder() + "Screenshots"); }
  static QByteArray Stored(const QString& name) { return ReadFile(ResourcesFolder() + name); }
  // Each entry is used as a path prefix for the files of one delivery, so a file name is appended
  // without a separator.
  QStringList Received() const { return Shop->Service<TFeedbackService>().Received(); }

  // Members are destroyed in reverse order: the main window goes first, while messages, shop and
  // program still exist.
  TBasketProgram Program;
  TTestShop Shop;
  TKeptMessages Messages;
  TForm Main;
};

TEST_F(Feedback, UnderWaylandAScreenshotShowsTheMainWindow) {
  qputenv("WAYLAND_DISPLAY", "wayland-0");
  // The variable belongs to the whole process, so the guard removes it even if the test is left
  // early; otherwise later tests would run as under Wayland.
  const auto restore = qScopeGuard([] { qunsetenv("WAYLAND_DISPLAY"); });
  Open(true, [this](TfrmFeedback& form) {
    // Without a picture, value(0) yields an empty name and the image is null, so the comparison
    // fails instead of reading past the list.
    EXPECT_EQ(QImage(ProgramFolder() + "Screenshots/" + Pictures().value(0)).size(), Main.size());
    form.btnBackward->click();
  });
}

TEST_F(Feedback, ReachesTheShopWithItsScreenshotOnceNameAndTermsAreThere) {
  Open(true, [&](TfrmFeedback& form) {
    EXPECT_FALSE(form.findChild<QLabel*>("lblDescription")->text().contains("Orsel"));
    const QScrollBar& bar = *form.sbxQuestions->verticalScrollBar();
    // The form opens scrolled down to the new screenshot. The maximum must be above 0, because
    // with nothing to scroll both values would be 0 and the comparison would prove nothing.
    EXPECT_TRUE(bar.maximum() > 0 && bar.value() == bar.maximum());
    Answer(form);
    Named<QPlainTextEdit>(form, "Shot_").at(0)->insertPlainText("Hier klemmt es");
    // Each address dialog needs its handler before the click that opens it. Aborting the first one
    // sends nothing, and the next click asks for the address again.
    WhenShown<TfrmFeedbackAddress>([](TfrmFeedbackAddress& address) { address.btAbort->click(); });
    form.btnFeedback->click();
    WhenShown<TfrmFeedbackAddress>([](TfrmFeedbackAddress& address) {
      address.Fields->edtFirstname->setText("Anna");
      address.Fields->edtLastname->setText("Müller");
      address.btNext->click();
      // The email is still empty here, so the first click on btNext only marks the field and
      // leaves the dialog open for the second try.
      EXPECT_TRUE(FormControls::IsMarked(*address.Fields->edtEmail));
      SaveShot(address, "feedback-address");
      address.Fields->edtEmail->setText("anna@example.org");
      address.btNext->click();
    });
    form.btnFeedback->click();
    // The address is complete but the terms are not accepted: one message and a coloured panel
    // take the place of sending.
    EXPECT_EQ(Messages.Take().size(), 1);
    EXPECT_TRUE(form.pnlTerms->Color());
    SaveShot(form, "feedback-screenshot");
    // A click on the label, not on the box itself, has to be enough to accept the terms and clear
    // the colour.
    QTest::mouseClick(form.lblTerms, Qt::LeftButton, {}, {4, 8});
    EXPECT_FALSE(form.pnlTerms->Color());
    form.btnFeedback->click();
  });
  ASSERT_EQ(Received().size(), 1);
  const auto sent = TXmlDocument::FromFile(Received()[0] + "Feedback.xml");
  const TXmlNode questions = sent->Root().Child("questions"),
                 screenshot = sent->Root().FindDeep("screenshot");
  EXPECT_EQ(questions.ChildAt(1).Child("rating").AttributeOr("index"), "3");
  // Three lines were typed, the middle one empty, and two children are stored.
  EXPECT_EQ(questions.ChildAt(4).Child("note").ChildCount(), 2);
  EXPECT_EQ(questions.ChildAt(4).Child("note").FirstChild().Text(), "Mehr <Rahmen> & Farben");
  EXPECT_EQ(screenshot.Child("note").FirstChild().Text(), "Hier klemmt es");
  EXPECT_FALSE(QImage(Received()[0] + screenshot.AttributeOr("file")).isNull());
  EXPECT_EQ(sent->Root().Child("customer").Child("lastname").Text(), "Müller");
  EXPECT_EQ(sent->Root().Child("system").Child("version").Text(), "1.0.0");

  // A successful delivery resets the stored state: answers, screenshot notes and pictures are all
  // gone, which is why the next opening has nothing to send.
  EXPECT_FALSE(TFeedbackXmlHelper().IsFeedbackModified());
  EXPECT_FALSE(Stored("Feedback.xml").contains("Rahmen") || Stored("Screenshots.xml").contains("klemmt"));
  EXPECT_EQ(Pictures(), QStringList());
  Open(false, [](TfrmFeedback& form) {
    form.chbTerms->click();
    form.btnFeedback->click();
    SaveShot(form, "feedback");
    form.btnBackward->click();
  });
  EXPECT_EQ(Received().size(), 1) << "nothing was changed, so nothing is sent";
}

TEST_F(Feedback, KeepsWhatWasSavedAndTheNotesOfOtherScreenshots) {
  // Leaving with Escape drops the screenshot just taken, whereas the two saved runs below each
  // leave a picture.
  Open(true, [](TfrmFeedback& form) { QTest::keyClick(&form, Qt::Key_Escape); });
  EXPECT_EQ(Pictures(), QStringList());
  for (int i = 0; i < 2; ++i) Open(true, [](TfrmFeedback& form) { form.btnSave->click(); });
  const QStringList pictures = Pictures();
  Open(false, [&](TfrmFeedback& form) {
    EXPECT_EQ(Named<QLabel>(form, "Number_").at(1)->text(), "6.2.");
    Named<QPlainTextEdit>(form, "Shot_").at(1)->insertPlainText("Bleibt");
    // Removing the first screenshot moves the second one's note field to index 0 with its text
    // intact. The picture file itself stays until btnSave is clicked, so the list on disk is
    // unchanged at this point.
    Named<QPushButton>(form, "Remove_").at(0)->click();
    EXPECT_EQ(Named<QPlainTextEdit>(form, "Shot_").at(0)->toPlainText(), "Bleibt");
    EXPECT_EQ(Pictures(), pictures);
    form.btnSave->click();
  });
  EXPECT_EQ(Pictures(), pictures.mid(1));
  EXPECT_TRUE(Stored("Screenshots.xml").contains("Bleibt"));
  EXPECT_TRUE(TFeedbackXmlHelper().IsFeedbackModified());
}

TEST_F(Feedback, StaysOpenWithItsAnswersUntilEveryAddressHasIt) {
  Program.SetCustomer();
  // One entry points out of the screenshots folder to an existing file, the other to a missing
  // one. Neither may show up in the form, nor may the first be sent along.
  WriteFileSafely(
      ResourcesFolder() + "Screenshots.xml",
      "<screenshots><screenshot file='../Resources/Basket.xml'/><screenshot file='gone.jpg'/></screenshots>");
  const THttpServer refusing;
  Open(false, [&](TfrmFeedback& form) {
    EXPECT_TRUE(Named<QPushButton>(form, "Remove_").isEmpty());
    Answer(form);
    form.chbTerms->click();
    // No address at all and an address that refuses both have to end in the same user error.
    // Afterwards the form must be enabled again and the waiting window gone, or the user could not
    // retry.
    for (const QStringList& addresses : {QStringList(), QStringList(refusing.Address(""))}) {
      SetUploads(addresses);
      try {
        form.btnFeedback->click();
        ADD_FAILURE();
      } catch (const EUserException& error) {
        EXPECT_EQ(error.Usercode(), 67);
      }
      EXPECT_TRUE(form.isEnabled() && !frmPleaseWait);
    }
    // One of two addresses takes the feedback. That is not enough to close the form: a message
    // appears and the answers stay, ready to be saved.
    SetUploads({ShopAddress(NoShopPort), Shop->Address("/upload")});
    form.btnFeedback->click();
    EXPECT_EQ(Messages.Take().size(), 1);
    EXPECT_TRUE(form.isVisible());
    form.btnSave->click();
  });
  ASSERT_EQ(Received().size(), 1);
  EXPECT_EQ(ListFiles(Received()[0]), QStringList("Feedback.xml"));
  // This was the third attempt with the same form, and the customer must still be in the file
  // once, not once per attempt. The saved copy holds the answers without the customer.
  EXPECT_EQ(ReadFile(Received()[0] + "Feedback.xml").count("<customer"), 1);
  EXPECT_TRUE(Stored("Feedback.xml").contains("Rahmen"));
  EXPECT_FALSE(Stored("Feedback.xml").contains("<customer"));
}

TEST_F(Feedback, DoesWithoutItsListButNotWithoutItsQuestions) {
  // A broken screenshot list does not keep the form from opening. Broken or missing questions do:
  // ShowFeedback then returns with a message, so no handler is registered for those two calls, and
  // no picture is left behind.
  WriteFileSafely(ResourcesFolder() + "Screenshots.xml", "<screensh");
  Open(false, [](TfrmFeedback& form) { form.close(); });
  WriteFileSafely(ResourcesFolder() + "Feedback.xml", "<feedb");
  ShowFeedback(&Main, true);
  RemoveFile(ResourcesFolder() + "Feedback.xml");
  ShowFeedback(&Main, false);
  EXPECT_EQ(Messages.Take().size(), 2);
  EXPECT_EQ(Pictures(), QStringList());
}

}  // namespace
