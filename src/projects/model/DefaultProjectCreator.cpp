#include "projects/model/DefaultProjectCreator.h"

#include "platform/text/Format.h"
#include "projects/model/PagedArticle.h"

namespace {

const TDefDesignArticle& FindDesignArticle(const TDefProductList& products, TProductGroup group,
                                           const QString& articleId) {
  return dynamic_cast<const TDefDesignArticle&>(*products.Get(group)->GetDefArticle(articleId));
}

/// Choices come with ids in lower or upper case.
QString ChosenValue(const TDefAdditive& additive, const TDictionary<QString, QString>* choice) {
  if (choice)
    for (const QString& id : choice->Keys())
      if (id.toLower() == additive.GetId()) return choice->Get(id);
  return additive.GetDefaultValue();
}

}  // namespace

TDefaultProjectCreator::TDefaultProjectCreator(std::shared_ptr<const TDefProductList> defProductList)
    : FDefProductList(std::move(defProductList)) {
  if (!FDefProductList) Raise(EParamNotAssignedException("DefProductList"));
}

std::unique_ptr<TNonPrintProject> TDefaultProjectCreator::CreateDefaultNonPrintProject(
    TProductGroup productGroup, const QString& articleId,
    const TDictionary<QString, QString>* additiveValues) const {
  try {
    const TDefDesignArticle& catalogue = FindDesignArticle(*FDefProductList, productGroup, articleId);
    auto project = std::make_unique<TNonPrintProject>();
    project->SetProduct(productGroup);
    project->SetArticleId(articleId);
    project->SetCreationDate(Now());
    project->SetTitle(FormatDateTime("DD.MM.YYYY hh:nn:ss", project->GetCreationDate()));
    project->SetDescribable(catalogue.GetDescribable());
    project->SetEditorFrameVisible(catalogue.GetEditorFrameVisible());
    project->SetImgEnhEdited(osAsk);
    project->SetImgEnhOffMessage(true);
    project->SetImgEnhUnedited(true);
    project->SetVersion(3);

    TPagedArticle article;
    article.SetId(articleId);
    article.SetGroup(productGroup);
    for (const QString& id : catalogue.GetAdditiveItemsKeysOrdered())
      article.AddOrSetAdditive(id, ChosenValue(*catalogue.GetAdditives(id), additiveValues));
    for (const auto& section : catalogue.GetSections()) article.AddSection(section);
    for (int i = 0; i < catalogue.GetComponentCount(); ++i) article.AddComponent(catalogue.GetComponent(i));
    project->AddArticle(article);
    return project;
  } catch (const std::exception& error) {
    LogExceptAction("CreateDefaultNonPrintProject", error, eaWrapped);
    Raise(
        EInvalidReferenceData(Format("Default non-print-project could not be created for article with "
                                     "product-id \"%s\" and article-id \"%s\"",
                                     {ProjectGroupToStr(productGroup), articleId})));
  }
}
