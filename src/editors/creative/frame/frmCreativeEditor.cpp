/*
 * Puts the editor's window together and connects it to the shell. The context is made first, then
 * the parts that share it; the constructor lays out their panels and ties commands and buttons to
 * them. Calls from the shell are mostly handed on: parameters and showing to Opening, titles to
 * Leaving, keys to the interaction controllers, saving and state to the context.
 */
#include "editors/creative/frame/frmCreativeEditor.h"

#include "editors/creative/dialogs/QualityMessage.h"
#include "editors/creative/frame/AssistantButton.h"
#include "editors/creative/frame/Banners.h"
#include "editors/creative/frame/DocumentArea.h"
#include "editors/creative/frame/EditorBody.h"
#include "editors/creative/frame/EditorControllers.h"
#include "editors/creative/frame/EditorFooter.h"
#include "editors/creative/frame/EditorToolBar.h"
#include "editors/creative/frame/Leaving.h"
#include "editors/creative/frame/Opening.h"
#include "editors/creative/frame/ProductChange.h"
#include "platform/application/Application.h"
#include "platform/forms/TabOrder.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/modules/PresenterAdapter.h"
#include "shell/services/HelpPages.h"
#include "shell/state/MainApp.h"

#include <QBoxLayout>
#include <QPushButton>
#include <QToolButton>

// Becomes null by itself when the window is deleted.
QPointer<TfrmCreativeEditor> frmCreativeEditor;

void RegisterCreativeEditorModule(TMvpRegistry& registry) {
  registry.Add(std::make_shared<TNonModalAdapterBuilder>("CREATIVEEDITOR", FormClass<TfrmCreativeEditor>(),
                                                         FormVariable(frmCreativeEditor)));
}

// The order of these members is the order in which they are made. The context comes first because
// all others are built from it, pnlBackground before the tool bar and the assistant that sit on
// it, and the controllers before the body, which takes over their zoom panel. They are destroyed
// in reverse.
struct TfrmCreativeEditor::TParts {
  explicit TParts(TEditorContext& context) : Context(context) {}

  TEditorContext& Context;
  QWidget* pnlBackground = new QWidget(&Context.Window);
  TEditorToolBar* ToolBar = new TEditorToolBar(pnlBackground, Context.Commands);
  TEditorControllers Controllers{Context};
  TEditorBody Body{Context, *new TDocumentArea(Context, *Controllers.Interaction.Zoom.pnlZoom)};
  TBanners Banners{Context};
  TEditorFooter Footer{Context};
  TOpening Opening{Context};
  TLeaving Leaving{Context};
  TProductChange ProductChange{Context};
  TAssistantButton Assistant{Context, *pnlBackground};
};

TfrmCreativeEditor::TfrmCreativeEditor(QWidget* owner)
    : TForm(owner),
      FContext(std::make_unique<TEditorContext>(*this)),
      FParts(std::make_unique<TParts>(*FContext)) {
  setObjectName("frmCreativeEditor");
  ArrangePanels();
  ServeCommands();
  SetKeyPreview(true);
  // The window itself is freed later, when the next project may be open already.
  connect(this, &TForm::Closed, this, [this] { FContext->Close(); });
}

TfrmCreativeEditor::~TfrmCreativeEditor() {
  SetKeyPreview(false);
  // Covers a window that is destroyed without having been closed. After a normal closing this is
  // the second call, so Close must bear being repeated. It is guarded because an exception leaving
  // a destructor would end the program.
  Guarded([this] { FContext->Close(); });
}

void TfrmCreativeEditor::ArrangePanels() {
  TParts& parts = *FParts;
  parts.Body.AddPool(parts.Controllers.Photos.Panel());
  parts.Body.AddBelowPage(parts.Controllers.Pages.Strip, "splPages");
  parts.Body.AddBelowPage(parts.Controllers.Pages.ProductPreview, "splPreview");
  parts.pnlBackground->setObjectName("pnlBackground");
  auto* column = new QVBoxLayout(parts.pnlBackground);
  column->setContentsMargins({});
  column->setSpacing(0);
  column->addWidget(parts.ToolBar);
  // The only one with a stretch, so the body takes all the height that the tool bar and the footer
  // leave.
  column->addWidget(parts.Body.pnlBody, 1);
  column->addWidget(parts.Footer.pnlFooter);
  auto* whole = new QVBoxLayout(this);
  whole->setContentsMargins({});
  whole->addWidget(parts.pnlBackground);
}

void TfrmCreativeEditor::ServeCommands() {
  TEditorCommands& commands = FContext->Commands;
  TLeaving& leaving = FParts->Leaving;
  commands.acFileSave.Serve([this] { FContext->SaveAndStay(); });
  // The button asks for a title once it has saved; the key never does.
  connect(FParts->ToolBar->btnSave, &QToolButton::clicked, &leaving, [this, &leaving] {
    // Still modified after the click means that saving has failed, and then no title is asked for.
    if (!IsModified()) leaving.SetProjectName();
  });
  for (const QToolButton* button : FParts->ToolBar->findChildren<QToolButton*>())
    connect(button, &QToolButton::pressed, this, [this] { FContext->Offers.LeaveFontSize(); });
  connect(FParts->Footer.btnForward, &QPushButton::clicked, &leaving, &TLeaving::btnForwardClick);
  connect(FParts->Footer.btnBackward, &QPushButton::clicked, &leaving, &TLeaving::btnBackwardClick);
  commands.acHelp.Serve([] { GetHelpTopic("CRE001"); });
  commands.acContact.Serve([] { MainApp.GetController()->ExecuteOnTop("INFO"); });
  // Must be in place before the window is shown, since the first step of Opening may call it.
  FContext->Offers.QualityDialog = [this](const std::optional<QStringList>& pageCaptions, int imageCount) {
    ShowQualityMessage(this, pageCaptions, imageCount, FContext->Document.GetPageCount());
  };
}

void TfrmCreativeEditor::SetParams(const TActionParam& param) { FParts->Opening.SetParams(param); }

void TfrmCreativeEditor::BeforeShow() {
  FParts->Opening.FormShow();
  // Done after loading, when the panels and tabs have been set up. The focus comes last and goes
  // to the page view.
  SetTabOrderByLayout(*this);
  FContext->View.setFocus();
}

bool TfrmCreativeEditor::PreviewKey(QKeyEvent& event) {
  return FParts->Controllers.Interaction.Keys.Take(event, window()->focusWidget());
}

bool TfrmCreativeEditor::IsBusy() const { return FContext->Busy; }

bool TfrmCreativeEditor::IsModified() const { return FContext->IsModified(); }

bool TfrmCreativeEditor::HasUnsavedWork() const { return FContext->HasUnsavedWork(); }

bool TfrmCreativeEditor::SaveProject() {
  // A declined title does not stop the saving; only the result of SaveToLeave counts.
  FParts->Leaving.SetProjectName();
  return FContext->SaveToLeave();
}

void TfrmCreativeEditor::KeepWork() {
  if (FContext->IsOpen()) FContext->SaveDocument(TUndoSteps::Kept);
}

bool TfrmCreativeEditor::RefuseChanges() { return FContext->RefuseChanges(); }

void TfrmCreativeEditor::StopPageUpdates() { FContext->Document.AutoPageUpdate = false; }

// Goes through the command, so nothing happens while that is disabled.
void TfrmCreativeEditor::Undo() { FContext->Commands.acUndo.trigger(); }

void TfrmCreativeEditor::Redo() { FContext->Commands.acRedo.trigger(); }
