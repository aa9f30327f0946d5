#include "editors/creative/questions/OrderAnyway.h"

#include "editors/creative/questions/ProjectGaps.h"
#include "platform/text/Format.h"
#include "shell/dialogs/MsgDlg.h"
#include "shell/state/Translation.h"

#include <QPushButton>

namespace {
bool AskToOrder(QWidget* owner, const QString& question) {
  TfrmMsgDlg dialog(owner);
  dialog.Initialize("Confirmation", question);
  // The button that stands out leads back to the pages.
  dialog.Buttons.btnYes->setText(_("Abbrechen"));
  dialog.Buttons.btnNo->setText(_("Bestellen"));
  return dialog.ShowModal() == mrNo;
}
}  // namespace

bool GetOrderAnywayDialog(QWidget* owner, const QStringList& affectedPages) {
  return AskToOrder(
      owner, Format(_("Ihr Projekt enthält leere Seiten oder Bildboxen,\rin denen Sie noch Fotos platzieren "
                      "können.\r\rBitte prüfen Sie folgende Seiten:\r%s\r\rMöchten Sie das Produkt dennoch "
                      "bestellen?"),
                    {affectedPages.join('\r')}));
}

bool GetOrderAnywayDialog(QWidget* owner, int emptyShapes) {
  return emptyShapes == 0 ||
         AskToOrder(owner, _("Ihr Projekt enthält leere Bildboxen,\rin denen Sie noch Fotos platzieren "
                             "können.\r\rMöchten Sie das Produkt dennoch bestellen?"));
}

bool GetOrderAnywayDialog(QWidget* owner, const TdtpDocument& document, const QStringList& captions) {
  if (document.GetPageCount() == 1)
    return GetOrderAnywayDialog(owner, CountShapeTypes(*document.GetLoadedPages(0)).BlankShapes);
  const QStringList pages = GetStringsOfEmptyPagesOrShapes(document, captions);
  return pages.isEmpty() || GetOrderAnywayDialog(owner, pages);
}
