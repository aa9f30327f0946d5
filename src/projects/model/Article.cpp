#include "projects/model/Article.h"

#include "platform/text/Format.h"

namespace {

int GetScalePrice(const TSpecArticleScalePrice& price, int count) {
  for (int i = 0; i < price.GetRangeItemCount(); ++i) {
    const TSpecArticleScaleRangeItem& range = price.GetSpecArticleScaleRangeItem(i);
    if (range.GetMin() <= count && count <= range.GetMax()) return range.GetValue();
  }
  Raise(EInvalidParamException(Format("No scale price found for %d articles", {qint64{count}}),
                               TParamName("priceSpec")),
        TRaisedIn("TArticle.GetScalePrice"));
}

}  // namespace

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

void TArticle::ResolvePrice(const TSpecProduct& specProduct, int pieces) {
  ResolvePriceFor(specProduct, [pieces] { return pieces; });
}

void TArticle::ResolvePriceFor(const TSpecProduct& specProduct, const std::function<int()>& pieces) {
  const auto price = specProduct.GetArticles(FId)->GetPrice();
  if (const auto* base = dynamic_cast<const TSpecArticleBasePrice*>(price.get()))
    SetPrice(base->GetValue());
  else if (const auto* scale = dynamic_cast<const TSpecArticleScalePrice*>(price.get()))
    SetPrice(GetScalePrice(*scale, pieces()));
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
