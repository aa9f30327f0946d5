#include "editors/creative/pages/PagesController.h"

#include "document/model/dtpDocumentBrackets.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/pages/DesignsHint.h"
#include "editors/creative/preview/NavigatorButtons.h"
#include "foundation/core/ILogger.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/forms/Guards.h"
#include "platform/text/Numbers.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QMimeData>
#include <QToolButton>

namespace {
constexpr auto PageDragType = "application/x-velmora-page";
}

TPagesController::TPagesController(TEditorContext& context)
    : TEditorController(context),
      Strip(*new TPageStripPanel(&context.Window)),
      ProductPreview(*new TProductPreviewPanel(&context.Window)),
      Navigator(*new TNavigatorButtons(context.View, *context.View.viewport())),
      Pictures(context),
      vrtPages(*Strip.vrtPages),
      FCommands(context, Pictures) {
  Strip.hide();
  ProductPreview.hide();
  ConnectStrip();
  connect(&Navigator, &TNavigatorButtons::Turned, this,
          [this](int step) { TurnTo(Document.CurrentPageIndex() + step); });
  connect(&Pictures, &TPagePictures::Changed, this, [this](int index) { ShowPicture(index); });
  FCommands.OnRearranged = [this] {
    SetPages();
    UpdatePageCaption();
  };

  Hear(Context.Notices.Loaded, [this] {
    Pictures.GetPageThumbnails();
    Load();
  });
  Hear(Context.Notices.ArticleChanged, [this] { Load(); });
  Hear(Context.Notices.DocumentReplaced, [this] { FCommands.OnRearranged(); });
  Hear(Context.Notices.PageTurned, [this](int, int) { SetPreviewNavigatorLabel(); });
  Context.Commands.acDocumentPreview.Serve([this] { ShowDocumentPreview(); });

  TEditorOffers& offers = Context.Offers;
  offers.UpdatePageCaption = [this] { UpdatePageCaption(); };
  offers.AllPagesChanged = [this] { Pictures.AllPagesChanged(); };
  offers.ShowLightbox = [this](bool askAgain) { ShowLightbox(Context, askAgain); };
  offers.PageCaptions = [this] {
    QStringList captions;
    for (int index = 0; index < vrtPages.CountWithoutLastTile(); ++index)
      captions.append(vrtPages.Item(index).Caption);
    return captions;
  };
  offers.ReloadPagePreviews = [this](IUIDetailedProgress& progress) {
    progress.SetHint(_("Seiten aktualisieren..."));
    Document.SetCurrentPageIndex(0);
    FCommands.OnRearranged();
    Pictures.Update();
    progress.SetPosition(progress.GetPosition() + 1);
  };
}

void TPagesController::ConnectStrip() {
  using enum TPageCommands::TSender;
  const auto onClick = [this](QToolButton* button, const std::function<void()>& command) {
    connect(button, &QToolButton::clicked, this, command);
  };
  onClick(Strip.btnPageAdd, [this] { FCommands.AddPages(Button); });
  onClick(Strip.btnPageDelete, [this] { FCommands.DeletePages(Button); });
  onClick(Strip.btnPageLeft, [this] { FCommands.MoveCurrentPage(Document.CurrentPageIndex() - 1); });
  onClick(Strip.btnPageRight, [this] { FCommands.MoveCurrentPage(Document.CurrentPageIndex() + 1); });
  connect(&Strip, &TPageStripPanel::TileAddClicked, this, [this] {
    FCommands.AddPages(Tile);
    vrtPages.ScrollTo(vrtPages.Count() - 1);  // the tile, for the next click
  });
  connect(&Strip, &TPageStripPanel::TileDeleteClicked, this, [this] { FCommands.DeletePages(Tile); });
  connect(&vrtPages, &TThumbnailList::SelectionChanged, this, [this] {
    if (const std::vector<int> chosen = vrtPages.Selection(); !chosen.empty()) TurnTo(chosen.front());
    vrtPages.SelectOnly(Document.CurrentPageIndex());
  });

  // What is dragged is the current page: the press has turned to it.
  vrtPages.SetDragSource([](const TThumbnailList::TItems&) {
    auto* data = new QMimeData;
    data->setData(PageDragType, QByteArray::number(QCoreApplication::applicationPid()));
    return data;
  });
  const auto accepts = [this](const QMimeData& data, QObject*, TDropPlace place) {
    return data.data(PageDragType).toLongLong() == QCoreApplication::applicationPid() && !Context.Busy &&
           FCommands.Rules().DropIndex(place) >= 0;
  };
  const auto drop = [this](const QMimeData&, QObject*, TDropPlace place) {
    PostTo(*this, [this, index = FCommands.Rules().DropIndex(place)] { FCommands.MoveCurrentPage(index); });
  };
  vrtPages.SetDropTarget({accepts, drop, true});
}

void TPagesController::Load() {
  const TXmlNode preview = CreativeEditorTools::CatalogueArticleOf(*Context.xmlProject).Child("preview");
  const TPageRules rules = FCommands.Rules();
  if (preview.AttributeIs("type", "PAGES") && !rules.HasFixedPages())
    Strip.SetLastPageItem(rules.TileCaption(), TStripPictures::SizeIn(Document));
  SetPages();
  Strip.pnlPageButtons->setVisible(!rules.HasFixedPages());
  Strip.setVisible(Document.GetPageCount() > 1);
  ProductPreview.Describe(preview);
  ProductPreview.setVisible(preview.AttributeIs("type", "PREVIEW"));
}

TPageCaptions TPagesController::Captions() const {
  const TXmlNode calendar = Context.xmlProject->Root().Find("calendar");
  const auto stored = [calendar](const char* name) {
    const int value = TextToInt32(calendar.AttributeOr(name)).value_or(0);
    return value > 0 ? value : -1;
  };
  return {Context.Product(), Context.Article(), Document.GetPageCount(),
          Context.Designs().GetCalendarStart().value_or(
              TCalendarStart{stored("startyear"), stored("startmonth")}),
          CreativeEditorTools::PageTypeOf(*Document.GetLoadedPages(0)) != ptCalendarMonthSheet};
}

void TPagesController::SetPages() {
  const int count = Document.GetPageCount();
  const TPageCaptions captions = Captions();
  const TPageType first = CreativeEditorTools::PageTypeOf(*Document.GetLoadedPages(0));
  while (vrtPages.CountWithoutLastTile() > count) vrtPages.Remove(vrtPages.CountWithoutLastTile() - 1);
  for (int index = vrtPages.CountWithoutLastTile(); index < count; ++index)
    vrtPages.Add({}).Caption = captions.OfNewItem(first, index);
  for (int index = 0; index < count; ++index) ShowPicture(index);
  vrtPages.FitCells(TStripPictures::SizeIn(Document));
  SetPreviewNavigatorLabel();
}

void TPagesController::UpdatePageCaption() {
  const TPageCaptions captions = Captions();
  for (int index = 0; index < vrtPages.CountWithoutLastTile(); ++index)
    if (const auto caption =
            captions.Renewed(CreativeEditorTools::PageTypeOf(*Document.GetLoadedPages(index)), index))
      vrtPages.Item(index).Caption = *caption;
  vrtPages.FitCells(TStripPictures::SizeIn(Document));
  vrtPages.viewport()->update();
}

void TPagesController::ShowPicture(int index) {
  if (index >= vrtPages.CountWithoutLastTile()) return;
  vrtPages.Item(index).Picture = Pictures.PictureOf(index);
  vrtPages.Refresh(index);
  if (index == Document.CurrentPageIndex()) ProductPreview.SetPagePicture(vrtPages.Item(index).Picture);
}

void TPagesController::SetPreviewNavigatorLabel() {
  const int index = Document.CurrentPageIndex();
  if (index >= vrtPages.CountWithoutLastTile()) return;
  vrtPages.SelectOnly(index);
  ProductPreview.SetPagePicture(vrtPages.Item(index).Picture);
  Navigator.SetPage(index, Document.GetPageCount());
  Strip.ShowRules(FCommands.Rules());
  Context.Commands.acTemplateSave.setEnabled(Context.PageType() != ptSimplebookCover &&
                                             Context.Product() != "STR");
}

void TPagesController::TurnTo(int index) {
  if (Context.Busy || Context.Updating || !Document.GetPages(index) || index == Document.CurrentPageIndex())
    return;
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::UnselectAll(Document);
    Document.SetCurrentPageIndex(index);
  }
  Context.Offers.CheckShapePosition();
}

void TPagesController::ShowDocumentPreview() {
  TDefaultLogger::GetInstance()->Info("frmCreativeEditor.btnDocumentPreviewClick", {});
  const int index = Document.CurrentPageIndex();
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::UnselectAll(Document);
    if (!Context.acFileSaveExecute(TUndoSteps::Kept)) return;
    const TDetachedEvents detached(Context);
    const TdtpPaintLock lock(Document);
    ShowProjectPreview(*this, Variables::Project.FileName, index + 1, false);
  }
  if (Document.CurrentPageIndex() != index) Context.Offers.SetDefaultZoom();
  Document.Repaint();
  Context.Offers.CheckShapePosition();
}
