#pragma once

#include "editors/creative/context/EditorController.h"

/// Whether the article has anything to choose in the dialog of options.
bool ShowProjectChangeButton(const QString& productId, const QString& articleId);
/// Whether pages of that kind are as large in both articles.
bool SameArticleSize(const QString& productId, const QString& articleId, const QString& newArticleId,
                     TPageType type);

/// "Produkt ändern": makes another article, or the same with other options, of the open project. Either all
/// of that succeeds and is saved, or everything stays as it was.
class TProductChange : public TEditorController {
 public:
  explicit TProductChange(TEditorContext& context);

 private:
  void btnProductChangeClick();
  /// False when the customer has left the dialog without a change.
  bool Change();
  void RenewFurniture();
};
