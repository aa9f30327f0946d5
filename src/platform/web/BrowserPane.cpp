#include "platform/web/BrowserPane.h"

#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"

#include <qtwebenginecoreglobal.h>
#include <unistd.h>

#include <QFile>
#include <QKeyEvent>
#include <QLoggingCategory>
#include <QPainter>
#include <QProgressBar>
#include <QQuickWindow>
#include <QWebEngineCookieStore>
#include <QWebEngineLoadingInfo>
#include <QWebEngineNewWindowRequest>
#include <QWebEnginePage>
#include <QWebEngineProfile>
#include <QWebEngineSettings>
#include <QWebEngineView>

namespace {
constexpr int Aborted = -3;                        // the engine's code for a page that was cancelled
constexpr char WebOrigin[] = "http://localhost/";  // as the mark names it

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

bool HasMarkOfTheWeb(const QUrl& address) {
  constexpr int longestLine = 4096;
  if (!address.isLocalFile()) return false;
  QFile file(address.toLocalFile());
  return file.open(QIODevice::ReadOnly) && file.readLine(longestLine).contains(MarkOfTheWeb);
}

QString TextOf(const QUrl& file) { return DecodeText(ReadFile(file.toLocalFile())); }

bool IsRightClick(const QEvent& event) {
  const auto* mouse = dynamic_cast<const QMouseEvent*>(&event);
  return mouse && mouse->button() == Qt::RightButton;
}

bool IsWebAddress(const QUrl& address) { return address.scheme() == "http" || address.scheme() == "https"; }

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
    if (address.scheme() == "data" || (is_main_frame && type == NavigationTypeTyped)) return true;
    bool accepted = false;
    Guarded([&] {
      accepted = is_main_frame ? Open(address, CauseOf(type)) : OpenInFrame(address, CauseOf(type));
    });
    return accepted;
  }

  QWebEnginePage* createWindow(WebWindowType) override {
    if (FPane.FNewWindow) return nullptr;  // the engine then asks with the address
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
    if (!IsWithinRights(address) || !FPane.Ask({address, cause})) return false;
    if (!IsNote(address) && !HasMarkOfTheWeb(address)) return true;
    PostTo(FPane, [this, address] { FPane.Load(address); });
    return false;
  }

  /// In a frame a marked file would have the rights of the local page around it.
  bool OpenInFrame(const QUrl& address, TNavigationCause cause) {
    return IsWithinRights(address) && !HasMarkOfTheWeb(address) &&
           (!FPane.FAsksForFrames || FPane.Ask({address, cause, false}));
  }

  bool IsWithinRights(const QUrl& address) const { return !FPane.FIsOfTheWeb || !address.isLocalFile(); }

  TBrowserPane& FPane;
};

TBrowserPane::TBrowserPane(QWidget* parent) : QWidget(parent), FWaitSign(new QProgressBar(this)) {
  FWaitSign->setObjectName("pgbLoading");
  FWaitSign->setRange(0, 0);
  FWaitSign->setTextVisible(false);
  FWaitSign->hide();
}

// The view sends events while it goes, and must not be taken for a whole one then.
TBrowserPane::~TBrowserPane() { delete std::exchange(FView, nullptr).data(); }

bool TBrowserPane::Ask(const TNavigation& navigation) {
  return !FBeforeNavigate || FBeforeNavigate(navigation);
}

void TBrowserPane::Navigate(const QString& address) {
  const QUrl target = ToAddress(address);
  if (Ask({target, TNavigationCause::Program})) Load(target);
}

void TBrowserPane::LoadText(const QString& html) { Load(QUrl("about:blank"), html); }

void TBrowserPane::Refresh() {
  if (Ask({FAddress, TNavigationCause::Reload})) Load(FAddress, FText);
}

void TBrowserPane::Stop() {
  FWaits = false;
  FWaitSign->hide();
  if (FView) FView->stop();
}

void TBrowserPane::PauseFilms(const std::function<void()>& noneHasBegun) {
  if (!FView) return noneHasBegun();
  FView->page()->runJavaScript(
      "(films => { films.forEach(film => film.pause()); return films.some(film => film.currentTime > 0); })"
      "([...document.querySelectorAll('video, audio')])",
      [noneHasBegun](const QVariant& hasBegun) {
        // Without a value the page is going.
        if (hasBegun.isValid() && !hasBegun.toBool()) Guarded(noneHasBegun);
      });
}

void TBrowserPane::SetScrollBarsVisible(bool visible) {
  FShowsScrollBars = visible;
  if (FView) FView->settings()->setAttribute(QWebEngineSettings::ShowScrollBars, visible);
}

void TBrowserPane::SetNavigateError(std::function<void(const QUrl&)> tell) {
  FNavigateError = std::move(tell);
  if (FView) FView->settings()->setAttribute(QWebEngineSettings::ErrorPageEnabled, !FNavigateError);
}

void TBrowserPane::Load(const QUrl& address, const std::optional<QString>& text) {
  FAddress = address;
  FText = text;
  FWaitSign->setVisible(IsWebAddress(address));
  FWaits = !FView;
  if (FWaits) return update();
  FIsOfTheWeb = text || HasMarkOfTheWeb(address);
  if (FIsOfTheWeb)
    FView->setHtml(text ? *text : TextOf(address), QUrl(WebOrigin));
  else if (IsNote(address))  // its own address as base finds its pictures and gives its links their folder
    FView->setHtml(TextOf(address), address);
  else
    FView->load(address);
}

void TBrowserPane::OpenSecondWindow(QWebEngineNewWindowRequest& request) {
  const QUrl address = request.requestedUrl();
  if (!FNewWindow(address) || !IsWebAddress(address)) return;
  auto* second = new QWebEngineView(this);
  second->setWindowFlag(Qt::Window);
  second->setAttribute(Qt::WA_DeleteOnClose);
  second->setContextMenuPolicy(Qt::NoContextMenu);
  second->resize(window()->size() * 3 / 4);
  connect(second, &QWebEngineView::titleChanged, second, &QWidget::setWindowTitle);
  connect(second->page(), &QWebEnginePage::windowCloseRequested, second, &QWidget::close,
          Qt::QueuedConnection);
  request.openIn(second->page());
  PostTo(*second, [this, second] { second->setVisible(isVisible()); });
}

void TBrowserPane::Start() {
  // As root the engine refuses to run in its sandbox and would end the program.
  if (geteuid() == 0) qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1");
  // For the graphics card Qt would create the window anew, which then flickers and loses its place and state.
  // Our pages are too plain to need one.
  if (QQuickWindow::sceneGraphBackend().isEmpty()) QQuickWindow::setSceneGraphBackend("software");
  // The engine would answer that with a page of its settings on the terminal.
  QLoggingCategory::setFilterRules("qt.webenginecontext.info=false");
  FView = new QWebEngineView(this);
  setFocusProxy(FView);
  FView->setContextMenuPolicy(Qt::NoContextMenu);
  FView->installEventFilter(this);
  auto* page = new TPage(*this);
  FView->setPage(page);
  if (FForgetsCookies) page->profile()->cookieStore()->deleteAllCookies();
  page->settings()->setAttribute(QWebEngineSettings::ShowScrollBars, FShowsScrollBars);
  page->settings()->setAttribute(QWebEngineSettings::ErrorPageEnabled, !FNavigateError);
  connect(page, &QWebEnginePage::newWindowRequested, this,
          [this](QWebEngineNewWindowRequest& request) { Guarded([&] { OpenSecondWindow(request); }); });
  connect(page, &QWebEnginePage::loadingChanged, this, [this](const QWebEngineLoadingInfo& loading) {
    using TInfo = QWebEngineLoadingInfo;
    FWaitSign->setVisible(loading.status() == TInfo::LoadStartedStatus && IsWebAddress(loading.url()));
    // A cancelled page has neither succeeded nor failed.
    const bool ended = loading.status() == TInfo::LoadSucceededStatus ||
                       (loading.status() == TInfo::LoadFailedStatus && loading.errorCode() != Aborted);
    if (!ended || loading.isErrorPage()) return;
    const bool succeeded = loading.status() == TInfo::LoadSucceededStatus;
    const bool isOwnText =
        loading.url().scheme() == "data" || (FIsOfTheWeb && loading.url() == QUrl(WebOrigin));
    const QUrl address = isOwnText ? FAddress : loading.url();
    if (succeeded && !isOwnText) {
      FAddress = address;
      FText.reset();
    }
    if (!succeeded && FNavigateError) FNavigateError(address);
    emit NavigationFinished(address, succeeded);
  });
  FView->setGeometry(rect());
  FView->show();
  FWaitSign->raise();
}

void TBrowserPane::paintEvent(QPaintEvent*) {
  QPainter(this).fillRect(rect(), palette().base());
  if (!FWaits) return;
  FWaits = false;
  PostTo(*this, [this] {
    if (!FView) Start();
    Load(FAddress, FText);
  });
}

void TBrowserPane::hideEvent(QHideEvent* event) {
  if (event->spontaneous()) return;  // only minimised
  for (auto* view : findChildren<QWebEngineView*>(Qt::FindDirectChildrenOnly))
    if (view != FView) view->close();
}

void TBrowserPane::resizeEvent(QResizeEvent*) {
  constexpr int signHeight = 4;
  FWaitSign->setGeometry(0, 0, width(), signHeight);
  if (FView) FView->setGeometry(rect());
}

bool TBrowserPane::eventFilter(QObject* watched, QEvent* event) {
  // Input goes to a widget of the engine, which it may change with the page.
  if (watched == FView && event->type() == QEvent::ChildAdded)
    static_cast<QChildEvent*>(event)->child()->installEventFilter(this);
  if (IsRightClick(*event)) return true;
  if (watched != FView && event->type() == QEvent::KeyPress && FKeyFilter &&
      FKeyFilter(static_cast<QKeyEvent&>(*event)))
    return true;
  return QWidget::eventFilter(watched, event);
}

QString BrowserVersion() { return qWebEngineChromiumVersion(); }
