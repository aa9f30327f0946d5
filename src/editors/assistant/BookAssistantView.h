#pragma once

#include "editors/assistant/FrmBookAssistant.h"
#include "shell/modules/FormViews.h"

/// Shows the wizard modally, each time in a new window.
class TBookAssistantView : public TBaseModalFormView {
  LOGGED_CLASS(TBookAssistantView)
 public:
  using TBaseModalFormView::TBaseModalFormView;

  /// Only while the view is executed.
  TFrmBookAssistant& Window() const { return *static_cast<TFrmBookAssistant*>(GetForm()); }
  /// Afterwards.
  TStepAction GetViewResult() const { return FViewResult; }

 protected:
  TForm* CreateForm(QWidget* owner) override {
    FViewResult = sacCancel;
    return new TFrmBookAssistant(owner);
  }
  void PersistFormResults() override { FViewResult = Window().GetStepAction(); }

 private:
  TStepAction FViewResult = sacCancel;
};
