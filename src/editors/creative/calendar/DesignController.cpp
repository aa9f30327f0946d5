/*
 * Changes the design and the calendar settings of the open book and keeps the project in step with
 * them. Both changes run inside ChangeLayers, which holds back events and painting meanwhile and
 * saves afterwards, even when the change has failed. The service is called through FCalls; Data()
 * holds the design and settings that are valid, and a failed call puts the old value back there. A
 * new design also recolours and moves the texts that still follow the former one. When the days
 * have moved under the customer's own shapes, a message says so.
 */
#include "editors/creative/calendar/DesignController.h"

#include "catalogue/model/MasterdataTools.h"
#include "document/model/dtpDocumentBrackets.h"
#include "editors/creative/calendar/StoredCalendar.h"
#include "editors/creative/calendar/fraCalendarSettings.h"
#include "editors/creative/calendar/fraDesign.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/preview/StripPictures.h"
#include "layout/designservice/DesignedPage.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/FormatChange.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Folders.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QScopeGuard>

TDesignController::TDesignController(TEditorContext& context)
    : TEditorController(context), FCalls(context.Window) {
  Context.PlugIn(*this);
  Hear(Context.Notices.Saved, [this] {
    if (IsDesignServiceActive() && !FChangesArticle) FDesignServiceManager->ProjectSaved();
  });
}

std::shared_ptr<const TDefDesignArticle> TDesignController::Article() const {
  return ArticleWith(Context.Article());
}

std::shared_ptr<const TDefDesignArticle> TDesignController::ArticleWith(const QString& id) const {
  return TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
      .GetDesignArticle(TProductGroupHelper::Parse(Context.Product()), id);
}

TDesignServicePageInfo TDesignController::PageInfoOf(TdtpPage& page) const {
  return GetPageInfos(*Article()).Get(CreativeEditorTools::PageTypeOf(page));
}

// Null stands both for an inactive service and for a book without a design; other methods use it
// as their test.
std::shared_ptr<const TDesign> TDesignController::GetCurrentDesign() {
  const bool hasOne =
      IsDesignServiceActive() && Data().GetCurrentDesignId() != TDesignServiceUserSettings::NoDesign;
  return hasOne ? Data().GetCurrentDesign() : nullptr;
}

std::optional<TFloatRect> TDesignController::GetTextBoxPosition(TdtpPage& page) {
  if (!GetCurrentDesign()) return std::nullopt;
  return FDesignServiceManager->GetTextBoxPosition(page, PageInfoOf(page));
}

TDefVeririZadudeConfig TDesignController::GetAdaptedVeririZadudeConfig(const TDefVeririZadudeConfig& config) {
  if (!GetCurrentDesign()) return config;
  return FDesignServiceManager->GetAdaptedVeririZadudeConfig(config, PageInfoOf(Context.Page()));
}

// Tells three cases apart: no value without the service, a default start while the settings are
// not set, and the chosen year and month otherwise.
std::optional<TCalendarStart> TDesignController::GetCalendarStart() {
  if (!IsDesignServiceActive()) return std::nullopt;
  const TCalendarSettings& settings = Data().GetCurrentCalendarSettings();
  return settings.IsSet() ? TCalendarStart{settings.StartYear, settings.StartMonth} : TCalendarStart{};
}

void TDesignController::SelectCurrentDesignServiceDesign() {
  fraDesign->SelectDesign(FPassedDesign ? FPassedDesign->GetId() : Data().GetCurrentDesignId());
}

void TDesignController::SelectCurrentDesignServiceCalendarSettings() {
  fraCalendarSettings->Select(Data().GetCurrentCalendarSettings());
}

void TDesignController::ApplySelectedDesignFromListView() {
  const int id = fraDesign->GetSelectedDesignId();
  if (!FHasStarted || id == TDesignServiceUserSettings::NoDesign || id == Data().GetCurrentDesignId()) return;
  // Taken before the change, because that may move the days. Only addresses are compared: {a, b}
  // before and {a, b, c} after needs no message, but {a, c} does, as b no longer lies on the days.
  const auto onDays = OwnOnDays();
  try {
    ApplyDesignServiceDesign(Data().GetDesignById(id)->GetName());
    if (!std::ranges::includes(OwnOnDays(), onDays)) TellThatDaysHaveMoved();
  } catch (const EApplyDesignFailed& error) {
    // FCalls has already spoken to the customer, so this failure goes only to the log. Others pass
    // to the caller.
    LogExceptAction("TDesignController", "ApplySelectedDesignFromListView", error, eaRemoved);
  }
}

void TDesignController::ApplyDesignServiceDesign(const QString& name) {
  const auto former = GetCurrentDesign();
  ChangeLayers([&] {
    const bool isApplied = FCalls.Run(TDesignCalls::Layers, [&] {
      // Made anew in each pass: when ApplyDesign throws, the old id returns before Run asks
      // whether to try again, so a retry starts from the same id.
      auto wayBack = qScopeGuard([this, id = Data().GetCurrentDesignId()] { Data().SetCurrentDesignId(id); });
      Data().SetCurrentDesignName(name);
      TVeririZadudeConfigs configs = GetVeririZadudeConfigs(*Article());
      FDesignServiceManager->ApplyDesign(Document, configs, GetPageInfos(*Article()));
      wayBack.dismiss();
    });
    // Leaves ChangeLayers by its catch, which saves the pages all the same; the steps below, from
    // the colours to the stored design name, are skipped.
    if (!isApplied)
      Raise(EApplyDesignFailed(Format("Applying design with name \"%s\" failed (%s) with message \"%s\"",
                                      {name, FCalls.LastFailure().first, FCalls.LastFailure().second})),
            TRaisedIn("TDesignController.ApplyDesignServiceDesign"));
    if (former) {
      RecolorTexts(former->GetFontColor(), GetCurrentDesign()->GetFontColor());
      MoveTexts(*former, GetPageInfos(*Article()));
    }
    Context.UseDesignTextSettings = true;
    StoredCalendar::WriteDesignName(Context.xmlProject->Root(), Data().GetCurrentDesignName());
    SaveCurrentCalendarSettings();
  });
}

/// A colour that the customer has chosen stays.
void TDesignController::RecolorTexts(TColor former, TColor now) {
  for (int index = 0; index < Document.GetPageCount(); ++index)
    ForEachShape(*Document.GetLoadedPages(index), [&](TdtpShape& shape) {
      TdtpPolygonText* text = ShapeRoles::AsText(&shape);
      // An equal colour means that the text still follows the former design. Tags from
      // FurnitureTag on are left alone.
      if (text && text->Tag() < FurnitureTag && text->FontColor() == former) text->SetFontColor(now);
    });
}

/// From the former design's place for texts, where the days may be in this one, to its own. What the customer
/// has put elsewhere stays.
void TDesignController::MoveTexts(const TDesign& former, const TPageInfos& formerPages) {
  const auto design = GetCurrentDesign();
  for (int index = 0; index < Document.GetPageCount(); ++index) {
    TdtpPage& page = *Document.GetLoadedPages(index);
    const TDesignServicePageInfo now = PageInfoOf(page);
    const TDesignServicePageInfo* before = formerPages.Find(now.PageType);
    const auto from = before ? PlaceOfText(former, *before) : std::nullopt, to = PlaceOfText(*design, now);
    // Both places must exist: a page type that the former pages lack, or a design without a place
    // for text on it, leaves the page as it is.
    if (!from || !to) continue;
    const float across = float(now.PageWidth) / float(before->PageWidth),
                down = float(now.PageHeight) / float(before->PageHeight);
    TFloatRect room = page.MarginRect(), formerRoom = room;
    // The former room keeps its distance to the right and lower edges. On a page 400 wide with
    // across 2 the right side moves by 200 - 400 = -200: a margin at 390 becomes 190, still 10
    // from the edge of a page 200 wide.
    formerRoom.Right += page.DocWidth() / across - page.DocWidth();
    formerRoom.Bottom += page.DocHeight() / down - page.DocHeight();
    const TFormatChange wayBack = TFormatChange{across, down, formerRoom, room}.Reversed();
    for (TdtpShape* shape : ShapesOf(page)) {
      if (!ShapeRoles::AsTextBox(shape)) continue;
      // The box grows with its words, but its corner stays. It is sought where it lay on the former page.
      const TShapePlace box{shape->DocLeft(), shape->DocTop(), shape->DocWidth(), shape->DocHeight()};
      wayBack.ScaleText(*shape);
      // The offset counts as a distance: 0.06 and 0.07 give about 0.092 and match, 0.08 and 0.08
      // give about 0.113 and do not. Without a match the remembered box is put back, as ScaleText
      // has changed the shape's place.
      if (std::hypot(shape->DocLeft() - from->Left, shape->DocTop() - from->Top) < 0.1F)
        shape->SetDocBounds(to->Left, to->Top, to->Width, shape->DocHeight());
      else
        shape->SetDocBounds(box.Left, box.Top, box.Width, box.Height);
    }
  }
}

void TDesignController::CalendarSettingsConfirmClick() {
  if (Context.Busy || !FHasStarted) return;
  const TBusyFlag busy(Context.Busy);
  ConfirmCalendarSettings(TRefused::GivesWay);
}

bool TDesignController::HasNewCalendarSettings() {
  return fraCalendarSettings && fraCalendarSettings->HasNewChoice();
}

bool TDesignController::TakeNewCalendarSettings(TRefused refused) {
  const TBusyFlag busy(Context.Busy);
  // Read once, because a refusal may set the boxes back to the old settings, and isTaken would
  // then compare those.
  const TCalendarSettings chosen = fraCalendarSettings->GetSelection();
  const auto isTaken = [&] { return Data().GetCurrentCalendarSettings() == chosen; };
  // Else nobody would know what the shop's answer is about.
  const auto showRefused = qScopeGuard([&] {
    if (!isTaken()) Context.Sheets.SelectTab(tabCalendarSettings);
  });
  // True only if the pages are saved, the choice holds and no own shape lies on days that have
  // moved.
  return ConfirmCalendarSettings(refused) && isTaken();
}

bool TDesignController::ConfirmCalendarSettings(TRefused refused) {
  const TCalendarSettings former = Data().GetCurrentCalendarSettings();
  const bool isSaved = ChangeLayers([this, &former, refused] {
    const TCalendarSettings chosen = fraCalendarSettings->GetSelection();
    if (chosen != former) {
      TDefaultLogger::GetInstance()->Info("TDesignController.CalendarSettingsConfirmClick",
                                          "User changed calendar-settings. " + chosen.ForLog());
      RefreshDesignServiceCalendarDependantLayers(chosen, refused);
    }
    SaveCurrentCalendarSettings();
  });
  const TCalendarSettings& now = Data().GetCurrentCalendarSettings();
  const bool haveDaysMoved = now.StartYear != former.StartYear || now.StartMonth != former.StartMonth;
  if (haveDaysMoved && !OwnOnDays().empty()) {
    TellThatDaysHaveMoved();
    // False although the new settings hold, so that a caller who wants to go on stops and the
    // customer can check the pages.
    return false;
  }
  return isSaved;
}

/// The shop draws the days as one picture, so nothing can follow them.
void TDesignController::TellThatDaysHaveMoved() {
  MainApp.GetUIServices()->ShowInfoMessage(
      _("Die Tage stehen jetzt an anderen Stellen. Was Sie auf einzelne Tage gesetzt haben, zum Beispiel "
        "Geburtstage, ist nicht mitgewandert. Bitte prüfen Sie jedes Monatsblatt."));
}

std::set<const TdtpShape*> TDesignController::OwnOnDays() const {
  using namespace ShapeRoles;
  std::set<const TdtpShape*> own;
  for (int index = 0; index < Document.GetPageCount(); ++index) {
    const TdtpPage& page = *Document.GetLoadedPages(index);
    const std::optional<TFloatRect> days = DaysOf(page);
    const auto isOwnOnDays = [&days](const TdtpShape* shape) {
      // Placeholders, furniture, backgrounds and shapes that cannot be selected do not count as
      // the customer's own. The test reads days unchecked, so copy_if may run only when it has a
      // value.
      return shape->AllowSelect() && shape->Tag() != PlaceholderTag && shape->Tag() < FurnitureTag &&
             !IsBackground(shape) && LiesOnDays(*shape, *days);
    };
    if (days) std::ranges::copy_if(ShapesOf(page), std::inserter(own, own.end()), isOwnOnDays);
  }
  return own;
}

/// Who confirms his choice, or leaves, sees the boxes go back when it is refused. Who saves or orders may
/// have them out of sight, and would do the same once more: there the choice waits.
void TDesignController::RefreshDesignServiceCalendarDependantLayers(TCalendarSettings settings,
                                                                    TRefused refused) {
  // A guard, so that the boxes are also set when Run raises. After a success the settings are
  // equal, and the boxes are set in either mode.
  const auto showWhatHolds = qScopeGuard([this, settings, refused] {
    if (refused == TRefused::GivesWay || Data().GetCurrentCalendarSettings() == settings)
      SelectCurrentDesignServiceCalendarSettings();
  });
  // The result is not looked at: after a failure the old settings are back, and callers see that
  // by comparing.
  FCalls.Run(TDesignCalls::Layers, [&] {
    auto wayBack = qScopeGuard(
        [this, old = Data().GetCurrentCalendarSettings()] { Data().SetCurrentCalendarSettings(old); });
    Data().SetCurrentCalendarSettings(settings);
    TVeririZadudeConfigs configs = GetVeririZadudeConfigs(*Article());
    FDesignServiceManager->RefreshCalendarDependantLayers(Document, configs, GetPageInfos(*Article()));
    wayBack.dismiss();
  });
}

/// Into the project's document; its file is written with the pages, so that the two always agree.
void TDesignController::SaveCurrentCalendarSettings() {
  if (fraCalendarSettings)
    StoredCalendar::WriteSettings(Context.xmlProject->Root(), Data().GetCurrentCalendarSettings());
}

bool TDesignController::ChangeLayers(const std::function<void()>& change) {
  const auto closeWaitWindow = qScopeGuard([this] { FCalls.CloseWaitWindow(); });
  CreativeEditorTools::EditClose(Document);
  CreativeEditorTools::UnselectAll(Document);
  Context.Offers.DisableToolsBox();
  Context.Offers.SetDefaultZoom();
  try {
    // These three end with the block, on a throw before the catch begins, so that showing and
    // saving work with events and painting restored.
    const TDetachedEvents detached(Context);
    const TdtpPaintLock lock(Document);
    const TBusyFlag updating(Context.Updating);
    change();
  } catch (...) {
    // A failed change may have altered some pages already, so the state is shown and saved before
    // the failure goes on.
    SaveChangedLayers();
    throw;
  }
  const bool isSaved = SaveChangedLayers();
  if (Context.Layouts().IsVeririZadudeActive()) Context.Layouts().CreateAutoLayoutsAllLayers();
  return isSaved;
}

void TDesignController::ShowChangedLayers() {
  FCalls.ShowWaitWindow();
  Context.SetVisibilityOfDragDropHintOfDocument();
  Context.SetImagePool();
  Context.UndoObj.UndoClear();
  Document.SetModified(true);
  SelectCurrentDesignServiceDesign();
  Context.Sheets.SetTabEnabled(tabCalendarSettings, GetCurrentDesign() != nullptr);
  Context.Offers.UpdatePageCaption();
  Context.Offers.AllPagesChanged();
  const TStripPictures previews(Variables::Project.FileName);
  // The stored previews show the former pages, so those of all pages are deleted from disk.
  for (int index = 0; index < Document.GetPageCount(); ++index) RemoveFile(previews.PageFile(index));
  Document.Repaint();
}

bool TDesignController::SaveChangedLayers() {
  ShowChangedLayers();
  try {
    Context.SaveDocument();
    return true;
  } catch (const std::exception& error) {
    LogExceptAction("TDesignController", "SaveChangedLayers", error, eaRemoved, {}, llError);
    // Closed before the failure is shown, so that the wait window is not in the way of the
    // message.
    FCalls.CloseWaitWindow();
    ShowSaveFailure(error);
    return false;
  }
}
