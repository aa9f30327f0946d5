#pragma once

#include <QPointer>
#include <QTimer>

class QEvent;
class QInputEvent;

/// Tells clicks and keys that would meet something else than what they were meant for. Nobody gets those.
class TStrayInput {
 public:
  TStrayInput();
  bool IsStray(const QObject& receiver, QEvent& event);

  /// Whatever waits in the queue is stray, wherever it will be handled: in the loop of a question, too. The
  /// queue is empty after a few rounds of an event loop that looks at it; other rounds do not count.
  void ForgetQueue(int rounds = 3);
  int RoundsLeft() const { return FRoundsLeft; }
  void ForgetPress() { FPressed = nullptr; }

 private:
  bool IsForgotten(QEvent& event);
  bool IsMeantForAnother(const QObject& receiver, const QEvent& event);
  void NotePress(const QObject* receiver, const QInputEvent& press);

  QPointer<const QObject> FPressed;  ///< null also when it is gone
  quint64 FDoubleClickEnd = 0;       ///< in the time of the events
  bool FDropsRelease = false;

  QTimer FRounds;
  int FRoundsLeft = 0;
};
