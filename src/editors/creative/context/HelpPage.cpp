#include "editors/creative/context/HelpPage.h"

#include "foundation/app/MainApp.h"
#include "foundation/app/Translation.h"
#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

void ShowHelpPage(const QString& file) {
  constexpr int width = 800, height = 630;
  if (FileExists(file))
    MainApp.GetUIServices()->ShowHtmlFile(_("Tipps & Tricks"), file, false, width, height);
  else
    TDefaultLogger::GetInstance()->Warn("TfrmCreativeEditor.ShowHelpPage",
                                        Format("File \"%s\" not found. Cannot show html-file", {file}));
}
