/*
 * Keeps a tree in which each shape owns its children and points back to its parent and its
 * document. Inserting and removing set these links and then report: Invalidate tells the document
 * and marks the ancestors, MustRegenerate resets the cache from a shape up to the root, and
 * Changed informs OnChange and the document. Between BeginUpdate and EndUpdate such changes are
 * gathered into one report. Listeners may change the list of children, so positions are looked up
 * again after they were told.
 */
#include "document/shapes/dtpShape.h"

#include "document/shapes/ShapeHost.h"

#include <algorithm>

TdtpShape::TdtpShape() = default;
TdtpShape::~TdtpShape() = default;

TdtpShape* TdtpShape::GetShapes(int index) const {
  return index >= 0 && index < GetShapeCount() ? FShapes[static_cast<size_t>(index)].get() : nullptr;
}

int TdtpShape::GetIndex() const { return FParent ? FParent->ShapeIndexOf(this) : -1; }

int TdtpShape::ShapeIndexOf(const TdtpShape* shape) const {
  const auto found = std::ranges::find(FShapes, shape, &std::unique_ptr<TdtpShape>::get);
  return found == FShapes.end() ? -1 : static_cast<int>(found - FShapes.begin());
}

int TdtpShape::ShapeAdd(std::unique_ptr<TdtpShape> shape) {
  if (!shape) return -1;
  const int index = GetShapeCount();
  ShapeInsert(index, std::move(shape));
  return index;
}

void TdtpShape::ShapeInsert(int index, std::unique_ptr<TdtpShape> shape) {
  if (!shape) return;
  TdtpShape& added = *shape;
  // An index out of range goes to the nearest end.
  FShapes.insert(FShapes.begin() + std::clamp(index, 0, GetShapeCount()), std::move(shape));
  // The document comes first, so that the Invalidate in SetParent has somebody to tell.
  added.SetDocument(FDocument);
  added.SetParent(this);
  Invalidate();
  Changed();
}

void TdtpShape::ShapeDelete(int index) {
  TdtpShape* shape = GetShapes(index);
  if (!shape) return;
  Invalidate();
  shape->Invalidate();  // it may reach out of its parent
  // Whoever is told may delete other shapes meanwhile, or this one.
  shape->SetSelected(false);
  if (ShapeIndexOf(shape) < 0) return;
  // Told while the shape still has its parent and document; after erase_if the pointer dangles.
  if (FDocument) FDocument->DoShapeDestroy(*shape);
  shape->DoDelete();
  shape->SetParent(nullptr);
  shape->SetDocument(nullptr);
  // By pointer, not by index, since the calls above may have moved it.
  std::erase_if(FShapes, [shape](const auto& child) { return child.get() == shape; });
  // The earlier marks were made with the child still in the list; now a grouped shape checks its
  // room without it.
  MustRegenerate();
  Changed();
}

int TdtpShape::ShapeRemove(TdtpShape* shape) {
  const int index = ShapeIndexOf(shape);
  // For a shape that is no child this is -1, which ShapeDelete ignores.
  ShapeDelete(index);
  return index;
}

std::unique_ptr<TdtpShape> TdtpShape::ShapeExtract(TdtpShape* shape) {
  if (ShapeIndexOf(shape) < 0) return nullptr;
  Invalidate();
  shape->Invalidate();
  shape->SetSelected(false);
  const int index = ShapeIndexOf(shape);  // now, for whoever was told may have changed the list
  if (index < 0) return nullptr;
  shape->SetParent(nullptr);
  shape->SetDocument(nullptr);
  // The shape lives on with the caller, so neither DoShapeDestroy nor DoDelete is called.
  std::unique_ptr<TdtpShape> extracted = std::move(FShapes[static_cast<size_t>(index)]);
  FShapes.erase(FShapes.begin() + index);
  MustRegenerate();
  Changed();
  return extracted;
}

void TdtpShape::ShapeExchange(int i, int j) {
  if (i == j || !GetShapes(i) || !GetShapes(j)) return;
  std::swap(FShapes[static_cast<size_t>(i)], FShapes[static_cast<size_t>(j)]);
  GetShapes(i)->Invalidate();
  GetShapes(j)->Invalidate();
  Changed();
}

void TdtpShape::ShapeClear() {
  while (GetShapeCount() > 0) ShapeDelete(0);
}

void TdtpShape::Clear() {
  FUnreadChildren.clear();
  // Goes from the back and stops at the first automatically created child, so whatever lies before
  // that one stays too.
  BeginUpdate();
  while (GetShapeCount() > 0 && !FShapes.back()->FAutoCreated) ShapeDelete(GetShapeCount() - 1);
  EndUpdate();
}

void TdtpShape::CreatePlaceholder(std::unique_ptr<TdtpShape> placeholder) {
  TdtpShape& added = *placeholder;
  // In front, because SetIsPlaceHolderVisible looks at the first child alone. The placeholder must
  // not be null.
  ShapeInsert(0, std::move(placeholder));
  added.SetDocBounds(0, 0, 40, 30);
  added.SetAnchors(saSizeXProp | saSizeYProp | saLeftLock | saTopLock);
  // Makes Clear spare it.
  added.SetAutoCreated(true);
  FindFittingBounds();
}

void TdtpShape::SetIsPlaceHolderVisible(bool value) {
  if (TdtpShape* first = GetShapes(0); first && first->IsPlaceHolder()) first->SetVisible(value);
}

void TdtpShape::SetDocument(ShapeHost* value) {
  if (FDocument == value) return;
  FDocument = value;
  // A new document means a new number; a shape that is merely detached keeps its old one.
  if (FDocument) FSessionRef = FDocument->GetNewSessionRef();
  Invalidate();
  for (const auto& shape : FShapes) shape->SetDocument(value);
}

void TdtpShape::SetParent(TdtpShape* value) {
  if (FParent == value) return;
  FParent = value;
  Invalidate();
}

TnqStorage* TdtpShape::Archive() const {
  const auto places = FDocument ? FDocument->Places() : nullptr;
  return places ? &places->Archive : nullptr;
}

void TdtpShape::AddArchiveResourceNames(QStringList& names) const {
  for (const auto& shape : FShapes) shape->AddArchiveResourceNames(names);
}

void TdtpShape::EndUpdate() {
  --FUpdateCount;
  if (FUpdateCount < 0) throw std::logic_error("EndUpdate called more often than BeginUpdate");
  if (FUpdateCount == 0 && FMustCallChanged) Changed();
}

void TdtpShape::Changed() {
  if (FDocument && FDocument->IsLoading()) return;
  // At once, even during an update; just the notices below wait for the outermost EndUpdate.
  SetModified(true);
  if (FUpdateCount > 0) {
    FMustCallChanged = true;
    return;
  }
  if (OnChange) OnChange(*this);
  if (FDocument) FDocument->DoShapeChanged(*this);
  FMustCallChanged = false;
}

void TdtpShape::Invalidate() {
  InvalidateSimple();
  // The shape's own cache stays as it is. If the shape itself looks different, MustRegenerate has
  // to be called on it, as Refresh does.
  if (FParent) FParent->MustRegenerate();
}

void TdtpShape::InvalidateSimple() {
  if (FDocument) FDocument->InvalidateShape(*this);
}

void TdtpShape::MustRegenerate() {
  for (TdtpShape* shape = this; shape; shape = shape->FParent) {
    shape->FCacheDpm = 0;
    if (shape->FGrouped) shape->CheckCurbs();  // whatever changed may need other room outside
  }
}

void TdtpShape::Refresh() {
  // Unlike Regenerate, this leaves the caches of the children alone.
  CheckCurbs();
  MustRegenerate();
  Invalidate();
}

void TdtpShape::Regenerate() {
  MustRegenerate();
  // The children come first, so that CheckCurbs runs after they are done.
  for (const auto& shape : FShapes) shape->Regenerate();
  CheckCurbs();
  Invalidate();
}
