#pragma once

#include "editors/creative/context/EditorController.h"
#include "editors/creative/preview/ProjectPreview.h"

/// The two ways out of the editor, into the basket and back, and the question for the project's title.
class TLeaving : public TEditorController, private IDocumentLender {
 public:
  using TEditorController::TEditorController;

  void btnForwardClick();
  void btnBackwardClick();
  /// Asks until the customer has given the project a title once.
  void SetProjectName();

 private:
  TdtpDocument& LentDocument() override { return Document; }
  /// The number of copies, when the customer has gone all the way.
  std::optional<int> AskForOrder();
  bool HasItsDesign();  ///< true when ordering may go on
  bool ShowPreview(int quantity);

  /// Who turns back to fill an empty page finds the copies of his cards as he has chosen them.
  int FChosenCopies = 0;
};
