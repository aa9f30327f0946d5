#pragma once

#include <QString>

/// How the automatic layout arranges the photos of a page.
enum TLayoutType {
  ltFormFitAndRasterFill,
  ltNotRasterFill,
  ltWideFullAndNotRasterFill,
  ltWideAndNotRasterFill,
  ltRotatedPage,
  ltRotatedImages,
  ltFullWithGaps,
  ltFullWithoutGaps,
  ltNotRectangular
};

namespace TLayoutTypeHelper {
/// The word that the catalogue holds, in exact case. Raises EConversionError.
TLayoutType Parse(const QString& text);
}  // namespace TLayoutTypeHelper
