#include "basket/pricing/BasketContents.h"

#include "platform/text/Numbers.h"
#include "projects/model/PrintProject.h"

std::vector<TBasketProjectReference*> EntriesInReach(const TBasket& basket) {
  std::vector<TBasketProjectReference*> entries;
  for (const QString& id : basket.GetProjectReferenceKeys())
    if (TBasketProjectReference& entry = basket.GetProjectReference(id); entry.IsInReach())
      entries.push_back(&entry);
  return entries;
}

QStringList IdsOutOfReach(const TBasket& basket) {
  QStringList ids;
  for (const QString& id : basket.GetProjectReferenceKeys())
    if (!basket.GetProjectReference(id).IsInReach()) ids << id;
  return ids;
}

std::vector<TCrossselling*> CrosssellingsOf(const TArticle& article) {
  std::vector<TCrossselling*> entries;
  if (const auto* paged = dynamic_cast<const TPagedArticle*>(&article))
    for (const int id : paged->GetCrosssellingsKeysOrdered()) entries.push_back(&paged->GetCrossselling(id));
  return entries;
}

std::vector<TCrossselling*> CrosssellingsOf(const TBaseProject& project) {
  std::vector<TCrossselling*> entries;
  for (const auto& article : project.GetArticles())
    std::ranges::copy(CrosssellingsOf(*article), std::back_inserter(entries));
  return entries;
}

TCrossselling& CrosssellingOf(const TBaseProject& project, const QString& id) {
  for (TCrossselling* entry : CrosssellingsOf(project))
    if (entry->GetId() == TextToInt32(id)) return *entry;
  Raise(EKeyNotFoundException("Key not found in dictionary", TKeyName(id)));
}

bool IsPrintProject(const TBaseProject& project) { return dynamic_cast<const TBasePrintProject*>(&project); }
