#pragma once

#include "catalogue/model/DefProduct.h"
#include "foundation/core/LoggedObject.h"

EXCEPTION_CLASS(EMasterdataToolsException, ESourceException);
EXCEPTION_CLASS(EProductNotFoundException, EMasterdataToolsException);
EXCEPTION_CLASS(EArticleNotFoundException, EMasterdataToolsException);
EXCEPTION_CLASS(EAdditiveKeyNotProvidedException, EMasterdataToolsException);
EXCEPTION_CLASS(EForeignNotFound, EMasterdataToolsException);
EXCEPTION_CLASS(EPageTypeDoesNotExistException, EMasterdataToolsException);
EXCEPTION_CLASS(EInvalidArticleTypeException, EMasterdataToolsException);

/// What a customer chose: the id of each additive in upper case, and that of the chosen item.
using TAdditiveChoice = TDictionary<QString, QString>;

/// Answers questions about the articles of the catalogue. What it does not find raises an
/// EMasterdataToolsException of its own class.
class TMasterdataTools : public TLoggedObject {
  LOGGED_CLASS(TMasterdataTools)

 public:
  explicit TMasterdataTools(std::shared_ptr<const TDefProductList> masterdata);

  std::shared_ptr<const TDefArticle> GetArticle(TProductGroup group, const QString& articleId) const;
  std::shared_ptr<const TDefDesignArticle> GetDesignArticle(TProductGroup group,
                                                            const QString& articleId) const;
  /// The number under which the article is ordered; for articles with additives it depends on the choice.
  QString GetArticleForeign(TProductGroup group, const QString& articleId,
                            const TAdditiveChoice& additives) const;
  TArticleAction GetArticleAction(TProductGroup group, const QString& articleId) const;
  int GetArticlePageDpi(TProductGroup group, const QString& articleId, TPageType pageType) const;
  /// The ids of the additives in the order of the catalogue; none for an article that is not designed.
  QList<QString> GetArticleAdditives(TProductGroup group, const QString& articleId) const;

 private:
  std::shared_ptr<const TDefProductList> FMasterdata;
};
