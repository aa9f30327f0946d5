#pragma once

#include "projects/model/NonPrintProject.h"
#include "projects/model/PrintProject.h"

/// What an order calls its lines. The articles must be resolved against the catalogue.
namespace TOrderDescriptionCreator {
QString GetCrosssellingDescription(const TArticle& article);
QString GetBasePrintProjectDescription(const TArticle& article);
QString GetPrintProjectDescription(const TPrintProject& project, const TArticle& article);
QString GetNonPrintProjectDescription(const TArticle& article);
QString GetPhotowallDescription(const TPhotowallProject& project);
/// Of an article that is the project's own: that one of the last four which fits the project's kind.
QString GetDescription(const TBaseProject& project, const TArticle& article);
}  // namespace TOrderDescriptionCreator
