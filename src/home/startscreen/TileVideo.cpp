#include "home/startscreen/TileVideo.h"

#include "foundation/core/Exceptions.h"
#include "foundation/core/ILogger.h"
#include "platform/controls/Panel.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/MessagePages.h"
#include "shell/services/ViewerWebBrowser.h"
#include "shell/skin/Skin.h"

#include <QCheckBox>
#include <QRegularExpression>

namespace TileVideo {

namespace {
constexpr char AutoloadMessage[] = "videoautoload";
constexpr int WindowWidth = 940;
}  // namespace

TKind KindOf(TXmlNode cell) {
  if (!cell.HasAttribute("url")) return TKind::None;
  return cell.AttributeOr("urlmodal", "0") == "0" ? TKind::Embedded : TKind::InWindow;
}

QString AddressOf(TXmlNode cell) {
  const QString url = cell.AttributeOr("url");
  return url + (url.contains('?') ? '&' : '?') + "autoplay=" + cell.AttributeOr("urlautoplay", "1");
}

bool OpensByItself() { return PortalTools::IsMessageEnabled(AutoloadMessage).value_or(true); }

void VideoShowModal(QWidget& owner, const QString& address) try {
  TfrmWebBrowser window(&owner);
  window.resize(WindowWidth, window.height());
  window.setWindowTitle(ProgramTitle());
  window.wb->Navigate(address);
  window.pnlDisable->show();
  window.chbDisable->setChecked(!OpensByItself());
  window.ShowModal();
  PortalTools::SetMessageEnabled(AutoloadMessage, !window.chbDisable->isChecked());
} catch (const std::exception& error) {
  TDefaultLogger::GetInstance()->Error("frmMain.VideoShowModal",
                                       ExceptionMessage(error) + "|url:" + address.section('?', 0, 0));
}

void StopVideos(const QWidget& window) {
  for (auto* pane : window.findChildren<TBrowserPane*>(QRegularExpression("WEBBROWSER$")))
    pane->PauseFilms([pane] {
      // Also where nothing is replaced: the customer may have started the film himself.
      pane->Navigate(pane->Address().toString(QUrl::FullyEncoded).replace("autoplay=1", "autoplay=0"));
    });
}

}  // namespace TileVideo
