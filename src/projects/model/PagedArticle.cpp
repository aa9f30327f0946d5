#include "projects/model/PagedArticle.h"

#include "platform/text/Format.h"

void TCrossselling::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TCrossselling&>(source);
  auto update = BeginEvent();
  SetArticle(other.FArticle);
  SetId(other.FId);
  SetTitle(other.FTitle);
  SetQuantity(other.FQuantity);
  update.EndEvent();
}

QString TCrossselling::GetDescription() const {
  return FArticle.GetGroupDescription() + '\r' + FArticle.GetDescription();
}

void TPagedArticle::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TPagedArticle&>(source);
  if (&other == this) return;
  auto update = BeginEvent();
  TArticle::Assign(other);
  FAdditives = other.FAdditives;
  FComponents = other.FComponents;
  FSections = other.FSections;
  FCrosssellings.Clear();
  for (const int id : other.FCrosssellings.Keys()) AddCrossselling(other.GetCrossselling(id));
  Change();
  update.EndEvent();
}

template <class T>
QString TPagedArticle::GetVariantKey(const T& item) const {
  QStringList values;
  for (int i = 0; i < item.GetSubKeysCount(); ++i) values << GetAdditive(item.GetSubKey(i));
  return values.join(';');
}

void TPagedArticle::ResolvePrice(const TSpecProduct& specProduct, int pieces) {
  const auto price = specProduct.GetArticles(GetId())->GetPrice();
  const auto* base = dynamic_cast<const TSpecArticleBasePrice*>(price.get());
  if (!base) return TArticle::ResolvePrice(specProduct, pieces);
  const bool hasVariants = FAdditives.Count() > 0 && base->GetSubKeysCount() > 0;
  SetPrice(hasVariants ? base->GetItems(GetVariantKey(*base)) : base->GetValue());
}

void TPagedArticle::ResolveDescription(const TSpecProduct& specProduct) {
  SetDescription(specProduct.GetArticles(GetId())->GetArticleDescription() +
                 GetAdditivesDescription(specProduct));
}

QString TPagedArticle::GetAdditivesDescription(const TSpecProduct& specProduct) const {
  const auto* design = dynamic_cast<const TSpecDesignProduct*>(&specProduct);
  if (!design) return {};
  const TSpecAdditives& texts = design->GetAdditives();
  QString description;
  for (const QString& id : FAdditives.Keys())
    description += " | " + texts.GetDisplayNames(id) + ' ' + texts.GetItems(id, FAdditives.Get(id));
  return description;
}

void TPagedArticle::ResolveForeign(const TDefProduct& defProduct) {
  const auto article = defProduct.GetDefArticle(GetId());
  const auto* design = dynamic_cast<const TDefDesignArticle*>(article.get());
  const bool hasVariants = design && FAdditives.Count() > 0 && design->GetSubKeysCount() > 0;
  SetForeign(hasVariants ? design->GetForeignMapping(GetVariantKey(*design)) : article->GetForeign());
}

void TPagedArticle::AddOrSetAdditive(const QString& id, const QString& value) {
  FAdditives.Set(id.toLower(), value);
  Change();
}

void TPagedArticle::AddSection(const TSection& section) {
  FSections.append(section);
  Change();
}

void TPagedArticle::AddComponent(const TComponent& component) {
  FComponents.append(component);
  Change();
}

void TPagedArticle::AddCrossselling(const TCrossselling& item) {
  const int id = item.GetId();
  if (FCrosssellings.Contains(id))
    Raise(EKeyException(Format("Die Liste enthält bereits ein Crossselling-Item mit der Id %d", {qint64{id}}),
                        TKeyName(QString::number(id))));
  auto copy = std::make_unique<TCrossselling>(this);
  copy->Assign(item);
  FCrosssellings.Add(id, std::move(copy));
  Change();
}

void TPagedArticle::DeleteCrossselling(int id) {
  if (!FCrosssellings.Remove(id))
    Raise(EKeyException(Format("Die Liste enthält nicht ein Crossselling-Item mit der Id %d", {qint64{id}}),
                        TKeyName(QString::number(id))));
  Change();
}
