#pragma once

#include "operations/newproject/ProductRoutes.h"
#include "projects/model/NonPrintProject.h"
#include "shell/state/IApplicationController.h"

#include <optional>

inline constexpr char BookAssistantAction[] = "BOOKASSISTANT";

enum TBookAssistantType {
  batNone,  ///< the customer is still to choose
  batManualCreation,
  batAutomatedAssistant,
  batManualDistribution
};

/// What the book assistant is opened with, and what it leaves for its caller.
struct TArticleSelectionParam : IActionParam {
  bool GetIsNewProject() const { return !DocumentStream; }

  TNonPrintProject Project;
  QStringList DistributedImages;  ///< the ids of the photos that the document shows
  std::vector<int> NonEmptyPages;
  /// Only for a project that is open in the editor: its document, and after barCreativeEditor the new one,
  /// which the editor is to save. Empty stands for the stored document. A failed creation drops it.
  std::optional<QByteArray> DocumentStream;
  TBookAssistantType AssistantType = batNone;

  TBookAssistantResult AssistantResult = barAborted;
  /// Names in "Images" and "Thumbnails" of photos that have left the project. The stored document may still
  /// show them, so the editor deletes them once it has saved the new one.
  QStringList RemovedImages;
  QStringList AddedImages;  ///< those that have to go if it cannot
};

/// With a copy of the project.
std::shared_ptr<TArticleSelectionParam> ArticleSelectionParam(const TNonPrintProject& project,
                                                              const QStringList& distributedImages,
                                                              const std::vector<int>& nonEmptyPages,
                                                              const std::optional<QByteArray>& documentStream,
                                                              TBookAssistantType assistantType);
