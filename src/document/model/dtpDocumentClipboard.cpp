// Shapes as text for the clipboard, and the steps that are taken back and repeated.

#include "document/model/dtpDocument.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/storage/Base64Text.h"
#include "document/storage/dtpDefaults.h"
#include "foundation/core/LoggedObject.h"

#include <QClipboard>
#include <QGuiApplication>

#include <algorithm>

// Turns selected shapes into indented XML and back, and runs the undo steps around such changes.
// The text has a "Selection" root with one "shape" element per deletable shape, holding its class
// name and its binary data in Base64. Copy puts that text on the system clipboard or in an
// internal string, as FUseClipboard says; Paste reads it from the same place and has
// SelectionFromText rebuild the shapes on the current page. PerformCommand hands each command that
// is undone or redone to the page that accepts it.
QString TdtpDocument::SelectionToText() const {
  const auto selected = SelectedShapes();
  if (selected.empty()) return {};
  const auto document = CreateXmlForDtp("Selection");
  for (TdtpShape* shape : selected) {
    if (!shape->AllowDelete()) continue;
    TXmlNode element = document->Root().Append("shape");
    element.Append("ClassName").SetText(shape->ClassName());
    element.SetText(ToBase64Lines(shape->AsBinaryString()));
  }
  return QString::fromUtf8(document->ToBytes(TXmlLayout::Indented));
}

// Pictures and memos depend on the document's own switches. A page is refused outright, since
// pasted shapes are added to a page.
bool TdtpDocument::MayPaste(const QString& className) const {
  if (className == "TdtpCropBitmap" || className == "TdtpBitmapShape") return CanBitmapPaste;
  if (className == "TdtpMemoShape") return CanTextPaste;
  return className != "TdtpPage";
}

int TdtpDocument::SelectionFromText(const QString& text) {
  if (!GetCurrentPage()) return 0;
  std::shared_ptr<TXmlDocument> document;
  try {
    document = TXmlDocument::FromBytes(text.toUtf8());
  } catch (const EXmlSyntaxError&) {
    return 0;  // someone else's text
  }
  if (!document->Root().HasName("Selection") || !document->Root().FirstChild()) return 0;
  // The old selection goes only once the text has proved to be a selection with content, so
  // foreign text leaves it untouched.
  ClearSelection();
  int count = 0;
  for (const TXmlNode element : document->Root()) {
    const TdtpShapeFactory create = RetrieveShapeClass(ReadText(element, "ClassName"));
    if (!element.HasName("shape") || !create) continue;
    auto created = create();
    if (!MayPaste(created->ClassName())) continue;
    // The reference is taken before the move empties the pointer. The shape joins the page before
    // its data is read, so unreadable data means removing it again.
    TdtpShape& shape = *created;
    ShapeAdd(std::move(created));
    try {
      shape.SetAsBinaryString(FromBase64Lines(element.Text()));
    } catch (const std::exception& error) {
      LogExceptAction("TdtpDocument", "SelectionFromText", error, eaRemoved, {}, llWarn);
      GetCurrentPage()->ShapeRemove(&shape);
      continue;
    }
    shape.DoAfterPaste();
    shape.Regenerate();
    shape.SetSelected(true);
    // Counts only shapes that stayed, so they are the last ones on the page, which Paste relies
    // on.
    ++count;
  }
  return count;
}

QString TdtpDocument::ClipboardText() const {
  return FUseClipboard ? QGuiApplication::clipboard()->text() : FInternalClipboard;
}

void TdtpDocument::Copy() {
  CheckNotWorking();
  if (!HasSelection()) return;
  const QString text = SelectionToText();
  if (FUseClipboard)
    QGuiApplication::clipboard()->setText(text);
  else
    FInternalClipboard = text;
  FClipboardPage = GetCurrentPage();
}

void TdtpDocument::Cut() {
  CheckNotWorking();
  AsOneUndoStep(this, [this] {
    Copy();
    DeleteSelectedShapes();
  });
  // Copy has just set this to the current page, but after a cut the originals are no longer there.
  FClipboardPage = nullptr;
}

void TdtpDocument::Paste(bool isAbsolute, float offsetX, float offsetY) {
  CheckNotWorking();
  AsOneUndoStep(this, [&] {
    // Not the selection: some shapes do not let themselves be selected.
    std::vector<TdtpShape*> pasted;
    // Of 5 shapes with 2 just pasted, this picks indexes 3 and 4.
    for (int left = SelectionFromText(ClipboardText()); left > 0; --left)
      pasted.push_back(GetShapes(GetShapeCount() - left));
    if (pasted.empty()) return;
    float left = pasted.front()->DocLeft(), top = pasted.front()->DocTop();
    for (const TdtpShape* shape : pasted) {
      left = std::min(left, shape->DocLeft());
      top = std::min(top, shape->DocTop());
    }
    // The group keeps its inner distances. Lefts of 10 and 30 with an offset of 5 become 15 and
    // 35, or 5 and 25 when absolute.
    for (TdtpShape* shape : pasted)
      shape->DocMove(shape->DocLeft() + offsetX - (isAbsolute ? left : 0),
                     shape->DocTop() + offsetY - (isAbsolute ? top : 0));
    SetFocusedShape(pasted.front());
    Copy();  // so that the next ones land a further offset away
  });
  Repaint();
}

bool TdtpDocument::HasClipboardData() const {
  // Any XML on the system clipboard counts here, so Paste may still add nothing.
  return FUseClipboard ? ClipboardText().startsWith("<?xml") : !FInternalClipboard.isEmpty();
}

void TdtpDocument::SetUseClipboard(bool value) {
  if (value && !FUseClipboard) FInternalClipboard.clear();
  FUseClipboard = value;
}

// Undo.
// -------------------------------------------------------------------------------------------------------

const TdtpCommand* TdtpDocument::GetUndos(int index) const {
  return index >= 0 && index < UndoCount() ? &FUndo.Undos()[static_cast<size_t>(index)] : nullptr;
}

void TdtpDocument::BeginUndo() {
  FUndo.Begin();
  BeginUpdate();
}

void TdtpDocument::EndUndo() {
  // Closed before EndUpdate, which may call the host's handlers.
  FUndo.End();
  EndUpdate();
}

void TdtpDocument::Undo() {
  CheckNotWorking();
  AsOneUndoStep(this,
                [this] { FUndo.Undo([this](const TdtpCommand& command) { PerformCommand(command); }); });
}

void TdtpDocument::Redo() {
  CheckNotWorking();
  AsOneUndoStep(this,
                [this] { FUndo.Redo([this](const TdtpCommand& command) { PerformCommand(command); }); });
}

// The current page is asked first, and the first page to accept ends the search. A Ref of 0 fails
// without a message.
bool TdtpDocument::PerformCommand(const TdtpCommand& command) {
  if (command.Ref == 0) return false;
  if (GetCurrentPage() && GetCurrentPage()->PerformCommand(command)) return true;
  for (const auto& page : FPages)
    if (page.get() != GetCurrentPage() && page->PerformCommand(command)) return true;
  if (FView) FView->ShowMessage("Unable to execute Undo");
  return false;
}
