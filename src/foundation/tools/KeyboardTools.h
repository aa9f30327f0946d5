#pragma once

#include <QtCore/qnamespace.h>

/// The keyboard as it is now, for long work that a key can stop or change.
namespace KeyboardTools {
Qt::KeyboardModifiers GetShiftState();
bool CtrlPressed();
/// Whether Escape or Pause was pressed since the last question. The first ResetEscPressed begins the watch.
bool EscPressed();
void ResetEscPressed();
}  // namespace KeyboardTools
