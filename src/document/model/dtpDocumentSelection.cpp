// The selected shapes of the current page, and what is done with all of them at once.

#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpDocument.h"

#include <algorithm>

/// The outermost edges of the selected shapes, but never beyond the page.
struct TdtpDocument::TExtent {
  // Left and Top have no value of their own: Align starts them at the page width and height, and
  // the shapes can only lower them. Right and Bottom start at 0 and can only grow.
  float Left, Top, Right = 0, Bottom = 0;

  float CenterX() const { return (Left + Right) / 2; }
  float CenterY() const { return (Top + Bottom) / 2; }
};

// In page order, from the back to the front. The list is a copy, so callers may change the
// selection while they go through it, but the shapes in it still belong to the page.
std::vector<TdtpShape*> TdtpDocument::SelectedShapes() const {
  std::vector<TdtpShape*> selected;
  for (int i = 0; i < GetShapeCount(); ++i)
    if (GetShapes(i)->Selected()) selected.push_back(GetShapes(i));
  return selected;
}

// A negative index counts as 0, and one past the end gives null. GetSelection(0) therefore also
// tells whether anything is selected.
TdtpShape* TdtpDocument::GetSelection(int index) const {
  const auto selected = SelectedShapes();
  const auto place = static_cast<size_t>(std::max(index, 0));
  return place < selected.size() ? selected[place] : nullptr;
}

// The stored shape counts only while the current page holds it; for a shape that has gone
// elsewhere the answer is null.
TdtpShape* TdtpDocument::GetFocusedShape() const {
  const TdtpPage* page = GetCurrentPage();
  return page && page->ShapeIndexOf(FFocusedShape) >= 0 ? FFocusedShape : nullptr;
}

void TdtpDocument::SetFocusedShape(TdtpShape* value) {
  if (FFocusedShape == value) return;
  FFocusedShape = value;
  DoFocusShape(value);
}

void TdtpDocument::ClearSelection() {
  AsOneUpdate([this] {
    for (TdtpShape* shape : SelectedShapes()) shape->SetSelected(false);
  });
}

// Switches the selection, so a second call takes the shape out again. The focus follows only when
// the shape becomes selected; deselecting leaves it where it was.
void TdtpDocument::AddToSelection(TdtpShape* shape) {
  if (!shape) return;
  shape->SetSelected(!shape->Selected());
  if (shape->Selected()) SetFocusedShape(shape);
}

// Both corners are rounded and the size is their difference, so the far edge lands on its own
// pixel: 10.4 to 20.6 gives 10 and 21, a width of 11. Dragging up or left makes the size negative,
// which AcceptSelectBorder normalizes.
QRect TdtpDocument::GetScreenRect(TFloatPoint point, TFloatPoint delta) const {
  const QPoint from = RoundPoint(DocToScreen(point));
  const QPoint to = RoundPoint(DocToScreen(QPointF(point) + QPointF(delta)));
  return {from, QSize(to.x() - from.x(), to.y() - from.y())};
}

void TdtpDocument::AcceptSelectBorder() {
  const QRect band = GetScreenRect(Interaction.DragPosDoc, Interaction.DragDeltaDoc).normalized();
  // Replaces the former selection: shapes outside the band and hidden ones are deselected.
  AsOneUpdate([&] {
    for (int i = 0; i < GetShapeCount(); ++i)
      GetShapes(i)->SetSelected(GetShapes(i)->Visible() && GetShapes(i)->IntersectWithRect(band));
  });
  // The rearmost shape in the band gets the focus; an empty band clears it.
  SetFocusedShape(GetSelection(0));
}

// True also when nothing is selected.
bool TdtpDocument::CheckAllowMove() const {
  return std::ranges::all_of(SelectedShapes(), &TdtpShape::AllowMove);
}

void TdtpDocument::DeleteSelectedShapes() {
  CheckNotWorking();
  AsOneUpdate([this] {
    // Backwards, so that a deletion shifts only shapes already looked at. Those that do not allow
    // deletion stay, and stay selected.
    for (int i = GetShapeCount() - 1; i >= 0; --i)
      if (GetShapes(i)->Selected() && GetShapes(i)->AllowDelete()) ShapeDelete(i);
  });
}

// Places.
// -----------------------------------------------------------------------------------------------------

void TdtpDocument::Align(const std::function<void(TdtpShape&, const TExtent&)>& place) {
  CheckNotWorking();
  const auto selected = SelectedShapes();
  if (selected.empty()) return;
  // Starts at the opposite ends so that the first shape sets the edges: on a page 210 wide, shapes
  // from 20 to 50 and 40 to 90 give Left 20 and Right 90.
  TExtent all{GetCurrentPage()->DocWidth(), GetCurrentPage()->DocHeight()};
  for (const TdtpShape* shape : selected) {
    all.Left = std::min(all.Left, shape->Left());
    all.Top = std::min(all.Top, shape->Top());
    all.Right = std::max(all.Right, shape->Right());
    all.Bottom = std::max(all.Bottom, shape->Bottom());
  }
  // The extent is complete before the first shape moves; otherwise each move would change the
  // edges the next shape is placed by.
  AsOneUndoStep(this, [&] {
    for (TdtpShape* shape : selected) place(*shape, all);
  });
}

void TdtpDocument::AlignLeft() {
  Align([](TdtpShape& shape, const TExtent& all) { shape.SetLeft(all.Left); });
}
void TdtpDocument::AlignRight() {
  Align([](TdtpShape& shape, const TExtent& all) { shape.SetRight(all.Right); });
}
void TdtpDocument::AlignTop() {
  Align([](TdtpShape& shape, const TExtent& all) { shape.SetTop(all.Top); });
}
void TdtpDocument::AlignBottom() {
  Align([](TdtpShape& shape, const TExtent& all) { shape.SetBottom(all.Bottom); });
}
void TdtpDocument::AlignCenter() {
  Align([](TdtpShape& shape, const TExtent& all) {
    // With an extent from 20 to 100 the centre is 60, so a shape 30 wide starts at 45.
    shape.SetLeft(all.CenterX() - (shape.Right() - shape.Left()) / 2);
  });
}
void TdtpDocument::AlignMiddle() {
  Align([](TdtpShape& shape, const TExtent& all) {
    shape.SetTop(all.CenterY() - (shape.Bottom() - shape.Top()) / 2);
  });
}
void TdtpDocument::AlignHorizontalPageCenter() {
  Align([this](TdtpShape& shape, const TExtent&) {
    // Each shape is centred for itself and keeps its height on the page, so shapes that stood side
    // by side may come to overlap.
    shape.SetDocCenter(GetCurrentPage()->DocWidth() / 2, (shape.Top() + shape.Bottom()) / 2);
  });
}
void TdtpDocument::AlignVerticalPageCenter() {
  Align([this](TdtpShape& shape, const TExtent& all) {
    // One distance for the whole selection, so the shapes keep their places relative to each
    // other. On a page 297 high, an extent from 40 to 100 has its centre at 70 and everything
    // moves by 78.5.
    const float down = GetCurrentPage()->DocHeight() / 2 - all.CenterY();
    shape.SetDocCenter((shape.Left() + shape.Right()) / 2, (shape.Top() + shape.Bottom()) / 2 + down);
  });
}

// Order.
// ------------------------------------------------------------------------------------------------------

void TdtpDocument::SwapWhere(int i, int j) {
  // A selected shape passes only an unselected neighbour, so selected shapes never overtake each
  // other and those already at the end stay there.
  if (GetShapes(i)->Selected() && !GetShapes(j)->Selected()) ShapeExchange(i, j);
}

void TdtpDocument::MoveBack() {
  CheckNotWorking();
  // Has to go upwards. With A B C and the last two selected, B passes A and then C passes A,
  // giving B C A. Downwards, C would be blocked by B and stay behind.
  for (int i = 1; i < GetShapeCount(); ++i) SwapWhere(i, i - 1);
}

void TdtpDocument::MoveFront() {
  CheckNotWorking();
  // The mirror of MoveBack: from the top down, so the front shape of a selected block makes room
  // first.
  for (int i = GetShapeCount() - 2; i >= 0; --i) SwapWhere(i, i + 1);
}

// Step by step, for a shape that leaves its page is no longer selected, and undo does not find it again.
void TdtpDocument::MoveToBackground() {
  CheckNotWorking();
  AsOneUpdate([this] {
    // Carries each selected shape down until it meets the start or another selected one. From A B
    // C D with B and D selected comes B A C D, then B D A C.
    for (int i = 1; i < GetShapeCount(); ++i)
      for (int j = i; j > 0; --j) SwapWhere(j, j - 1);
  });
}

void TdtpDocument::MoveToForeground() {
  CheckNotWorking();
  AsOneUpdate([this] {
    for (int i = GetShapeCount() - 2; i >= 0; --i)
      for (int j = i; j < GetShapeCount() - 1; ++j) SwapWhere(j, j + 1);
  });
}

void TdtpDocument::Group() {
  CheckNotWorking();
  const TdtpShape* first = GetSelection(0);
  if (!first) return;
  auto created = std::make_unique<TdtpGroupShape>();
  // Stays valid after the group is handed to the page, since only its ownership moves.
  TdtpGroupShape& group = *created;
  AsOneUndoStep(this, [&] {
    ShapeInsert(first->GetIndex(), std::move(created));
    group.Group();
  });
  SetFocusedShape(&group);
}

void TdtpDocument::Ungroup() {
  CheckNotWorking();
  AsOneUndoStep(this, [this] {
    // From the end, as ShapeDelete shifts what follows. The group must still be at `i` after
    // Ungroup, so the shapes it frees may not be put in before it.
    for (int i = GetShapeCount() - 1; i >= 0; --i) {
      auto* group = dynamic_cast<TdtpGroupShape*>(GetShapes(i));
      if (!group || !group->Selected()) continue;
      group->Ungroup();
      ShapeDelete(i);
    }
  });
}
