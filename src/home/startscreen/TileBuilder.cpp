#include "home/startscreen/TileBuilder.h"

#include "foundation/core/ILogger.h"
#include "home/startscreen/ActionLinks.h"
#include "home/startscreen/ArticleTile.h"
#include "home/startscreen/PortalValues.h"
#include "home/startscreen/StartScreen.h"
#include "home/startscreen/TileTexts.h"
#include "platform/application/Messages.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/GraphicControl.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Picture.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/ActionLink.h"
#include "platform/text/Text.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/lookups/DescriptionHtml.h"
#include "shell/services/OnlineCheck.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QAction>

#include <algorithm>

using namespace CatalogueDocuments;
using namespace PortalValues;

namespace {
void WarnOfTile(const QString& message) {
  TDefaultLogger::GetInstance()->Warn("frmMain.GetArticles", message);
}

QString ArticlesFolder() { return ResolvePath(ResourcesFolder() + "Articles/"); }

/// The picture of an article's first tag; empty without tags.
QString GetTagFilename(TXmlNode tags) {
  const TXmlNode tag = tags.FirstChild();
  return tag ? ResourcesFolder() + "KeyAccount/" + tag.AttributeOr("id") + ".png" : QString();
}

/// Once it has its picture.
void PlacePreview(TPicture& preview, TXmlNode place) {
  const QString reference = place.AttributeOr("reference");
  if (reference == "TOPRIGHT")
    preview.move(preview.parentWidget()->width() - std::min(preview.width(), preview.sizeHint().width()), 0);
  else if (!reference.isEmpty())
    preview.move(0, 0);
}

void ShowAspectRatioInfo() {
  MainApp.GetUIServices()->ShowHtmlFile(
      _("Tipps & Tricks"), ResourcesFolder() + "Html/AspectRatio/AspectRatio." + Settings().GetLanguageId(),
      false, 800, 630);
}

void AnchorClick(const TArticleTile& tile, const QString& anchor) {
  if (SameText(anchor, u"PRICESCALE")) tile.ShowPriceScaleInfo();
  if (SameText(anchor, u"ASPECTRATIO")) ShowAspectRatioInfo();
}
}  // namespace

bool TTileBuilder::TCell::Is(std::initializer_list<const char*> types) const {
  return std::ranges::any_of(types, [this](const char* type) { return Type == type; });
}

TTileBuilder::TTileBuilder(TStartScreen& screen, TProductStart& productStart, const QString& categoryKey,
                           TXmlNode layout)
    : FScreen(screen),
      FProductStart(productStart),
      FCategoryKey(categoryKey),
      FLayout(layout),
      FTileType(TTileTypeHelper::Parse(layout.AttributeOr("tiletype"))) {
  for (const QString& name : ListFiles(ArticlesFolder())) FArticleFiles.insert(name.toLower());
}

TArticleTile& TTileBuilder::Build(TXmlNode cell, QWidget& parent) {
  auto* tile = new TArticleTile(&parent, FScreen, FProductStart);
  FCell = {cell,
           cell.AttributeOr("id"),
           cell.AttributeOr("type"),
           cell.AttributeOr("product"),
           cell.AttributeOr("article"),
           tile,
           VideoOf(cell)};
  tile->CategoryKey = FCategoryKey;
  tile->CellId = FCell.Id;
  tile->resize(Integer(FLayout, "width"), Integer(FLayout, "height"));
  try {
    Fill();
  } catch (...) {
    FScreen.Components.Remove(*tile);
    ReleaseWindow(*tile);
    throw;
  }
  tile->show();
  return *tile;
}

TileVideo::TKind TTileBuilder::VideoOf(TXmlNode cell) {
  const TileVideo::TKind kind = TileVideo::KindOf(cell);
  if (kind == TileVideo::TKind::None) return kind;
  // Asked once for all tiles, since a silent network lets each question wait.
  if (!FIsOnline) FIsOnline = CheckOnline(false);
  return *FIsOnline ? kind : TileVideo::TKind::None;
}

void TTileBuilder::Fill() {
  auto& tile = *FCell.Tile;
  FScreen.Components.Add(tile, FCell.Id + "THUMBNAIL");
  SetSkinSection(tile, FLayout.AttributeOr("skin"));
  tile.SetColor(TryReadColor(FLayout, "Converting String to Color for" + FCell.Id + "THUMBNAIL failed"));

  AddArticleEntries();
  AddBackground();
  AddTilePreview();
  AddTileText();
  AddTileTitle();
  AddTag();
  AddVideo();
  AddLayoutComponent();
  AddPrices();
  AddConfirmation();
  if (FCell.Is({"MAPPING"})) {
    AddSelections();
    AddMappingPrice();
  }
  AddGroup();
  tile.ShowPackPrices();
}

void TTileBuilder::AddArticleEntries() {
  const auto addEntry = [this](const QString& id) {
    FCell.Tile->Articles << FCell.Product + id;
    WarnOfUnknownArticle(FCell.Product, id);
  };
  if (FCell.Is({"ARTICLES"})) {
    for (const TXmlNode item : FCell.Node.Child("items"))
      if (const QString id = item.AttributeOr("article"); !id.isEmpty()) addEntry(id);
  } else if (!FCell.Is({"SUBCATEGORY", "MAPPING", "NONE"})) {
    addEntry(FCell.Article);
  }
  for (const TXmlNode mapping : FCell.Node.Child("mappings"))
    WarnOfUnknownArticle(mapping.AttributeOr("article").left(3), mapping.AttributeOr("article"));
}

/// Such a tile stands there without a price, and starts nothing.
void TTileBuilder::WarnOfUnknownArticle(const QString& product, const QString& article) const {
  if (!article.isEmpty() && !DefArticle(product, article))
    WarnOfTile("Cell:" + FCell.Id + " Article \"" + article + "\" is not in the master data");
}

bool TTileBuilder::LoadArticlePicture(TPicture& picture, const QString& name) const {
  return FArticleFiles.contains(name.toLower()) && picture.LoadFile(ArticlesFolder() + name);
}

const QImage& TTileBuilder::SharedImage(const QString& file, const QString& warning) {
  const auto known = FImages.constFind(file);
  if (known != FImages.constEnd()) return *known;
  const QImage image = LoadPicture(file);
  if (image.isNull()) WarnOfTile(warning);
  return *FImages.insert(file, image);
}

TPicture& TTileBuilder::AddPicture(const QString& role, TXmlNode place) {
  auto* picture = new TPicture(FCell.Tile);
  FScreen.Components.Add(*picture, FCell.Id + role);
  SetBounds(*picture, place);
  return *picture;
}

void TTileBuilder::AddBackground() {
  const TXmlNode place = FLayout.Child("background");
  if (!place || !Xml().ReadAttributeBool(FCell.Node, "showbackground", true)) return;
  if (FCell.Is({"INSPIRATION"})) {
    const QString image = FCell.Node.AttributeOr("image");
    if (!LoadArticlePicture(AddPicture("INSPIRATION", place), image))
      WarnOfTile("File \"" + ArticlesFolder() + image + "\" does not exist");
  } else {
    const QString file = FileOf(place);
    AddPicture("BACKGROUND", place).SetImage(SharedImage(file, "backgroundfile does not exist:" + file));
  }
}

void TTileBuilder::AddTilePreview() {
  const TXmlNode place = FLayout.Child("preview");
  if (!place || FCell.Is({"INSPIRATION"})) return;
  auto& preview = AddPicture("PREVIEW", place);
  FCell.Tile->Preview = &preview;
  if (FCell.Video == TileVideo::TKind::InWindow) return ShowVideoStill(preview, place);
  if (FCell.Video == TileVideo::TKind::Embedded && FLayout.Child("video")) return preview.hide();

  const QString file = FCell.Article + ".png";
  const QString own_file = FCell.Article + '_' + TTileTypeHelper::ToString(FTileType) + ".png";
  const bool has_own = FTileType != ttDefault && LoadArticlePicture(preview, own_file);
  if (!has_own && !LoadArticlePicture(preview, file))
    WarnOfTile("previewfile not exists:" + ArticlesFolder() + file);
  if (Variables::Prg.IsTestInstallation) preview.setToolTip(has_own ? own_file : file);

  PlacePreview(preview, place);

  const QString link = FCell.Node.AttributeOr("link");
  if (link.isEmpty() || FCell.Is({"NONE"})) return;
  auto* action = new QAction(&preview);
  // A link knows nothing of what is chosen beside it, so the picture of the tile's own article is its button.
  if (const TActionLink target(link); target.Keyword == "SELECTARTICLE" && !FCell.Is({"SUBCATEGORY"}) &&
                                      SameText(target.Parts.value(1), FCell.Article))
    QObject::connect(action, &QAction::triggered, FCell.Tile, &TArticleTile::ArticleConfirmationClick);
  else
    QObject::connect(action, &QAction::triggered, &preview,
                     [&screen = FScreen, link] { screen.PostActionLink(link); });
  LinkAction(preview, action);
  preview.setCursor(Qt::PointingHandCursor);
}

void TTileBuilder::ShowVideoStill(TPicture& preview, TXmlNode place) {
  const QString file = PathInside(ProgramFolder(), FCell.Node.AttributeOr("urlimage"));
  if (!preview.LoadFile(file)) WarnOfTile("file not exists:" + file);
  if (Variables::Prg.IsTestInstallation) preview.setToolTip(FileNameOf(file));
  PlacePreview(preview, place);
  FPendingVideo = TileVideo::AddressOf(FCell.Node);
  auto* action = new QAction(&preview);
  QObject::connect(
      action, &QAction::triggered, &preview,
      [&window = FScreen.Window(), address = FPendingVideo] { TileVideo::VideoShowModal(window, address); });
  LinkAction(preview, action);
  preview.setCursor(Qt::PointingHandCursor);
}

void TTileBuilder::AddVideo() {
  const TXmlNode place = FLayout.Child("video");
  if (!place || FCell.Video != TileVideo::TKind::Embedded) return;
  auto* pane = new TBrowserPane(FCell.Tile);
  FScreen.Components.Add(*pane, FCell.Id + "WEBBROWSER");
  SetBounds(*pane, place);
  pane->Navigate(TileVideo::AddressOf(FCell.Node));
}

THtmlLabel& TTileBuilder::AddHtml(const QString& role, TXmlNode place, const QString& html) {
  auto* label = new THtmlLabel(FCell.Tile);
  FScreen.Components.Add(*label, FCell.Id + role);
  SetBounds(*label, place);
  SetSkinSection(*label, "TILE" + role);
  label->SetHtml(html);
  QObject::connect(label, &THtmlLabel::LinkActivated, label,
                   [&screen = FScreen, tile = FCell.Tile](const QString& link) {
                     if (!screen.Busy) AnchorClick(*tile, link);
                   });
  if (Variables::Prg.IsTestInstallation) label->setToolTip(FCell.Product + FCell.Article);
  return *label;
}

void TTileBuilder::AddTileText() {
  const TXmlNode place = FLayout.Child("description");
  if (!place || FCell.Is({"INSPIRATION", "SUBCATEGORY"})) return;
  const TXmlNode described = FCell.Is({"MAPPING"}) ? FCell.Node.Child("mappings") : FCell.Node;
  const QString page = FCell.Article + ".htm";
  const bool has_page = FArticleFiles.contains(page.toLower());
  const QString html = has_page
                           ? DecodeText(ReadFile(ResolvePath(ArticlesFolder() + page)))
                           : TileTexts::GetArticlesDescription(described.AttributeOr("product"),
                                                               described.AttributeOr("article"), FTileType);
  if (html.isEmpty()) return;
  THtmlLabel& label = AddHtml("DESCRIPTION", place, html);
  if (!has_page) label.resize(FCell.Tile->width() - 2 * label.x(), label.height());
}

void TTileBuilder::AddTileTitle() {
  const TXmlNode place = FLayout.Child("title"),
                 style = ById(TDescriptionHtml::FindStyles(), "item", "TITLE");
  if (!place || !style || FCell.Is({"INSPIRATION", "SUBCATEGORY", "MAPPING"})) return;
  const QString title = TileTexts::GetArticleTitle(FCell.Product, FCell.Article);
  if (title.isEmpty()) return;
  const bool is_bold = Xml().ReadAttributeBool(style, "bold", false);
  const bool is_italic = Xml().ReadAttributeBool(style, "italic", false);
  AddHtml("TITLE", place,
          "<p align=\"center\"><FONT face=\"" + style.AttributeOr("font") + "\" size=\"" +
              QString::number(Integer(style, "size")) + "\" color=\"" + style.AttributeOr("color") + "\">" +
              (is_bold ? "<b>" : "") + (is_italic ? "<i>" : "") + title + (is_italic ? "</i>" : "") +
              (is_bold ? "</b>" : "") + "</FONT></p>");
}

void TTileBuilder::AddTag() {
  const TXmlNode place = ById(FLayout.Child("tags"), "tag", "NEW");
  if (!place || FCell.Is({"INSPIRATION"})) return;
  QString product = FCell.Product, article = FCell.Article;
  if (FCell.Is({"SUBCATEGORY"})) {
    const TActionLink link(FCell.Node.AttributeOr("link"));
    if (link.Keyword != "SELECTARTICLE") return;
    product = link.Parts.value(0);
    article = link.Parts.value(1);
  }
  const QString file = GetTagFilename(PortalTools::GetArticleTags(product, article));
  if (!FileExists(file)) return;
  auto& tag = AddPicture("TAG", {});
  tag.SetImage(SharedImage(file, {}));
  tag.resize(tag.sizeHint());
  if (place.AttributeOr("aligment") == "TOPRIGHT")
    tag.move(FCell.Tile->width() - Integer(place, "suffixhorz") - tag.width(), Integer(place, "suffixvert"));
}

void TTileBuilder::AddConfirmation() {
  const TXmlNode place = FLayout.Child("button");
  if (!place || FCell.Is({"NONE", "SUBCATEGORY"})) return;
  auto* button = new TImageButton(FCell.Tile);
  FScreen.Components.Add(*button, FCell.Id + "CONFIRMATION");
  SetBounds(*button, place);
  SetFont(*button, place);
  const auto image = [&](const char* name) {
    const TXmlNode node = place.Child(name);
    return node ? SharedImage(FileOf(node), "file not exists:" + FileOf(node)) : QImage();
  };
  button->SetImages(image("imagenormal"), image("imagehover"));
  const TXmlNode own_caption = FCell.Node.Child("layout").Child("button").Child("caption");
  if (const TXmlNode caption = own_caption ? own_caption : place.Child("caption")) {
    button->SetCaptionOffsets(Integer(caption, "suffixhorz"), Integer(caption, "suffixvert"));
    button->setText(NameOf(caption));
  }
  PlaceAsGraphic(*button);
  QObject::connect(button, &QAbstractButton::clicked, FCell.Tile, &TArticleTile::ArticleConfirmationClick);
}
