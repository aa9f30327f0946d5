// Keys, and the mouse on its way to the gestures.

#include "document/text/dtpLineEdit.h"
#include "document/view/dtpDocumentView.h"
#include "document/view/dtpKeyCodes.h"
#include "document/view/dtpMouse.h"

#include <QContextMenuEvent>
#include <QGuiApplication>

#include <algorithm>

namespace {
// What these keys type.
constexpr char16_t CtrlA = 1, CtrlC = 3, CtrlV = 22, CtrlX = 24;

bool IsForText(const QKeyEvent& event) {
  const QString typed = CharactersOf(event);
  const char16_t first = typed.isEmpty() ? u'\0' : typed.front().unicode();
  return first >= u' ' || first == CtrlA || first == CtrlC || first == CtrlV || first == CtrlX ||
         KeyCodeOf(event) != 0;
}
}  // namespace

// Mouse. ----------------------------------------------------------------------------------------------------

void TdtpDocumentView::mousePressEvent(QMouseEvent* event) {
  setFocus();
  if (event->button() == Qt::LeftButton)
    FMouse->Press(*event);
  else if (OnMouseDown)
    OnMouseDown(*event);
}

void TdtpDocumentView::mouseReleaseEvent(QMouseEvent* event) {
  if (event->button() == Qt::LeftButton)
    FMouse->Release(*event);
  else if (OnMouseUp)
    OnMouseUp(*event);
}

void TdtpDocumentView::mouseMoveEvent(QMouseEvent* event) { FMouse->Move(*event); }

void TdtpDocumentView::mouseDoubleClickEvent(QMouseEvent* event) {
  setFocus();
  if (event->button() == Qt::LeftButton) FMouse->DoubleClick(*event);
}

void TdtpDocumentView::wheelEvent(QWheelEvent* event) {
  FMouse->Wheel(*event);
  event->accept();
}

bool TdtpDocumentView::viewportEvent(QEvent* event) {
  if (event->type() == QEvent::Leave) FMouse->Leave();
  return QAbstractScrollArea::viewportEvent(event);
}

QMenu* TdtpDocumentView::GetPopupMenu() {
  if (const TdtpShape* edited = FDocument->Interaction.EditedShape)
    return edited->EditPopupMenu ? edited->EditPopupMenu.data() : &FEditPopup;
  const TdtpShape* focused = FDocument->GetFocusedShape();
  return focused && focused->PopupMenu ? focused->PopupMenu : FPopupMenu;
}

void TdtpDocumentView::contextMenuEvent(QContextMenuEvent* event) {
  // The menu would take the release of what is being dragged.
  if (QGuiApplication::mouseButtons().testFlag(Qt::LeftButton)) return;
  QMenu* menu = GetPopupMenu();
  if (!menu) return event->ignore();
  menu->popup(event->globalPos());
}

/// Works on the text that is being edited as if the keys had been pressed.
void TdtpDocumentView::AddEditItem(const QString& text, QKeySequence::StandardKey shortcut,
                                   char16_t character) {
  QAction* item = FEditPopup.addAction(text);
  item->setShortcut(shortcut);
  connect(item, &QAction::triggered, this, [this, character] {
    if (TdtpShape* shape = FDocument->Interaction.EditedShape) shape->KeyPress(character);
  });
}

// Keys. -----------------------------------------------------------------------------------------------------

/// While a text is being edited, its keys come before the shortcuts of the window.
bool TdtpDocumentView::event(QEvent* event) {
  // Keys wait for the end of a drag, also when the mouse rests after another window has closed.
  if (event->type() == QEvent::WindowActivate) FMouse->EndWithoutRelease(QGuiApplication::mouseButtons());
  if (event->type() == QEvent::ShortcutOverride && FDocument->Interaction.EditedShape) {
    event->setAccepted(IsForText(static_cast<const QKeyEvent&>(*event)));
    return true;
  }
  return QAbstractScrollArea::event(event);
}

bool TdtpDocumentView::focusNextPrevChild(bool next) {
  // The tab key ends the editing of a text.
  return !FDocument->Interaction.EditedShape && QAbstractScrollArea::focusNextPrevChild(next);
}

void TdtpDocumentView::keyPressEvent(QKeyEvent* event) {
  TdtpInteraction& now = FDocument->Interaction;
  const int key = KeyCodeOf(*event);
  const QString characters = CharactersOf(*event);
  if (now.EditedShape) {
    now.EditedShape->KeyDown(key, event->modifiers());
    return TypeIntoShape(characters);
  }
  event->ignore();  // the host may want it, too
  if (key == ekEscape && (AllowKeyInput || FMouse->IsInserting())) {
    FMouse->Cancel();
    viewport()->unsetCursor();
  }
  if (!AllowKeyInput) return;
  if (key >= ekLeft && key <= ekDown && !FDocument->CheckAllowMove()) event->accept();
  if (key == ekDelete) FDocument->DeleteSelectedShapes();
  const char16_t character = characters.isEmpty() ? u'\0' : characters.front().unicode();
  if (character != CtrlC && character != CtrlV && character != CtrlX) return;
  event->accept();
  if (character == CtrlC) FDocument->Copy();
  if (character == CtrlX) FDocument->Cut();
  if (character != CtrlV) return;
  if (OnBeforeCtrlV)
    OnBeforeCtrlV();
  else
    FDocument->Paste(false, 10, 10);
}

void TdtpDocumentView::keyReleaseEvent(QKeyEvent* event) {
  if (TdtpShape* shape = FDocument->Interaction.EditedShape)
    shape->KeyUp(KeyCodeOf(*event), event->modifiers());
  else
    event->ignore();
}

/// Any of them may end the editing. What comes with an emoji is refused with it, and only once.
void TdtpDocumentView::TypeIntoShape(const QString& characters) {
  const auto emoji = std::ranges::find_if(characters, [](QChar c) { return c.isHighSurrogate(); });
  if (emoji != characters.end() && FDocument->Interaction.EditedShape)
    return FDocument->Interaction.EditedShape->KeyPress(*emoji);
  for (const QChar character : characters)
    if (TdtpShape* shape = FDocument->Interaction.EditedShape) shape->KeyPress(character);
}

/// Accented letters come this way when they take two keys.
void TdtpDocumentView::inputMethodEvent(QInputMethodEvent* event) {
  TypeIntoShape(event->commitString());
  event->accept();
}

QVariant TdtpDocumentView::inputMethodQuery(Qt::InputMethodQuery query) const {
  const TdtpShape* edited = FDocument->Interaction.EditedShape;
  if (query == Qt::ImEnabled) return edited != nullptr;
  if (query == Qt::ImCursorRectangle && edited) return edited->BoundsRect();
  return QAbstractScrollArea::inputMethodQuery(query);
}
