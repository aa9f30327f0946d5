#include "platform/controls/HtmlLabel.h"
#include "projects/ui/BackupInfo.h"
#include "shell/modules/PresenterAdapter.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

#include <QPushButton>
#include <QTest>

namespace {

class TfrmMain : public TForm, public IMainForm {
 public:
  using TForm::TForm;
  QWidget* FindControl(const QString&) const override { return const_cast<TfrmMain*>(this); }
  void ShowStartsite() override {}
  void ShowDesignSelection(const QString&) override {}
};

class BackupInfo : public testing::Test {
 protected:
  BackupInfo() {
    Add(TMainFormAdapterBuilder(FormClass<TfrmMain>()));
    Add(TBackupInfoModuleBuilder());
    Parts.Controller->ExecuteOnTop("MAIN");
  }
  template <class T>
  void Add(T builder) {
    Parts.Controller->AddModule(builder);
  }
  /// Shows the module, lets `act` work on its window, and gives the result.
  int Show(TProjectRepairState state, const std::function<void(TfrmBackupInfoDialog&)>& act) {
    const auto param = ::BackupInfoParam(state);
    WhenShown([&](TForm& form) { act(dynamic_cast<TfrmBackupInfoDialog&>(form)); });
    Parts.Controller->ExecuteOnTop("BACKUPINFO", param);
    return param->GetModalResult();
  }

  TProgramParts Parts;
};

}  // namespace

TEST_F(BackupInfo, LetsARestoredProjectBeOpened) {
  EXPECT_EQ(Show(prsBackupImported,
                 [](TfrmBackupInfoDialog& form) {
                   SaveShot(form, "BackupRestored");
                   EXPECT_TRUE(form.lblInfo->Html().contains("wiederhergestellt"));
                   form.btnOpenProject->click();
                 }),
            mrOk);
  EXPECT_EQ(Show(prsBackupImported, [](TfrmBackupInfoDialog& form) { form.close(); }), mrNone);
  EXPECT_EQ(Parts.Controller->GetActiveModule()->GetName(), "MAIN");
}

TEST_F(BackupInfo, LeadsToTheCustomerService) {
  static int opened = 0;
  class TfrmInfo : public TForm {
   public:
    explicit TfrmInfo(QWidget* owner) : TForm(owner) { ++opened; }
    void BeforeShow() override { SetModalResult(mrOk); }
  };
  Add(TAdapterBuilder("INFO", FormClass<TfrmInfo>(), mvmDesigned));
  EXPECT_EQ(Show(prsAllBackupsDamaged,
                 [](TfrmBackupInfoDialog& form) {
                   SaveShot(form, "BackupsDamaged");
                   EXPECT_FALSE(form.btnOpenProject->isVisible());
                   form.btnService->click();
                   EXPECT_TRUE(form.isVisible());
                   form.close();
                 }),
            mrNone);
  EXPECT_EQ(opened, 1);
}

TEST_F(BackupInfo, WantsToKnowWhatHappened) {
  EXPECT_ANY_THROW(Parts.Controller->ExecuteOnTop("BACKUPINFO"));
  EXPECT_EQ(Parts.Controller->GetActiveModule()->GetName(), "MAIN");
}
