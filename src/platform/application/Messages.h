#pragma once

#include <functional>

class QObject;
class QWidget;

/// Runs the work after the current event has ended. The receiver may die first; then nothing runs.
void PostTo(QObject& receiver, std::function<void()> work);

/// Handles everything that is pending, clicks and keys too: whoever calls it can be called again from inside.
void ProcessMessages();

/// Lets windows repaint and posted work run, but keeps clicks and keys for later.
void ProcessMessagesWithoutInput();

/// For the end of a loop that has kept clicks and keys for later: some desktops' loops would else leave them
/// where they are until more comes.
void WakeUpLoop();

/// For the end of a wait: what was clicked or typed meanwhile would else be done on whatever there is by
/// then. Nothing runs at once; the input is dropped when its turn comes.
void ForgetInput();
/// Whether clicks and keys of a wait are still being dropped.
bool IsForgettingInput();

/// For a window that shows something new above the same buttons: the second half of a double click was not
/// meant for that.
void ForgetPress();

/// A call during which released windows stay alive. Every event is one; calls that do not begin in an event
/// but may close the windows that they stand in (navigation at program start, tests) open their own.
class TCallScope {
 public:
  TCallScope();
  ~TCallScope();
  TCallScope(const TCallScope&) = delete;
  TCallScope& operator=(const TCallScope&) = delete;
};

/// Hides the window now and frees it once the outermost call has returned. Unlike `deleteLater`, a window
/// released inside a modal loop outlives the handler of its own that opened that loop.
void ReleaseWindow(QWidget& window);

/// Frees what is still waiting; for the end of the program.
void DestroyReleased();
