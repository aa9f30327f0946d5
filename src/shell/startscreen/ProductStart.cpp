/*
 * Puts a chosen product and article into the shared Variables::Select and starts from there.
 * StartArticle fills the record, adds the default additives from the catalogue and calls
 * GetProduct, which logs the choice, reports it as a usage event and shows a message. Additives
 * change form between a TAdditiveChoice and two parallel strings in Select, one of names and one
 * of values, with a semicolon after each entry.
 */
#include "shell/startscreen/ProductStart.h"

#include "catalogue/lookups/CatalogueDocuments.h"
#include "foundation/app/MainApp.h"
#include "foundation/app/Translation.h"
#include "foundation/core/ILogger.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/StringTools.h"
#include "platform/forms/Guards.h"

using Variables::Select;

void TProductStart::GetProduct() {
  if (FUpdating) return;
  TDefaultLogger::GetInstance()->Info("frmMain.GetProduct",
                                      "Product:" + Select.Product + "|Article:" + Select.Article);
  AddArticleSelectionPelkoEvent(Select);
  const TBusyFlag updating(FUpdating);
  // The editors are not part of the program yet.
  MainApp.GetUIServices()->ShowInfoMessage(_("Dieses Produkt kann noch nicht gestaltet werden."));
}

void TProductStart::StartArticle(const QString& productId, const QString& articleId, const QString& cause) {
  // Asked here as well as in GetProduct, because Select is overwritten before that call: a start
  // that would be refused must not change the selection of the one still running.
  if (FUpdating) return;
  Variables::DefaultSelect();
  Select.Product = productId.toUpper();
  Select.Article = articleId.toUpper();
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
  // Names and values belong together by position only. Two names against one value cannot be
  // paired, so the result is empty rather than half filled.
  if (names.isEmpty() || names.size() != values.size()) return {};
  TAdditiveChoice choice;
  for (qsizetype i = 0; i < names.size(); ++i) choice.Add(names[i], values[i]);
  return choice;
}

void TProductStart::SetGlobalAdditivesVariable(const TAdditiveChoice& additives) {
  // Cleared first, since the loop appends. One loop fills both strings and so keeps their
  // positions equal: a choice of size=a4 alone gives "size;" and "a4;", an empty choice leaves
  // both empty.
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
  // The comparison is case-sensitive; StartArticle has put the product into upper case.
  if (selection.Product == "CAL") data["Startdate"] = selection.Startdate;
  TDefaultPelkoManager::GetInstance()->AddEvent(pecEvent, "startscreen.selectarticle",
                                                std::make_shared<TPelkoData>(data));
}
