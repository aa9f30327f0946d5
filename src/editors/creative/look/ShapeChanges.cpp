/*
 * Applies a change function to the selected shapes, a page or the whole project, with one undo
 * step for a call, then updates the menu and repaints. ChangeSelectedShapes treats a group as one
 * shape, whereas ChangeShapesInScope reaches into its parts.
 */
#include "editors/creative/look/ShapeChanges.h"

#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "shell/dialogs/PleaseWait.h"

#include <QScopeGuard>

namespace {

/// Listeners hear of it once, however many of its properties are set.
void ChangeAtOnce(TdtpShape& shape, const TShapeChange& change) {
  shape.BeginUpdate();
  // The guard ends the update even if the change throws.
  const auto end = qScopeGuard([&shape] { shape.EndUpdate(); });
  change(shape);
}

void ChangeShapesOf(const TdtpPage& page, bool onlySelected, const TShapeChange& change) {
  for (TdtpShape* shape : ShapesOf(page)) {
    // Shapes that cannot be selected stay unchanged; the parts of a group are not tested for this.
    if (!shape->AllowSelect() || (onlySelected && !shape->Selected())) continue;
    if (!ShapeRoles::IsGroup(shape)) {
      ChangeAtOnce(*shape, change);
      continue;
    }
    ForEachShape(*shape, change);
    // Frames and shadows need room outside their group too, the innermost first.
    std::vector<TdtpShape*> groups{shape};
    // Each group found goes to the front, so the outermost is checked last, after those inside it.
    ForEachShape(*shape, [&groups](TdtpShape& part) {
      if (ShapeRoles::IsGroup(&part)) groups.insert(groups.begin(), &part);
    });
    for (TdtpShape* group : groups) group->CheckCurbs();
    shape->Refresh();
  }
}

void ChangeAllPages(TEditorContext& context, const TShapeChange& change) {
  const TPleaseWait wait(&context.Window, true);
  // Opened once around the loop, so one undo takes back all pages.
  const TUndoBracket step(context.UndoObj, undoGlobal);
  const TDetachedEvents detached(context);
  const int count = context.Document.GetPageCount();
  for (int index = 0; index < count; ++index) {
    ChangeShapesOf(*context.Document.GetLoadedPages(index), false, change);
    ShowWaitProgress(index + 1, count);
  }
}

void ShowChangedShapes(TEditorContext& context) {
  context.UpdateMenu();
  context.Document.Repaint();
}

}  // namespace

void ChangeSelectedShapes(TEditorContext& context, const TShapeChange& change) {
  if (context.Document.HasSelection()) {
    const TWaitCursor cursor;
    const TUndoBracket step(context.UndoObj, undoSelected);
    for (TdtpShape* shape : context.Document.SelectedShapes())
      if (shape->AllowSelect()) ChangeAtOnce(*shape, change);
  }
  ShowChangedShapes(context);
}

void ChangeShapesInScope(TEditorContext& context, TShapeScope scope, const TShapeChange& change) {
  if (scope == scopeProject) {
    ChangeAllPages(context, change);
  } else if (scope == scopeSelected || scope == scopePage) {
    const TWaitCursor cursor;
    const TUndoBracket step(context.UndoObj, scope == scopePage ? undoPage : undoSelected);
    ChangeShapesOf(context.Page(), scope == scopeSelected, change);
  }
  // Runs for any scope, even if nothing was changed.
  ShowChangedShapes(context);
}

// True tells the caller that the tag was changed; a second call on the same shape gives false.
bool GiveUpEnhancement(TdtpShape& shape) {
  if (!ShapeRoles::AsPhotoBox(&shape) || shape.Tag() != ContentTag) return false;
  shape.SetTag(PlainPictureTag);
  return true;
}
