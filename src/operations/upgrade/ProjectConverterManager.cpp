/*
 * Takes a saved project file through the versions one by one until it reaches CurrentVersion. Each
 * step works on the file itself, so the next one starts from what the last has written.
 */
#include "operations/upgrade/ProjectConverterManager.h"

#include "foundation/core/Context.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "operations/upgrade/ConversionFailure.h"
#include "projects/readers/ProjectConverters.h"

TProjectConverterManager::TProjectConverterManager(std::shared_ptr<const TDefProductList> products,
                                                   std::shared_ptr<IUIServices> services)
    : FDefProductList(std::move(products)), FUIServices(std::move(services)) {
  if (!FDefProductList) Raise(EParamNotAssignedException("DefProductList"));
  if (!FUIServices) Raise(EParamNotAssignedException("UIServices"));
}

void TProjectConverterManager::Convert(const QString& projectFilename) const {
  RunConversion(ClassName(), projectFilename, [&] {
    const TDomXmlWrapper xml;
    const auto found = TXmlDocument::FromFile(projectFilename);
    const int foundVersion = xml.ReadAttributeInteger(found->Root(), "version");
    // Product and article are read once, before the first step, and choose the converter for all
    // of them.
    const QString product = xml.ReadAttributeString(found->Root(), "product"),
                  articleId = xml.ReadAttributeString(found->Root(), "article");
    for (int version = foundVersion; version < CurrentVersion; ++version) {
      const TProductGroup group = TProductGroupHelper::Parse(product);
      const auto article = TMasterdataTools(FDefProductList).GetArticle(group, articleId);
      // The cast to a reference throws std::bad_cast when the registry is no factory.
      auto& factory =
          dynamic_cast<IProjectConverterFactory&>(*TContext<IProjectConverterRegistry>::GetInstance());
      if (const auto converter = factory.GetConverter(version, group, FUIServices, article)) {
        converter->Convert(projectFilename);
      } else {
        // Read again, because `found` is out of date once a converter has rewritten the file.
        const auto project = TXmlDocument::FromFile(projectFilename);
        xml.WriteAttributeInteger(project->Root(), "version", version + 1);
        project->SaveToFile(projectFilename);
      }
    }
  });
}
