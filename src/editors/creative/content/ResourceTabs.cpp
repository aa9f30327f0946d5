#include "editors/creative/content/ResourceTabs.h"

#include "document/storage/dtpDefaults.h"
#include "editors/creative/content/ContentMessages.h"
#include "editors/creative/content/OwnTemplate.h"
#include "editors/creative/content/PageTemplates.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "operations/templates/ResourceLists.h"
#include "platform/application/Messages.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/services/ContentLibrary.h"
#include "shell/services/OnlineCheck.h"
#include "shell/services/PlatformCheck.h"
#include "shell/services/Tessary.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/Translation.h"
#include "shell/thumbnails/ExplorerList.h"

#include <QClipboard>
#include <QComboBox>
#include <QGuiApplication>
#include <QToolButton>

#include <set>

namespace {

constexpr int AnyPhotoCount = -1, MostCountedPhotos = 50;

bool TemplateFits(const TItemObj& item, int pageTag) {
  return item.PageTag == pageTag || item.PageTag == TPageTypeHelper::ToPageTag(ptUnknown);
}

/// Like the first template of that kind: the inside of a card is twice as wide as its front.
void FitCellsToPage(TThumbnailList& list, int pageTag) {
  list.SetThumbnailLimits({100, 100});
  int index = 0;
  while (index < list.CountWithoutLastTile() && list.Item(index).Data.value<TItemObj>().PageTag != pageTag)
    ++index;
  if (index == list.CountWithoutLastTile()) return;
  CreativeEditorTools::GetResourcesItemsTumbSize(list.Item(index).FileName, list);
  // The rim of a cell would take most of a flat page's height, and leave its picture tiny.
  const QSize page = list.ThumbnailLimits();
  list.SetThumbnailLimits(page + QSize(0, std::max(0, page.width() - page.height()) / 8));
}

bool ClipboardHoldsMoreThanPictures() {
  try {
    const auto copied = TXmlDocument::FromBytes(QGuiApplication::clipboard()->text().toUtf8());
    for (const TXmlNode shape : copied->Root())
      if (const QString name = ReadText(shape, "ClassName");
          shape.HasName("shape") && name != "TdtpCropBitmap" && name != "TdtpBitmapShape")
        return true;
  } catch (const EXmlSyntaxError&) {
    // Somebody else's text.
  }
  return false;
}

}  // namespace

TResourceTabs::TResourceTabs(TEditorContext& context)
    : TEditorController(context),
      Cliparts(NewSheet({tabCliparts, "Cliparts", "vrtCliparts", "cbCliparts", "btnClipartsLoad",
                         "Mehr Cliparts", "btnCliparts"},
                        context.Settings.ColsCliparts)),
      Backgrounds(NewSheet({tabBackgrounds, "Backgrounds", "vrtBackgrounds", "cbBackgrounds",
                            "btnBackgroundsLoad", "Mehr Hintergründe", "btnBackgrounds"},
                           context.Settings.ColsBackgrounds)),
      Masks(NewSheet({tabMasks, "Masks", "vrtMasks", "cbMasks", "btnMasksLoad", "Mehr Masken", "btnMasks"},
                     context.Settings.ColsMasks)),
      Templates(NewSheet({tabTemplates, "Templates", "vrtTemplates", "cbTemplates", "btnTemplateLoad",
                          "Mehr Vorlagen", "btnTemplates"},
                         context.Settings.ColsTemplates)),
      Designs(NewSheet({tabDesigns, "Designs", "vrtCreativeTemplates", "cbbCreativeTemplates",
                        "btnCreativeTemplateLoad", "Mehr Designs", "btnCreativeTemplates"},
                       context.Settings.ColsDesigns)),
      cbClipartsSub(Cliparts.AddFilter("cbClipartsSub", "Unterkategorie")),
      cbTemplatesImages(Templates.AddFilter("cbTemplatesImages", "Anzahl der Fotos")) {
  Templates.List->SetMultiSelect(true);
  Designs.List->SetMultiSelect(true);
  Templates.List->SetFilter([this](const TThumbnailItem& tile) {
    const auto item = tile.Data.value<TItemObj>();
    return TemplateFits(item, FPageTag) && (cbTemplatesImages->currentIndex() <= 0 ||
                                            item.ImageCount == cbTemplatesImages->currentData().toInt());
  });
  Designs.List->SetFilter([this](const TThumbnailItem& tile) {
    const int tag = tile.Data.value<TItemObj>().PageTag;
    return tag == 0 || tag == FPageTag;
  });
  connect(cbClipartsSub, &QComboBox::activated, this, [this] { Fill(Cliparts); });
  connect(cbTemplatesImages, &QComboBox::activated, this, [this] {
    Templates.List->SelectOnly(-1);
    Templates.List->ApplyFilter();
  });

  TEditorNotices& notices = Context.Notices;
  Hear(notices.Loaded, [this] {
    LogContent("LoadResources", "Resources are loaded");
    int position = 120;  // as far as the pages have come
    for (TResourceSheet* sheet : Sheets()) {
      Context.Offers.ShowOpeningProgress(position += 10);
      Refresh(*sheet);
    }
  });
  Hear(notices.ArticleChanged, [this] {
    Refresh(Designs);
    Refresh(Templates);
  });
  Hear(notices.Closing, [this] {
    for (TResourceSheet* sheet : Sheets()) sheet->SaveThumbnailsAlbum();
  });
  Hear(notices.PageTurned, [this](int, int) { FollowPage(); });
  Hear(notices.PageCountChanged, [this] { FollowPage(); });
  Hear(notices.DocumentReplaced, [this] { FollowPage(); });
  Hear(notices.UpdateMenu, [this] { SettingsResources(); });
  Context.Offers.SettingsResources = [this] {
    // What a lock has disabled is enabled again by those who own it.
    if (FIsLocked && !IsPageLockedByDesign(Context)) Context.UpdateMenu();
    SettingsResources();
  };
  Context.Offers.SelectDesign = [this](const QString& file) { Designs.SelectFile(file); };
  Context.Offers.LoadMoreDesigns = [this] { LoadMore(Designs); };
}

TResourceSheet& TResourceTabs::NewSheet(const TResourceKind& kind, int& columns) {
  auto* sheet = new TResourceSheet(kind, columns);
  Context.Sheets.AddSheet(kind.Tab, sheet);
  connect(sheet->Categories, &QComboBox::activated, this, [this, sheet] { CategoryChosen(*sheet); });
  const auto loadMore = [this, sheet] {
    if (!Context.Busy) LoadMore(*sheet);
  };
  connect(sheet->More, &QToolButton::clicked, this, loadMore);
  // The library refills the list, which must have finished with its click by then.
  connect(sheet->List, &TThumbnailList::ItemClicked, this, [this, sheet, loadMore](int index) {
    if (sheet->List->Item(index).IsLastTile()) PostTo(*this, loadMore);
  });
  return *sheet;
}

std::pair<QString, QString> TResourceTabs::OwnerOf(const TResourceSheet& sheet) const {
  if (&sheet == &Cliparts || &sheet == &Masks) return {Context.Product(), Context.Article()};
  return {QString(), TemplateKeyOf(Context)};
}

void TResourceTabs::Refresh(TResourceSheet& sheet) {
  if (&sheet == &Templates && Context.Layouts().IsVeririZadudeActive())
    return Context.Layouts().RefreshFavorites();
  const auto [product, article] = OwnerOf(sheet);
  CreativeEditorTools::GetResourcesCategories(sheet.CategoryIds, sheet.Kind.Word, *sheet.Categories, product,
                                              article);
  if (sheet.CategoryIds.isEmpty()) {
    sheet.CategoryIds = {"LST"};
    sheet.Categories->addItem(_("<Alle>"));
  }
  if (sheet.Categories->currentIndex() < 0) sheet.Categories->setCurrentIndex(0);
  CategoryChosen(sheet);
}

void TResourceTabs::CategoryChosen(TResourceSheet& sheet) {
  if (&sheet == &Cliparts) {
    const auto [product, article] = OwnerOf(sheet);
    CreativeEditorTools::GetResourcesSubCategories(lstClipartsSub, sheet.Kind.Word, sheet.CategoryId(),
                                                   *cbClipartsSub, product, article);
    cbClipartsSub->setVisible(!lstClipartsSub.isEmpty());
  }
  Fill(sheet);
}

void TResourceTabs::Fill(TResourceSheet& sheet) {
  const auto [product, article] = OwnerOf(sheet);
  const QString subCategory =
      &sheet == &Cliparts ? lstClipartsSub.value(cbClipartsSub->currentIndex()) : QString();
  sheet.List->Clear();
  sheet.HasContent =
      CreativeEditorTools::GetResourcesItems(*Context.xmlProject, sheet.Kind.Word, sheet.CategoryId(),
                                             subCategory, product, article, Context.Page(), *sheet.List);
  FollowPage();
  if (&sheet == &Templates) RefreshPhotoCounts();
  if (&sheet == &Templates || &sheet == &Designs) FitCellsToPage(*sheet.List, FPageTag);
  emit sheet.List->SelectionChanged();
}

void TResourceTabs::FollowPage() {
  const bool isSingle = ShowsSinglePage(Context);
  // The tile does what the button does, which the portal hides where it offers no library.
  for (TResourceSheet* sheet : Sheets()) sheet->ShowLastTile(!isSingle && !sheet->More->isHidden());
  Templates.More->setEnabled(!isSingle);
  const int tag = isSingle ? TPageTypeHelper::ToPageTag(ptPrintbookSheet) : Context.Page().Tag();
  if (std::exchange(FPageTag, tag) != tag) {
    for (TResourceSheet* sheet : {&Templates, &Designs}) {
      sheet->List->SelectOnly(-1);
      sheet->List->ApplyFilter();
      FitCellsToPage(*sheet->List, tag);
      emit sheet->List->SelectionChanged();
    }
    RefreshPhotoCounts();
  }
  SettingsResources();
}

void TResourceTabs::RefreshPhotoCounts() {
  std::set<int> counts;
  for (int index = 0; index < Templates.List->CountWithoutLastTile(); ++index)
    if (const auto item = Templates.List->Item(index).Data.value<TItemObj>();
        TemplateFits(item, FPageTag) && item.ImageCount >= 0 && item.ImageCount <= MostCountedPhotos)
      counts.insert(item.ImageCount);
  cbTemplatesImages->clear();
  cbTemplatesImages->addItem(_("<Alle>"), AnyPhotoCount);
  for (const int count : counts) cbTemplatesImages->addItem(QString::number(count) + _(" Foto(s)"), count);
  cbTemplatesImages->setCurrentIndex(0);
  Templates.List->ApplyFilter();
}

void TResourceTabs::SettingsResources() {
  if (!Context.IsOpen() || !Document.GetCurrentPage()) return;
  TSheetPanel& tabs = Context.Sheets;
  const TPageType type = Context.PageType();
  FIsLocked = IsPageLockedByDesign(Context);
  tabs.SetTabEnabled(tabTemplates, Templates.HasContent && type != ptCardBackSheet);
  tabs.SetTabEnabled(tabDesigns, Designs.HasContent && type != ptCardBackSheet && type != ptCardInsideSheet);
  tabs.SetTabEnabled(tabMasks, Masks.HasContent && !FIsLocked);
  tabs.SetTabEnabled(tabCliparts, Cliparts.HasContent && !FIsLocked);
  Context.Commands.acQRCode.setEnabled(!FIsLocked);
  Document.CanBitmapPaste = !FIsLocked;
  if (FIsLocked) LockCommands();

  const auto giveWay = [&tabs](TEditorTab tab, std::initializer_list<TEditorTab> others) {
    for (const TEditorTab other : others)
      if (tabs.IsInFront(tab) && tabs.IsTabEnabled(other)) tabs.SelectTab(other);
  };
  for (const TEditorTab tab : {tabTemplates, tabDesigns, tabMasks, tabCliparts, tabBackgrounds})
    if (!tabs.IsTabEnabled(tab) && (FIsLocked || tab != tabBackgrounds))
      giveWay(tab, {tabDesigns, FIsLocked ? tabTemplates : tabMasks, tabCliparts});
  // The back of a flat card opens without backgrounds, but the customer may choose them.
  const bool isFlatBack = type == ptCardBackSheet && Document.GetPageCount() == 2;
  if (!std::exchange(FShowsFlatBack, isFlatBack) && isFlatBack)
    giveWay(tabBackgrounds, {tabMasks, tabCliparts});
}

void TResourceTabs::LockCommands() {
  TEditorCommands& commands = Context.Commands;
  Context.Sheets.SetTabEnabled(tabBackgrounds, false);
  commands.acShapeAddCropBitmap.setEnabled(false);
  const bool holdsText = std::ranges::any_of(Document.SelectedShapes(), [](TdtpShape* shape) {
    return ShapeRoles::HoldsPhoto(*shape) && !ShapeRoles::AsBitmap(shape);
  });
  if (!holdsText)
    for (QAction* command : {&commands.acCopy, &commands.acCut, &commands.acMoveFwd, &commands.acMoveToFg,
                             &commands.acMoveBack, &commands.acMoveToBg})
      command->setEnabled(false);
  if (commands.acPaste.isEnabled() && Document.UseClipboard())
    commands.acPaste.setEnabled(ClipboardHoldsMoreThanPictures());
}

QString TResourceTabs::GetVisibleTabsString() const {
  QString mask;
  for (const TResourceSheet* sheet : Sheets())
    mask += Context.Sheets.IsTabEnabled(sheet->Kind.Tab) ? '1' : '0';
  return mask + '0';
}

void TResourceTabs::LoadMore(TResourceSheet& sheet) {
  if (!CheckOnline(true) || !CheckPlatform(true) || !Tessary().GetRunTessary()) return;
  const TBusyFlag busy(Context.Busy);
  const bool isReported = &sheet != &Templates;
  if (isReported)
    SendPelkoEvent("creativeeditor.tessary.start", [&](TPelkoData& data) {
      data.AddElement("Product", Context.Product());
      data.AddElement("Article", Context.Article());
      data.AddElement("Resource", sheet.Kind.Word);
    });
  const QString answer = RunContentLibrary({sheet.Kind.Word, "LST", TemplateKeyOf(Context),
                                            TPageTypeHelper::ToString(Context.PageType()), _("Schließen"),
                                            GetVisibleTabsString()});
  if (isReported) SendPelkoEvent("creativeeditor.tessary.end", [](TPelkoData&) {});
  RefreshResources(answer);
}

void TResourceTabs::RefreshResources(const QString& answer) {
  const QStringList fields = answer.split(';');
  const QString status = fields.front().left(7);
  if (!status.contains('1')) return;
  const TPleaseWait wait(&Context.Window, true);
  int field = 1;
  for (TResourceSheet* sheet : Sheets()) {
    if (status.mid(field, 1) == "1") Refresh(*sheet);
    ShowWaitProgress(field, static_cast<int>(Sheets().size()));
    if (const QString chosen = fields.value(field++); !chosen.isEmpty()) sheet->SelectFile(chosen);
  }
}
