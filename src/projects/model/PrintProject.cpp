#include "projects/model/PrintProject.h"

#include <QSet>

void TBasePrintProject::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBasePrintProject&>(source);
  auto update = BeginEvent();
  TBaseProject::Assign(other);
  SetEnhanced(other.FEnhanced);
  update.EndEvent();
}

TBasePrintArticle& TBasePrintProject::GetArticleByFileId(const QString& fileId) const {
  for (const auto& article : GetArticles())
    if (auto* print = dynamic_cast<TBasePrintArticle*>(article.get()); print && print->GetFileId() == fileId)
      return *print;
  Raise(EKeyNotFoundException("Key not found in dictionary", TKeyName(fileId)));
}

void TBasePrintProject::DeleteById(const QString& fileId) { DeleteArticle(GetArticleByFileId(fileId)); }

void TBasePrintProject::CheckNewArticles(const TArticles& articles) const {
  QSet<QString> fileIds;
  for (const TArticles* list : {&GetArticles(), &articles})
    for (const auto& article : *list) {
      const auto* print = dynamic_cast<const TBasePrintArticle*>(article.get());
      if (!print) continue;
      if (fileIds.contains(print->GetFileId()))
        Raise(EKeyDuplicatedException("duplicated key in dictionary", TKeyName(print->GetFileId())));
      fileIds.insert(print->GetFileId());
    }
}

void TBasePrintProject::ResolvePrices(const TSpecProduct& specProduct, int) {
  QHash<QString, int> pieces;
  for (const auto& article : GetArticles()) pieces[article->GetId()] += article->GetPieces();
  for (const auto& article : GetArticles()) {
    if (auto* print = dynamic_cast<TBasePrintArticle*>(article.get()))
      print->ResolvePriceFor(specProduct, [&] { return pieces.value(print->GetId()); });
    else
      article->ResolvePrice(specProduct);
  }
}

int TBasePrintProject::GetPrice() const {
  int price = 0;
  for (const auto& article : GetArticles()) price += article->GetPrice() * article->GetPieces();
  return price;
}

QString TBasePrintProject::GetDescription() const {
  if (GetArticleCount() == 0) return {};
  struct TLine {
    int Count = 0;
    QString Description;
  };
  TDictionary<QString, TLine> lines;
  for (const auto& article : GetArticles()) {
    const TLine* line = lines.Find(article->GetId());
    lines.Set(article->GetId(), {article->GetPieces() + (line ? line->Count : 0),
                                 line ? line->Description : article->GetDescription()});
  }
  QStringList texts{GetArticle(0).GetGroupDescription()};
  for (const QString& id : lines.Keys())
    texts << QString::number(lines.Get(id).Count) + "x | " + lines.Get(id).Description;
  return texts.join('\r');
}

void TPrintProject::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TPrintProject&>(source);
  auto update = BeginEvent();
  TBasePrintProject::Assign(other);
  SetAspectratio(other.FAspectratio);
  SetSurface(other.FSurface);
  FSurfaceDescription = other.FSurfaceDescription;
  update.EndEvent();
}

void TPrintProject::ResolveSurfaceDescription(const TSpecProduct& specProduct) {
  FSurfaceDescription = specProduct.GetSurface(FSurface);
}

QString TPrintProject::GetGroupDescription() const {
  if (GetArticleCount() == 0) return {};
  return GetArticle(0).GetGroupDescription() + " | " + FSurfaceDescription;
}
