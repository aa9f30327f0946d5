#include "editors/creative/interaction/EditorKeys.h"

#include "editors/creative/interaction/EditCommands.h"
#include "editors/creative/interaction/EditorMenus.h"

#include <QKeyEvent>

namespace {

constexpr QKeyCombination CutKey = Qt::CTRL | Qt::Key_X, CopyKey = Qt::CTRL | Qt::Key_C,
                          PasteKey = Qt::CTRL | Qt::Key_V, DeleteKey = Qt::Key_Delete,
                          SelectAllKey = Qt::CTRL | Qt::Key_A, SaveKey = Qt::CTRL | Qt::Key_S,
                          RedoKey = Qt::CTRL | Qt::Key_Y, VerticalKey = Qt::CTRL | Qt::Key_D;

constexpr struct {
  Qt::Key Key;
  Qt::AlignmentFlag Side;
  float Right, Down;
} ArrowKeys[] = {{Qt::Key_Left, Qt::AlignLeft, -1, 0},
                 {Qt::Key_Right, Qt::AlignRight, 1, 0},
                 {Qt::Key_Up, Qt::AlignTop, 0, -1},
                 {Qt::Key_Down, Qt::AlignBottom, 0, 1}};

bool IsDigit(Qt::Key key) { return key >= Qt::Key_0 && key <= Qt::Key_9; }

/// With Shift the row of digits types signs, other ones in every country. Its keys have the same numbers
/// everywhere.
QKeyCombination KeyOf(const QKeyEvent& event) {
#ifdef Q_OS_WIN
  constexpr quint32 firstDigit = 2;
#else
  constexpr quint32 firstDigit = 10;
#endif
  auto key = static_cast<Qt::Key>(event.key());
  Qt::KeyboardModifiers modifiers = event.modifiers();
  const quint32 place = event.nativeScanCode() - firstDigit;
  if (place < 9 && modifiers.testFlag(Qt::ControlModifier)) key = static_cast<Qt::Key>(Qt::Key_1 + place);
  if (!IsDigit(key)) modifiers.setFlag(Qt::KeypadModifier, false);
  return QKeyCombination(modifiers, key);
}

/// What takes typed text has its own use for the keys that edit.
bool IsEntryField(const QWidget* widget) {
  return widget && widget->testAttribute(Qt::WA_InputMethodEnabled);
}

}  // namespace

bool TEditorKeys::Take(const QKeyEvent& event, const QWidget* focused) {
  if (!FContext.IsOpen()) return false;
  const QKeyCombination key = KeyOf(event);
  const bool isOnPage = focused == &FContext.View;
  if (FContext.Busy) return isOnPage;
  // What is being dragged has no place yet that could be saved or changed.
  if (FContext.Document.IsDragging()) return event.key() != Qt::Key_Escape;
  const bool isForText =
      key == CutKey || key == CopyKey || key == PasteKey || key == DeleteKey || key == SelectAllKey;
  if (key == SaveKey) FContext.Offers.LeaveFontSize();
  if (isOnPage) {
    if (FContext.Editing() && isForText) return false;
    return TakeForPageMenu(key) || TakeForCommand(key) || TakeOnPage(key);
  }
  if (IsEntryField(focused) && (isForText || key == RedoKey)) return false;
  const bool isInPool = focused && focused->objectName() == "vrtPool";
  // Photos leave the pool by its button only, and who presses Del there does not think of the page.
  if (isInPool && key == DeleteKey) return true;
  if ((isInPool || FContext.Editing()) && key == SelectAllKey) return false;
  return TakeForCommand(key);
}

/// These are used up also while their commands are off: the view would act on them without a step to undo.
bool TEditorKeys::TakeForPageMenu(QKeyCombination key) {
  TEditorCommands& commands = FContext.Commands;
  const std::pair<QKeyCombination, QAction*> items[] = {{CutKey, &commands.acCut},
                                                        {CopyKey, &commands.acCopy},
                                                        {PasteKey, &commands.acPaste},
                                                        {DeleteKey, &commands.acDelete}};
  for (const auto& [own, command] : items)
    if (key == own) {
      if (command->isEnabled()) command->trigger();
      return true;
    }
  return false;
}

/// The first command that has the key decides; when it is off, the key goes on.
bool TEditorKeys::TakeForCommand(QKeyCombination key) {
  TEditorCommands& commands = FContext.Commands;
  const std::pair<QKeyCombination, QAction*> list[] = {
      {SaveKey, &commands.acFileSave},    {CutKey, &commands.acUndo},    {RedoKey, &commands.acRedo},
      {CopyKey, &commands.acCopy},        {PasteKey, &commands.acPaste}, {DeleteKey, &commands.acDelete},
      {SelectAllKey, &FEdits.acSelectAll}};
  for (const auto& [own, command] : list)
    if (key == own) {
      const bool isEnabled = command->isEnabled();
      if (isEnabled) command->trigger();
      return isEnabled;
    }
  const auto item = std::ranges::find(PageAlignmentItems, key, &TPageAlignmentItem::Key);
  if (item == PageAlignmentItems.end()) return false;
  FEdits.SetAlignment(item->Where);
  return true;
}

bool TEditorKeys::TakeOnPage(QKeyCombination key) {
  const bool withCtrl = key.keyboardModifiers().testFlag(Qt::ControlModifier);
  if (key == SaveKey) {
    FContext.SaveAndStay();
    return true;
  }
  if (key == VerticalKey) {
    FEdits.SetAlignment(Qt::AlignVCenter);
    return true;
  }
  if (key.keyboardModifiers() == (Qt::ControlModifier | Qt::KeypadModifier))
    return TakeForCommand(Qt::CTRL | key.key());
  for (const auto& arrow : ArrowKeys) {
    if (key.key() != arrow.Key || !FContext.Document.HasSelection() || FContext.Editing()) continue;
    std::optional<TUndoBracket> step;
    if (withCtrl) {
      step.emplace(FContext.UndoObj, undoSelected);
      FEdits.SetAlignment(arrow.Side);
    }
    FEdits.MoveSelection(arrow.Right, arrow.Down);
    return true;
  }
  // The view takes Del and the keys of the clipboard whatever else is held.
  return !FContext.Editing() &&
         (key.key() == Qt::Key_Delete || key.key() == Qt::Key_Insert ||
          (withCtrl && (key.key() == Qt::Key_X || key.key() == Qt::Key_C || key.key() == Qt::Key_V)));
}
