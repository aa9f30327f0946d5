/*
 * Keeps the photos as shared entries in one vector and finds them by walking it from the front.
 * The deletions by name run the matching getter and pass its result to Delete, which erases the
 * entry or logs a warning. The getters hand out the entry itself, not a copy, so a change made
 * through the result shows in the pool.
 */
#include "operations/pool/PoolImages.h"

#include "foundation/core/Exceptions.h"
#include "operations/pool/CorrectedCopy.h"
#include "platform/files/TwoFiles.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

#include <algorithm>

// With three entries, 0 to 2 pass and -1 and 3 raise. The caller gives its own name, so that the
// exception tells which public method was misused.
void TPoolImages::CheckIndex(int index, const QString& method) const {
  if (index >= 0 && index < GetItemCount()) return;
  Raise(ERangeCheckException(Format("Index %d for pool-image is out of range", {qint64(index)}),
                             TSource(QString::number(index))),
        TRaisedIn(QualifiedName(method, this)));
}

TPoolImages::TItem TPoolImages::GetItemByIndex(int index) const {
  CheckIndex(index, "GetItemByIndex");
  return FItems[static_cast<size_t>(index)];
}

TChosenFiles TPoolImages::GetChosenFiles() const {
  TChosenFiles files;
  for (const TItem& item : FItems) files.Insert(item->GetOriginalFilename(), item->GetImagesFilename());
  return files;
}

TPoolImages::TItem TPoolImages::Find(TNameOf nameOf, const QString& filename) const {
  for (const TItem& item : FItems)
    if (SameText(((*item).*nameOf)(), filename)) return item;
  return nullptr;
}

// The name is compared first, so the two further tests run only for entries whose name fits. An
// entry that fails one of them does not end the search, as a later one of the same name may still
// match.
TPoolImages::TItem TPoolImages::GetItemByOriginalFilename(const QString& filename) const {
  for (const TItem& item : FItems)
    if (const QString& own = item->GetOriginalFilename(); SameText(own, filename) &&
                                                          !AreTwoFiles(own, filename) &&
                                                          IsCopyOf(item->GetImagesFilename(), filename))
      return item;
  return nullptr;
}

TPoolImages::TItem TPoolImages::GetItemByImagesFilename(const QString& filename) const {
  return Find(&TPoolImage::GetImagesFilename, filename);
}

TPoolImages::TItem TPoolImages::GetItemByThumbnailsFilename(const QString& filename) const {
  return Find(&TPoolImage::GetThumbnailsFilename, filename);
}

// The copies are complete before FItems is replaced, so a failure on the way leaves the old
// entries, and assigning a pool to itself works.
void TPoolImages::Assign(const TPoolImages& poolImages) {
  std::vector<TItem> copies;
  for (const TItem& item : poolImages.FItems) copies.push_back(std::make_shared<TPoolImage>(*item));
  FItems = std::move(copies);
}

void TPoolImages::AddItem(TItem item) {
  // The searches dereference entries without a test, so none may be null.
  if (!item) Raise(EParamNotAssignedException("Item"));
  FItems.push_back(std::move(item));
}

void TPoolImages::DeleteImageByIndex(int index) {
  CheckIndex(index, "DeleteImageByIndex");
  FItems.erase(FItems.begin() + index);
}

// Entries are compared by pointer, so exactly the one that was found goes, even if others bear
// equal names. The item is the getter's own shared pointer, not a reference into FItems, and
// outlives the erasing.
void TPoolImages::Delete(const TItem& item, const QString& method, const QString& kind,
                         const QString& filename) {
  if (item)
    FItems.erase(std::ranges::find(FItems, item));
  else
    GetLogger()->Warn(QualifiedName(method, this),
                      Format("No pool-image fpund with %s-filename \"%s\"", {kind, filename}));
}

void TPoolImages::DeleteImageByOriginalFilename(const QString& filename) {
  Delete(GetItemByOriginalFilename(filename), "DeleteImageByOriginalFilename", "originial", filename);
}

void TPoolImages::DeleteImageByImagesFilename(const QString& filename) {
  Delete(GetItemByImagesFilename(filename), "DeleteImageByImagesFilename", "images", filename);
}

void TPoolImages::DeleteImageByThumbnailsFilename(const QString& filename) {
  Delete(GetItemByThumbnailsFilename(filename), "DeleteImageByThumbnailsFilename", "thumbnails", filename);
}
