/*
 * Shows the progress and the notes of an upgrade in windows. KeepAlive is called again and again
 * during the work and opens the wait window once that has taken long enough. Each note, and the
 * window for a split, first closes the wait window through StopWaiting, which also stops the
 * clock, so the next KeepAlive begins a new period of patience.
 */
#include "operations/upgrade/UpgradeWindows.h"

#include "platform/application/Messages.h"
#include "platform/controls/HtmlView.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/MessagePages.h"
#include "shell/dialogs/PleaseWaitOrder.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QCheckBox>
#include <QLabel>
#include <QProgressBar>

namespace {
/// Below this a wait window would only flicker.
constexpr int UpgradePatienceMs = 300;

// FDisabled is declared before FWindow, so it is set up first and released last, after the window
// has gone.
class TSplitWindow : public ISplitProgress {
 public:
  TSplitWindow(QWidget* owner, int partCount) : FDisabled(owner), FWindow(owner) {
    FWindow.setEnabled(true);
    FWindow.lbCaption->setText(_("Projekt wird konvertiert!"));
    FWindow.pgbTotal->setRange(0, partCount);
    FWindow.ShowForm();
    FWindow.PaintAtOnce();
  }

  void ShowPart(int number) override {
    FWindow.pgbTotal->setValue(number);
    // The total is the range set by the constructor: part 2 of 3 reads "2 / 3".
    FWindow.lblTotal->setText(Format("%d / %d", {number, FWindow.pgbTotal->maximum()}));
  }

  void ShowFile(int done, int total) override {
    FWindow.pgbProject->setRange(0, total);
    FWindow.pgbProject->setValue(done);
    FWindow.lblProject->setText(Format(_("%d \\ %d"), {done, total}));
    ProcessMessagesWithoutInput();
  }

 private:
  const TDisabledOwner FDisabled;
  TfrmPleaseWaitOrder FWindow;
};
}  // namespace

TUpgradeWindows::TUpgradeWindows(QWidget* owner) : FOwner(owner) { FWorking.start(); }

// With the clock stopped, the first call only starts it. A call 200 ms later shows nothing, one
// after 350 ms opens the window, and from then on each call lets it process its messages.
void TUpgradeWindows::KeepAlive() {
  if (!FWorking.isValid()) FWorking.start();
  if (!FWait && FWorking.hasExpired(UpgradePatienceMs)) {
    FWait.emplace(FOwner);
    frmPleaseWait->lblCaption->setText(_("Projekte werden aktualisiert..."));
  }
  if (FWait) ProcessMessagesWithoutInput();
}

void TUpgradeWindows::StopWaiting() {
  FWait.reset();
  // Without this the time that the customer spends reading a note would count as work, and the
  // wait window would come up at once afterwards.
  FWorking.invalidate();
}

void TUpgradeWindows::ShowWarning(const QString& message) {
  StopWaiting();
  MainApp.GetUIServices()->ShowWarningMessage(message);
}

// The flag is set by the first call even if the message turns out to be disabled, so the setting
// is asked for only once per object. No answer counts as disabled.
void TUpgradeWindows::ShowSpineAdjustment() {
  constexpr char messageId[] = "spineadjustmentconvert";
  // It names no book, so one is enough for all.
  if (std::exchange(FHasToldOfSpines, true) || !PortalTools::IsMessageEnabled(messageId).value_or(false))
    return;
  StopWaiting();
  PortalTools::GetViewerHtmlMessage(messageId, CatalogueDocuments::Settings().GetLanguageId(), true);
}

void TUpgradeWindows::ShowPageCorrection(const QString& projectTitle, const QStringList& pages) {
  const QString file = ResourcesFolder() + "Html/DPBCORRECTION/DPBCorrection." +
                       CatalogueDocuments::Settings().GetLanguageId();
  // Without a text for this language the method returns before StopWaiting, and an open wait
  // window stays.
  if (!FileExists(file)) return;
  StopWaiting();
  const TCallScope scope;
  TfrmViewerHtmlMessage window(FOwner);
  window.resize(450, 415);
  window.chbDisable->hide();
  // The title is put in last, so a placeholder that happens to stand in it is not replaced. It is
  // escaped because the text is HTML.
  window.HTMLViewer->LoadText(DecodeText(ReadFile(file))
                                  .replace("{PAGENUMBERS}", pages.join(",\r\n"))
                                  .replace("{PROJECT}", projectTitle.toHtmlEscaped()));
  window.ShowModal();
}

std::unique_ptr<ISplitProgress> TUpgradeWindows::BeginSplit(int partCount) {
  StopWaiting();
  return std::make_unique<TSplitWindow>(FOwner, partCount);
}
