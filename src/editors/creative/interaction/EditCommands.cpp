#include "editors/creative/interaction/EditCommands.h"

#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/interaction/PageAlignment.h"
#include "editors/creative/interaction/ShapeDeletion.h"
#include "editors/creative/interaction/Stacking.h"
#include "foundation/core/ILogger.h"
#include "foundation/net/PelkoEvent.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/forms/Guards.h"
#include "shell/dialogs/PleaseWait.h"
#include "shell/services/UsageEvents.h"
#include "shell/state/MainApp.h"

#include <QGuiApplication>

namespace {

void LogCommand(const QString& command) {
  TDefaultLogger::GetInstance()->Info("frmCreativeEditor." + command, {});
}

void AddPelkoEventForGroupShapes(int count) {
  SendPelkoEvent("editor.groupShapes", [count](TPelkoData& data) {
    const IApplicationModule* module = MainApp.GetController()->GetActiveModule();
    data.AddElement("shapeCount", count);
    data.AddElement("module", module ? module->GetName() : "MAIN");
  });
}

}  // namespace

TEditCommands::TEditCommands(TEditorContext& context)
    : TEditorController(context),
      acSelectAll(context.Busy, "Alles markieren"),
      acGroup(context.Busy, "Gruppieren"),
      acUngroup(context.Busy, "Gruppierung aufheben") {
  TEditorCommands& commands = Context.Commands;
  commands.acUndo.Serve(
      [this] { StepThroughLog("acUndoExecute", &TEditorUndo::Undo, Context.UndoObj.PagesToUndo()); });
  commands.acRedo.Serve(
      [this] { StepThroughLog("acRedoExecute", &TEditorUndo::Reddo, Context.UndoObj.PagesToReddo()); });
  Context.UndoObj.OnProgress = ShowWaitProgress;
  commands.acDelete.Serve([this] { acDeleteExecute(); });
  commands.acMoveToFg.Serve([this] { Restack(Stacking::MoveToFront); });
  commands.acMoveFwd.Serve([this] { Restack(Stacking::MoveForward); });
  commands.acMoveBack.Serve([this] { Restack(Stacking::MoveBack); });
  commands.acMoveToBg.Serve([this] { Restack(Stacking::MoveToBack); });
  acSelectAll.Serve([this] {
    CreativeEditorTools::EditClose(Document);
    Document.AsOneUpdate([this] { CreativeEditorTools::SelectAll(Document); });
  });
  acGroup.Serve([this] { acGroupExecute(); });
  acUngroup.Serve([this] { acUngroupExecute(); });
  Hear(Context.Notices.UpdateMenu, [this] { UpdateMenu(); });
}

void TEditCommands::UpdateMenu() {
  const std::vector<TdtpShape*> selected = Document.SelectedShapes();
  acGroup.setEnabled(selected.size() >= 2);
  acUngroup.setEnabled(selected.size() == 1 && ShapeRoles::IsGroup(selected.front()));
  TEditorCommands& commands = Context.Commands;
  const bool isFixed = std::ranges::any_of(selected, [](const TdtpShape* shape) {
    return ShapeRoles::IsBackground(shape) || !shape->AllowMove();
  });
  for (QAction* command :
       {&commands.acMoveToFg, &commands.acMoveFwd, &commands.acMoveBack, &commands.acMoveToBg})
    command->setEnabled(!isFixed);
  commands.acDelete.setEnabled(!selected.empty());

  // Stickers come with all the boxes that they can have.
  const bool isSticker = Context.Product() == "STR";
  const bool takesBoxes = Context.PageType() != ptSimplebookpage || Document.CurrentPageIndex() != 0;
  commands.acShapeAddCropBitmap.setEnabled(takesBoxes && !isSticker);
  commands.acShapeAddText.setEnabled(takesBoxes);
  commands.acDesignDelete.setEnabled(!isSticker);
  const TdtpShape* background = CreativeEditorTools::FindShapeByName("BACKGROUND", Context.Page());
  Context.Sheets.SetTabEnabled(tabBackgrounds, !background || background->AllowEdit());
}

void TEditCommands::StepThroughLog(const QString& command, void (TEditorUndo::*step)(), size_t pages) {
  // Both sides of a card are back before a wait window would have appeared.
  constexpr size_t mostPagesAtOnce = 2;
  if (Context.Updating || Document.IsDragging()) return;
  LogCommand(command);
  CreativeEditorTools::UnselectAll(Document);
  {
    const TBusyFlag busy(Context.Busy), updating(Context.Updating);
    std::optional<TPleaseWait> wait;
    if (pages > mostPagesAtOnce) wait.emplace(&Context.Window, true);
    (Context.UndoObj.*step)();
  }
  Context.Notices.UndoneOrRedone.Call();
  Context.UpdateMenu();
}

void TEditCommands::ChangePage(const std::function<void()>& work, TEditorUndoType kind) {
  if (Document.IsDragging()) return;
  CreativeEditorTools::EditClose(Document);
  {
    const TUndoBracket step(Context.UndoObj, kind);
    Document.AsOneUpdate(work);
  }
  Document.Repaint();
  Context.UpdateMenu();
}

void TEditCommands::acDeleteExecute() {
  if (Context.Editing()) return;
  TDeleted deleted;
  ChangePage([&] { deleted = DeleteSelectedShapes(Context); });
  ILayoutPanels& layouts = Context.Layouts();
  if (deleted.PhotoBoxes) layouts.FillVeririZadudeComboboxImagesOnlyBoxesLayer();
  if (deleted.Foreground) layouts.RefreshAutoLayoutPreviewsForeground();
  if (deleted.Background) layouts.RefreshAutoLayoutPreviewsBackground();
}

void TEditCommands::Restack(void (*move)(TdtpPage&, const TDesign*)) {
  ChangePage([&] { move(Context.Page(), Context.Designs().GetCurrentDesign().get()); });
}

void TEditCommands::acGroupExecute() {
  LogCommand("acGroupExecute");
  CreativeEditorTools::EditClose(Document);
  for (TdtpShape* shape : Document.SelectedShapes())
    if (ShapeRoles::IsBackground(shape) || shape->GetName() == "COVERTITLESLAVE") shape->SetSelected(false);
  AddPelkoEventForGroupShapes(Document.GetSelectionCount());
  if (Document.GetSelectionCount() >= 2) ChangePage([this] { Document.Group(); });
}

void TEditCommands::acUngroupExecute() {
  LogCommand("acUngroupExecute");
  SendModuleEvent("editor.ungroupShapes");
  ChangePage([this] { Document.Ungroup(); });
}

void TEditCommands::SetAlignment(Qt::Alignment where) {
  const bool wholeSheet = QGuiApplication::keyboardModifiers().testFlag(Qt::AltModifier);
  if (!Context.Busy) ChangePage([&] { AlignToPage(Context.Page(), where, wholeSheet); }, undoSelected);
}

void TEditCommands::AlignToEachOther(void (TdtpDocument::*align)()) {
  if (Context.Busy) return;
  ChangePage([&] {
    for (TdtpShape* shape : Document.SelectedShapes())
      if (!shape->AllowMove()) shape->SetSelected(false);
    std::invoke(align, Document);
  });
}

void TEditCommands::MoveSelection(float right, float down) {
  if (Context.Editing() || Document.IsDragging()) return;
  const std::vector<TdtpShape*> selected = Document.SelectedShapes();
  // Each change that is told by itself is compared with the whole page.
  Document.AsOneUpdate([&] {
    for (TdtpShape* shape : selected)
      if (shape->AllowMove()) shape->DocMove(shape->DocLeft() + right, shape->DocTop() + down);
  });
  if (std::ranges::any_of(selected, [](TdtpShape* shape) {
        return ShapeRoles::AsText(shape) || ShapeRoles::AsClipart(shape);
      }))
    Context.Layouts().RefreshAutoLayoutPreviewsForeground();
}
