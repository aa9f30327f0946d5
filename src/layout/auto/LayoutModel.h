#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "foundation/core/LoggedObject.h"
#include "platform/graphics/Bitmap32.h"

/// The suggestions that the editor lists, each with its picture. An index that is not there raises
/// ERangeCheckException; where a picture is fetched, ELayoutModelError with that inside.
class TLayoutModel : public TLoggedObject {
  LOGGED_CLASS(TLayoutModel)
 public:
  int GetLayoutCount() const { return static_cast<int>(FLayouts.size()); }
  const TBoxLayout& GetBoxLayout(int index) const;
  /// Whatever the order of its boxes, and a unit more or less at an edge.
  bool ContainsLayout(const TBoxLayout& boxLayout) const;

  void AddLayout(TBitmap32 bitmap, const TBoxLayout& boxLayout);
  void ChangeBitmap(TBitmap32 bitmap, int index);
  void ClearLayouts() { FLayouts.clear(); }

  const TBitmap32& FetchBitmap(int index) const;
  /// The size in which the picture fits into a cell, with a margin; it is never enlarged.
  QSize GetScaledSize(int index, QSize available) const;
  /// In that size. It is kept until picture or cell change, for lists draw often.
  const TBitmap32& FetchScaledBitmap(int index, QSize available);

 private:
  struct TLayout {
    TBitmap32 Bitmap, Scaled;
    TBoxLayout BoxLayout;
  };
  void CheckIndex(int index) const;

  std::vector<TLayout> FLayouts;
};
