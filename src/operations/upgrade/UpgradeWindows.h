#pragma once

#include "operations/upgrade/IUpgradeDisplay.h"
#include "shell/dialogs/PleaseWait.h"

#include <QElapsedTimer>

#include <optional>

/// The program's windows for the upgrade. The wait window appears only when the work takes long, and gives
/// way to every note.
class TUpgradeWindows : public IUpgradeDisplay {
 public:
  explicit TUpgradeWindows(QWidget* owner);

  void KeepAlive() override;
  void ShowWarning(const QString& message) override;
  void ShowSpineAdjustment() override;
  void ShowPageCorrection(const QString& projectTitle, const QStringList& pages) override;
  std::unique_ptr<ISplitProgress> BeginSplit(int partCount) override;

 private:
  void StopWaiting();

  QWidget* const FOwner;
  QElapsedTimer FWorking;
  std::optional<TPleaseWait> FWait;
  bool FHasToldOfSpines = false;
};
