#pragma once

#include "platform/forms/Form.h"
#include "shell/modules/AbstractModule.h"
#include "shell/modules/ModelViewTypes.h"

#include <QPointer>

#include <functional>

/// Turn plain windows, whose logic lies in their own handlers, into modules of the application controller.

using TFormClass = std::function<TForm*(QWidget* owner)>;
template <class T>
TFormClass FormClass() {
  return [](QWidget* owner) { return new T(owner); };
}

/// A program-wide variable that holds a window exactly while its module is open.
using TFormVariable = std::function<void(TForm*)>;
template <class T>
TFormVariable FormVariable(QPointer<T>& variable) {
  return [&variable](TForm* form) { variable = static_cast<T*>(form); };
}

/// What the main window offers to the modules.
class IMainForm {
 public:
  virtual ~IMainForm() = default;
  /// By its component name, without regard to case; none when there is no such control.
  virtual QWidget* FindControl(const QString& name) const = 0;
  virtual bool GetCanFormResize() const { return true; }
  virtual void SetCanFormResize(bool /*value*/) {}
  virtual void ShowStartsite() = 0;
  virtual void ShowDesignSelection(const QString& projectFile) = 0;
};

/// Shows a dialog and goes back by itself when it has closed, whatever its result.
class TModalPresenter : public TAbstractApplicationModule {
  LOGGED_CLASS(TModalPresenter)
 public:
  TModalPresenter(const QString& name, TFormClass formClass, TModalViewMode viewMode);
  void Show(QWidget* hostComponent, const TActionParam& paramData) override;
  void Close() override {}

 protected:
  virtual void PrepareForm(TForm& form);
  virtual void HandleResult(TModalResult result);

 private:
  TFormClass FFormClass;
  TModalViewMode FViewMode;
};

/// Shows a window inside the main window until the module is left.
class TNonModalPresenter : public TAbstractApplicationModule {
  LOGGED_CLASS(TNonModalPresenter)
 public:
  TNonModalPresenter(const QString& name, TFormClass formClass, TFormVariable globalVariable);
  void Show(QWidget* hostComponent, const TActionParam& paramData) override;
  void Close() override;

 protected:
  virtual void PrepareForm(TForm& form);

 private:
  TFormClass FFormClass;
  TFormVariable FGlobalVariable;
  QPointer<TForm> FInstance;
};

/// The main window, made once at the start.
class TMainFormPresenter : public TAbstractApplicationModule, public virtual IMainModule {
  LOGGED_CLASS(TMainFormPresenter)
 public:
  TMainFormPresenter(const QString& name, const TFormClass& formClass, const TFormVariable& globalVariable);
  ~TMainFormPresenter() override;
  void Show(QWidget* hostComponent, const TActionParam& paramData) override;
  void Close() override;
  QWidget* GetHostComponent(TContainerViewMode viewMode) const override;
  bool GetMainPanelVisible() const override;
  void SetMainPanelVisible(bool value) override;
  bool GetCanFormResize() const override;
  void SetCanFormResize(bool value) override;
  void ShowStartsite() override;
  void ShowDesignSelection(const QString& projectFile) override;

 private:
  IMainForm* MainForm() const { return dynamic_cast<IMainForm*>(FInstance.data()); }
  QWidget& GetMainControl() const;
  QPointer<TForm> FInstance;
};

class TBaseAdapterBuilder : public TAbstractBuilder {
 public:
  TBaseAdapterBuilder(const QString& actionName, TFormClass formClass)
      : FActionName(actionName), FFormClass(std::move(formClass)) {}
  QString GetActionName() const override { return FActionName; }
  const TFormClass& GetFormClass() const { return FFormClass; }

 private:
  QString FActionName;
  TFormClass FFormClass;
};

class TAdapterBuilder : public TBaseAdapterBuilder {
 public:
  TAdapterBuilder(const QString& actionName, TFormClass formClass, TModalViewMode viewMode)
      : TBaseAdapterBuilder(actionName, std::move(formClass)), FViewMode(viewMode) {}
  std::shared_ptr<IApplicationModule> Build() override;

 private:
  TModalViewMode FViewMode;
};

class TNonModalAdapterBuilder : public TBaseAdapterBuilder {
 public:
  TNonModalAdapterBuilder(const QString& actionName, TFormClass formClass, TFormVariable globalVariable = {})
      : TBaseAdapterBuilder(actionName, std::move(formClass)), FGlobalVariable(std::move(globalVariable)) {}
  std::shared_ptr<IApplicationModule> Build() override;

 private:
  TFormVariable FGlobalVariable;
};

/// The builder for the main window's action, "MAIN".
class TMainFormAdapterBuilder : public TBaseAdapterBuilder {
 public:
  explicit TMainFormAdapterBuilder(TFormClass formClass, TFormVariable globalVariable = {})
      : TBaseAdapterBuilder("MAIN", std::move(formClass)), FGlobalVariable(std::move(globalVariable)) {}
  std::shared_ptr<IApplicationModule> Build() override;

 private:
  TFormVariable FGlobalVariable;
};
