#pragma once

#include "basket/model/Basket.h"
#include "catalogue/model/SpecProduct.h"
#include "projects/model/PagedArticle.h"

/// Copies prices, texts, order numbers and the bulky flag from the catalogue into the articles of the
/// basket's projects. One that the catalogue no longer holds as it is goes out of reach, and so does one
/// whose box it no longer holds.
class TProjectReferencesResolver : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectReferencesResolver)

 public:
  /// Raises EParamNotAssignedException without one of them.
  TProjectReferencesResolver(std::shared_ptr<const TSpecProductList> specProducts,
                             std::shared_ptr<const TDefProductList> defProducts);

  void Resolve(TBasket& basket) const;

 private:
  void ResolveEntry(TBasketProjectReference& entry) const;
  void ResolveProject(TBaseProject& project, int copies) const;
  void ResolveCrossselling(TCrossselling& crossselling) const;
  void ResolveAllButPrice(TArticle& article, TProductGroup group) const;

  const std::shared_ptr<const TSpecProductList> FSpecProducts;
  const std::shared_ptr<const TDefProductList> FDefProducts;
};
