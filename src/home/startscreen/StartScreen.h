#pragma once

#include "platform/forms/ComponentRegistry.h"

#include <functional>

class QAction;
class QWidget;

/// What the parts of the start screen share: the window that they stand in, its controls and actions by the
/// names that the portal's data uses, and the state of the window. The main window owns one.
class TStartScreen {
 public:
  explicit TStartScreen(QWidget& window) : FWindow(window) {}
  TStartScreen(const TStartScreen&) = delete;
  TStartScreen& operator=(const TStartScreen&) = delete;

  QWidget& Window() const { return FWindow; }

  TComponentRegistry Components;
  /// The control of that name, in whatever case; else the program's window of that name. Raises
  /// EConversionError when it is no control.
  QWidget* ControlByName(const QString& name) const;
  /// None for another kind of control.
  template <class T>
  T* Find(const QString& name) const {
    return Components.Find<T>(name);
  }
  /// Ten letters that no component is called by.
  QString GetRandomComponentName() const;

  /// The actions to which the portal's data binds its controls. They exist before the controls do.
  QAction& AddAction(const QString& name, std::function<void()> execute);
  QAction* ActionByName(const QString& name) const { return Components.Find<QAction>(name); }

  /// Hands a link such as "SELECTPRODUCT;BOOKS1" to OnActionLink once the current event has ended: the link
  /// may remove the very control that it came from.
  void PostActionLink(const QString& link);
  std::function<void(const QString& link)> OnActionLink;

  /// Closes the page for choosing a design, where one covers the articles.
  std::function<void()> FinalizeDesignSelection = [] {};

  /// The window is being rebuilt or a long action runs: handlers do nothing meanwhile. Set it with TBusyFlag.
  bool Busy = false;
  /// False while controls are being laid out: the window keeps its size and state.
  bool CanFormResize = true;
  /// Headline and category whose articles are shown, six characters each.
  QString SelectedCategory;

 private:
  QWidget& FWindow;
};
