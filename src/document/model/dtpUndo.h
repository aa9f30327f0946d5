#pragma once

#include "document/shapes/dtpCommand.h"

#include <functional>
#include <vector>

/// The steps that a document can take back and repeat. What is recorded between Begin and End is one step.
///
/// While a step is undone, the shapes record the way back into the redo list, and the other way round.
class TdtpUndo {
 public:
  /// Lets the shape that a command is addressed to carry it out.
  using TPerform = std::function<void(const TdtpCommand&)>;
  static constexpr qint64 Limit = 10 * 1024 * 1024;

  bool GetUndoEnabled() const { return FEnabled && FDisableCount == 0; }
  bool GetRedoEnabled() const { return FRedoEnabled; }
  void SetUndoEnabled(bool value);
  void Disable() { ++FDisableCount; }
  void Enable() { --FDisableCount; }
  void Begin() { ++FNestCount; }
  void End();  ///< raises when called more often than Begin

  void UndoAdd(TdtpCommand command);
  void RedoAdd(TdtpCommand command);
  /// The next change of the property that was changed last needs no step of its own.
  void NextUndoNoRepeatedPropertyChange() { FNoRepeatedPropertyChange = true; }

  void Undo(const TPerform& perform);
  void Redo(const TPerform& perform);
  void Clear();

  const std::vector<TdtpCommand>& Undos() const { return FUndos; }
  const std::vector<TdtpCommand>& Redos() const { return FRedos; }

 private:
  void JoinStep(TdtpCommand& command);
  bool RepeatsLast(const TdtpCommand& command) const;
  void DropOldestStep();

  std::vector<TdtpCommand> FUndos, FRedos;  // oldest first
  qint64 FSize = 0;                         // of all undo commands
  int FNestCount = 0, FDisableCount = 0;
  bool FEnabled = true, FRedoEnabled = false, FIsRedoing = false;
  bool FNestAdditions = false, FNoRepeatedPropertyChange = false;
  bool FIsStepTooLarge = false;  // the rest of the step under way is not recorded
};
