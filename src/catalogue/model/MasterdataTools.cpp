#include "catalogue/model/MasterdataTools.h"

#include "platform/text/Format.h"

TMasterdataTools::TMasterdataTools(std::shared_ptr<const TDefProductList> masterdata)
    : FMasterdata(std::move(masterdata)) {
  if (!FMasterdata) Raise(EParamNotAssignedException("Masterdata"));
}

std::shared_ptr<const TDefArticle> TMasterdataTools::GetArticle(TProductGroup group,
                                                                const QString& articleId) const {
  const auto* product = FMasterdata->Find(group);
  const qint64 number = group;
  if (!product)
    Raise(EProductNotFoundException(Format("Product with product-group %d does not exist", {number}),
                                    TSource(QString::number(number))));
  try {
    return (*product)->GetDefArticle(articleId);
  } catch (const EKeyNotFoundException& error) {
    LogExceptAction("GetArticle", error, eaWrapped);
    Raise(EArticleNotFoundException(
        Format("Article with id \"%s\" not found in product-group %d", {articleId, number}),
        TSource(articleId)));
  }
}

std::shared_ptr<const TDefDesignArticle> TMasterdataTools::GetDesignArticle(TProductGroup group,
                                                                            const QString& articleId) const {
  auto article = std::dynamic_pointer_cast<const TDefDesignArticle>(GetArticle(group, articleId));
  if (!article)
    Raise(EInvalidArticleTypeException(
        Format("Article in product-group \"%s\" with ID \"%s\" not inherits from IDefDesignArticle",
               {ProjectGroupToStr(group), articleId}),
        TSource("")));
  return article;
}

TArticleAction TMasterdataTools::GetArticleAction(TProductGroup group, const QString& articleId) const {
  return GetArticle(group, articleId)->GetAction();
}

QList<QString> TMasterdataTools::GetArticleAdditives(TProductGroup group, const QString& articleId) const {
  const auto article = std::dynamic_pointer_cast<const TDefDesignArticle>(GetArticle(group, articleId));
  return article ? article->GetAdditiveItemsKeysOrdered() : QList<QString>();
}

int TMasterdataTools::GetArticlePageDpi(TProductGroup group, const QString& articleId,
                                        TPageType pageType) const {
  const auto article = std::dynamic_pointer_cast<const TDefInternalArticle>(GetArticle(group, articleId));
  const QString code = ProjectGroupToStr(group);
  if (!article)
    Raise(EInvalidArticleTypeException(
        Format("Article in product-group \"%s\" with ID \"%s\" must inherit from IDefInternalArticle",
               {code, articleId}),
        TSource("")));
  for (const auto& section : article->GetSections())
    if (section->GetTypeName() == pageType) return section->GetDpi();
  const QString name = TPageTypeHelper::ToString(pageType);
  Raise(EPageTypeDoesNotExistException(
      Format("Article in product-group \"%s\" with id \"%s\" does not contain page of type \"%s\"",
             {code, articleId, name}),
      TSource(name)));
}

QString TMasterdataTools::GetArticleForeign(TProductGroup group, const QString& articleId,
                                            const TAdditiveChoice& additives) const {
  const auto article = GetArticle(group, articleId);
  const auto design = std::dynamic_pointer_cast<const TDefDesignArticle>(article);
  if (!design || design->GetAdditiveItemsKeysOrdered().isEmpty()) return article->GetForeign();

  const QString code = ProjectGroupToStr(group);
  QStringList chosen;
  for (int i = 0; i < design->GetSubKeysCount(); ++i) {
    const QString id = design->GetSubKey(i).toUpper();
    const QString* item = additives.Find(id);
    if (!item)
      Raise(EAdditiveKeyNotProvidedException(Format("Additive-key \"%s\" required for article in "
                                                    "product-group \"%s\" with id \"%s\", but not provided",
                                                    {id, code, articleId}),
                                             TSource(id)));
    chosen.append(*item);
  }
  const QString key = chosen.join(';');
  try {
    return design->GetForeignMapping(key);
  } catch (const EKeyNotFoundException& error) {
    LogExceptAction("GetArticleForeign", error, eaWrapped);
    Raise(EForeignNotFound(
        Format("Foreign of article in product-group \"%s\" with id \"%s\" not found for key \"%s\"",
               {code, articleId, key}),
        TSource(key)));
  }
}
