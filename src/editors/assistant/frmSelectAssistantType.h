/*
 * Asks for the kind of assistant and hands the answer out as a plain value. The form keeps the
 * click in SelectedType, the view copies it in PersistFormResults, and the presenter returns the
 * view's copy as its result.
 */
#pragma once

#include "editors/assistant/ArticleSelectionParam.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "shell/modules/FormViews.h"
#include "shell/modules/ModalDetailPresenter.h"

/// The first step: shall the assistant design the book, or the customer?
class TfrmSelectAssistantType : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmSelectAssistantType(QWidget* owner);

  TBookAssistantType SelectedType = batNone;
  QPushButton *btnAutomatedAssistant, *btnNoAssistant;

 private:
  QWidget* CreateChoice(QPushButton& button, TBookAssistantType type, const QString& explanation);
};

class TTypeSelectionView : public TDetailFormView {
  LOGGED_CLASS(TTypeSelectionView)
 public:
  using TDetailFormView::TDetailFormView;
  TBookAssistantType GetSelectedType() const { return FSelectedType; }

 protected:
  TForm* CreateForm(QWidget* owner) override { return new TfrmSelectAssistantType(owner); }
  // The cast relies on CreateForm, which makes no other kind of form. After the copy the choice
  // can be read without the window.
  void PersistFormResults() override {
    FSelectedType = static_cast<TfrmSelectAssistantType*>(GetForm())->SelectedType;
  }

 private:
  TBookAssistantType FSelectedType = batNone;
};

/// Gives batNone when the window is closed without a choice.
class TTypeSelectionPresenter : public TModalDetailPresenter<TTypeSelectionView, IModel, TBookAssistantType> {
  LOGGED_CLASS(TTypeSelectionPresenter)
 public:
  using TModalDetailPresenter::TModalDetailPresenter;

 protected:
  TBookAssistantType ValidResult() override { return GetView()->GetSelectedType(); }
};
