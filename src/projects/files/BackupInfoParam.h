#pragma once

#include "projects/model/RepairState.h"
#include "shell/state/IApplicationController.h"

/// Goes to the module "BACKUPINFO", which tells the customer what became of a damaged project. Its result is
/// mrOk when the customer wants to open the project at once.
class IBackupInfoParam : public virtual IModalResultParam {
 public:
  virtual TProjectRepairState GetRepairState() const = 0;
};

std::shared_ptr<IBackupInfoParam> BackupInfoParam(TProjectRepairState state);
