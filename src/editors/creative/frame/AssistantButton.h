#pragma once

#include "editors/creative/context/EditorController.h"
#include "projects/model/NonPrintProject.h"

/// Hands the open project to the book assistant, and takes the book that it has made into the editor.
class TAssistantButton : public TEditorController {
 public:
  /// The content of the window is hidden while the assistant is open.
  TAssistantButton(TEditorContext& context, QWidget& content);

  /// Reads the project file anew, takes the document from the stream, and saves both.
  void ReloadCreativeEditor(QIODevice& documentStream);

 private:
  void SetVisibilityOfAssistantButton();
  void btnAssistantClick();
  void RunAssistant(const TNonPrintProject& project);
  std::unique_ptr<TNonPrintProject> LoadProject(const QString& fileName, bool repairOnError);
  void ReloadProjectFile();
  void Reload(QIODevice& documentStream, IUIDetailedProgress& progress);

  QWidget& FContent;
};
