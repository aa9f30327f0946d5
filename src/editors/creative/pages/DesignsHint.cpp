#include "editors/creative/pages/DesignsHint.h"

#include "catalogue/model/MasterdataTools.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/HelpPage.h"
#include "platform/files/Paths.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/MessagePages.h"
#include "shell/services/ViewerFrameMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QCheckBox>
#include <QPushButton>

void ShowLightbox(TEditorContext& context, bool askAgain) {
  static const QStringList WithoutHint = {"ALB", "DPB", "SCA", "LIN", "ALD", "ADA"};
  constexpr auto MessageId = "loaddesigns";
  if (WithoutHint.contains(context.Product()) || !context.Sheets.IsTabEnabled(tabDesigns)) return;
  const std::optional<bool> isEnabled = PortalTools::IsMessageEnabled(MessageId);
  if (!isEnabled || (askAgain && !*isEnabled)) return;
  const TMasterdataTools catalogue(MainApp.GetContainer()->GetMasterdata());
  if (catalogue.GetArticleAction(StrToProductGroup(context.Product()), context.Article()) == aaTessary)
    return;
  const QString page = HtmlPageFile("LOADDESIGNS/LOADDESIGNS001");
  if (!FileExists(page)) return;

  TfrmViewerFrameMessage window(&context.Window);
  window.chbDisable->setText(_("Diesen Hinweis nicht mehr anzeigen."));
  window.chbDisable->setVisible(askAgain);
  window.btnYes->setText(_("Zu den Designs"));
  window.btnYes->show();
  window.WebBrowser->Navigate(ResolvePath(page));
  window.resize(525, 350);
  const TModalResult result = window.ShowModal();
  if (askAgain && window.chbDisable->isChecked()) PortalTools::DisableMessage(MessageId);
  if (result == mrYes) context.Offers.LoadMoreDesigns();
}
