#include "platform/web/BrowserPane.h"

#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"

#include <qtwebenginecoreglobal.h>
#include <unistd.h>

#include <QKeyEvent>
#include <QPainter>
#include <QWebEngineLoadingInfo>
#include <QWebEnginePage>
#include <QWebEngineSettings>
#include <QWebEngineView>

namespace {
constexpr int Aborted = -3;  // the engine's code for a page that was cancelled

TNavigationCause CauseOf(QWebEnginePage::NavigationType type) {
  switch (type) {
    case QWebEnginePage::NavigationTypeLinkClicked:
      return TNavigationCause::LinkClicked;
    case QWebEnginePage::NavigationTypeTyped:
      return TNavigationCause::Program;
    case QWebEnginePage::NavigationTypeFormSubmitted:
      return TNavigationCause::FormSubmitted;
    case QWebEnginePage::NavigationTypeBackForward:
      return TNavigationCause::BackForward;
    case QWebEnginePage::NavigationTypeReload:
      return TNavigationCause::Reload;
    case QWebEnginePage::NavigationTypeRedirect:
      return TNavigationCause::Redirect;
    default:
      return TNavigationCause::Other;
  }
}

/// A local page that the engine would not know by its extension.
bool IsNote(const QUrl& address) {
  static const QStringList Known = {".htm", ".html", ".xhtml", ".svg", ".png",
                                    ".jpg", ".jpeg", ".gif",   ".pdf", ".txt"};
  return address.isLocalFile() && !Known.contains(ExtensionOf(address.path()).toLower()) &&
         FileExists(address.toLocalFile());
}

QUrl ToAddress(const QString& text) {
  if (FileExists(text)) return QUrl::fromLocalFile(ResolvePath(text));
  return QUrl::fromUserInput(text);
}

/// Stands in for a window that a link wants to open, and tells only where the link leads.
class TNewWindow : public QWebEnginePage {
 public:
  TNewWindow(QWebEngineProfile* profile, QObject* parent, std::function<void(const QUrl&)> open)
      : QWebEnginePage(profile, parent), FOpen(std::move(open)) {}

 protected:
  bool acceptNavigationRequest(const QUrl& address, NavigationType, bool) override {
    Guarded([&] { FOpen(address); });
    deleteLater();
    return false;
  }

 private:
  std::function<void(const QUrl&)> FOpen;
};
}  // namespace

/// Its virtual functions are called by the engine, where an exception would end the program.
class TBrowserPane::TPage : public QWebEnginePage {
 public:
  explicit TPage(TBrowserPane& pane) : QWebEnginePage(pane.FView), FPane(pane) {}

 protected:
  bool acceptNavigationRequest(const QUrl& address, NavigationType type, bool is_main_frame) override {
    // What we load ourselves has been asked for already.
    if (!is_main_frame || address.scheme() == "data" || type == NavigationTypeTyped) return true;
    bool accepted = false;
    Guarded([&] { accepted = Open(address, CauseOf(type)); });
    return accepted;
  }

  QWebEnginePage* createWindow(WebWindowType) override {
    const auto open = [this](const QUrl& address) {
      if (Open(address, TNavigationCause::LinkClicked))
        PostTo(FPane, [this, address] { FPane.Load(address); });
    };
    return new TNewWindow(profile(), this, open);
  }

  void javaScriptAlert(const QUrl& origin, const QString& text) override {
    if (!FPane.FIsSilent) QWebEnginePage::javaScriptAlert(origin, text);
  }
  bool javaScriptConfirm(const QUrl& origin, const QString& text) override {
    return !FPane.FIsSilent && QWebEnginePage::javaScriptConfirm(origin, text);
  }
  bool javaScriptPrompt(const QUrl& origin, const QString& text, const QString& value,
                        QString* result) override {
    return !FPane.FIsSilent && QWebEnginePage::javaScriptPrompt(origin, text, value, result);
  }

 private:
  /// True when the engine may go on by itself.
  bool Open(const QUrl& address, TNavigationCause cause) {
    if (!FPane.Ask({address, cause})) return false;
    if (!IsNote(address)) return true;
    PostTo(FPane, [this, address] { FPane.Load(address); });
    return false;
  }

  TBrowserPane& FPane;
};

TBrowserPane::TBrowserPane(QWidget* parent) : QWidget(parent) {}

TBrowserPane::~TBrowserPane() { delete FView; }

bool TBrowserPane::Ask(const TNavigation& navigation) {
  return !FBeforeNavigate || FBeforeNavigate(navigation);
}

void TBrowserPane::Navigate(const QString& address) {
  const QUrl target = ToAddress(address);
  if (Ask({target, TNavigationCause::Program})) Load(target);
}

void TBrowserPane::Refresh() {
  if (Ask({FAddress, TNavigationCause::Reload})) Load(FAddress);
}

void TBrowserPane::Stop() {
  FWaits = false;
  if (FView) FView->stop();
}

void TBrowserPane::SetScrollBarsVisible(bool visible) {
  FShowsScrollBars = visible;
  if (FView) FView->settings()->setAttribute(QWebEngineSettings::ShowScrollBars, visible);
}

void TBrowserPane::SetNavigateError(std::function<void(const QUrl&)> tell) {
  FNavigateError = std::move(tell);
  if (FView) FView->settings()->setAttribute(QWebEngineSettings::ErrorPageEnabled, !FNavigateError);
}

void TBrowserPane::Load(const QUrl& address) {
  FAddress = address;
  FWaits = !FView;
  if (FWaits)
    update();
  else if (IsNote(address))
    LoadLocal(address);
  else
    FView->load(address);
}

void TBrowserPane::LoadLocal(const QUrl& address) {
  // Its own address as base finds its pictures and gives its links their folder.
  FView->setHtml(DecodeText(ReadFile(address.toLocalFile())), address);
}

void TBrowserPane::Start() {
  // As root the engine refuses to run in its sandbox and would end the program.
  if (geteuid() == 0) qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1");
  // The first view makes Qt create the window anew, and one whose place was never named is put elsewhere.
  if (QWidget* top = window(); top->isVisible() && top->windowState() == Qt::WindowNoState)
    top->move(top->pos());
  FView = new QWebEngineView(this);
  FView->setContextMenuPolicy(Qt::NoContextMenu);
  auto* page = new TPage(*this);
  FView->setPage(page);
  page->settings()->setAttribute(QWebEngineSettings::ShowScrollBars, FShowsScrollBars);
  page->settings()->setAttribute(QWebEngineSettings::ErrorPageEnabled, !FNavigateError);
  connect(page, &QWebEnginePage::loadingChanged, this, [this](const QWebEngineLoadingInfo& loading) {
    using TInfo = QWebEngineLoadingInfo;
    // A cancelled page has neither succeeded nor failed.
    const bool ended = loading.status() == TInfo::LoadSucceededStatus ||
                       (loading.status() == TInfo::LoadFailedStatus && loading.errorCode() != Aborted);
    if (!ended || loading.isErrorPage()) return;
    // Keys go to a widget of the engine, which it may have changed with the page.
    if (QWidget* receiver = FView->focusProxy()) receiver->installEventFilter(this);
    const bool succeeded = loading.status() == TInfo::LoadSucceededStatus;
    const QUrl address = loading.url().scheme() == "data" ? FAddress : loading.url();
    if (succeeded) FAddress = address;
    if (!succeeded && FNavigateError) FNavigateError(address);
    emit NavigationFinished(address, succeeded);
  });
  FView->setGeometry(rect());
  FView->show();
}

void TBrowserPane::paintEvent(QPaintEvent*) {
  QPainter(this).fillRect(rect(), palette().base());
  if (!FWaits) return;
  FWaits = false;
  PostTo(*this, [this] {
    if (!FView) Start();
    Load(FAddress);
  });
}

void TBrowserPane::resizeEvent(QResizeEvent*) {
  if (FView) FView->setGeometry(rect());
}

bool TBrowserPane::eventFilter(QObject* watched, QEvent* event) {
  if (event->type() == QEvent::KeyPress && FKeyFilter && FKeyFilter(static_cast<QKeyEvent&>(*event)))
    return true;
  return QWidget::eventFilter(watched, event);
}

QString BrowserVersion() { return qWebEngineChromiumVersion(); }
