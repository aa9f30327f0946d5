#include "foundation/core/ILogger.h"
#include "home/startscreen/ArticleTile.h"
#include "home/startscreen/PortalValues.h"
#include "home/startscreen/StartScreen.h"
#include "home/startscreen/TileBuilder.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/GraphicControl.h"
#include "platform/controls/Picture.h"
#include "platform/text/Format.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"

#include <QDate>
#include <QLabel>

using namespace CatalogueDocuments;
using namespace PortalValues;

namespace {
constexpr int StartMonths = 24;
}

TChoiceBox& TTileBuilder::AddBox(const QString& role, TXmlNode component) {
  auto* box = new TChoiceBox(FCell.Tile);
  FScreen.Components.Add(*box, FCell.Id + role);
  SetBounds(*box, component);
  box->setFixedHeight(Integer(component, "height"));
  const QString skin = component.AttributeOr("skin");
  SetSkinSection(*box, skin.isEmpty() ? "COMBOBOXADV" : skin);
  SetFont(*box, component);
  box->SetPrompt(NameOf(component.Child("text")));
  return *box;
}

void TTileBuilder::AddLayoutComponent() {
  if (FCell.Is({"NONE", "INSPIRATION", "SUBCATEGORY", "MAPPING"})) return;
  const TXmlNode component = FLayout.Child("components").FirstChild();
  const QString type = component.AttributeOr("type");
  if (type == "COMBOBOX" && FCell.Is({"ARTICLES"})) AddArticleBox(component);
  if (type == "STARTDATE") AddStartDateBox(component);
  if (auto& tile = *FCell.Tile; tile.Articles.size() > 1 && !tile.ArticleBox)
    tile.DescribedArticle = FCell.Product + FCell.Article;
}

void TTileBuilder::AddArticleBox(TXmlNode component) {
  auto& box = AddBox("COMBOBOX", component);
  const TXmlNode product = SpecProduct(FCell.Product);
  for (const TXmlNode item : FCell.Node.Child("items")) {
    const QString id = item.AttributeOr("article");
    const TXmlNode named = item.HasAttribute(Settings().GetLanguageId()) ? item : ArticleOf(product, id);
    if (id.isEmpty())
      box.AddSeparator();
    else if (named)
      box.AddLine(NameOf(named), FCell.Product + id);
  }
  FCell.Tile->ArticleBox = &box;
  QObject::connect(&box, &QComboBox::activated, FCell.Tile, &TArticleTile::ArticleComboBoxChange);
}

void TTileBuilder::AddStartDateBox(TXmlNode component) {
  auto& box = AddBox("STARTDATE", component);
  const QDate today = QDate::currentDate();
  for (int month = 0; month < StartMonths; ++month) {
    const QString first = today.addMonths(month).toString("'01'.MM.yyyy");
    box.AddLine(first, first);
  }
  FCell.Tile->StartDateBox = &box;
}

void TTileBuilder::AddSelections() {
  const TXmlNode places = FLayout.Child("selections");
  if (!places) return;
  for (const TXmlNode selection : FCell.Node.Child("selections")) {
    const QString id = selection.AttributeOr("id");
    const TXmlNode place = ById(places, "selection", id);
    if (!place) {
      TDefaultLogger::GetInstance()->Warn("frmMain.GetArticles",
                                          "Selection-layout-node missing for id=\"" + id + '"');
      continue;
    }
    auto& box = AddBox(id + "COMBOBOX", place);
    for (const TXmlNode option : selection) box.AddLine(NameOf(option), option.AttributeOr("id"));
    FCell.Tile->Selections.push_back({id, &box});
    QObject::connect(&box, &QComboBox::activated, FCell.Tile, &TArticleTile::ArticleMappingComboBoxChange);
  }
}

void TTileBuilder::AddGroup() {
  const QString id = FCell.Node.AttributeOr("group");
  if (id.isEmpty()) return;
  for (const TXmlNode component : ById(FLayout.Child("groups"), "group", id).Child("components")) {
    const QString type = component.AttributeOr("type");
    if (type == "COMBOBOX") AddAdditiveBox(component);
    if (type == "TEXT") AddGroupText(component);
  }
}

void TTileBuilder::AddAdditiveBox(TXmlNode component) {
  const QString name = component.AttributeOr("name");
  auto& box = AddBox(name + "COMBOBOX", component);
  const TXmlNode article = DefArticle(FCell.Product, FCell.Article);
  const TXmlNode additive = ById(article.Child("additives"), "additive", name);
  if (!additive) return;
  FCell.Tile->Additives.push_back({name, &box});
  QObject::connect(&box, &QComboBox::activated, FCell.Tile, &TArticleTile::ArticleGroupComboBoxChange);

  const QString kind = additive.AttributeOr("kind"), preset = additive.AttributeOr("default");
  const bool has_colors = kind == "COLOR" || kind == "COLORIMAGE";
  for (const TXmlNode item : additive) {
    if (has_colors && !IsOn(item, "active", true)) continue;
    const QString id = item.AttributeOr("id");
    const QString text = PortalTools::GetAdditiveText(FCell.Product, name, id);
    box.AddLine(text, id, has_colors ? TextToColor(item.AttributeOr("color")) : std::nullopt);
  }
  // A box with a prompt wants the customer's own choice.
  if (box.placeholderText().isEmpty() && box.Choose(preset) && FCell.Tile->Preview)
    LoadArticlePicture(*FCell.Tile->Preview, FCell.Article + '_' + preset + ".png");
}

void TTileBuilder::AddGroupText(TXmlNode component) {
  auto& label = AddLabel(component.AttributeOr("name"), component);
  const TXmlNode text = component.Child("text");
  if (!text.HasAttribute("additive")) return label.setText(NameOf(text));
  const TXmlNode article = DefArticle(FCell.Product, FCell.Article);
  if (const TXmlNode additive = ById(article.Child("additives"), "additive", text.AttributeOr("additive")))
    label.setText(NameOf(additive) + ':');
}
