#include "projects/model/PhotobookPageCountConverter.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

namespace {

[[noreturn]] void RaiseNotAllowed(TProductGroup group, const QString& place) {
  Raise(EInvalidParamException(Format("Product-group \"%s\" is not allowed", {ProjectGroupToStr(group)}),
                               TParamName("ProductGroup")),
        TRaisedIn(place));
}

}  // namespace

int TPhotobookPageCountConverter::PageNumberToPageIndex(int pageNumber, TProductGroup productGroup) const {
  if (productGroup == prgPhotobook) return static_cast<int>(std::ceil(pageNumber / 2.0));
  if (productGroup == prgDigitalPhotoBook) return pageNumber / 2 + 1;
  RaiseNotAllowed(productGroup, QualifiedName("PageNumberToPageIndex", this));
}

int TPhotobookPageCountConverter::PageIndexToPageNumber(int pageIndex, TProductGroup productGroup) const {
  if (productGroup == prgPhotobook) return pageIndex * 2;
  if (productGroup == prgDigitalPhotoBook) return (pageIndex - 1) * 2;
  RaiseNotAllowed(productGroup, QualifiedName("PageIndexToPageNumber", this));
}
