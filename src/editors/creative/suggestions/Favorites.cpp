#include "editors/creative/suggestions/Favorites.h"

#include "editors/creative/content/OwnTemplate.h"
#include "editors/creative/content/PageTemplates.h"
#include "editors/creative/content/TemplateRemoval.h"
#include "editors/creative/context/SinglePages.h"
#include "editors/creative/suggestions/LayoutErrors.h"
#include "editors/creative/suggestions/LayoutFrames.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/TemplateThumbnails.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/thumbnails/ThumbnailListView.h"

#include <QToolButton>

#include <set>

namespace {
constexpr char FavoritesUnit[] = "TLayoutFavorites";
constexpr int AnyImageCount = -1;
}  // namespace

TLayoutFavorites::TLayoutFavorites(TEditorContext& context, TfraLayoutFavorites& frame)
    : TEditorController(context), FFrame(frame) {
  TThumbnailListView& list = *frame.List;
  connect(frame.cbbImages, &QComboBox::activated, this, [this] { GetFavorites(); });
  connect(frame.btnDelete, &QToolButton::clicked, this, [this] { DeleteFavorites(); });
  connect(&list, &TThumbnailList::ItemActivated, this, [this, &list](int index) {
    FavoritesThumbnailListViewDblClick(QString(list.Item(index).FileName));
  });
  Context.Drops.Add(list, [this, &list](TPageDrop& drop) {
    drop.MarksModified = false;
    if (!list.SelectedPathExists()) return;
    const QString file = TemplateFileBeside(list.Item(list.SelectedPathIndex()).FileName);
    const std::optional<TTemplateOutcome> outcome = TryTemplate(Context, file, {.IsDropped = true});
    drop.MarksModified = outcome.has_value();
    drop.HasPoorQuality = outcome && outcome->HasPoorQuality;
  });
}

TPageType TLayoutFavorites::FavoritesPageType() const {
  return ShowsSinglePage(Context) ? ptPrintbookSheet : Context.PageType();
}

void TLayoutFavorites::FollowPage() {
  if (FavoritesPageType() != FPageType) RefreshFavorites();
}

void TLayoutFavorites::RefreshFavorites() try {
  FPageType = FavoritesPageType();
  FFavorites = ReadFavorites();
  FillLayoutFavoritesComboboxImages();
  GetFavorites();
} catch (const std::exception& error) {
  LogExceptAction(FavoritesUnit, "RefreshFavorites", error, eaWrapped);
  THandler<TCreativeEditor_TemplateFile_ErrorHandler>::Process(error);
}

std::vector<TLayoutFavorites::TFavorite> TLayoutFavorites::ReadFavorites() const {
  using namespace CreativeEditorTools;
  const QString key = TemplateKeyOf(Context);
  if (key.isEmpty()) return {};
  const QString folder = OwnTemplatesFolder(Context.Product());
  std::vector<TFavorite> favorites;
  for (const QString& name : ListFiles(folder, key + "*.xml")) try {
      const QString file = ResolvePath(folder + name);
      const auto document = TXmlDocument::FromFile(file);
      const TXmlNode root = document->Root();
      if (root.AttributeOr("article") != key ||
          TPageTypeHelper::ParseFromString(root.AttributeOr("type")) != FPageType)
        continue;
      const QString thumbnail = ResolvePath(ChangeExtension(file, ".JPG"));
      GetResourcesThumbnail(*Context.xmlProject, file, thumbnail, Document.CurrentPageIndex());
      FFrame.List->SetThumbsManagerAspectRatio(thumbnail);
      if (FileExists(thumbnail))
        favorites.push_back({thumbnail, CatalogueDocuments::Integer(root, "images")});
    } catch (const std::exception& error) {
      LogExceptAction(FavoritesUnit, "ReadFavorites", error, eaRemoved, name, llWarn);
    }
  return favorites;
}

void TLayoutFavorites::FillLayoutFavoritesComboboxImages() {
  std::set<int> counts;
  for (const TFavorite& favorite : FFavorites)
    if (favorite.ImageCount >= 0) counts.insert(favorite.ImageCount);
  TChoiceBox& box = *FFrame.cbbImages;
  box.clear();
  box.AddLine(_("<Alle>"), QString::number(AnyImageCount));
  for (const int count : counts)
    box.AddLine(Format(_("%d Foto(s)"), {qint64{count}}), QString::number(count));
  box.setCurrentIndex(0);
}

void TLayoutFavorites::GetFavorites() try {
  const int wanted = FFrame.cbbImages->ChosenId().toInt();
  FFrame.List->ClearItems();
  for (const TFavorite& favorite : FFavorites)
    if (wanted == AnyImageCount || favorite.ImageCount == wanted) FFrame.List->AddItem(favorite.Thumbnail);
  FFrame.List->UpdateHintVisibility();
  FFrame.ItemSelectionsChanged();
} catch (const std::exception& error) {
  LogExceptAction(FavoritesUnit, "GetFavorites", error, eaWrapped, "Error on adding favorite-item", llError);
  THandler<TfraLayoutFavorites_AddItem_ErrorHandler>::Process(error);
}

void TLayoutFavorites::SaveFavorite() {
  if (Context.Busy || Context.Updating) return;
  {
    const TBusyFlag busy(Context.Busy);
    const TWaitCursor cursor;
    CreativeEditorTools::EditClose(Document);
    if (!FileExists(SaveTemplate(Context))) return;
    RefreshFavorites();
  }
  MainApp.GetUIServices()->ShowInfoMessage(_("Die Vorlage wurde unter \"Favoriten\" gespeichert."));
}

void TLayoutFavorites::DeleteFavorites() {
  if (Context.Busy) return;
  try {
    FFrame.List->DeleteItems();
  } catch (const std::exception& error) {
    LogExceptAction(FavoritesUnit, "DeleteFavorites", error, eaWrapped, "Error on deleting favorite",
                    llError);
    THandler<TfraLayoutFavorites_DeleteFile_ErrorHandler>::Process(error);
  }
  RefreshFavorites();
}

void TLayoutFavorites::FavoritesThumbnailListViewDblClick(const QString& thumbnail) {
  if (Context.Busy || Context.Updating || !FileExists(thumbnail)) return;
  std::optional<TTemplateOutcome> outcome;
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::EditClose(Document);
    const TBusyFlag updating(Context.Updating);
    outcome = TryTemplate(Context, TemplateFileBeside(thumbnail), {});
  }
  Document.Repaint();
  Context.Offers.CheckShapePosition();
  Context.UpdateMenu();
  if (outcome && outcome->HasPoorQuality) Context.Offers.QualityDialog(std::nullopt, 1);
}
