// The list of pages, and which of them is current.

#include "document/model/dtpDocument.h"
#include "document/model/dtpPageStreams.h"
#include "document/storage/dtpResourceThread.h"
#include "foundation/core/LoggedObject.h"

#include <QScopeGuard>

#include <algorithm>

namespace {
// SetPageCount holds to this limit, and 25 itself is accepted. PageAdd, PageInsert and loading do
// not check it.
constexpr int MostPages = 25;  // that can be asked for at once
}

// An index outside the list gives null instead of throwing, so the other methods use this as their
// range test. The page handed out may still be unread.
TdtpPage* TdtpDocument::GetPages(int index) const {
  return index >= 0 && index < GetPageCount() ? FPages[static_cast<size_t>(index)].get() : nullptr;
}

// An exception from reading goes on to the caller here, whereas CanBeRead logs it and answers
// false.
TdtpPage* TdtpDocument::GetLoadedPages(int index) const {
  TdtpPage* page = GetPages(index);
  if (page) page->LoadPageAsNeeded();
  return page;
}

int TdtpDocument::PageIndexOf(const TdtpPage* page) const {
  const auto found = std::ranges::find(FPages, page, &std::unique_ptr<TdtpPage>::get);
  return found == FPages.end() ? -1 : static_cast<int>(found - FPages.begin());
}

/// For work on all pages, which one damaged page must not stop.
bool TdtpDocument::CanBeRead(TdtpPage& page) {
  // A page that failed once is not tried again, so going over all pages repeatedly costs one
  // attempt and one log entry for each damaged page.
  if (page.IsLoaded() || page.IsDamaged()) return page.IsLoaded();
  try {
    page.LoadPageAsNeeded();
  } catch (const std::exception& error) {
    LogExceptAction("TdtpDocument", "CanBeRead", error, eaRemoved, page.GetName(), llWarn);
  }
  return page.IsLoaded();
}

// Searches outwards and prefers the earlier page at equal distance: from 2 it tries 2, 1, 3, 0, 4.
// Places outside the list are null and are passed over. Without pages, or with none that can be
// read, the result is -1, which SetCurrentPageIndex takes as no page.
int TdtpDocument::NearestReadable(int index) {
  for (int distance = 0; distance < GetPageCount(); ++distance)
    for (const int near : {index - distance, index + distance})
      if (TdtpPage* page = GetPages(near); page && CanBeRead(*page)) return near;
  return -1;
}

void TdtpDocument::SetCurrentPageIndex(int value) {
  TdtpPage* page = GetPages(value);
  // Not for pages that are read on the side, for their thumbnails: the cursor would flicker.
  const bool showsBusy = FView && page && !page->IsLoaded() && !IsWorking();
  if (showsBusy) SetCursor(Qt::BusyCursor);
  // Runs also when reading the page throws, so the busy cursor does not stay behind.
  const auto restoreCursor = qScopeGuard([&] {
    if (showsBusy && FView) FView->ShowCursor(std::nullopt);
  });
  // Must come before LeaveCurrentPage: if reading throws, the former page is still current and
  // untouched.
  if (page) page->LoadPageAsNeeded();
  // An index outside the list means that no page is current, and is kept as -1.
  if (!page) value = -1;
  DoPageChanged(GetCurrentPage());
  // Methods that shift pages call LeaveCurrentPage first, which leaves -1 here. Otherwise an
  // unchanged number that now stands for another page would be taken for no change.
  if (value == FCurrentPageIndex) return;
  LeaveCurrentPage();
  FCurrentPageIndex = value;
  AdjustSizeToPage();
  if (FView) FView->UpdateRulers();
  Repaint();
  // The focus belonged to a shape of the page just left.
  SetFocusedShape(nullptr);
  DoPageChanged(page);
}

/// Only the page that is shown keeps decoded photos.
void TdtpDocument::LeaveCurrentPage() {
  // Editing and interaction end while the former page is still current, since they work on its
  // shapes. Only then is the index cleared.
  DoEditClose(true);
  // A new shape may wait for its place on another page.
  if (FView && Interaction.State != vsBeforeInsert) FView->CancelInteraction();
  TdtpPage* page = GetCurrentPage();
  FCurrentPageIndex = -1;
  if (!page) return;
  page->DropPictures();
  if (Performance == dpMemoryOverSpeed) page->CacheDrop();
}

// Takes ownership and returns the index of the new last page. Null gives an empty page in the
// default size of the settings. The reference `added` outlives the move, as only the pointer goes
// into the list.
int TdtpDocument::PageAdd(std::unique_ptr<TdtpPage> page) {
  if (!page) {
    page = std::make_unique<TdtpPage>();
    page->SetDocSize(FSettings.DefaultPageWidth, FSettings.DefaultPageHeight);
  }
  TdtpPage& added = *page;
  FPages.push_back(std::move(page));
  added.SetDocument(this);
  const int index = GetPageCount() - 1;
  // The first page of an empty document becomes current by itself; later ones leave the current
  // page as it is.
  if (!GetCurrentPage()) SetCurrentPageIndex(index);
  DoShapeChanged(added);
  DoPageChanged(&added);
  return index;
}

// Pages and their streams change place together, before anyone is told: whoever is told may ask for a page
// that has not been read yet, and must not get the content of another one.

void TdtpDocument::PageInsert(int index, std::unique_ptr<TdtpPage> page) {
  // An index equal to the page count appends. The check stands before any change, so a refused
  // call leaves the document as it was.
  if (index < 0 || index > GetPageCount()) throw std::out_of_range("Cannot insert a page at that position");
  const TdtpPage* current = GetCurrentPage();
  LeaveCurrentPage();
  {
    const TdtpResourceLock lock;
    // Needs the count from before the insertion, so it must run before the list grows.
    InsertPageStreams(FPlaces->Archive, index, GetPageCount());
    FPages.insert(FPages.begin() + index, page ? std::move(page) : std::make_unique<TdtpPage>());
  }
  GetPages(index)->SetDocument(this);
  ShowNewPlace(index, current);
  PagesFromChanged(index);
}

/// A page that cannot be read leaves the former one current.
void TdtpDocument::ShowNewPlace(int index, const TdtpPage* former) {
  // The former page is looked up by pointer, for its number may have shifted: a page at 3 stands
  // at 4 after an insertion at 1. If there was none, PageIndexOf gives -1 and no page becomes
  // current.
  SetCurrentPageIndex(CanBeRead(*GetPages(index)) ? index : PageIndexOf(former));
}

// Each page from here to the end may have a new number, so all of them are reported, not just the
// one that was added or moved.
void TdtpDocument::PagesFromChanged(int index) {
  for (int i = index; i < GetPageCount(); ++i) DoPageChanged(GetPages(i));
}

void TdtpDocument::PageDelete(int index) {
  TdtpPage* page = GetPages(index);
  if (!page) return;
  AsOneUpdate([&] {
    page->ShapeClear();
    DoShapeDestroy(*page);
  });
  // The returned owner is dropped at once, which destroys the page.
  TakeOutPage(index);
}

std::unique_ptr<TdtpPage> TdtpDocument::PageExtract(int index) {
  // Its stream goes: what is not in memory now is lost.
  return GetLoadedPages(index) ? TakeOutPage(index) : nullptr;
}

std::unique_ptr<TdtpPage> TdtpDocument::TakeOutPage(int index) {
  const int current = FCurrentPageIndex;
  // Has to happen while the page is still in the list, because LeaveCurrentPage finds it through
  // the current index.
  if (index == current) LeaveCurrentPage();
  std::unique_ptr<TdtpPage> page;
  {
    const TdtpResourceLock lock;
    DeletePageStreams(FPlaces->Archive, index, GetPageCount());
    page = std::move(FPages[static_cast<size_t>(index)]);
    FPages.erase(FPages.begin() + index);
  }
  // Pages behind the gap move up by one: with page 4 current, taking out page 2 makes it 3. The
  // same page stays shown, so nothing has to be read or left.
  if (index < current) --FCurrentPageIndex;
  if (FClipboardPage == page.get()) FClipboardPage = nullptr;
  SetModified(true);
  PagesFromChanged(index);
  // Starts from the page that moved into the gap, or from the new last one: taking out index 4 of
  // five pages starts at 3. With no page left the start is -1, and so is the result.
  if (index == current) SetCurrentPageIndex(NearestReadable(std::min(index, GetPageCount() - 1)));
  Repaint();
  return page;
}

void TdtpDocument::PageMove(int oldIndex, int newIndex) {
  if (oldIndex == newIndex || !GetPages(oldIndex)) return;
  // A target beyond the ends is pulled to the first or last place, where PageInsert would throw.
  newIndex = std::clamp(newIndex, 0, GetPageCount() - 1);
  const TdtpPage* current = GetCurrentPage();
  LeaveCurrentPage();
  {
    const TdtpResourceLock lock;
    MovePageStreams(FPlaces->Archive, oldIndex, newIndex);
    const auto first = FPages.begin() + std::min(oldIndex, newIndex),
               last = FPages.begin() + std::max(oldIndex, newIndex);
    // Shifts the pages between the two places by one. With A B C D, moving 0 to 2 rotates the
    // first three to B C A; moving 2 to 0 gives C A B. The streams must have made the same move.
    std::rotate(first, oldIndex < newIndex ? first + 1 : last, last + 1);
  }
  SetModified(true);
  ShowNewPlace(newIndex, current);
  PagesFromChanged(std::min(oldIndex, newIndex));
}

void TdtpDocument::PageCopy(int oldIndex, int newIndex) {
  TdtpPage* page = GetLoadedPages(oldIndex);
  if (!page) return;
  // A target at or behind the original counts from after it: copying 1 to 1 puts the copy at 2,
  // right behind, while copying 3 to 0 puts it at 0.
  newIndex = std::clamp(newIndex >= oldIndex ? newIndex + 1 : newIndex, 0, GetPageCount());
  PageInsert(newIndex, CopyOf(*page));
}

/// With pictures of its own, for either may be changed or deleted.
std::unique_ptr<TdtpPage> TdtpDocument::CopyOf(TdtpPage& page) {
  const QByteArray content = page.AsBinaryString();
  const TLoading loading(*this);
  auto copy = std::make_unique<TdtpPage>();
  // The copy belongs to the document before it takes in the content, though it is not yet in the
  // list of pages.
  copy->SetDocument(this);
  copy->SetAsBinaryString(content);
  copy->Regenerate();
  copy->SetIsThumbnailModified(true);
  return copy;
}

void TdtpDocument::SetPageCount(int value) {
  // Refused before any page is added or deleted. Shrinking deletes from the end, so the remaining
  // pages keep their numbers.
  if (value < 0 || value > MostPages) throw std::out_of_range("Invalid page count");
  while (GetPageCount() < value) PageAdd();
  while (GetPageCount() > value) PageDelete(GetPageCount() - 1);
}

// Shapes of the current page.
// ---------------------------------------------------------------------------------

void TdtpDocument::SetPageWidth(float value) const {
  if (GetCurrentPage()) GetCurrentPage()->SetDocWidth(value);
}

void TdtpDocument::SetPageHeight(float value) const {
  if (GetCurrentPage()) GetCurrentPage()->SetDocHeight(value);
}

int TdtpDocument::GetShapeCount() const { return GetCurrentPage() ? GetCurrentPage()->GetShapeCount() : 0; }

TdtpShape* TdtpDocument::GetShapes(int index) const {
  return GetCurrentPage() ? GetCurrentPage()->GetShapes(index) : nullptr;
}

int TdtpDocument::ShapeAdd(std::unique_ptr<TdtpShape> shape) {
  TdtpPage* page = GetCurrentPage();
  // Without a current page the shape that was handed over is destroyed, and -1 tells that it has
  // no place.
  if (!page) return -1;
  const int index = page->ShapeAdd(std::move(shape));
  DoShapeListChanged();
  return index;
}

void TdtpDocument::ShapeInsert(int index, std::unique_ptr<TdtpShape> shape) {
  if (!GetCurrentPage()) return;
  GetCurrentPage()->ShapeInsert(index, std::move(shape));
  DoShapeListChanged();
}

void TdtpDocument::ShapeDelete(int index) {
  // Covers a missing current page too, for which GetShapes gives null.
  if (!GetShapes(index)) return;
  GetCurrentPage()->ShapeDelete(index);
  DoShapeListChanged();
}

void TdtpDocument::ShapeExchange(int i, int j) {
  if (!GetCurrentPage()) return;
  GetCurrentPage()->ShapeExchange(i, j);
  DoShapeListChanged();
}

std::unique_ptr<TdtpShape> TdtpDocument::ShapeExtract(TdtpShape* shape) {
  if (!GetCurrentPage()) return nullptr;
  // Done while the shape is still on its page. `shape` must not be null here, as it is
  // dereferenced; afterwards the caller owns it.
  Forget(*shape);
  auto extracted = GetCurrentPage()->ShapeExtract(shape);
  DoShapeListChanged();
  return extracted;
}

void TdtpDocument::ShapeRemove(TdtpShape& shape) {
  if (!AutoDeleteShape) return;
  ShapeHost::ShapeRemove(shape);
  DoShapeListChanged();
}
