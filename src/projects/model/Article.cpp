#include "projects/model/Article.h"

std::unique_ptr<TArticle> TArticle::Copy() const {
  auto copy = CreateSame();
  copy->Assign(*this);
  return copy;
}

void TArticle::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TArticle&>(source);
  auto update = BeginEvent();
  SetGroup(other.FGroup);
  SetId(other.FId);
  Set(FBulky, other.FBulky);
  SetPrice(other.FPrice);
  SetDescription(other.FDescription);
  Set(FGroupDescription, other.FGroupDescription);
  SetForeign(other.FForeign);
  update.EndEvent();
}

void TArticle::ResolvePrice(const TSpecProduct& specProduct) {
  const auto price = specProduct.GetArticles(FId)->GetPrice();
  if (const auto* base = dynamic_cast<const TSpecArticleBasePrice*>(price.get())) SetPrice(base->GetValue());
}

void TArticle::ResolveDescription(const TSpecProduct& specProduct) {
  SetDescription(specProduct.GetArticles(FId)->GetArticleDescription());
}

void TArticle::ResolveGroupDescription(const TSpecProduct& specProduct) {
  Set(FGroupDescription, specProduct.GetDescription());
}

void TArticle::ResolveForeign(const TDefProduct& defProduct) {
  SetForeign(defProduct.GetDefArticle(FId)->GetForeign());
}

void TArticle::ResolveBulky(const TSpecProduct& specProduct) {
  Set(FBulky, specProduct.GetArticles(FId)->GetBulky());
}
