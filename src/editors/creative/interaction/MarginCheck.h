#pragma once

#include "editors/creative/context/EditorController.h"

#include <array>

/// How the selected shapes of a page lie to the strips that are cut off.
struct TMarginFinding {
  std::array<bool, 4> IsCut = {};  ///< left, top, right, bottom
  bool IsNear = false;
  bool HasText = false, HasPicture = false;  ///< among the selected
};

/// A picture that ends at the very edge of the sheet is meant to bleed, and is not reported. Words and QR
/// codes are.
TMarginFinding CheckMargins(TdtpPage& page, const QString& articleId);

/// Colours the margin strips that the selection reaches into, and has the banner say so.
class TMarginWatch : public TEditorController {
 public:
  explicit TMarginWatch(TEditorContext& context);

 private:
  void CheckShapePosition();
  void ColourStrips(TdtpPage& page, const TMarginFinding& finding);
};
