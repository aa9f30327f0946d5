#pragma once

#include "foundation/app/IApplicationController.h"

#include <QLabel>

/// A plain window that greets the user, until the shop's start screen stands here.
class TWelcomeModule : public IMainModule {
 public:
  /// Raises EInitializationFailed when a data file cannot be used and has no good copy.
  TWelcomeModule();

  QString GetName() const override { return "MAIN"; }
  TContainerViewMode GetViewMode() const override { return cvmFullView; }
  void Close() override { FWindow.close(); }
  void Show(QWidget*, const TActionParam&) override { FWindow.show(); }
  QWidget* GetHostComponent(TContainerViewMode) const override { return FWindow.window(); }
  bool GetMainPanelVisible() const override { return FWindow.isVisible(); }
  void SetMainPanelVisible(bool value) override { FWindow.setVisible(value); }
  void ShowStartsite() override { FWindow.show(); }
  void ShowDesignSelection(const QString&) override {}

 private:
  QLabel FWindow;
};

class TWelcomeBuilder : public IMvpBuilder {
 public:
  std::shared_ptr<IApplicationModule> Build() override { return std::make_shared<TWelcomeModule>(); }
  QString GetActionName() const override { return "MAIN"; }
};
