#pragma once

#include "shell/state/IApplicationController.h"

#include <functional>

/// The ways from the article in Variables::Select to a new project in the page editor. A project that could
/// not be made leaves nothing behind: without a folder for it the customer is told, other errors are passed
/// on.
namespace NewProject {

/// An empty one with the chosen additives; it is Variables::Project afterwards.
bool Create();
/// Creates the project with what `write` puts into the new folders; that gives false when the customer has
/// given up.
bool Create(const std::function<bool()>& write);

/// Behind a wait window, which the editor closes; in place of the module `from`, if there is one.
void OpenEditor(const QString& actionName, const TActionParam& param, IApplicationModule* from = nullptr);

void OpenCreativeEditor();
/// The customer chooses the photos first.
void OpenCreativeEditorPool();
/// The customer chooses a design in the content library first.
void OpenCreativeEditorWithDesign();

}  // namespace NewProject
