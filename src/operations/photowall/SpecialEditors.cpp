/*
 * Finds the editor module for a product, checks that the program has it, and wraps a file name as
 * the parameter for the poster editor. GetEditorAction only looks up, whereas CheckEditorAvailable
 * builds on it and shows the customer a message on failure.
 */
#include "operations/photowall/SpecialEditors.h"

#include "products/lookups/ArticleLookups.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

namespace {

class TPostersParams : public IPostersParams {
 public:
  explicit TPostersParams(const QString& fileName) : FFilename(fileName) {}
  QString GetFilename() const override { return FFilename; }

 private:
  const QString FFilename;
};

}  // namespace

std::shared_ptr<IPostersParams> PostersParams(const QString& fileName) {
  return std::make_shared<TPostersParams>(fileName);
}

QString GetEditorAction(const QString& productId) {
  // Built once, at the first call. The keys are in capitals because the module's name is raised to
  // capitals before the lookup; an unknown one gives an empty string.
  static const QHash<QString, QString> editors = {{"BOOK", "CREATIVEEDITOR"},
                                                  {"PRINT", "POSTEREDITOR"},
                                                  {"PHOTOWALL", "PHOTOWALLEDITOR"},
                                                  {"LASER", "LASEREDITOR"}};
  return editors.value(PortalTools::GetProductModule(productId).toUpper());
}

bool CheckEditorAvailable(const QString& productId, TEditorTask task) {
  if (MainApp.GetController()->HasModule(GetEditorAction(productId))) return true;
  // The task changes only the wording: a saved project can still be ordered.
  MainApp.GetUIServices()->ShowInfoMessage(
      task == TEditorTask::NewProduct ? _("Dieses Produkt kann mit diesem Programm nicht gestaltet werden.")
                                      : _("Dieses Projekt kann mit diesem Programm nicht bearbeitet werden.\r"
                                          "Sie können es weiterhin bestellen."));
  return false;
}
