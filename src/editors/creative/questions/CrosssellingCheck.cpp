#include "editors/creative/questions/CrosssellingCheck.h"

#include "document/model/dtpDocument.h"
#include "document/text/dtpTextBaseShape.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/context/ShapeRoles.h"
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
  const auto* spine =
      ShapeRoles::AsText(TDtpExtractor(*document.GetLoadedPages(0)).GetShapeByName("COVERTITLESLAVE"));
  const QString title = spine ? spine->Text().trimmed() : QString();
  const auto param =
      CrosssellingParam(project, projectFile, title == ShapeRoles::PlaceholderText ? QString() : title,
                        ICrosssellingParam::NewItem);
  MainApp.GetController()->ExecuteOnTop("CROSSSELLING", param);
  return param->GetModalResult() == mrOk;
}
