#pragma once

#include <QString>

/// What became of a project whose page document was damaged. The project's file keeps it until the customer
/// has been told.
enum TProjectRepairState { prsOk, prsBackupImported, prsAllBackupsDamaged };

namespace TProjectRepairStateHelper {
/// Ignores case; prsOk for any other text.
TProjectRepairState Parse(const QString& text);
QString ToString(TProjectRepairState state);
/// Translated, with HTML line breaks; empty for prsOk.
QString ToUserMessageString(TProjectRepairState state);
}  // namespace TProjectRepairStateHelper

/// What a window does after the customer was told of a repair.
enum TPostRepairAction {
  praNothing,         ///< stay where it is
  praContinue,        ///< go on with what it was doing
  praReloadProjects,  ///< the project is gone from the list
  praOpenProject      ///< open the restored project at once
};
