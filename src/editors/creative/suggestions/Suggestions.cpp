#include "editors/creative/suggestions/Suggestions.h"

#include "catalogue/model/MasterdataTools.h"
#include "document/model/dtpDocumentBrackets.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/content/PageTemplates.h"
#include "editors/creative/context/DefaultImage.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/suggestions/LayoutErrors.h"
#include "editors/creative/suggestions/LayoutFrames.h"
#include "layout/auto/LayoutApplier.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/thumbnails/ThumbnailListView.h"

#include <QApplication>
#include <QPainter>
#include <QStyle>
#include <QToolButton>

namespace {

constexpr char SuggestionsUnit[] = "TLayoutSuggestions";
constexpr int RandomBoxCount = -1;
constexpr int RestCheckInterval = 40;  // milliseconds

IAppDataContainer& GetDataContainer() try {
  return *MainApp.GetContainer();
} catch (const std::exception& error) {
  LogExceptAction(SuggestionsUnit, "GetDataContainer", error, eaWrapped);
  THandler<TCreativeEditor_GetDataContainer_ErrorHandler>::Process(error);
}

/// No command runs, and the customer holds no shape, which would be pulled from under their hands.
bool IsAtRest(const TEditorContext& context) {
  const TdtpViewerStateType state = context.Document.Interaction.State;
  return !context.Busy && !context.Updating && !context.UndoObj.IsInBracket() &&
         (state == vsNone || state == vsEdit) && !QApplication::activeModalWidget() &&
         !QApplication::activePopupWidget();
}

}  // namespace

std::shared_ptr<const TDefArticleVeririZadude> VeririZadudeOf(const TEditorContext& context) try {
  return TMasterdataTools(GetDataContainer().GetMasterdata())
      .GetDesignArticle(TProductGroupHelper::Parse(context.Product()), context.Article())
      ->GetVeririZadude();
} catch (const std::exception& error) {
  LogExceptAction(SuggestionsUnit, "IsVeririZadudeActive", error, eaWrapped);
  THandler<TCreativeEditor_IsVeririZadudeEnabled_ErrorHandler>::Process(error);
}

TLayoutSuggestions::TLayoutSuggestions(TEditorContext& context, TfraVeririZadude& frame)
    : TEditorController(context), FFrame(frame), FLayoutManager(GetDefaultImage(), *this, FLayoutModel) {
  FOwedWork.setInterval(RestCheckInterval);
  FOwedWork.callOnTimeout(this, [this] { DoOwedWork(); });
  TThumbnailListView& list = *frame.List;
  list.SetTileDrawing([this, &list](QPainter& painter, const TThumbnailItem& item, const TTileState& tile) {
    VeririZadudeThumbnailListItemThumbnailDraw(painter, list.IndexOf(&item), tile);
    return true;
  });
  connect(&list, &TThumbnailList::ItemActivated, this, [this](int index) {
    if (!Context.Busy && !Context.Updating) ApplyAsCommand(index, false);
  });
  Context.Drops.Add(list, [this, &list](TPageDrop& drop) {
    drop.MarksModified = false;
    if (list.SelectedPathIndex() < 0) return;
    VeririZadudeAddTemplate(list.SelectedPathIndex(), false);
    drop.HasPoorQuality = ShowQualityDialog(Context.Page());
  });

  // A step that is recorded, undone or redone is no longer the one that asked for the first layout.
  Hear(Context.Notices.PagesEdited, [this](const std::vector<int>&) { FApplyFirstLayoutNeeded.reset(); });
  Hear(Context.Notices.Closing, [this, &list] {
    Clear();
    list.SetTileDrawing({});
  });
}

const TDefVeririZadudeConfig& TLayoutSuggestions::ConfigOfPageType() const {
  return VeririZadudeOf(Context)->GetConfig(Context.PageType());
}

TDefVeririZadudeConfig TLayoutSuggestions::GetCurrentPageVeririZadudeConfig() const try {
  return Context.Designs().GetAdaptedVeririZadudeConfig(ConfigOfPageType());
} catch (const std::exception& error) {
  LogExceptAction(
      SuggestionsUnit, "GetCurrentPageVeririZadudeConfig", error, eaReRaised,
      Format("Adapting layout-auto-config from design-service-manager failed (%s) with message \"%s\"",
             {ExceptionClassName(error), ExceptionMessage(error)}));
  throw;
}

TOptions TLayoutSuggestions::GetVeririZadudeOptions() const {
  return {.BoxCount = TextToInt32(FFrame.cbbImages->ChosenId()).value_or(RandomBoxCount),
          .BoxCountMax = GetVeririZadudeMaxBoxCount(),
          .OnlyValidResult = true};
}

void TLayoutSuggestions::FillVeririZadudeComboboxImages() try {
  const int most = GetVeririZadudeMaxBoxCount(), current = TDtpExtractor(Context.Page()).GetImageBoxCount();
  TChoiceBox& box = *FFrame.cbbImages;
  const auto add = [&box](int count) {
    box.AddLine(count == 1 ? _("1 Bild") : Format(_("%d Bildern"), {qint64{count}}), QString::number(count));
  };
  box.clear();
  for (int count = 1; count <= most; ++count) add(count);
  if (current > most) add(current);
  box.AddLine(_("Zufälligen Bildern"), QString::number(RandomBoxCount));
  box.Choose(QString::number(current > 0 ? current : RandomBoxCount));
} catch (const std::exception& error) {
  LogExceptAction(SuggestionsUnit, "FillVeririZadudeComboboxImages", error, eaWrapped);
  THandler<TCreativeEditor_IsVeririZadudeEnabled_ErrorHandler>::Process(error);
}

void TLayoutSuggestions::CreateAutoLayouts(bool allLayers) try {
  FFrame.List->ClearItems();
  const TDefVeririZadudeConfig config = GetCurrentPageVeririZadudeConfig();
  const TOptions options = GetVeririZadudeOptions();
  const int dpi = Context.GetPageDpi(), spine = Context.GetSpineWidth();
  FIsJobRunning = true;
  if (!allLayers)
    return FLayoutManager.CreatePreviewsOnlyBoxesLayer(Context.Page(), config, options, dpi, spine);
  FIsForegroundOwed = FIsBackgroundOwed = false;
  FLayoutManager.CreatePreviewsAllLayers(Context.Page(), config, options, dpi, spine,
                                         Context.Designs().GetCurrentDesign().get());
} catch (const std::exception& error) {
  Clear();
  LogExceptAction(SuggestionsUnit, "CreateAutoLayouts", error, eaWrapped);
  Raise(EUserException(UserError(SuggestionsNotMadeError)));
}

void TLayoutSuggestions::Clear() {
  FLayoutManager.Clear();
  FFrame.List->ClearItems();
  FOwedWork.stop();
  FApplyFirstLayoutNeeded.reset();
  FIsJobRunning = FIsForegroundOwed = FIsBackgroundOwed = false;
}

void TLayoutSuggestions::RefreshVeririZadudePreviewItems() {
  try {
    FFrame.List->AddItem({});
    FFrame.List->SetThumbsManagerAspectRatio(static_cast<int>(Round(Context.Page().DocWidth())),
                                             static_cast<int>(Round(Context.Page().DocHeight())));
  } catch (const std::exception& error) {
    LogExceptAction(SuggestionsUnit, "AddItem", error, eaWrapped, "Error on adding layout-item", llError);
    THandler<TfraVeririZadude_AddItem_ErrorHandler>::Process(error);
  }
}

void TLayoutSuggestions::InvalidatePreviews() { FFrame.List->viewport()->update(); }

void TLayoutSuggestions::LayoutCreationFinished() {
  FIsJobRunning = false;
  if (FLayoutModel.GetLayoutCount() == 0) FApplyFirstLayoutNeeded.reset();
  // Not from here: the manager is in the middle of its work, and what fails there reaches nobody.
  if (FApplyFirstLayoutNeeded) FOwedWork.start(0);
}

void TLayoutSuggestions::VeririZadudeThumbnailListItemThumbnailDraw(QPainter& painter, int index,
                                                                    const TTileState& tile) try {
  constexpr int frame = 3;
  const QSize room = tile.Cell.size().shrunkBy({2, 2, 2, 2});
  const QRect place = QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter,
                                          FLayoutModel.GetScaledSize(index, room), tile.Cell);
  const QColor own = FFrame.List->GetSelectionColor();
  const QColor accent = own.isValid() ? own : FFrame.List->palette().highlight().color();
  if (const int width = tile.IsSelected ? frame : tile.IsHovered || tile.IsFocused ? 1 : 0)
    painter.fillRect(place.adjusted(-width, -width, width, width), accent);
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  painter.drawImage(place,
                    FLayoutModel.FetchScaledBitmap(index, room * FFrame.devicePixelRatioF()).AsImage());
} catch (const std::exception& error) {
  LogExceptAction(SuggestionsUnit, "VeririZadudeThumbnailListItemThumbnailDraw", error, eaWrapped);
  Raise(EUserException(UserError(SuggestionNotDrawnError)));
}

void TLayoutSuggestions::RefreshForeground() {
  FIsForegroundOwed = true;
  FOwedWork.start(RestCheckInterval);
}

void TLayoutSuggestions::RefreshBackground() {
  FIsBackgroundOwed = true;
  FOwedWork.start(RestCheckInterval);
}

void TLayoutSuggestions::ApplyFirstLayoutWhenReady() {
  FApplyFirstLayoutNeeded = Context.Page().SessionRef();
  if (!FIsJobRunning) LayoutCreationFinished();
}

void TLayoutSuggestions::DoOwedWork() {
  if (FApplyFirstLayoutNeeded != Context.Page().SessionRef()) FApplyFirstLayoutNeeded.reset();
  const bool appliesFirst = FApplyFirstLayoutNeeded && !FIsJobRunning;
  if (!IsAtRest(Context) || (appliesFirst && Context.Editing())) return FOwedWork.start(RestCheckInterval);
  FOwedWork.stop();
  RefreshOwedLayers();
  if (!appliesFirst) return;
  FApplyFirstLayoutNeeded.reset();
  ApplyAsCommand(FLayoutManager.GentlestLayout(), true);
}

void TLayoutSuggestions::RefreshOwedLayers() try {
  const auto design = Context.Designs().GetCurrentDesign();
  if (std::exchange(FIsBackgroundOwed, false))
    FLayoutManager.RefreshBackgroundLayer(Context.Page(), design.get());
  if (std::exchange(FIsForegroundOwed, false))
    FLayoutManager.RefreshForegroundLayer(Context.Page(), design.get());
} catch (const std::exception& error) {
  LogExceptAction(SuggestionsUnit, "RefreshAutoLayoutPreviews", error, eaWrapped);
  Raise(EUserException(UserError(SuggestionsNotRenewedError)));
}

void TLayoutSuggestions::ApplyAsCommand(int index, bool joinsLastStep) {
  {
    const TBusyFlag busy(Context.Busy);
    CreativeEditorTools::EditClose(Document);
    VeririZadudeAddTemplate(index, joinsLastStep);
  }
  Context.Offers.CheckShapePosition();
  Context.UpdateMenu();
  if (ShowQualityDialog(Context.Page())) Context.Offers.QualityDialog(std::nullopt, 1);
}

void TLayoutSuggestions::VeririZadudeAddTemplate(int index, bool joinsLastStep) try {
  TDefaultLogger::GetInstance()->Info("TLayoutSuggestions.VeririZadudeAddTemplate",
                                      Format("Suggestion %d", {qint64{index}}));
  const TWaitCursor cursor;
  TdtpPage& page = Context.Page();
  CreativeEditorTools::UnselectAll(Document);
  FLayoutManager.UpdateImageInfos(page);
  TBoxLayout layout = FLayoutManager.GetBoxLayout(index);
  // A photo that has left the page and then the pool leaves an empty box, not a placeholder that is printed.
  const QStringList shown = TDtpExtractor(page).GetPhotoFiles();
  for (TImageBoxInfo& box : layout)
    if (!shown.contains(box.Filename) && !FileExists(box.Filename)) box.Filename.clear();
  {
    const TBusyFlag updating(Context.Updating);
    const TdtpPaintLock lock(Document);
    TUndoBracket step(Context.UndoObj);
    if (joinsLastStep) step.JoinLastStep();
    const TDetachedEvents detached(Context);
    TLayoutApplier(ProgramFolder(), Context.ProjectFolder())
        .Apply(page, layout, CreativeEditorTools::GetLowResDpi(*Context.xmlProject),
               Context.Designs().GetCurrentDesign().get());
    Document.SetModified(true);
  }
  Document.Repaint();
  Context.Offers.ApplyZoom();
  Context.Offers.SettingsResources();
  RefreshBackground();  // one that came with a template has gone
} catch (const std::exception& error) {
  LogExceptAction(SuggestionsUnit, "VeririZadudeAddTemplate", error, eaWrapped, {}, llError);
  THandler<TCreativeEditor_ApplyTemplate_ErrorHandler>::Process(error);
}
