#include "basket/pricing/ProjectReferencesResolver.h"

#include "basket/pricing/BasketContents.h"
#include "basket/pricing/PricingErrors.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/PrintProject.h"

TProjectReferencesResolver::TProjectReferencesResolver(std::shared_ptr<const TSpecProductList> specProducts,
                                                       std::shared_ptr<const TDefProductList> defProducts)
    : FSpecProducts(std::move(specProducts)), FDefProducts(std::move(defProducts)) {
  if (!FSpecProducts) Raise(EParamNotAssignedException("SpecProducts"));
  if (!FDefProducts) Raise(EParamNotAssignedException("DefProducts"));
}

void TProjectReferencesResolver::Resolve(TBasket& basket) const {
  auto update = basket.BeginEvent();
  try {
    for (const TBasketProjectReference* entry : EntriesInReach(basket)) ResolveProject(*entry->GetItem());
  } catch (const std::exception& error) {
    LogExceptAction("Resolve", error, eaWrapped);
    Raise(DisplayContentError(error));
  }
  update.EndEvent();
}

void TProjectReferencesResolver::ResolveProject(TBaseProject& project) const {
  const TProductGroup group = project.GetProduct();
  const TSpecProduct& specProduct = *FSpecProducts->Get(group);
  if (auto* prints = dynamic_cast<TPrintProject*>(&project)) prints->ResolveSurfaceDescription(specProduct);
  if (auto* wall = dynamic_cast<TPhotowallProject*>(&project)) wall->SetDefProduct(FDefProducts->Get(group));
  project.ResolvePrices(specProduct);
  for (const auto& article : project.GetArticles()) ResolveAllButPrice(*article, group);

  for (TCrossselling* crossselling : CrosssellingsOf(project)) {
    TArticle& article = crossselling->GetArticle();
    article.ResolvePrice(*FSpecProducts->Get(article.GetGroup()));
    ResolveAllButPrice(article, article.GetGroup());
  }
}

void TProjectReferencesResolver::ResolveAllButPrice(TArticle& article, TProductGroup group) const {
  const TSpecProduct& specProduct = *FSpecProducts->Get(group);
  article.ResolveDescription(specProduct);
  article.ResolveGroupDescription(specProduct);
  article.ResolveForeign(*FDefProducts->Get(group));
  article.ResolveBulky(specProduct);
}
