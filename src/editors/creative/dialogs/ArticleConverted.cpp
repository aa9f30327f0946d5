#include "editors/creative/dialogs/ArticleConverted.h"

#include "editors/creative/context/HelpPage.h"
#include "platform/controls/HtmlView.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "products/lookups/ArticleDescriptions.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/Translation.h"

#include <QCheckBox>
#include <QPushButton>

void ShowArticleConvertedMessage(QWidget* owner, const TXmlDocument& project, bool hasSizeChanged) {
  const QString file = HtmlPageFile("ARTICLECONVERTSUCCESS/ARTICLECONVERTSUCCESS");
  if (!FileExists(file)) return;
  QString html = DecodeText(ReadFile(file));
  html.replace("{DIR}", ProgramFolder())
      .replace("{INFO}", hasSizeChanged ? _("Bitte prüfen Sie die Bildpositionierung.<br>") : QString())
      .replace("{PRODUCT}", PortalTools::GetDescriptionAdv(project, true).toHtmlEscaped());
  TfrmViewerHtmlMessage dialog(owner);
  dialog.resize(460, 220);
  dialog.chbDisable->hide();
  dialog.HTMLViewer->LoadText(html, FolderOf(ResolvePath(file)));
  dialog.btnClose->setFocus();
  dialog.ShowModal();
}
