#pragma once

#include "document/drawn/dtpOutlinedShapes.h"
#include "document/model/dtpPage.h"
#include "operations/shapes/ShapeQueries.h"

/// The furniture that shows what is cut off a page: left, top, right and bottom.
namespace MarginStrips {

constexpr const char* Names[] = {"MARGINLEFT", "MARGINTOP", "MARGINRIGHT", "MARGINBOTTOM"};
inline const TColor Calm = TColor::FromRgb(192, 192, 192);
inline const TColor Alarmed = TColor::FromRgb(255, 0, 0);  ///< while the selection reaches into it

/// Null where the page has none.
inline TdtpRectangleShape* Find(TdtpPage& page, size_t side) {
  return dynamic_cast<TdtpRectangleShape*>(CreativeEditorTools::FindShapeByName(Names[side], page));
}

}  // namespace MarginStrips
