#include "home/window/SavedProjectOpening.h"

#include "basket/model/Basket.h"
#include "catalogue/model/MasterdataTools.h"
#include "foundation/core/Context.h"
#include "operations/newproject/ProductRoutes.h"
#include "operations/newproject/ProductStart.h"
#include "operations/photowall/SpecialEditors.h"
#include "operations/upgrade/ProjectForUse.h"
#include "projects/files/DtpProjectRepairer.h"
#include "projects/files/EditorParams.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectXmlHelper.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

namespace {
/// Of a calendar that is made from a design: one that has lost its design or its start cannot be ordered.
void RemoveProjectFromBasketIfRequired(TXmlNode project, const QString& file) {
  TBasket& basket = MainApp.GetContainer()->GetBasket();
  const TXmlNode design = project.Child("design"), calendar = project.Child("calendar");
  const bool isIncomplete = (design && design.AttributeOr("name").isEmpty()) ||
                            calendar.AttributeIs("startyear", "-1") ||
                            calendar.AttributeIs("startmonth", "-1");
  if (isIncomplete && basket.IsProjectAdded(file)) basket.DeleteProjectReference(ProjectPaths::IdOf(file));
}
}  // namespace

void OpenSavedProject(QWidget& window, const QString& file) {
  using Variables::Select;
  TDefaultLogger::GetInstance()->Info("frmMain.actGetMyProjectsExecute",
                                      "Projekt " + file + " wurde von Projektliste geöffnet");
  if (!CheckPagesFound(file)) return;
  PortalTools::CheckPrjFileSize(file);
  if (!ConvertProjectForUse(file, &window)) return;
  const TPleaseWaitProgress progress(&window, _("Projekt wird geladen..."), 0);
  const auto project = TXmlDocument::FromFile(file);
  const TXmlNode root = project->Root();
  Select.Product = root.AttributeOr("product");
  Select.Article = root.AttributeOr("article");
  const TProductGroup group = TProductGroupHelper::Parse(Select.Product);
  const TMasterdataTools catalogue(MainApp.GetContainer()->GetMasterdata());
  const bool isFromDesign = catalogue.GetArticleAction(group, Select.Article) == aaDesignSelection;
  if (isFromDesign && group == prgCalendar) RemoveProjectFromBasketIfRequired(root, file);
  MendPagesForUse(file, &window);
  const auto additives = TProjectXmlHelper().GetAdditives(file);
  TProductStart::SetGlobalAdditivesVariable(additives);

  if (isFromDesign && root.Child("design").AttributeOr("name").isEmpty())
    return TContext<IDesignSelection>::GetInstance()->ShowDesignSelection(
        catalogue.GetArticleForeign(group, Select.Article, additives), false);
  MainApp.GetController()->ExecuteOnTop(GetEditorAction(Select.Product), FileNameParam(file));
}
