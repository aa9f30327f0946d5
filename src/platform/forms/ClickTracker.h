#pragma once

class QEvent;
class QWidget;

enum TClickStep { csNone, csPart, csClick };

/// Recognises a click on a control that has none of its own, such as a label: the left button goes down on it
/// and up again over it. The second press of a double click is none, for it was meant for whatever lay there
/// before.
class TClickTracker {
 public:
  /// Wants every event of the control. Those that are csPart of a click, or complete it, are to be taken, or
  /// the release would go to the control's parent.
  TClickStep Follow(const QWidget& control, const QEvent& event);

 private:
  bool FIsPressed = false;
};
