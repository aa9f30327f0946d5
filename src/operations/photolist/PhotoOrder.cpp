/*
 * Compares two photos by one column from values gathered beforehand, with the captions deciding
 * between equals and for columns it does not know.
 */
#include "operations/photolist/PhotoOrder.h"

#include "foundation/tools/ShellTools.h"

namespace {
int CompareAscending(TSortBy column, const TComparedPhoto& first, const TComparedPhoto& second) {
  const TPhotoFacts &one = first.Facts, &other = second.Facts;
  if (column == isoPictureDate && one.Taken != other.Taken) return one.Taken < other.Taken ? -1 : 1;
  if (column == isoSize && one.Size != other.Size) return one.Size < other.Size ? -1 : 1;
  if (column == isoType && first.Type != second.Type) return first.Type.compare(second.Type);
  return ShellTools::CompareStringOrdinal(first.Caption, second.Caption);
}
}  // namespace

int ComparePhotos(TPhotoOrder order, const TComparedPhoto& first, const TComparedPhoto& second) {
  const int ascending = CompareAscending(order.Column, first, second);
  // Turns the captions round as well: of two photos of equal size, "b" comes before "a" when
  // descending.
  return order.IsDescending ? -ascending : ascending;
}
