#include "operations/newproject/ProductStart.h"

#include "foundation/core/Context.h"
#include "foundation/core/ILogger.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/StringTools.h"
#include "operations/newproject/NewProject.h"
#include "operations/newproject/ProductRoutes.h"
#include "operations/photowall/SpecialEditors.h"
#include "platform/forms/Guards.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/ArticlePrices.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/ProjectLookups.h"
#include "projects/files/EditorParams.h"
#include "projects/model/DefaultProjectCreator.h"
#include "shell/dialogs/SafeOpen.h"
#include "shell/services/ProjectsFolder.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

using Variables::Select;

namespace {

/// The start page and the tiles may still name what the shop has taken out. A link needs no price.
bool IsOffered(const QString& product, const QString& article) {
  return CatalogueDocuments::DefArticle(product, article) &&
         (PortalTools::IsSold(product, article) || !PortalTools::GetArticleLink(product, article).isEmpty());
}

void RunBookAssistant() {
  const std::optional<TAdditiveChoice> additives = TProductStart::GetSelectedAdditives();
  const auto project = TDefaultProjectCreator(MainApp.GetContainer()->GetMasterdata())
                           .CreateDefaultNonPrintProject(TProductGroupHelper::Parse(Select.Product),
                                                         Select.Article, additives ? &*additives : nullptr);
  const TBookAssistantResult result = TContext<IBookAssistant>::GetInstance()->Run(*project);
  if (result == barGotoPool)
    NewProject::OpenCreativeEditor();
  else if (result != barAborted && result != barCreativeEditor)
    Raise(EBaseException(Format("Unexpected result %d from photo book assistant", {result})),
          TRaisedIn("TProductStart.GetProduct"));
}

void ShowDesignsOfArticle() {
  const QString foreignId = TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
                                .GetArticleForeign(TProductGroupHelper::Parse(Select.Product), Select.Article,
                                                   PortalTools::GetAdditivesDictionary(
                                                       Select.Additives.Attributes, Select.Additives.Values));
  TContext<IDesignSelection>::GetInstance()->ShowDesignSelection(foreignId, true);
}

void StartPagedProduct(TArticleAction action) {
  switch (action) {
    case aaLink:
      if (!OpenLink(PortalTools::GetArticleLink(Select.Product, Select.Article)))
        MainApp.GetUIServices()->ShowWarningMessage(_("Internetseite konnte nicht geöffnet werden!"));
      break;
    case aaEditor:
      NewProject::OpenCreativeEditor();
      break;
    case aaPool:
      NewProject::OpenCreativeEditorPool();
      break;
    case aaTessary:
      NewProject::OpenCreativeEditorWithDesign();
      break;
    case aaBookAssistant:
      RunBookAssistant();
      break;
    case aaDesignSelection:
      ShowDesignsOfArticle();
      break;
    case aaNone:
      break;
  }
}

void StartSpecialProduct(const QString& module, TArticleAction action) {
  if (!CheckEditorAvailable(Select.Product, TEditorTask::NewProduct)) return;
  const QString editor = GetEditorAction(Select.Product);
  if (module == "PRINT") {
    PortalTools::CheckProjectsPath();
    return MainApp.GetController()->ExecuteOnTop(
        editor, PostersParams(PortalTools::GetPostersProject(Select.Product)));
  }
  const bool isWall = module == "PHOTOWALL";
  if (isWall && action != aaEditor) return;
  const bool isCreated = NewProject::Create([isWall] {
    ISpecialCreators& creators = *TContext<ISpecialCreators>::GetInstance();
    if (isWall)
      creators.ProjectCreatePWA();
    else
      creators.ProjectCreateLAS(Select.Additives.Attributes, Select.Additives.Values);
    return true;
  });
  if (isCreated) NewProject::OpenEditor(editor, FileNameParam(Variables::Project.FileName));
}

}  // namespace

void TProductStart::GetProduct() {
  if (FUpdating) return;
  TDefaultLogger::GetInstance()->Info("frmMain.GetProduct",
                                      "Product:" + Select.Product + "|Article:" + Select.Article);
  if (!IsOffered(Select.Product, Select.Article))
    return MainApp.GetUIServices()->ShowInfoMessage(
        _("Dieses Produkt wird im Sortiment dieser Software nicht angeboten."));
  AddArticleSelectionPelkoEvent(Select);
  const TBusyFlag updating(FUpdating);
  const QString module = PortalTools::GetProductModule(Select.Product);
  const TArticleAction action =
      TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
          .GetArticleAction(TProductGroupHelper::Parse(Select.Product), Select.Article);
  if (module == "BOOK")
    StartPagedProduct(action);
  else if (module == "PRINT" || module == "PHOTOWALL" || module == "LASER")
    StartSpecialProduct(module, action);
}

void TProductStart::StartArticle(const QString& productId, const QString& articleId, const QString& cause) {
  if (FUpdating) return;
  Variables::DefaultSelect();
  Select.Product = productId.toUpper();
  // Links may be written in any case, the typed catalogue is not.
  Select.Article = CatalogueDocuments::DefArticle(Select.Product, articleId).AttributeOr("id", articleId);
  Select.Cause = cause.toUpper();
  // Without them nobody could tell which designs and which price belong to the article.
  SetGlobalAdditivesVariable(UsualAdditives(Select.Product, Select.Article));
  GetProduct();
}

TAdditiveChoice TProductStart::UsualAdditives(const QString& productId, const QString& articleId) {
  TAdditiveChoice additives;
  for (const TXmlNode additive : CatalogueDocuments::DefArticle(productId, articleId).Child("additives"))
    additives.Set(additive.AttributeOr("id").toLower(), additive.AttributeOr("default"));
  return additives;
}

std::optional<TAdditiveChoice> TProductStart::GetSelectedAdditives() {
  const QStringList names = StringTools::Split(Select.Additives.Attributes, ';', true);
  const QStringList values = StringTools::Split(Select.Additives.Values, ';', true);
  if (names.isEmpty() || names.size() != values.size()) return {};
  TAdditiveChoice choice;
  for (qsizetype i = 0; i < names.size(); ++i) choice.Add(names[i], values[i]);
  return choice;
}

TAdditiveChoice TProductStart::SelectedAdditivesFor(const QString& productId, const QString& articleId) {
  using namespace CatalogueDocuments;
  TAdditiveChoice additives = UsualAdditives(productId, articleId);
  const TAdditiveChoice chosen = GetSelectedAdditives().value_or(TAdditiveChoice());
  for (const TXmlNode additive : DefArticle(productId, articleId).Child("additives")) {
    const QString id = additive.AttributeOr("id").toLower();
    if (const QString* item = chosen.Find(id); item && ById(additive, "item", *item))
      additives.Set(id, *item);
  }
  return additives;
}

void TProductStart::SetGlobalAdditivesVariable(const TAdditiveChoice& additives) {
  Select.Additives = {};
  for (const QString& additive : additives.Keys()) {
    Select.Additives.Attributes += additive + ';';
    Select.Additives.Values += additives.Get(additive) + ';';
  }
}

void TProductStart::AddArticleSelectionPelkoEvent(const Variables::Select_rec& selection) {
  std::map<QString, QString> data = {{"Product", selection.Product}, {"Article", selection.Article}};
  if (!selection.Additives.Attributes.isEmpty()) {
    data["Additive Names"] = selection.Additives.Attributes;
    data["Additive Values"] = selection.Additives.Values;
  }
  if (selection.Product == "CAL") data["Startdate"] = selection.Startdate;
  TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "startscreen.selectarticle",
                                                std::make_shared<TPelkoData>(data));
}
