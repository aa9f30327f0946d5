/*
 * Compares the names of the Windows version and service pack with one barred combination and can
 * show a local page about it. The result does not depend on whether that page could be shown.
 */
#include "shell/services/PlatformCheck.h"

#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "foundation/tools/IOsTools.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/web/BrowserPane.h"
#include "shell/services/ViewerFrameMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QApplication>
#include <QCheckBox>
#include <QPushButton>
#include <QScopeGuard>

namespace {

void ShowPlatformError() {
  const QString page = ResourcesFolder() + "Html/PLATFORMERROR/PLATFORMERROR." +
                       MainApp.GetContainer()->GetSettings().GetLanguageId();
  // Without a page in the user's language nothing appears, yet CheckPlatform still returns false.
  if (!FileExists(page)) return;
  auto& form = *new TfrmViewerFrameMessage(QApplication::activeWindow());
  // The window is created with new, so the guard releases it on each way out, exceptions included.
  const auto release = qScopeGuard([&] { ReleaseWindow(form); });
  form.resize(480, 280);
  form.btnClose->setText(_("OK"));
  form.chbDisable->hide();
  // Set before Navigate, so that a failure of this very page is logged.
  form.WebBrowser->SetNavigateError([page](const QUrl&) {
    TDefaultLogger::GetInstance()->Warn("frmMain.CheckPlatform", "Corrupt Html-File:" + page);
  });
  form.WebBrowser->Navigate(page);
  form.ShowModal();
}

}  // namespace

bool CheckPlatform(bool reply) {
  const IOsTools& system = *TContext<IOsTools>::GetInstance();
  // Both parts must match to bar a system: Vista with "Service Pack 2" passes, and so does another
  // Windows with "Service Pack 1".
  if (!system.GetWinVersion().contains("Vista") || !system.GetWinServicepack().contains("Service Pack 1"))
    return true;
  if (reply) ShowPlatformError();
  return false;
}
