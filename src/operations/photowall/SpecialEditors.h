#pragma once

#include "shell/state/IApplicationController.h"

#include <QString>

/// Goes to "POSTEREDITOR"; without a file it begins a new project.
class IPostersParams : public virtual IActionParam {
 public:
  virtual QString GetFilename() const = 0;
};

std::shared_ptr<IPostersParams> PostersParams(const QString& fileName);

/// The module that edits a product, such as "CREATIVEEDITOR"; empty when the catalogue names none.
QString GetEditorAction(const QString& productId);

enum class TEditorTask { NewProduct, SavedProject };

/// Whether the product's editor is part of this program; when it is not, the customer is told so. To be asked
/// before anything is created, converted, closed or taken out of the basket.
bool CheckEditorAvailable(const QString& productId, TEditorTask task);
