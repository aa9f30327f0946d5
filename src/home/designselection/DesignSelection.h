#pragma once

#include "foundation/core/LoggedObject.h"
#include "home/designselection/DesignSelectionUrl.h"
#include "operations/newproject/ProductRoutes.h"
#include "shell/state/Variables.h"

#include <QPointer>

class TfraDesignSelectionFrame;
class TProductNavigation;
class TStartPage;
class TStartScreen;

/// Covers the article area with the page on which the customer chooses a design, and opens the page editor
/// with the choice. Where the page fails although the shop is within reach, the article's first design is
/// taken.
class TDesignSelection : public TLoggedInterfacedObject, public IDesignSelection {
  LOGGED_CLASS(TDesignSelection)
 public:
  TDesignSelection(TStartScreen& screen, TProductNavigation& products, TStartPage& startPage);

  /// For the article in Variables::Select, and unless it is a new one for the project in Variables::Project.
  void ShowDesignSelection(const QString& foreign, bool newProject) override;
  /// For a saved project, which becomes the open one.
  void ShowDesignSelection(const QString& projectFile);
  /// Gives the start screen its articles and their heading back. Nothing happens while no page is shown.
  void FinalizeDesignSelection();

 private:
  /// What the design is chosen for. The customer may look at other projects and articles in between.
  struct TSubject {
    QString Foreign;
    Variables::Select_rec Selection;
    QString ProjectFile;  ///< empty for a new project

    bool IsNewProject() const { return ProjectFile.isEmpty(); }
  };

  void SetDesignSelectionTitle();
  void CreateFrame(QWidget& area);
  bool DesignSelectionBeforeNavigate(const QUrl& url);
  void DesignSelectionNavigateError(const QUrl& url);
  void OpenChosenDesign();
  void OpenDefaultDesign();
  void OpenEditor(int designId);
  /// Closes the page without a design, and leaves no empty window behind.
  void GiveUp();
  void SendEvent(const QString& id) const;

  TStartScreen& FScreen;
  TProductNavigation& FProducts;
  TStartPage& FStartPage;
  TSubject FSubject;
  QPointer<TfraDesignSelectionFrame> FFrameView;
  /// From the navigation that tells the choice until that has ended.
  std::optional<TDesignSelectionParams> FDesignSelectionParams;
  /// Each puts one control of the start screen back as it was.
  std::vector<std::function<void()>> FRestorers;
};
