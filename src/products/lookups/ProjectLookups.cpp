#include "products/lookups/ProjectLookups.h"

#include "foundation/core/Context.h"
#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "products/lookups/CatalogueDocuments.h"

using namespace CatalogueDocuments;

namespace {

/// Width by height; 0 leaves a photo whole.
double RatioOf(const QString& aspectRatio) {
  static constexpr struct {
    const char* Id;
    double Ratio;
  } Ratios[] = {{"2TO3", 1.5},        {"3TO2", 0.6666667}, {"3TO4", 1.3333333}, {"4TO3", 0.75},
                {"9TO16", 1.7777778}, {"16TO9", 0.5625},   {"1TO1", 1}};
  for (const auto& [id, ratio] : Ratios)
    if (aspectRatio == QLatin1String(id)) return ratio;
  return 0;
}

}  // namespace

QString PortalTools::GetArticleImagebox(const TXmlDocument& project) {
  const TXmlNode root = project.Root();
  return Xml().ReadAttributeString(DefArticle(root.AttributeOr("product"), root.AttributeOr("article")),
                                   "imagebox", "FIT");
}

QString PortalTools::GetProjectProduct(const QString& projectFile) {
  const auto project = Xml().NewIXMLDocument();
  Xml().LoadFromFile(project, projectFile);
  return project->Root().AttributeOr("product");
}

QString PortalTools::GetPostersProject(const QString& productId) {
  QString found;
  const QString folder = Settings().GetProjectsPath();
  for (const QString& id :
       TContext<IBasketProjects>::GetInstance()->GetProjectIds(TProductGroupHelper::Parse(productId)))
    if (const QString file = folder + id + ".prj"; FileExists(file)) found = file;
  return found;
}

QRect PortalTools::GetCropRect(TXmlNode section, int imageWidth, int imageHeight) {
  if (!section || imageWidth == 0 || imageHeight == 0) {
    TDefaultLogger::GetInstance()->Warn("PortalTools.GetCropRect",
                                        "Section is nil or ImageWidth or ImageHeight is 0.");
    return {};
  }
  int width = imageWidth, height = imageHeight;
  if (const double ratio = RatioOf(section.AttributeOr("aspectratio")); ratio != 0) {
    width = static_cast<int>(ratio * imageHeight);
    if (imageWidth < width) {
      width = imageWidth;
      height = static_cast<int>(imageWidth / ratio);
    }
  }
  return {(imageWidth - width) / 2, (imageHeight - height) / 2, width, height};
}
