/*
 * Carries a repair state into a module and a modal result back out. Caller and module share one
 * object, so the caller can read the result after the module has set it.
 */
#include "projects/files/BackupInfoParam.h"

namespace {

class TBackupInfoParam : public IBackupInfoParam {
 public:
  explicit TBackupInfoParam(TProjectRepairState state) : FRepairState(state) {}
  int GetModalResult() const override { return FModalResult; }
  void SetModalResult(int value) override { FModalResult = value; }
  TProjectRepairState GetRepairState() const override { return FRepairState; }

 private:
  int FModalResult = 0;
  const TProjectRepairState FRepairState;
};

}  // namespace

std::shared_ptr<IBackupInfoParam> BackupInfoParam(TProjectRepairState state) {
  return std::make_shared<TBackupInfoParam>(state);
}
