/*
 * Passes the request, the current selection and some settings to the function obtained from
 * Tessary(), then reloads the shared resource document whatever the answer was. Without that
 * function nothing is reloaded.
 */
#include "shell/services/ContentLibrary.h"

#include "foundation/config/Settings.h"
#include "platform/files/Paths.h"
#include "shell/services/Tessary.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QApplication>
#include <QWidget>

QString RunContentLibrary(const TContentRequest& request) {
  TTessary::TRunTessary* run = Tessary().GetRunTessary();
  if (!run) return {};
  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  const QWidget* window = QApplication::activeWindow();
  // The pointer belongs to the string. Temporaries such as ProgramFolder() live until the whole
  // call has ended, so they must stay inside the call expression.
  const auto text = [](const QString& value) { return reinterpret_cast<TTessary::TText>(value.utf16()); };
  const TTessary::TText answer =
      run(window ? window->winId() : 0, text(Variables::Select.Product), text(Variables::Select.Article),
          text(request.Resource), text(request.Category), text(request.Template), text(request.PageKind),
          text(settings.GetTitle()), text(ProgramFolder()), text(settings.GetLanguageId()),
          text(Variables::Project.FileName), text(settings.GetResourcesUrl()), text(request.CloseCaption),
          text(request.Tabs));
  // Copies the text out of the library's buffer; a null answer becomes an empty string.
  const QString result = answer ? QString::fromUtf16(answer) : QString();
  Variables::xmlResources = TXmlDocument::FromFile(ResourcesFolder() + "Resources.xml");
  return result;
}
