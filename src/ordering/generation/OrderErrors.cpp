#include "ordering/generation/OrderErrors.h"

#include "platform/text/Format.h"

EProjectNoArticlesFound::EProjectNoArticlesFound(const QString& projectId)
    : ESystemException(Format("No articles were found in project with id \"%s\"", {projectId})),
      FProjectId(projectId) {}

QString EProjectNoArticlesFound::GetMessageForCreateLog() const {
  return ESystemException::GetMessageForCreateLog() + Format("ProjectId: %s", {FProjectId});
}

ESplitItemConvertError::ESplitItemConvertError(const QString& splitItemId)
    : ESystemException(
          Format("Crossselling split-item-id %s could not be converted to integer", {splitItemId})),
      FSplitItemId(splitItemId) {}

QString ESplitItemConvertError::GetMessageForCreateLog() const {
  return ESystemException::GetMessageForCreateLog() + Format("SplitItemId: %s", {FSplitItemId});
}
