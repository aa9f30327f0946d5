#include "projects/model/Project.h"

#include "platform/text/Format.h"
#include "projects/model/CalendarArticle.h"
#include "projects/model/ProjectTypes.h"

std::unique_ptr<TBaseProject> TBaseProject::Copy() const {
  auto copy = CreateSame();
  copy->Assign(*this);
  return copy;
}

void TBaseProject::Assign(const TEntity& source) {
  const auto& other = dynamic_cast<const TBaseProject&>(source);
  if (&other == this) return;
  auto update = BeginEvent();
  SetArticleId(other.FArticleId);
  SetProjectId(other.FProjectId);
  SetProduct(other.FProduct);
  FModule = other.FModule;
  SetSaved(other.FSaved);
  SetVersion(other.FVersion);
  TArticles copies;
  for (const auto& article : other.FArticles) copies.push_back(article->Copy());
  if (!FArticles.empty()) Change();
  FArticles.clear();
  AddArticles(std::move(copies));
  update.EndEvent();
}

void TBaseProject::EnsureProjectId() {
  if (!FProjectId.isEmpty()) return;
  SetProjectId(ProjectGroupToStr(FProduct) + '_' + FormatDateTime("yymmddhhnnss", Now()));
}

void TBaseProject::ResolveModule(const TDefProductList* defProducts) {
  if (!defProducts) return;
  const auto* product = defProducts->Find(FProduct);
  if (!product) {
    const QString code = ProjectGroupToStr(FProduct);
    Raise(EKeyNotFoundException(Format("%s not found in reference data", {code}), TKeyName(code)));
  }
  TProjectModuleHelper::TryParse((*product)->GetModule(), FModule);
}

TArticle& TBaseProject::GetArticle(int index) const {
  if (index < 0 || index >= GetArticleCount())
    Raise(ERangeCheckException(
        Format("Article index %d out of bounds (0 - %d)", {qint64{index}, qint64{GetArticleCount() - 1}}),
        TSource(FProjectId)));
  return *FArticles[index];
}

TArticle& TBaseProject::GetArticleById(const QString& articleId) const {
  for (const auto& article : FArticles)
    if (article->GetId() == articleId) return *article;
  Raise(EProjectArticleNotFound(FProjectId, articleId));
}

void TBaseProject::AddArticle(std::unique_ptr<TArticle> article) {
  TArticles articles;
  articles.push_back(std::move(article));
  AddArticles(std::move(articles));
}

void TBaseProject::AddArticles(TArticles articles) {
  if (articles.empty()) return;
  CheckNewArticles(articles);
  for (auto& article : articles) {
    article->SetParent(this);
    FArticles.push_back(std::move(article));
  }
  Change();
}

TBaseProject::TArticles TBaseProject::TakeArticles() {
  TArticles articles = std::exchange(FArticles, {});
  for (const auto& article : articles) article->SetParent(nullptr);
  return articles;
}

void TBaseProject::DeleteArticle(const TArticle& article) {
  std::erase_if(FArticles, [&](const auto& held) { return held.get() == &article; });
}

void TBaseProject::ResolvePrices(const TSpecProduct& specProduct, int copies) {
  for (const auto& article : FArticles) article->ResolvePrice(specProduct, copies);
}

int TBaseProject::GetPrice() const {
  int price = 0;
  for (const auto& article : FArticles) price += article->GetPrice();
  return price;
}

std::optional<TDateTime> TBaseProject::GetCalendarStartDate() const {
  if (FArticles.empty()) return std::nullopt;
  const TArticle* article = FArticles.front().get();
  if (const auto* old = dynamic_cast<const TCalendarArticle*>(article)) return old->GetStartDate();
  const auto* calendar = dynamic_cast<const TCalendarArticleV3*>(article);
  if (!calendar) return std::nullopt;
  const QDate start(calendar->GetStartYear(), calendar->GetStartMonth(), 1);
  return start.isValid() ? std::optional(ToDateTime(start.startOfDay())) : std::nullopt;
}

bool TBaseProject::HasCoverSheet() const {
  const auto* article =
      FArticles.empty() ? nullptr : dynamic_cast<const TPagedArticle*>(FArticles.front().get());
  return !article || article->GetSectionCount() == 0 ||
         article->GetSections(0)->GetTypeName() != ptCalendarMonthSheet;
}
