/*
 * Runs the basket in the real main window, with a recorder in place of the services that talk to
 * the user. Controller makes its object on first use; ShowMainWindow fills it with modules, and
 * OpenBasket then runs the basket's action on top. Settle lets queued messages run, after which
 * Find can look for controls. After CloseProgram the next use of Controller starts afresh.
 */
#pragma once

#include "basket/offers/OfferModules.h"
#include "basket/ui/BasketModules.h"
#include "basket/ui/frmShoppingBasket.h"
#include "home/window/MainWindowModules.h"
#include "platform/application/Messages.h"
#include "platform/forms/MainWindow.h"
#include "shell/modules/ApplicationController.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/skin/Skin.h"
#include "shell/state/NullUiServices.h"
#include "support/BasketProgram.h"
#include "support/StandInModule.h"

#include <QApplication>

/// The basket's window in the real main window. Messages are kept instead of shown.
/// For tests and benchmarks that stand on basket/ui and home/window.
class TBasketWindow : public TBasketProgram {
 public:
  TBasketWindow() {
    // A static local is set once per process, so the first window loads the skin and later ones do
    // without.
    static const bool skinned [[maybe_unused]] = (LoadSkin("portal/KeyAccount/Skin.qss"), true);
    MainApp.SetUIServices(User);
  }
  ~TBasketWindow() {
    CloseProgram();
    MainApp.SetUIServices(nullptr);
  }

  void AddModule(const QString& name, const std::function<void(const TActionParam&)>& show) {
    AddStandInModule(Controller(), name, show);
  }

  void ShowMainWindow() {
    // With a main module present nothing is registered a second time, so OpenBasket can be called
    // repeatedly.
    if (Controller().GetMainModule()) return;
    TMvpRegistry modules;
    RegisterBasketModules(modules);
    RegisterOfferModules(modules);
    RegisterMainWindowModules(modules);
    for (int i = 0; i < modules.GetCount(); ++i) Controller().AddModule(*modules.GetItems(i));
    Controller().GetMainModule()->Show(nullptr, {});
    MainWindow()->showNormal();
    MainWindow()->resize(MainWindow()->minimumSize());
    Settle();
  }
  void OpenBasket() {
    ShowMainWindow();
    Controller().ExecuteOnTop("SHOPPINGBASKET");
    Settle();
    QApplication::setActiveWindow(MainWindow());
  }
  void CloseProgram() {
    // MainApp gives up the controller before this class drops its own reference; messages still
    // queued run next, and DestroyReleased comes last.
    MainApp.SetController(nullptr);
    FController.reset();
    ProcessMessages();
    DestroyReleased();
  }

  /// Lets the reload run, and the layouts that follow it.
  static void Settle() {
    for (int round = 0; round < 4; ++round) ProcessMessages();
  }

  IApplicationController& Controller() {
    if (!FController) MainApp.SetController(FController = std::make_shared<TApplicationController>());
    return *FController;
  }
  bool IsOpen() { return Controller().IsActionActive("SHOPPINGBASKET"); }

  /// A control of the basket's window; with the id of an item, one of that line.
  template <class T = QWidget>
  static T& Find(const QString& name, const QString& line = {}) {
    // Hidden forms are passed over, and so is a form without the wanted line. Where nothing fits,
    // the throw at the end spares callers a null check.
    for (auto* form : MainWindow()->findChildren<TfrmShoppingBasket*>()) {
      if (form->isHidden()) continue;
      const QWidget* owner = line.isEmpty() ? form : form->findChild<QWidget*>(line);
      if (T* control = owner ? owner->findChild<T*>(name) : nullptr) return *control;
    }
    throw std::runtime_error("no control " + (line + ' ' + name).toStdString());
  }

  struct TUser : TNullUiServices {
    using TNullUiServices::ShowWarningMessage;
    void ShowWarningMessage(const QString& message) override { Tell(message); }
    void ShowInfoMessage(const QString& message) override { Tell(message); }
    void ShowInfoMessageHtm(const QString& html) override { Tell(html); }
    void ShellExecute(const QString& command, TShellVerb) override { Tell(command); }
    // Answer is read after Tell, so WhileTold can still change the reply to the very question that
    // was just put.
    TConfirmationType GetUserConfirmation(const QString& question) override {
      Tell(question);
      return Answer;
    }
    void Tell(const QString& message) {
      // Stored before the callback runs, so WhileTold already finds the message at the end of
      // Told.
      Told << message;
      if (WhileTold) WhileTold();
    }

    QStringList Told;
    std::function<void()> WhileTold;
    TConfirmationType Answer = ctYes;
  };
  /// Since the last call.
  QString TakeTold() { return std::exchange(User->Told, {}).join('|'); }

  const std::shared_ptr<TUser> User = std::make_shared<TUser>();

 private:
  std::shared_ptr<TApplicationController> FController;
};
