#include "editors/creative/context/HelpPage.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

QString HtmlPageFile(const QString& name) {
  return ResourcesFolder() + "Html/" + name + '.' + CatalogueDocuments::Settings().GetLanguageId();
}

void ShowHelpPage(const QString& file) {
  constexpr int width = 800, height = 630;
  if (FileExists(file))
    MainApp.GetUIServices()->ShowHtmlFile(_("Tipps & Tricks"), file, false, width, height);
  else
    TDefaultLogger::GetInstance()->Warn("TfrmCreativeEditor.ShowHelpPage",
                                        Format("File \"%s\" not found. Cannot show html-file", {file}));
}
