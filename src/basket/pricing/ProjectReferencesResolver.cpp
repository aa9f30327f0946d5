#include "basket/pricing/ProjectReferencesResolver.h"

#include "basket/pricing/BasketContents.h"
#include "basket/pricing/Obstacles.h"
#include "platform/text/Format.h"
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
  for (const QString& id : basket.GetProjectReferenceKeys()) ResolveEntry(basket.GetProjectReference(id));
  update.EndEvent();
}

void TProjectReferencesResolver::ResolveEntry(TBasketProjectReference& entry) const {
  entry.SetObstacle({});
  if (!entry.GetItem()) return;
  QString box;
  try {
    ResolveProject(*entry.GetItem(), std::max(entry.GetQuantity(), 1));
    for (TCrossselling* crossselling : CrosssellingsOf(*entry.GetItem())) {
      box = QString::number(crossselling->GetId());
      ResolveCrossselling(*crossselling);
    }
  } catch (const std::exception& error) {
    LogExceptAction("Resolve", error, eaRemoved, Format("Project \"%s\" cannot be ordered", {entry.GetId()}),
                    llWarn);
    // A scale of prices ends somewhere.
    const bool isTooMany = dynamic_cast<const EInvalidParamException*>(&error);
    if (box.isEmpty()) return SetObstacle(entry, isTooMany ? obNoPrice : obNotOffered);
    SetObstacle(entry, isTooMany ? obBoxNoPrice : obBoxNotOffered, box);
  }
}

void TProjectReferencesResolver::ResolveProject(TBaseProject& project, int copies) const {
  const TProductGroup group = project.GetProduct();
  const TSpecProduct& specProduct = *FSpecProducts->Get(group);
  if (auto* prints = dynamic_cast<TPrintProject*>(&project)) prints->ResolveSurfaceDescription(specProduct);
  if (auto* wall = dynamic_cast<TPhotowallProject*>(&project)) wall->SetDefProduct(FDefProducts->Get(group));
  project.ResolvePrices(specProduct, copies);
  for (const auto& article : project.GetArticles()) ResolveAllButPrice(*article, group);
}

void TProjectReferencesResolver::ResolveCrossselling(TCrossselling& crossselling) const {
  TArticle& article = crossselling.GetArticle();
  article.ResolvePrice(*FSpecProducts->Get(article.GetGroup()), std::max(crossselling.GetQuantity(), 1));
  ResolveAllButPrice(article, article.GetGroup());
}

void TProjectReferencesResolver::ResolveAllButPrice(TArticle& article, TProductGroup group) const {
  const TSpecProduct& specProduct = *FSpecProducts->Get(group);
  article.ResolveDescription(specProduct);
  article.ResolveGroupDescription(specProduct);
  article.ResolveForeign(*FDefProducts->Get(group));
  article.ResolveBulky(specProduct);
}
