#include "layout/designservice/DesignServiceModel.h"

#include "platform/graphics/Stretch.h"

#include <algorithm>

TBitmap32 ScaledIntoCell(const TBitmap32& picture, int availableWidth, int availableHeight) {
  if (picture.IsEmpty()) return picture;
  const int margin = availableHeight / 16;
  const qint64 width = availableWidth - margin, height = availableHeight - margin;
  if (width >= picture.Width() && height >= picture.Height()) return picture;
  const bool fillsWidth = width * picture.Height() < height * picture.Width();
  const QSize size(static_cast<int>(fillsWidth ? width : picture.Width() * height / picture.Height()),
                   static_cast<int>(fillsWidth ? picture.Height() * width / picture.Width() : height));
  return Stretched(picture, size.expandedTo({1, 1}), TStretchFilter::Linear);
}

TDesignInfo::TDesignInfo(std::shared_ptr<const TDesign> design, TBitmap32 preview)
    : FDesign(std::move(design)), FPreview(std::move(preview)) {
  if (!FDesign) Raise(EParamNotAssignedException("Design"));
}

TBitmap32 TDesignInfo::FetchScaledPreview(int availableWidth, int availableHeight) const {
  try {
    TBitmap32 picture = ScaledIntoCell(FPreview, availableWidth, availableHeight);
    if (picture.IsEmpty()) return picture;
    constexpr TColor32 black = TColor32::FromArgb(255, 0, 0, 0);
    for (const int y : {0, picture.Height() - 1}) std::fill_n(picture.Line(y), picture.Width(), black.Value);
    for (int y = 0; y < picture.Height(); ++y)
      for (const int x : {0, picture.Width() - 1}) picture.SetPixel(x, y, black);
    return picture;
  } catch (const std::exception& error) {
    Raise(EDesignServiceModelError(Format("Error (%s) with message \"%s\" while fetching scaled bitmap",
                                          {ExceptionClassName(error), ExceptionMessage(error)})));
  }
}

void TDesignServiceUserSettings::SetDesignId(int value) {
  if (value == FDesignId) return;
  TDefaultLogger::GetInstance()->Info(QualifiedName("SetDesignId", this),
                                      Format("Setting design-service design-id to %d", {value}));
  FDesignId = value;
}

const TDesignInfo& TDesignServiceModel::GetDesignInfoByIndex(int index) const {
  if (index < 0 || index >= GetDesignInfoCount())
    Raise(ERangeCheckException(Format("Index %d for design-info is out of range", {index}), TSource("")));
  return FDesignInfos[static_cast<size_t>(index)];
}

const TDesignInfo& TDesignServiceModel::GetDesignInfoById(int id) const {
  for (const TDesignInfo& info : FDesignInfos)
    if (info.GetDesign()->GetId() == id) return info;
  Raise(EDesignNotFoundException(Format("No design-info found for design-id %d", {id})));
}

void TDesignServiceModel::SetCalendarHolidayCountries(
    std::shared_ptr<const TCalendarHolidayCountries> value) {
  if (!value) Raise(EParamNotAssignedException("Value"));
  FCalendarHolidayCountries = std::move(value);
}
