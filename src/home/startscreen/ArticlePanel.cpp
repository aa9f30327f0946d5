#include "home/startscreen/ArticlePanel.h"

#include "foundation/core/ILogger.h"
#include "foundation/net/PelkoManager.h"
#include "home/startscreen/ArticleArea.h"
#include "home/startscreen/ArticleTile.h"
#include "home/startscreen/Carousels.h"
#include "home/startscreen/PortalValues.h"
#include "home/startscreen/TileBuilder.h"
#include "home/startscreen/TileGrid.h"
#include "home/startscreen/TileVideo.h"
#include "platform/application/Messages.h"
#include "platform/controls/ControlClass.h"
#include "platform/forms/ActionLink.h"
#include "platform/forms/ControlLayout.h"
#include "platform/forms/ControlStyle.h"
#include "platform/forms/Guards.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/dialogs/PleaseWaitProgress.h"
#include "shell/state/Translation.h"

#include <QLabel>
#include <QScopeGuard>

using namespace CatalogueDocuments;
using namespace PortalValues;

void TArticlePanel::GetArticles(const QString& categoryKey) {
  TDefaultLogger::GetInstance()->Info("frmMain.GetArticles", "Category:" + categoryKey);
  FScreen.SelectedCategory = categoryKey;
  auto* area = FScreen.Find<TArticleArea>("ARTICLESSELECTOR");
  const auto category = PortalCells::FindCategory(categoryKey);
  if (!category.Headline || !area) return;

  const TBusyFlag busy(FScreen.Busy), keeps_size(FScreen.CanFormResize, false);
  area->Content().hide();
  const auto shown = qScopeGuard([&] {
    area->UpdateRange();
    area->Content().show();
    Carousels::Fit(FScreen);
  });
  SetSkinSection(*area, "SCROLLBOXARTICLE");
  if (category.Category) ShowHeader(category);
  if (category.Cells.FirstChild() && category.Layout) BuildTiles(*area, category);
  if (const TXmlNode hint = category.Layout.Child("hint")) AddHint(*area, hint);
}

void TArticlePanel::ShowHeader(const PortalCells::TCategory& category) {
  const QString title = NameOf(category.Category);
  TDefaultPelkoManager::GetInstance()->AddEvent(
      pecEvent, "startscreen.showarticlecategory",
      std::make_shared<TPelkoData>(QStringList{"Headline Description", "Category Description"},
                                   QStringList{NameOf(category.Headline), title}));

  const bool has_combo = Xml().ReadAttributeBool(category.Category.Parent(), "showcategoriescombo", true);
  const auto show = [this](const char* name, bool visible) {
    if (auto* control = FScreen.Find<QWidget>(name)) control->setVisible(visible);
  };
  show("CATEGORIESTITLEPANEL", !has_combo);
  show("CATEGORIESCOMBOPANEL", has_combo);
  show("CATEGORIESPRODUCT", has_combo);
  auto* label = FScreen.Find<QLabel>("CATEGORIESTITLE");
  if (!has_combo && label) label->setText(title);
}

void TArticlePanel::BuildTiles(TArticleArea& area, const PortalCells::TCategory& category) {
  std::optional<TPleaseWaitProgress> wait;
  const int cells = category.Cells.ChildCount();
  if (Integer(category.Category, "progress") == 1 || category.ShowsCauses)
    wait.emplace(&FScreen.Window(), _("Artikel werden geladen..."), cells);

  TTileGrid grid(category.Layout, area.width(), cells, PlaceCauses(area, category));
  TTileBuilder builder(FScreen, FProductStart, FScreen.SelectedCategory, category.Layout);
  int index = 0;
  for (const TXmlNode cell : category.Cells) {
    if (IsOn(cell, "enabled", true)) {
      // One product that the catalogue does not know must not hide all others.
      try {
        FTiles.emplace_back(&builder.Build(cell, area.Content()))->move(grid.Next());
      } catch (const std::exception& error) {
        TDefaultLogger::GetInstance()->Error("frmMain.GetArticles", "Cell:" + cell.AttributeOr("id"), &error);
      }
      if (wait) wait->SetPosition(index);
    }
    ++index;
  }
  if (!builder.PendingVideo().isEmpty()) OpenVideoLater(builder.PendingVideo());
}

/// Over the finished tiles, unless the customer has gone on to others by then.
void TArticlePanel::OpenVideoLater(const QString& address) {
  PostTo(FScreen.Window(), [this, address, category = FScreen.SelectedCategory] {
    if (FScreen.SelectedCategory == category && TileVideo::OpensByItself())
      TileVideo::VideoShowModal(FScreen.Window(), address);
  });
}

int TArticlePanel::PlaceCauses(TArticleArea& area, const PortalCells::TCategory& category) {
  if (!category.ShowsCauses) return 0;
  if (OnGetCauses) OnGetCauses(category.Headline.Child("causes"));
  auto* panel = FScreen.Find<QWidget>("CAUSESSELECTORPANEL");
  if (!panel) return 0;
  panel->setParent(&area.Content());
  // The hidden area has not heard of its new width yet, and the anchors would add the difference later.
  ControlLayout::Arrange(area.Content());
  panel->setGeometry(0, 0, area.Content().width(), panel->height());
  panel->show();
  return panel->height();
}

void TArticlePanel::AddHint(TArticleArea& area, TXmlNode node) {
  auto* hint = new QLabel(&area.Content());
  FScreen.Components.Add(*hint, "PRICEHINT");
  hint->resize(area.Content().width(), Integer(node, "height"));
  SetSkinSection(*hint, "BARPANEL");
  if (node.HasAttribute("color"))
    if (const auto color = TryReadColor(node, "Converting String to Color for PRICEHINT  failed"))
      SetControlStyle(*hint, "background-color", '#' + ColorToHtml(ResolveColor(*color)));
  SetFont(*hint, node, "Converting String to Color for PRICEHINT Font failed");
  hint->setAlignment(ReadAlignment(node, Qt::AlignHCenter) | Qt::AlignVCenter);
  hint->setTextFormat(Qt::PlainText);
  hint->setText(NameOf(node.Child("text")));
  if (auto* prices = FScreen.ActionByName("actGetPrices")) {
    LinkAction(*hint, prices);
    hint->setCursor(Qt::PointingHandCursor);
  }
  ControlLayout::SetAlignment(*hint, TAlign::Bottom);
}

void TArticlePanel::ClearArticles() {
  FScreen.FinalizeDesignSelection();
  if (auto* main = FScreen.Find<QWidget>("MAIN"); main && main->isVisible()) main->setFocus();
  if (auto* causes = FScreen.Find<QWidget>("CAUSESSELECTORPANEL")) {
    // It outlives the tiles.
    causes->hide();
    causes->setParent(&FScreen.Window());
  }
  FTiles.clear();
  auto* area = FScreen.Find<TArticleArea>("ARTICLESSELECTOR");
  if (!area) return;
  FScreen.Components.Remove(area->Content());
  for (auto* control : area->Content().findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
    ReleaseWindow(*control);
  area->UpdateRange();
}

void TArticlePanel::SetArticlePosition(const QString& categoryKey) {
  auto* area = FScreen.Find<TArticleArea>("ARTICLESSELECTOR");
  const auto category = PortalCells::FindCategory(categoryKey);
  if (!area || !category.Layout || FTiles.empty()) return;
  const TBusyFlag keeps_size(FScreen.CanFormResize, false);
  const auto* causes = category.ShowsCauses ? FScreen.Find<QWidget>("CAUSESSELECTORPANEL") : nullptr;
  TTileGrid grid(category.Layout, area->width(), category.Cells.ChildCount(), causes ? causes->height() : 0);
  for (const auto& tile : FTiles)
    if (tile) tile->move(grid.Next());
  area->UpdateRange();
  Carousels::Fit(FScreen);
}
