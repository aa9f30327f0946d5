#include "editors/assistant/ArticleSelectionParam.h"

std::shared_ptr<TArticleSelectionParam> ArticleSelectionParam(const TNonPrintProject& project,
                                                              const QStringList& distributedImages,
                                                              const std::vector<int>& nonEmptyPages,
                                                              const std::optional<QByteArray>& documentStream,
                                                              TBookAssistantType assistantType) {
  auto param = std::make_shared<TArticleSelectionParam>();
  param->Project.Assign(project);
  param->DistributedImages = distributedImages;
  param->NonEmptyPages = nonEmptyPages;
  param->DocumentStream = documentStream;
  param->AssistantType = assistantType;
  return param;
}
