#include "editors/creative/questions/CrosssellingCheck.h"

#include "document/model/dtpDocument.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/forms/ModalResult.h"
#include "products/lookups/ArticleLookups.h"
#include "projects/files/CrosssellingParam.h"
#include "shell/state/MainApp.h"

bool CrosssellingCheck(const std::shared_ptr<TXmlDocument>& project, const QString& projectFile,
                       TdtpDocument& document) {
  TXmlNode root = project->Root();
  if (!PortalTools::CrosssellingEnabled(root.AttributeOr("product"), root.AttributeOr("article")))
    return true;
  if (root.FindOrAppend("crosssellings").FirstChild()) return true;
  const QString title = CreativeEditorTools::WrittenSpineTitle(*document.GetLoadedPages(0));
  const auto param = CrosssellingParam(project, projectFile, title, ICrosssellingParam::NewItem);
  MainApp.GetController()->ExecuteOnTop("CROSSSELLING", param);
  return param->GetModalResult() == mrOk;
}
