#pragma once

#include "catalogue/model/ProductTypes.h"
#include "foundation/core/LoggedObject.h"
#include "foundation/core/Types.h"

/// Books show two numbered pages on each page of their document. Both raise EInvalidParamException for a
/// product that is no book.
class TPhotobookPageCountConverter : public TLoggedInterfacedObject {
  LOGGED_CLASS(TPhotobookPageCountConverter)
 public:
  int PageNumberToPageIndex(int pageNumber, TProductGroup productGroup) const;
  /// The left one of the two.
  int PageIndexToPageNumber(int pageIndex, TProductGroup productGroup) const;
};
