#include "shell/reports/frmSendReport.h"
#include "shell/services/SendBugReport.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

#include <QPlainTextEdit>
#include <QPushButton>

namespace {

/// Fails when it is on top again.
class TFailingModule : public IApplicationModule, public IActivateNotification {
 public:
  QString GetName() const override { return "FAILING"; }
  TContainerViewMode GetViewMode() const override { return cvmFullView; }
  void Close() override {}
  void Show(QWidget*, const TActionParam&) override {}
  void NotifyActivate() override { throw std::runtime_error("once more"); }
};

class TFailingBuilder : public IMvpBuilder {
 public:
  std::shared_ptr<IApplicationModule> Build() override { return std::make_shared<TFailingModule>(); }
  QString GetActionName() const override { return "FAILING"; }
};

class SendBugReport : public testing::Test {
 protected:
  SendBugReport() {
    TSendBugReportModuleBuilder builder;
    TFailingBuilder failing;
    Parts.Controller->AddModule(builder);
    Parts.Controller->AddModule(failing);
    Report.Lines = {"Fehlercode: 34", "Fehler bei der Auftragsgenerierung."};
  }
  bool AskAndClick(const char* button) {
    WhenShown([&, button](TForm& form) {
      EXPECT_TRUE(Parts.Controller->IsActionActive("EUREKALOG"));
      EXPECT_EQ(form.findChild<QPlainTextEdit*>("memErrorMessage")->toPlainText(), Report.Lines.join('\n'));
      form.findChild<QPlainTextEdit*>("memReproduceText")->setPlainText("Seite 7 gedreht");
      SaveShot(form, "SendBugReport");
      form.findChild<QPushButton*>(button)->click();
    });
    return AskForBugReport(Report);
  }

  TProgramParts Parts;
  TBugReport Report;
};

TEST_F(SendBugReport, AsksWhetherTheReportMayBeSent) {
  EXPECT_TRUE(AskAndClick("btnSend"));
  EXPECT_EQ(Report.ReproduceText, "Seite 7 gedreht");
  EXPECT_FALSE(AskAndClick("btnCancel"));
  EXPECT_FALSE(Parts.Controller->IsActionActive("EUREKALOG"));
}

TEST_F(SendBugReport, TakesTheAnswerAlsoWhenTheModuleBelowFailsAgain) {
  Parts.Controller->ExecuteOnTop("FAILING");
  EXPECT_TRUE(AskAndClick("btnSend"));
  MainApp.SetController(nullptr);
  EXPECT_ANY_THROW(AskForBugReport(Report)) << "nobody was asked";
}

}  // namespace
