#include "shell/startscreen/ProductStart.h"

#include "foundation/app/MainApp.h"
#include "foundation/app/Translation.h"
#include "foundation/core/ILogger.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/StringTools.h"
#include "platform/ui/Guards.h"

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

std::optional<TAdditiveChoice> TProductStart::GetSelectedAdditives() {
  const QStringList names = StringTools::Split(Select.Additives.Attributes, ';', true);
  const QStringList values = StringTools::Split(Select.Additives.Values, ';', true);
  if (names.isEmpty() || names.size() != values.size()) return {};
  TAdditiveChoice choice;
  for (qsizetype i = 0; i < names.size(); ++i) choice.Add(names[i], values[i]);
  return choice;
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
