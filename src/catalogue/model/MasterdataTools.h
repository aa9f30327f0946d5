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
class IMasterdataTools : public IBaseInterface {
 public:
  virtual std::shared_ptr<const TDefArticle> GetArticle(TProductGroup group,
                                                        const QString& articleId) const = 0;
  virtual std::shared_ptr<const TDefDesignArticle> GetDesignArticle(TProductGroup group,
                                                                    const QString& articleId) const = 0;
  /// The number under which the article is ordered; for articles with additives it depends on the choice.
  virtual QString GetArticleForeign(TProductGroup group, const QString& articleId,
                                    const TAdditiveChoice& additives) const = 0;
  virtual TArticleAction GetArticleAction(TProductGroup group, const QString& articleId) const = 0;
  virtual int GetArticlePageDpi(TProductGroup group, const QString& articleId, TPageType pageType) const = 0;
  /// The ids of the additives in the order of the catalogue; none for an article that is not designed.
  virtual QList<QString> GetArticleAdditives(TProductGroup group, const QString& articleId) const = 0;
};

class TMasterdataTools : public TLoggedObject, public IMasterdataTools {
  LOGGED_CLASS(TMasterdataTools)

 public:
  explicit TMasterdataTools(std::shared_ptr<const TDefProductList> masterdata);

  std::shared_ptr<const TDefArticle> GetArticle(TProductGroup group, const QString& articleId) const override;
  std::shared_ptr<const TDefDesignArticle> GetDesignArticle(TProductGroup group,
                                                            const QString& articleId) const override;
  QString GetArticleForeign(TProductGroup group, const QString& articleId,
                            const TAdditiveChoice& additives) const override;
  TArticleAction GetArticleAction(TProductGroup group, const QString& articleId) const override;
  int GetArticlePageDpi(TProductGroup group, const QString& articleId, TPageType pageType) const override;
  QList<QString> GetArticleAdditives(TProductGroup group, const QString& articleId) const override;

 private:
  std::shared_ptr<const TDefProductList> FMasterdata;
};
