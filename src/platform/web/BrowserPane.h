#pragma once

#include <QPointer>
#include <QUrl>
#include <QWidget>

#include <functional>
#include <optional>

class QProgressBar;
class QWebEngineNewWindowRequest;
class QWebEngineView;

/// Why a page is about to be opened. `Redirect` is also the page's own refresh.
enum class TNavigationCause { Program, LinkClicked, FormSubmitted, BackForward, Reload, Redirect, Other };

struct TNavigation {
  QUrl Address;
  TNavigationCause Cause = TNavigationCause::Program;
  bool IsMainFrame = true;

  /// Percent signs resolved. A relative link of a local page arrives as a path:
  /// "file:///.../SELECTPRODUCT;X".
  QString Text() const { return QUrl::fromPercentEncoding(Address.toEncoded()); }
};

/// A local file whose first line holds this comment is a page of the web: it may load scripts and frames from
/// there, and can neither read nor open a local file.
constexpr char MarkOfTheWeb[] = "<!-- saved from url=(0016)http://localhost -->";

/// Shows web pages and the portal's local ones, whose file extension is their language ("START.de"). The
/// engine is started at the first page, after the pane has been painted, so that an unused pane costs
/// nothing.
class TBrowserPane : public QWidget {
  Q_OBJECT
 public:
  explicit TBrowserPane(QWidget* parent = nullptr);
  ~TBrowserPane() override;

  /// An address or the path of a local page.
  void Navigate(const QString& address);
  /// Shows HTML as a page of the web, without asking.
  void LoadText(const QString& html);
  void Refresh();
  void Stop();
  /// Calls back, now or soon, when no film of the page itself has begun: one in a frame is not found, and one
  /// that is still on its way may begin later.
  void PauseFilms(const std::function<void()>& noneHasBegun);
  QUrl Address() const { return FAddress; }

  /// Asked before each page of the main frame; false cancels it. Runs inside the engine: open no window and
  /// no module here, post what is to happen (`PostTo`).
  void SetBeforeNavigate(std::function<bool(const TNavigation&)> ask) { FBeforeNavigate = std::move(ask); }
  /// The question is asked for the pages of frames too.
  void SetAsksForFrames(bool asks) { FAsksForFrames = asks; }
  /// Asked, inside the engine too, when a page wants a new window, which else opens in the pane. True lets a
  /// web address open as a plain second window, which keeps its opener and goes when the pane is hidden.
  void SetNewWindow(std::function<bool(const QUrl&)> ask) { FNewWindow = std::move(ask); }
  /// Told of a page that cannot be opened, in place of the engine's own error page.
  void SetNavigateError(std::function<void(const QUrl&)> tell);
  /// Asked before a key press reaches the page; true keeps it from there.
  void SetKeyFilter(std::function<bool(const QKeyEvent&)> filter) { FKeyFilter = std::move(filter); }
  /// No dialogs of scripts: they count as closed.
  void SetSilent(bool silent) { FIsSilent = silent; }
  void SetScrollBarsVisible(bool visible);
  /// For a page where each customer logs in for himself: the cookies of all panes go before its first page.
  void SetForgetsCookies(bool forgets) { FForgetsCookies = forgets; }

 signals:
  void NavigationFinished(const QUrl& address, bool succeeded);

 protected:
  void paintEvent(QPaintEvent* event) override;
  void hideEvent(QHideEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  class TPage;

  void Start();
  void Load(const QUrl& address, const std::optional<QString>& text = {});
  void OpenSecondWindow(QWebEngineNewWindowRequest& request);
  bool Ask(const TNavigation& navigation);

  QPointer<QWebEngineView> FView;
  QProgressBar* FWaitSign;  ///< runs along the upper edge while a page of the web is on its way
  QUrl FAddress;
  std::optional<QString> FText;  ///< that is shown in place of an address
  bool FWaits = false;           ///< for the first painting
  bool FIsOfTheWeb = false;      ///< what we have loaded is a text or a marked file
  bool FIsSilent = false, FShowsScrollBars = true, FAsksForFrames = false;
  bool FForgetsCookies = false;
  std::function<bool(const QUrl&)> FNewWindow;
  std::function<bool(const TNavigation&)> FBeforeNavigate;
  std::function<bool(const QKeyEvent&)> FKeyFilter;
  std::function<void(const QUrl&)> FNavigateError;
};

/// Of the engine that shows the pages, for those who look for the reason of a fault.
QString BrowserVersion();
