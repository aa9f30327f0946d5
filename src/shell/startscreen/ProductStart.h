#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "foundation/app/Variables.h"

#include <optional>

/// Starts the product that stands in Variables::Select: its editor, its web page, or what else the catalogue
/// says.
class TProductStart {
 public:
  /// Does nothing while it runs already.
  void GetProduct();
  bool IsUpdating() const { return FUpdating; }

  /// The chosen additives as pairs; nothing when there are none or the two lists do not fit.
  static std::optional<TAdditiveChoice> GetSelectedAdditives();
  static void SetGlobalAdditivesVariable(const TAdditiveChoice& additives);
  static void AddArticleSelectionPelkoEvent(const Variables::Select_rec& selection);

 private:
  bool FUpdating = false;
};
