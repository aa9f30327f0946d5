#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/forms/Form.h"
#include "shell/modules/ControlTools.h"
#include "shell/modules/ModelViewTypes.h"
#include "shell/skin/IDesignTools.h"

#include <QPointer>

/// Views create the window of a module when it is shown and free it when it is left.
class TBaseDesignView : public TLoggedInterfacedObject {
  LOGGED_CLASS(TBaseDesignView)
 public:
  explicit TBaseDesignView(IDesignToolsFactory& factory);

 protected:
  virtual void UpdateDesign(TForm* form);
  /// Hands the presenter, or none, to a window that wants one.
  virtual void UpdateFormPresenter(TForm* form, IViewPresenter* presenter);

 private:
  std::shared_ptr<IDesignTools> FDesignTools;
};

/// The window of a module that stands inside the main window.
class TBaseFormView : public TBaseDesignView, public virtual IFormView {
  LOGGED_CLASS(TBaseFormView)
 public:
  using TBaseDesignView::TBaseDesignView;
  ~TBaseFormView() override;

  void CreateFormParented(QWidget* parent, const TActionParam& paramData) override;
  void Close() override;
  void Finalize() override;
  void SetPresenter(IViewPresenter* presenter) override;

  bool GetHasForm() const { return FTargetForm != nullptr; }
  void SetFreeFormOnClose(bool value) { FFreeFormOnClose = value; }
  const TControlTools& GetControlTools() const { return FControlTools; }

 protected:
  /// Makes the window and places it in the parent: see EmbedForm.
  virtual TForm* CreateForm(QWidget* parent) = 0;
  /// Without a border, filling the parent. Raises EInvalidParamException without one.
  TForm* EmbedForm(TForm* form, QWidget* parent);
  TForm* GetForm() const { return FTargetForm; }
  IViewPresenter* GetPresenter() const { return FPresenter; }

 private:
  void ShutDownForm();

  IViewPresenter* FPresenter = nullptr;
  QPointer<TForm> FTargetForm;
  bool FFreeFormOnClose = true;
  TControlTools FControlTools;
};

/// What the views of modal windows share.
class TDialogView : public TBaseDesignView, public virtual IReferencingPresenter {
  LOGGED_CLASS(TDialogView)
 public:
  using TBaseDesignView::TBaseDesignView;
  void SetPresenter(IViewPresenter* presenter) override;

 protected:
  virtual TForm* CreateForm(QWidget* owner) = 0;
  /// After OK, while the window still exists.
  virtual void PersistFormResults();
  /// True when the window was left with OK.
  bool ShowDialog(QWidget* parent, const TActionParam& paramData, TModalViewMode viewMode);
  void CloseDialog();
  void FinalizeDialog();
  TForm* GetForm() const { return FDialogForm; }
  IViewPresenter* GetPresenter() const { return FPresenter; }

 private:
  IViewPresenter* FPresenter = nullptr;
  QPointer<TForm> FDialogForm;
};

class TBaseModalFormView : public TDialogView, public virtual IModalView {
  LOGGED_CLASS(TBaseModalFormView)
 public:
  using TDialogView::TDialogView;
  void ExecuteView(QWidget* parent, const TActionParam& paramData) override {
    ShowDialog(parent, paramData, mvmDesigned);
  }
  void Close() override { CloseDialog(); }
  void Finalize() override { FinalizeDialog(); }
};

class TDetailFormView : public TDialogView, public virtual IDetailView {
  LOGGED_CLASS(TDetailFormView)
 public:
  using TDialogView::TDialogView;
  bool ExecuteView(QWidget* parent, TModalViewMode viewMode) override {
    return ShowDialog(parent, {}, viewMode);
  }
  void Finalize() override { FinalizeDialog(); }
};
