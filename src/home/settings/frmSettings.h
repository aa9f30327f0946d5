#pragma once

#include "platform/forms/Form.h"
#include "shell/dialogs/PleaseWaitProgress.h"

#include <memory>
#include <optional>

class TMvpRegistry;
class QCheckBox;
class QLineEdit;
class QRadioButton;
class QTabWidget;
class TMoveProjectsThread;
class TSettings;

/// "Einstellungen": the turning of photos, the proxy, and the folder of the projects, which move there when
/// the customer saves.
class TfrmSettings : public TForm {
  Q_OBJECT
 public:
  explicit TfrmSettings(QWidget* owner = nullptr);

  QTabWidget* pgcSettings;
  QCheckBox* chbPoolImageAutoRotate;
  QRadioButton *rbtNoProxy, *rbtSystemProxy, *rbtManualProxy;
  QLineEdit *edtProxyServer, *edtProxyPort, *edtProxyUser, *edtProxyPassword, *edtProjectsPath;
  QWidget *pnlManualProxy, *pnlPathInfo;
  QPushButton *btnProjectsPath, *btnSave, *btnAbort;

 protected:
  bool CanClose() override { return !FMoveProjectsThread; }
  bool PreviewKey(QKeyEvent& event) override;

 private:
  QWidget* CreatePhotosTab();
  QWidget* CreateProxyTab();
  QWidget* CreateProjectsTab();
  void ShowSettings();
  void ShowProjectsPath(const QString& folder);

  void btnSaveClick();
  void btnProjectsPathClick();
  bool CheckProxyConfiguration();
  void SaveProxySettings();
  /// True when nothing has to be moved.
  bool SaveProjectsPath();
  void EnableInput(bool enabled);
  void OnTerminateMoveProjects(const QString& oldFolder);

  TSettings& FSettings;
  std::shared_ptr<TMoveProjectsThread> FMoveProjectsThread;
  std::optional<TPleaseWaitProgress> FMoveProgress;
};

/// As "SETTINGS".
void RegisterSettingsModule(TMvpRegistry& registry);
