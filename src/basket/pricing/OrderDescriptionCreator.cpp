#include "basket/pricing/OrderDescriptionCreator.h"

namespace TOrderDescriptionCreator {

QString GetCrosssellingDescription(const TArticle& article) { return GetNonPrintProjectDescription(article); }

QString GetBasePrintProjectDescription(const TArticle& article) {
  return article.GetGroupDescription() + ' ' + article.GetDescription();
}

QString GetPrintProjectDescription(const TPrintProject& project, const TArticle& article) {
  return GetBasePrintProjectDescription(article) + ' ' + project.GetSurfaceDescription();
}

QString GetNonPrintProjectDescription(const TArticle& article) {
  return article.GetGroupDescription() + " - " + article.GetDescription();
}

QString GetPhotowallDescription(const TPhotowallProject& project) { return project.GetDescription(); }

QString GetDescription(const TBaseProject& project, const TArticle& article) {
  if (const auto* prints = dynamic_cast<const TPrintProject*>(&project))
    return GetPrintProjectDescription(*prints, article);
  if (dynamic_cast<const TBasePrintProject*>(&project)) return GetBasePrintProjectDescription(article);
  if (const auto* wall = dynamic_cast<const TPhotowallProject*>(&project))
    return GetPhotowallDescription(*wall);
  return GetNonPrintProjectDescription(article);
}

}  // namespace TOrderDescriptionCreator
