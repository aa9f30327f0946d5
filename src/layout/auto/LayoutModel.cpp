#include "layout/auto/LayoutModel.h"

#include "catalogue/types/LayoutExceptions.h"
#include "platform/graphics/Stretch.h"
#include "platform/text/Format.h"

#include <algorithm>

void TLayoutModel::CheckIndex(int index) const {
  if (index < 0 || index >= GetLayoutCount())
    Raise(ERangeCheckException(Format("Index %d is out of range", {qint64{index}}), TSource("ItemIndex")));
}

const TBoxLayout& TLayoutModel::GetBoxLayout(int index) const {
  CheckIndex(index);
  return FLayouts[index].BoxLayout;
}

bool TLayoutModel::ContainsLayout(const TBoxLayout& boxLayout) const {
  return std::ranges::any_of(FLayouts, [&](const TLayout& stored) {
    return stored.BoxLayout.size() == boxLayout.size() &&
           std::ranges::all_of(boxLayout, [&](const auto& box) { return stored.BoxLayout.contains(box); });
  });
}

void TLayoutModel::AddLayout(TBitmap32 bitmap, const TBoxLayout& boxLayout) {
  FLayouts.push_back({std::move(bitmap), {}, boxLayout});
}

void TLayoutModel::ChangeBitmap(TBitmap32 bitmap, int index) {
  CheckIndex(index);
  FLayouts[index].Bitmap = std::move(bitmap);
  FLayouts[index].Scaled = {};
}

const TBitmap32& TLayoutModel::FetchBitmap(int index) const try {
  CheckIndex(index);
  return FLayouts[index].Bitmap;
} catch (const std::exception& error) {
  LogExceptAction("FetchBitmap", error, eaWrapped);
  Raise(ELayoutModelError(Format("Error (%s) with message \"%s\" occured while fetching bitmap for index %d",
                                 {ExceptionClassName(error), ExceptionMessage(error), qint64{index}})));
}

QSize TLayoutModel::GetScaledSize(int index, QSize available) const {
  const QSize size = FetchBitmap(index).Bounds().size();
  const int margin = available.height() / 16;
  const QSize room = available - QSize(margin, margin);
  if (size.isEmpty() || size.boundedTo(room) == size) return size;
  return size.scaled(room, Qt::KeepAspectRatio).expandedTo({1, 1});
}

const TBitmap32& TLayoutModel::FetchScaledBitmap(int index, QSize available) try {
  const QSize size = GetScaledSize(index, available);
  TLayout& layout = FLayouts[index];
  if (size == layout.Bitmap.Bounds().size()) return layout.Bitmap;
  if (size != layout.Scaled.Bounds().size())
    layout.Scaled = Stretched(layout.Bitmap, size, TStretchFilter::Linear);
  return layout.Scaled;
} catch (const std::exception& error) {
  LogExceptAction("FetchScaledBitmap", error, eaWrapped);
  Raise(ELayoutModelError(Format("Error (%s) with message \"%s\" while fetching scaled bitmap for index %d",
                                 {ExceptionClassName(error), ExceptionMessage(error), qint64{index}})));
}
