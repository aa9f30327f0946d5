#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "shell/state/Variables.h"

#include <optional>

/// Starts the product that stands in Variables::Select: its editor, its web page, or what else the catalogue
/// says.
class TProductStart {
 public:
  /// Does nothing while it runs already.
  void GetProduct();
  /// Chooses an article of which no more is known than a link or an occasion says, and starts it.
  void StartArticle(const QString& productId, const QString& articleId, const QString& cause = {});
  bool IsUpdating() const { return FUpdating; }

  /// What the catalogue presets for each additive of the article, by ids in lower case.
  static TAdditiveChoice UsualAdditives(const QString& productId, const QString& articleId);
  /// The chosen additives as pairs; nothing when there are none or the two lists do not fit.
  static std::optional<TAdditiveChoice> GetSelectedAdditives();
  /// The chosen additives as far as this article offers them, and its usual ones.
  static TAdditiveChoice SelectedAdditivesFor(const QString& productId, const QString& articleId);
  static void SetGlobalAdditivesVariable(const TAdditiveChoice& additives);
  static void AddArticleSelectionPelkoEvent(const Variables::Select_rec& selection);

 private:
  bool FUpdating = false;
};
