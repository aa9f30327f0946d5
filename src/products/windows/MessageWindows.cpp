#include "products/windows/MessageWindows.h"

#include "platform/application/Messages.h"
#include "platform/controls/HtmlView.h"
#include "shell/dialogs/MsgDlgHtm.h"
#include "shell/dialogs/ViewerHtmlMessage.h"

#include <QCheckBox>

namespace {
template <class Window>
bool ShowWithBox(Window& window, bool canDisable) {
  window.chbDisable->setVisible(canDisable);
  window.ShowModal();
  return window.chbDisable->isChecked();
}
}  // namespace

bool TMessageWindows::ShowHtmlFile(const QString& file, bool canDisable) {
  const TCallScope scope;
  TfrmViewerHtmlMessage window;
  window.HTMLViewer->LoadFile(file);
  return ShowWithBox(window, canDisable);
}

bool TMessageWindows::ShowInformation(const QString& html, bool canDisable) {
  const TCallScope scope;
  TfrmMsgDlgHtm window;
  window.Initialize("Information", html);
  return ShowWithBox(window, canDisable);
}
