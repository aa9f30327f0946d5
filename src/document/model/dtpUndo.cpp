#include "document/model/dtpUndo.h"

#include <QScopedValueRollback>

#include <stdexcept>

namespace {

class TDisabled {
 public:
  explicit TDisabled(TdtpUndo& undo) : FUndo(undo) { FUndo.Disable(); }
  ~TDisabled() { FUndo.Enable(); }
  TDisabled(const TDisabled&) = delete;
  TDisabled& operator=(const TDisabled&) = delete;

 private:
  TdtpUndo& FUndo;
};

}  // namespace

void TdtpUndo::SetUndoEnabled(bool value) {
  FEnabled = value;
  if (!value) Clear();
}

void TdtpUndo::Clear() {
  FUndos.clear();
  FRedos.clear();
  FSize = 0;
}

void TdtpUndo::End() {
  --FNestCount;
  if (FNestCount < 0) throw std::logic_error("EndUndo called more often than BeginUndo");
  if (FNestCount == 0) FNestAdditions = FIsStepTooLarge = false;
}

void TdtpUndo::JoinStep(TdtpCommand& command) {
  if (FNestCount == 0) return;
  command.IncludePrev = FNestAdditions;
  FNestAdditions = true;
}

/// Then the step before already leads back to the value from before the first change.
bool TdtpUndo::RepeatsLast(const TdtpCommand& command) const {
  if (!FRedos.empty() || FUndos.empty() || command.Command != TdtpCommandType::cmdSetProp) return false;
  const TdtpCommand& last = FUndos.back();
  return last.Command == command.Command && last.Ref == command.Ref && last.Prop == command.Prop &&
         (last.Value == command.Value || FNoRepeatedPropertyChange);
}

void TdtpUndo::UndoAdd(TdtpCommand command) {
  if (!GetUndoEnabled() || FIsStepTooLarge) return;
  JoinStep(command);
  if (RepeatsLast(command)) return;
  FNoRepeatedPropertyChange = false;
  if (!FIsRedoing) FRedos.clear();
  FSize += command.GetSize();
  FUndos.push_back(std::move(command));
  while (FSize > Limit) DropOldestStep();
}

void TdtpUndo::RedoAdd(TdtpCommand command) {
  if (!FRedoEnabled) return;
  JoinStep(command);
  FRedos.push_back(std::move(command));
}

/// Half a step would bring the document into a state that it never had.
void TdtpUndo::DropOldestStep() {
  auto end = FUndos.begin();
  do {
    FSize -= end->GetSize();
    ++end;
  } while (end != FUndos.end() && end->IncludePrev);
  FUndos.erase(FUndos.begin(), end);
  if (FUndos.empty() && FNestCount > 0) FIsStepTooLarge = true;
}

void TdtpUndo::Undo(const TPerform& perform) {
  if (!GetUndoEnabled()) return;
  const TDisabled quiet(*this);
  const QScopedValueRollback<bool> redo(FRedoEnabled, true);
  for (bool goesOn = true; goesOn && !FUndos.empty();) {
    const TdtpCommand command = std::move(FUndos.back());
    FUndos.pop_back();
    FSize -= command.GetSize();
    goesOn = command.IncludePrev;
    perform(command);
  }
}

void TdtpUndo::Redo(const TPerform& perform) {
  if (!GetUndoEnabled()) return;
  const QScopedValueRollback<bool> redoing(FIsRedoing, true);
  for (bool goesOn = true; goesOn && !FRedos.empty();) {
    const TdtpCommand command = std::move(FRedos.back());
    FRedos.pop_back();
    goesOn = command.IncludePrev;
    perform(command);
  }
}
