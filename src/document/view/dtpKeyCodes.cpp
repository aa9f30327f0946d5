#include "document/view/dtpKeyCodes.h"

#include "document/text/dtpLineEdit.h"

int KeyCodeOf(const QKeyEvent& event) {
  switch (event.key()) {
    case Qt::Key_Cancel:
      return ekCancel;
    case Qt::Key_Backspace:
      return ekBack;
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
      return ekTab;
    case Qt::Key_Return:
    case Qt::Key_Enter:
      return ekReturn;
    case Qt::Key_Escape:
      return ekEscape;
    case Qt::Key_Space:
      return ' ';
    case Qt::Key_End:
      return ekEnd;
    case Qt::Key_Home:
      return ekHome;
    case Qt::Key_Left:
      return ekLeft;
    case Qt::Key_Up:
      return ekUp;
    case Qt::Key_Right:
      return ekRight;
    case Qt::Key_Down:
      return ekDown;
    case Qt::Key_Execute:
      return ekExecute;
    case Qt::Key_Delete:
      return ekDelete;
    case Qt::Key_F2:
      return ekF2;
    default:
      return 0;
  }
}

QString CharactersOf(const QKeyEvent& event) {
  const bool hasCtrl = event.modifiers().testFlag(Qt::ControlModifier),
             hasAlt = event.modifiers().testFlag(Qt::AltModifier);
  if (hasCtrl && !hasAlt) {
    const bool isLetter = event.key() >= Qt::Key_A && event.key() <= Qt::Key_Z;
    return isLetter ? QString(QChar(event.key() - Qt::Key_A + 1)) : QString();
  }
  return hasAlt && !hasCtrl ? QString() : event.text();
}
