#pragma once

#include "home/designselection/DesignSelection.h"
#include "home/startscreen/ActionLinks.h"
#include "home/startscreen/ArticlePanel.h"
#include "home/startscreen/Categories.h"
#include "home/startscreen/ProductNavigation.h"
#include "home/startscreen/StartPage.h"
#include "home/startscreen/StartScreen.h"
#include "home/window/CloseRequest.h"
#include "home/window/MenuActions.h"
#include "operations/newproject/ProductStart.h"
#include "platform/forms/Form.h"
#include "shell/modules/PresenterAdapter.h"

class IPageEditorForm;
class QSessionManager;
class TTitleBar;

/// The window that lives for the whole run. It carries the start screen, which the portal's data describes,
/// and every other module shows in it or over it.
class TfrmMain : public TForm, public IMainForm {
  Q_OBJECT
 public:
  /// Raises EAbortShow, once the user knows why, when a data file is beyond repair.
  explicit TfrmMain(QWidget* owner = nullptr);
  ~TfrmMain() override;

  QWidget* FindControl(const QString& name) const override { return FScreen.ControlByName(name); }
  bool GetCanFormResize() const override { return FScreen.CanFormResize; }
  void SetCanFormResize(bool value) override { FScreen.CanFormResize = value; }
  void ShowStartsite() override { FActions.GetStartsite(); }
  void ShowDesignSelection(const QString& projectFile) override;
  /// Of the start page or of a tile, see TActionLink.
  void ExecuteActionLink(const QString& link) { FLinks.ExecuteActionLink(link); }

 protected:
  void BeforeShow() override;
  bool CanClose() override { return FCloseRequest.FormCloseQuery(); }
  void changeEvent(QEvent* event) override;
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  void AnswerSessionEnd(QSessionManager& session);
  void AddEditorKey(QKeyCombination key, void (IPageEditorForm::*command)());
  void BuildStartScreen();
  void FitStartScreen();
  void KeepWithinScreen();
  void LimitSize();
  void FinishFirstShowing();

  TStartScreen FScreen{*this};
  TProductStart FProductStart;
  TArticlePanel FArticles{FScreen, FProductStart};
  TStartPage FStartPage{FScreen};
  TCategories FCategories{FScreen, FArticles, FStartPage};
  TProductNavigation FProducts{FScreen, FCategories, FProductStart};
  const std::shared_ptr<TDesignSelection> FDesignSelection =
      std::make_shared<TDesignSelection>(FScreen, FProducts, FStartPage);
  TActionLinks FLinks{FScreen, FProducts, FCategories, FProductStart};
  TMenuActions FActions{FScreen, FArticles, FCategories, FProducts, FStartPage};
  TCloseRequest FCloseRequest{*this};
  TTitleBar* FTitleBar;
  Qt::WindowStates FOldWindowState;
  QSize FSmallestSize;
  QMetaObject::Connection FScreenWatch;
  bool FWasPainted = false, FNeedsFit = false;
};
