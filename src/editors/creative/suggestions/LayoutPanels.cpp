#include "editors/creative/suggestions/LayoutPanels.h"

#include "catalogue/model/ArticleDetails.h"
#include "document/tools/DtpExtractor.h"
#include "platform/application/Messages.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/forms/Guards.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"

#include <QToolButton>

TLayoutPanels::TLayoutPanels(TEditorContext& context)
    : TEditorController(context),
      Sheet(*new TLayoutsSheet(context.Settings.ColsAuto, context.Settings.ColsFavorites)),
      Suggestions(context, *Sheet.fraVeririZadude),
      Favorites(context, *Sheet.fraLayoutFavorites) {
  Context.Sheets.AddSheet(tabLayouts, &Sheet);
  Context.PlugIn(*this);
  connect(&Sheet, &TLayoutsSheet::FrameChosen, this, [this] { RefillShownFrame(); });
  connect(&Context.Sheets, &TSheetPanel::Opening, this, [this](TEditorTab tab) {
    const TBusyFlag opening(FIsOpening);
    if (tab == tabLayouts) RefillShownFrame();
  });
  const auto createAnew = [this] { CreateAutoLayoutsOnlyBoxesLayer(); };
  connect(Sheet.fraVeririZadude->btnReload, &QToolButton::clicked, this, createAnew);
  connect(Sheet.fraVeririZadude->cbbImages, &QComboBox::activated, this, createAnew);
  const std::array saveButtons = {Sheet.fraVeririZadude->btnSave, Sheet.fraLayoutFavorites->btnSave};
  for (QToolButton* button : saveButtons)
    connect(button, &QToolButton::clicked, this, [this] { Favorites.SaveFavorite(); });

  TEditorNotices& notices = Context.Notices;
  Hear(notices.Opened, [this, saveButtons] {
    if (Context.Product() != "ALB" && Context.Product() != "DPB")
      for (QToolButton* button : saveButtons) button->setText(_("Layout als Favorit speichern"));
    RefillShownFrame();
  });
  Hear(notices.PageTurned, [this](int, int) { FollowPage(); });
  Hear(notices.DocumentReplaced, [this] { FollowPage(); });
  Hear(notices.UndoneOrRedone, [this] { Refill(true); });
  Hear(notices.ArticleChanged, [this] {
    Suggestions.Clear();
    RefillShownFrame();
  });
  // A photo that was turned is another file, and a suggestion would bring the old one back.
  Hear(notices.PagesEdited, [this](const std::vector<int>&) {
    PostTo(*this, [this] {
      if (RefreshLayouts() && !Suggestions.KnowPhotosOfPage()) Refill(false);
    });
  });
}

bool TLayoutPanels::IsVeririZadudeActive() { return VeririZadudeOf(Context)->GetEnabled(); }

bool TLayoutPanels::IsSheetShowing() {
  return Context.IsOpen() && Document.GetCurrentPage() &&
         (FIsOpening || Context.Sheets.IsInFront(tabLayouts)) && IsVeririZadudeActive();
}

void TLayoutPanels::Refill(bool allLayers) {
  if (!RefreshLayouts()) return;
  Suggestions.FillVeririZadudeComboboxImages();
  Suggestions.CreateAutoLayouts(allLayers);
}

void TLayoutPanels::RefillShownFrame() {
  Refill(true);
  RefreshFavorites();
}

void TLayoutPanels::FollowPage() {
  Suggestions.Clear();
  Refill(true);
  if (IsSheetShowing() && !Sheet.ShowsSuggestions()) Favorites.FollowPage();
}

void TLayoutPanels::FreePageFilled() {
  // A drop of files that could not be read has made no step to complete.
  if (!IsVeririZadudeActive() || TDtpExtractor(Context.Page()).GetImageBoxCount() == 0) return;
  if (!RefreshLayouts()) {
    Suggestions.FillVeririZadudeComboboxImages();
    Suggestions.CreateAutoLayouts(false);
  }
  Suggestions.ApplyFirstLayoutWhenReady();
}

void TLayoutPanels::RefreshAutoLayoutPreviewsForeground() {
  if (RefreshLayouts()) Suggestions.RefreshForeground();
}

void TLayoutPanels::RefreshAutoLayoutPreviewsBackground() {
  if (RefreshLayouts()) Suggestions.RefreshBackground();
}

void TLayoutPanels::CreateAutoLayoutsOnlyBoxesLayer() {
  if (RefreshLayouts()) Suggestions.CreateAutoLayouts(false);
}

void TLayoutPanels::RefreshFavorites() {
  if (IsSheetShowing() && !Sheet.ShowsSuggestions()) Favorites.RefreshFavorites();
}

void TLayoutPanels::ReloadLayouts(IUIDetailedProgress& progress) {
  progress.SetHint(_("Vorlagen aktualisieren..."));
  Refill(true);
  progress.SetPosition(progress.GetPosition() + 1);
}
