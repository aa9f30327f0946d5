/*
 * Keeps the registered converter functions in a map, under a text made of version, group and
 * article id. A lookup calls the function it finds and returns the result, so the factory itself
 * stores no converters.
 */
#include "projects/readers/ProjectConverters.h"

#include "platform/text/Format.h"

namespace {

QString KeyOf(int version, TProductGroup group, const QString& articleId) {
  return Format("%d;%s;%s", {qint64{version}, ProjectGroupToStr(group), articleId});
}

}  // namespace

EProjectConversionError::EProjectConversionError(const QString& message, const QString& projectFilename)
    : ESystemException(Format("%s | ProjectFilename: %s", {message, projectFilename})),
      FProjectFilename(projectFilename) {}

void TProjectConverterFactory::RegisterConverter(int version, TProductGroup group,
                                                 TProjectConverterClass converterClass,
                                                 const QString& articleId) {
  if (!converterClass) Raise(EParamNotAssignedException("ProjectConverterClass"));
  const QString key = KeyOf(version, group, articleId);
  // On a duplicate key try_emplace changes nothing, so the first registration stays in force when
  // the exception is raised.
  if (!FRegistry.try_emplace(key, std::move(converterClass)).second)
    Raise(EKeyDuplicatedException("Key does already exist in dictionary", TKeyName(key)));
}

std::shared_ptr<IProjectConverter> TProjectConverterFactory::GetConverter(
    int version, TProductGroup group, const std::shared_ptr<IUIServices>& services,
    const std::shared_ptr<const TDefArticle>& article) {
  if (!services) Raise(EParamNotAssignedException("UIServices"));
  // The article's own converter is preferred; the empty id then finds the one registered for the
  // whole group. The article must not be null, because its id is read without a check.
  for (const QString& articleId : {article->GetId(), QString()})
    if (const auto found = FRegistry.find(KeyOf(version, group, articleId)); found != FRegistry.end())
      return found->second(article, FSettings, services);
  return nullptr;
}
