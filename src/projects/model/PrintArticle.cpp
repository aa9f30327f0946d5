#include "projects/model/PrintArticle.h"

#include "projects/model/PrintProject.h"

void TBasePrintArticle::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBasePrintArticle&>(source);
  auto update = BeginEvent();
  TArticle::Assign(other);
  SetBaseData(other.FBaseData);
  update.EndEvent();
}

void TBasePrintArticle::SetBaseData(const TBasePrintArticleData& value) {
  FBaseData = value;
  Change();
}

void TBasePrintArticle::ResolvePrice(const TSpecProduct& specProduct, int) {
  ResolvePriceFor(specProduct, [this] { return GetArticleCount(); });
}

void TBasePrintArticle::ResolveForeign(const TDefProduct& defProduct) {
  QString suffix;
  const auto* project = dynamic_cast<const TPrintProject*>(&GetProject());
  const auto* product = dynamic_cast<const TDefPrintProduct*>(&defProduct);
  if (project && product) suffix = product->GetDefProductSurface(project->GetSurface()).GetForeign();
  SetForeign(defProduct.GetDefArticle(GetId())->GetForeign() + suffix);
}

const TBaseProject& TBasePrintArticle::GetProject() const {
  const TExpectedType expected("TBaseProject");
  const TEntity* parent = GetParent();
  if (!parent) Raise(EInvalidParentException("Parent is not assigned", expected, TActualType("nil")));
  const auto* project = dynamic_cast<const TBaseProject*>(parent);
  if (!project)
    Raise(EInvalidParentException("Parent has wrong class-type", expected, TActualType(parent->ClassName())));
  return *project;
}

int TBasePrintArticle::GetArticleCount() const {
  int count = 0;
  for (const auto& article : GetProject().GetArticles())
    if (article->GetId() == GetId()) count += article->GetPieces();
  return count;
}

void TPrintArticle::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TPrintArticle&>(source);
  auto update = BeginEvent();
  TBasePrintArticle::Assign(other);
  SetAspectratio(other.FAspectratio);
  SetColorProfile(other.FColorProfile);
  for (int effect = ieBrightness; effect <= ieSaturation; ++effect)
    SetEffect(static_cast<TImageEffect>(effect), other.FEffects[effect]);
  update.EndEvent();
}

void TPrintArticle::SetEffect(TImageEffect effect, int value) {
  if (FEffects[effect] == value) return;
  FEffects[effect] = value;
  Change();
}

void TDecorposterArticle::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TDecorposterArticle&>(source);
  auto update = BeginEvent();
  TBasePrintArticle::Assign(other);
  SetTemplate(other.FTemplate);
  update.EndEvent();
}
