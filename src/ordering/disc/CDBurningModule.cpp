/*
 * Shows the window for burning an order and carries out a run when the customer asks for it. Show
 * builds the burner and the form and lists the drives; the burn click then leads to
 * NotifyBurnClick, which blocks in TBurningRun while other clicks still come in.
 * FBurningInProgress tells those clicks that a run is going on, so that cancelling sets
 * FAbortRequest instead of leaving. The module goes back after the run has returned, if it
 * succeeded or FShallClose was set meanwhile.
 */
#include "ordering/disc/CDBurningModule.h"

#include "foundation/config/Settings.h"
#include "ordering/disc/BurningRun.h"
#include "ordering/disc/frmCDBurning.h"
#include "ordering/transfer/AbortRequest.h"
#include "ordering/transfer/QuietTitleBar.h"
#include "platform/application/Messages.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "shell/modules/AbstractModule.h"
#include "shell/modules/IStopRequest.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QPointer>
#include <QPushButton>
#include <QScopeGuard>

namespace {
constexpr char CDBurningAction[] = "CDBURNING";

class TCDBurningPresenter : public TAbstractApplicationModule, public IStopRequest {
  LOGGED_CLASS(TCDBurningPresenter)
 public:
  explicit TCDBurningPresenter(const TDiscEquipment& equipment)
      : TAbstractApplicationModule(CDBurningAction), FEquipment(equipment) {}

  void Show(QWidget* hostComponent, const TActionParam& paramData) override {
    // The cast gives null for a missing parameter as well as for one of another type, and both
    // raise before anything is built.
    FParams = std::dynamic_pointer_cast<ICDBurningParams>(paramData);
    if (!FParams) Raise(EParamNotAssignedException("ICDBurningParams"));
    if (!hostComponent) Raise(EParamNotAssignedException("Parent"));
    FBurner = std::make_shared<TCDBurningHelper>(
        FParams->GetModel()->GetSettings().GetPrgDirectory() + "Temp/Disc.iso", FEquipment);
    FForm = new TfrmCDBurning;
    // The long run begins when the click is over.
    QObject::connect(FForm->btnBurn, &QPushButton::clicked, FForm,
                     [this] { PostTo(*FForm, [this] { NotifyBurnClick(); }); });
    QObject::connect(FForm->btnCancel, &QPushButton::clicked, FForm, [this] { NotifyCancelClick(); });
    FForm->Open(*hostComponent, ResourcesFolder() + "KeyAccount/STEPBAR_NOPAYMENT_CD.png",
                FParams->GetHtmlFilename());
    InitializeBurningDevices();
  }

  // The abort request comes first, so that a run still going on below this call comes to its end.
  // Clearing FForm makes a burn click that was posted earlier do nothing, and resetting FParams
  // drops only the member, as the run holds its own copy.
  void Close() override {
    FAbortRequest.SetAborted(true);
    if (FForm) ReleaseWindow(*FForm);
    FForm = nullptr;
    FParams.reset();
  }

  // False means that nothing is running and nobody has to wait. True means that the run was asked
  // to stop and that the module goes back by itself once the run has returned.
  bool RequestStop() override {
    if (!FBurningInProgress) return false;
    FShallClose = true;
    NotifyCancelClick();
    return true;
  }

 private:
  // The inner block ends the wait cursor before the warning appears. Without a drive there is
  // nothing to do here, so the module goes back at once.
  void InitializeBurningDevices() {
    {
      const TWaitCursor cursor;
      FForm->SetBurningDevices(FBurner->GetBurningDevices());
    }
    if (FForm->cbbRecorder->HasChoice()) return;
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Es wurde kein Brenner gefunden.\rIhr Auftrag konnte nicht erstellt werden."));
    MainApp.GetController()->Back(this);
  }

  void NotifyBurnClick() {
    // The call was posted, so by now a run may have begun or Close may have taken the form away.
    if (FBurningInProgress || !FForm) return;
    // They outlive the run, also when somebody closes the module under it.
    const auto params = FParams;
    const auto burner = FBurner;
    TfrmCDBurning& form = *FForm;
    // Both are left over from an earlier run: an old abort request would stop the new one, and an
    // old FShallClose would leave the module after a failure.
    FAbortRequest.SetAborted(false);
    FShallClose = false;
    {
      // Destruction goes backwards: the form is reset first and FBurningInProgress falls last. The
      // block closes before Back is called, so RequestStop finds no run by then.
      const TBusyFlag burning(FBurningInProgress);
      const TQuietTitleBar quiet;
      form.SetBurning(true);
      const auto finalize = qScopeGuard([&] {
        form.SetActionText({});
        form.SetBurning(false);
      });
      TBurningRun run(*params, *burner, form, FAbortRequest, *MainApp.GetUIServices());
      // After a failure FShallClose stays as it is, so the window remains open for another try
      // unless RequestStop was called during the run.
      if (run.RunBurningProcess(form.cbbRecorder->ChosenId().toInt())) FShallClose = true;
    }
    if (FShallClose) MainApp.GetController()->Back(this);
  }

  // Without a run this leaves the module. During one it merely asks for the stop and shows that,
  // since the run must first return through NotifyBurnClick.
  void NotifyCancelClick() {
    if (!FBurningInProgress) return MainApp.GetController()->Back(this);
    FAbortRequest.SetAborted(true);
    if (FForm) FForm->ShowStopping();
  }

  const TDiscEquipment FEquipment;
  std::shared_ptr<ICDBurningParams> FParams;
  std::shared_ptr<TCDBurningHelper> FBurner;
  // A QPointer turns null by itself when the form is deleted elsewhere, for instance together with
  // its parent widget.
  QPointer<TfrmCDBurning> FForm;
  TAbortRequest FAbortRequest;
  bool FBurningInProgress = false, FShallClose = false;
};

class TCDBurningModuleBuilder : public IMvpBuilder {
 public:
  explicit TCDBurningModuleBuilder(const TDiscEquipment& equipment) : FEquipment(equipment) {}
  QString GetActionName() const override { return CDBurningAction; }
  std::shared_ptr<IApplicationModule> Build() override {
    return std::make_shared<TCDBurningPresenter>(FEquipment);
  }

 private:
  const TDiscEquipment FEquipment;
};
}  // namespace

void RegisterCDBurningModule(TMvpRegistry& registry, const TDiscEquipment& equipment) {
  registry.Add(std::make_shared<TCDBurningModuleBuilder>(equipment));
}
