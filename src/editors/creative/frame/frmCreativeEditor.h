#pragma once

#include "platform/forms/Form.h"
#include "shell/modules/EditorForm.h"
#include "shell/state/IApplicationController.h"

#include <QPointer>

#include <memory>

class TMvpRegistry;
class TEditorContext;

/// The page editor's window, the module "CREATIVEEDITOR". It makes the context and the controllers, and gives
/// their panels a place; all behaviour is theirs.
class TfrmCreativeEditor : public TForm, public IAcceptParams, public IPageEditorForm {
  Q_OBJECT

 public:
  explicit TfrmCreativeEditor(QWidget* owner = nullptr);
  ~TfrmCreativeEditor() override;

  TEditorContext& Context() { return *FContext; }

  void SetParams(const TActionParam& param) override;

  bool IsBusy() const override;
  bool IsModified() const override;
  bool HasUnsavedWork() const override;
  bool SaveProject() override;
  void KeepWork() override;
  bool RefuseChanges() override;
  void StopPageUpdates() override;
  void Undo() override;
  void Redo() override;

 protected:
  void BeforeShow() override;
  bool CanClose() override { return !IsBusy(); }
  bool PreviewKey(QKeyEvent& event) override;

 private:
  struct TParts;
  void ArrangePanels();
  void ServeCommands();

  std::unique_ptr<TEditorContext> FContext;
  std::unique_ptr<TParts> FParts;
};

/// The editor while its module is open.
extern QPointer<TfrmCreativeEditor> frmCreativeEditor;

void RegisterCreativeEditorModule(TMvpRegistry& registry);
