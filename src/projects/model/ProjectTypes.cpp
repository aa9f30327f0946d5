#include "projects/model/ProjectTypes.h"

#include "platform/text/Format.h"

QString TElementSizeHelper::ToString(TElementSize size) {
  switch (size) {
    case esMini:
      return "Mini";
    case esMedium:
      return "Medium";
    case esMaxi:
      return "Maxi";
  }
  return {};
}

EProjectArticleNotFound::EProjectArticleNotFound(const QString& projectId, const QString& articleId)
    : ESystemException(
          Format("Article with id \"%s\" not found in project with id \"%s\"", {articleId, projectId})),
      FProjectId(projectId),
      FArticleId(articleId) {}

QString EProjectArticleNotFound::GetMessageForCreateLog() const {
  return ESystemException::GetMessageForCreateLog() +
         Format("ProjectId: %s ArticleId: %s", {FProjectId, FArticleId});
}
