#include "editors/creative/context/EditorUndo.h"

#include "editors/creative/context/ShapeRoles.h"
#include "foundation/core/ILogger.h"
#include "foundation/core/LoggedObject.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Application.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"

void TEditorUndo::ShapesSelect() {
  if (FBracket || FIsRestoring) return;
  FLastStepIsOpen = false;
  FLastSeen.clear();
  if (TdtpPage* page = FDocument.GetCurrentPage()) FLastSeen.emplace(FDocument.CurrentPageIndex(), *page);
}

void TEditorUndo::AddUndoSel() {
  if (FBracket || FIsRestoring || FLastSeen.empty()) return;
  const bool continues = FLastStepIsOpen;
  if (continues) {
    FSteps.pop_back();
    --FInEffect;
  }
  // The notice may lead somebody to look at the page anew.
  const TPages before = FLastSeen;
  FLastStepIsOpen = Record(undoSelected, before.begin()->first, before, DesignName());
  if (FLastStepIsOpen || continues) Tell(before);
}

void TEditorUndo::AddTyped() {
  using namespace CreativeEditorTools;
  TdtpShape* edited = FDocument.Interaction.EditedShape;
  if (!edited) return;
  // Undo brings the text back as it is now, and words that are marked as a prompt are not printed.
  if (const TdtpPolygonText* text = ShapeRoles::AsText(edited))
    edited->SetTag(IsWritten(text->Text()) ? ContentTag : PlaceholderTag);
  AddUndoSel();
}

void TEditorUndo::AddMarked() {
  const TdtpPolygonText* text = ShapeRoles::AsText(FDocument.Interaction.EditedShape);
  if (!text || !CreativeEditorTools::IsWritten(text->Text())) return;
  AddTyped();
  ShapesSelect();
}

bool TEditorUndo::Record(TEditorUndoType kind, int shownPage, const TPages& before,
                         const QString& designBefore) {
  TStep step{kind, shownPage, {}, {}, designBefore, DesignName()};
  for (const auto& [index, old] : before) {
    TdtpPage* page = FDocument.GetLoadedPages(index);
    if (!page) continue;
    TPageSnapshot now(*page);
    if (now == old) continue;
    FOwnPages.try_emplace(index, old);
    step.Before.emplace(index, old);
    step.After.emplace(index, std::move(now));
    page->SetModified(true);
  }
  if (step.Before.empty() && step.DesignBefore == step.DesignAfter) return false;
  // Work on all photos may be done from a page that has none, and is not seen there.
  if (!step.Before.empty() && !step.Before.contains(shownPage)) step.ShownPage = step.Before.begin()->first;
  FSteps.erase(FSteps.begin() + static_cast<ptrdiff_t>(FInEffect), FSteps.end());
  FOwnSteps = std::min(FOwnSteps, std::ssize(FSteps));
  FSteps.push_back(std::move(step));
  if (FSteps.size() > UndoCount) {
    FSteps.pop_front();
    --FOwnSteps;
  }
  FInEffect = FSteps.size();
  if (!UndoXmlName.isEmpty()) WriteLog();
  return true;
}

void TEditorUndo::WriteLog() const {
  const auto log = TXmlDocument::Create("undos");
  int number = 0;
  for (const TStep& step : FSteps) {
    const bool isGlobal = step.Kind == undoGlobal || step.Before.size() > 1;
    TXmlNode entry = log->Root().Append("undo");
    entry.SetAttribute("undotype", QString::number(isGlobal ? undoGlobal : undoPage));
    entry.SetAttribute("selectnumber", QString::number(++number));
    const auto write = [&](const char* moment, const TPages& pages) {
      TXmlNode state = entry.Append(QString(isGlobal ? "Global" : "Page") + moment);
      for (const auto& [index, page] : pages)
        state.AppendCopy(page.Xml()).SetAttribute("Index", QString::number(index + 1));
    };
    write("Before", step.Before);
    write("After", step.After);
  }
  try {
    log->SaveToFile(UndoXmlName);
  } catch (const EFileError& error) {
    LogExceptAction("TEditorUndo", "WriteLog", error, eaRemoved, UndoXmlName, llWarn);
  }
}

void TEditorUndo::Undo() {
  if (!CanUndo() || FBracket) return;
  const TStep step = FSteps[--FInEffect];
  Show(step, step.Before, step.DesignBefore);
}

void TEditorUndo::Reddo() {
  if (!CanReddo() || FBracket) return;
  const TStep step = FSteps[FInEffect++];
  FOwnPages.insert(step.Before.begin(), step.Before.end());
  Show(step, step.After, step.DesignAfter);
}

void TEditorUndo::Show(const TStep& step, const TPages& pages, const QString& design) {
  FLastStepIsOpen = false;
  // A step on several pages is seen on each of them.
  if (!pages.contains(FDocument.CurrentPageIndex()) && FDocument.GetPages(step.ShownPage))
    FDocument.SetCurrentPageIndex(step.ShownPage);
  Restore(pages, design);
  Tell(pages);
  ShapesSelect();
  if (IsInOwnSteps()) OwnShownPages();
}

void TEditorUndo::Restore(const TPages& pages, const QString& design) {
  const TBusyFlag restoring(FIsRestoring);
  if (design != DesignName()) WriteDesignName(design);
  FDocument.AsOneUpdate([&] {
    int done = 0;
    for (const auto& [index, snapshot] : pages) {
      TdtpPage* page = FDocument.GetLoadedPages(index);
      if (!page) {
        TDefaultLogger::GetInstance()->Warn("TEditorUndo.Restore", Format("No page %d", {qint64{index}}));
        continue;
      }
      const float width = page->DocWidth(), height = page->DocHeight();
      snapshot.Restore(*page);
      if (page->DocWidth() != width || page->DocHeight() != height) FDocument.AdjustSizeToPage();
      if (OnProgress) OnProgress(++done, static_cast<int>(pages.size()));
    }
  });
  FDocument.Repaint();
}

void TEditorUndo::Tell(const TPages& pages) const {
  std::vector<int> indexes;
  for (const auto& [index, snapshot] : pages)
    if (FDocument.GetPages(index)) indexes.push_back(index);
  if (OnPagesEdited) OnPagesEdited(indexes);
}

bool TEditorUndo::HasOwnState() const {
  return DesignName() == FOwnDesign && std::ranges::all_of(FOwnPages, [this](const auto& entry) {
           TdtpPage* page = FDocument.GetLoadedPages(entry.first);
           return !page || TPageSnapshot(*page) == entry.second;
         });
}

void TEditorUndo::RestoreOwnState() {
  TUndoBracket step(*this);
  for (const auto& [index, page] : FOwnPages) step.Cover(index);
  Restore(FOwnPages, FOwnDesign);
}

void TEditorUndo::UndoClear() {
  ForgetSteps();
  TakeAsOwn();
}

void TEditorUndo::TakeAsOwn() {
  FOwnSteps = static_cast<ptrdiff_t>(FInEffect);
  OwnShownPages();
}

void TEditorUndo::OwnShownPages() {
  FOwnPages.clear();
  FOwnDesign = DesignName();
  if (OnOwned) OnOwned();
}

void TEditorUndo::ForgetSteps() {
  FOwnSteps = IsInOwnSteps() ? 0 : -1;
  FSteps.clear();
  FInEffect = 0;
  FLastStepIsOpen = false;
  for (TUndoBracket* bracket = FBracket; bracket; bracket = bracket->FOuter) {
    bracket->FBefore.clear();
    bracket->FDesignBefore = DesignName();
  }
  ShapesSelect();
}

TUndoBracket::TUndoBracket(TEditorUndo& log, TEditorUndoType kind)
    : FLog(log),
      FOuter(log.FBracket),
      FKind(kind),
      FExceptions(std::uncaught_exceptions()),
      FShownPage(log.FDocument.CurrentPageIndex()) {
  FLog.AddTyped();
  Cover(FShownPage);
  if (kind == undoGlobal)
    for (int i = 0; i < FLog.FDocument.GetPageCount(); ++i) Cover(i);
  FLog.FBracket = this;
}

TUndoBracket::~TUndoBracket() {
  FLog.FBracket = FOuter;
  Guarded([this] { End(); });
}

void TUndoBracket::Cover(int pageIndex) {
  if (TdtpPage* page = FLog.FDocument.GetLoadedPages(pageIndex)) FBefore.try_emplace(pageIndex, *page);
}

void TUndoBracket::End() {
  if (std::uncaught_exceptions() > FExceptions) {
    std::erase_if(FBefore, [this](const auto& entry) {
      TdtpPage* page = FLog.FDocument.GetLoadedPages(entry.first);
      return !page || TPageSnapshot(*page) == entry.second;
    });
    FLog.Restore(FBefore, FDesignBefore);
    FLog.ShapesSelect();
    if (!FOuter) FLog.Tell(FBefore);
  } else if (FOuter) {
    FOuter->FBefore.merge(FBefore);
  } else {
    FLog.FLastStepIsOpen = false;
    if (FJoinsLastStep && FLog.CanUndo() && !FLog.CanReddo() && !FLog.IsInOwnSteps()) {
      TEditorUndo::TStep& last = FLog.FSteps.back();
      for (auto& [index, page] : last.Before) FBefore.insert_or_assign(index, std::move(page));
      FDesignBefore = last.DesignBefore;
      FLog.FSteps.pop_back();
      --FLog.FInEffect;
    }
    if (FLog.Record(FKind, FShownPage, FBefore, FDesignBefore))
      FLog.Tell(TEditorUndo::TPages(FLog.FSteps.back().After));
    FLog.ShapesSelect();
  }
}
