#pragma once

#include "shell/modules/FormViews.h"
#include "shell/modules/Models.h"
#include "shell/modules/ModulePresenter.h"

class QPushButton;
class THtmlLabel;
class TPicture;

/// The module "OSSUPPORTHINT": a note on the support of the operating system, whose texts and picture come
/// from the portal. It is also the smallest module with a presenter, and the pattern for others of that kind:
/// builder, model, view, presenter and window.

class IOsSupportHintModel : public virtual IModel {};

class TOsSupportHintModel : public TBaseModel, public virtual IOsSupportHintModel {
  LOGGED_CLASS(TOsSupportHintModel)
};

class TfrmOsSupportHint : public TForm, public IAcceptParams {
  Q_OBJECT
 public:
  explicit TfrmOsSupportHint(QWidget* owner = nullptr);
  void SetParams(const TActionParam&) override {}

  TPicture* imgLogo;
  THtmlLabel* lblHint;
  QPushButton* btnOk;
};

class IOsSupportHintView : public virtual IModalView {};

class TOsSupportHintView : public TBaseModalFormView, public virtual IOsSupportHintView {
  LOGGED_CLASS(TOsSupportHintView)
 public:
  using TBaseModalFormView::TBaseModalFormView;
  TfrmOsSupportHint* GetFrmOsSupportHint() const { return qobject_cast<TfrmOsSupportHint*>(GetForm()); }

 protected:
  TForm* CreateForm(QWidget* owner) override { return new TfrmOsSupportHint(owner); }
};

class IOsSupportHintPresenter : public virtual IViewPresenter {};

class TOsSupportHintPresenter : public TBaseModalPresenter<IOsSupportHintView, IOsSupportHintModel>,
                                public virtual IOsSupportHintPresenter {
  LOGGED_CLASS(TOsSupportHintPresenter)
 public:
  using TBaseModalPresenter::TBaseModalPresenter;
};

class TSOsSupportHintModuleBuilder : public IMvpBuilder {
 public:
  std::shared_ptr<IApplicationModule> Build() override;
  QString GetActionName() const override { return "OSSUPPORTHINT"; }
};
