#pragma once

#include <QUrl>
#include <QWidget>

#include <functional>

class QWebEngineView;

/// Why a page is about to be opened.
enum class TNavigationCause { Program, LinkClicked, FormSubmitted, BackForward, Reload, Redirect, Other };

struct TNavigation {
  QUrl Address;
  TNavigationCause Cause = TNavigationCause::Program;
};

/// Shows web pages and the portal's local ones, whose file extension is their language ("START.de"). The
/// engine is started at the first page, after the window has been painted, so that an unused pane costs
/// nothing.
class TBrowserPane : public QWidget {
  Q_OBJECT
 public:
  explicit TBrowserPane(QWidget* parent = nullptr);
  ~TBrowserPane() override;

  /// An address or the path of a local page.
  void Navigate(const QString& address);
  void Refresh();
  void Stop();
  QUrl Address() const;

  /// Asked before each page of the main frame; false cancels it. Runs inside the engine: open no window and
  /// no module here, post what is to happen (`PostTo`).
  void SetBeforeNavigate(std::function<bool(const TNavigation&)> ask);
  /// Told when a page cannot be opened; true keeps the engine's own error page away.
  void SetNavigateError(std::function<bool(const QUrl&)> tell);
  /// No dialogs of scripts and no questions of pages.
  void SetSilent(bool silent);
  void SetScrollBarsVisible(bool visible);

 signals:
  void NavigationFinished(const QUrl& address, bool succeeded);
};
