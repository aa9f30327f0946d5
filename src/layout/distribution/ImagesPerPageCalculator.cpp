#include "layout/distribution/ImagesPerPageCalculator.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

TMinMaxConstraint TImagesPerPageCalculator::GetConstraints(int imageCount,
                                                           TMinMaxConstraint pageCountConstraint) const {
  const auto [fewestPages, mostPages] = pageCountConstraint;
  if (imageCount < 0)
    Raise(EInvalidParamException(Format("ImageCount %d is not allowed", {imageCount}),
                                 TParamName("ImageCount")));
  if (fewestPages > mostPages || fewestPages < 2)
    Raise(EInvalidParamException(
        Format("PageCount-Constraint (Min=%d, Max=%d) is not allowed", {fewestPages, mostPages}),
        TParamName("PageCountConstraint")));
  const int least = (imageCount + mostPages - 1) / mostPages, most = imageCount / fewestPages;
  if (least <= most) return {least, most};
  return most == 0 ? TMinMaxConstraint{least, 1} : TMinMaxConstraint{most, most};
}
