#pragma once

#include "catalogue/model/ProductTypes.h"
#include "foundation/core/LoggedObject.h"
#include "foundation/core/Types.h"

/// Books show two numbered pages on each page of their document. Both raise EInvalidParamException for a
/// product that is no book.
class IPhotobookPageCountConverter : public IBaseInterface {
 public:
  virtual int PageNumberToPageIndex(int pageNumber, TProductGroup productGroup) const = 0;
  /// The left one of the two.
  virtual int PageIndexToPageNumber(int pageIndex, TProductGroup productGroup) const = 0;
};

class TPhotobookPageCountConverter : public TLoggedInterfacedObject, public IPhotobookPageCountConverter {
  LOGGED_CLASS(TPhotobookPageCountConverter)
 public:
  int PageNumberToPageIndex(int pageNumber, TProductGroup productGroup) const override;
  int PageIndexToPageNumber(int pageIndex, TProductGroup productGroup) const override;
};
