#include "editors/creative/dialogs/QualityMessage.h"

#include "platform/controls/HtmlLabel.h"
#include "platform/controls/Picture.h"
#include "platform/forms/Guards.h"
#include "products/lookups/MessagePages.h"
#include "shell/dialogs/MessageSign.h"
#include "shell/skin/Skin.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QCheckBox>

namespace {
constexpr auto QualityMessageId = "qualityeditor";

QString QualityTextWithPages(const QStringList& captions, int imageCount) {
  QString html = imageCount == 1 ? _("<b>Die Bildqualität eines Bilds reicht für eine<br>")
                                 : _("<b>Die Bildqualität von ") + QString::number(imageCount) +
                                       _(" Bildern reicht für eine<br>");
  html += _("Darstellung in dieser Größe nicht aus.</b><br><br>") +
          _("Im fertigen Ergebnis werden die Bilder unscharf.<br><br>") +
          _("Bitte prüfen Sie die folgenden Seiten:<br><ul>");
  for (const QString& caption : captions) html += "<li>" + caption.toHtmlEscaped() + "</li>";
  return html + "</ul><br>";
}

QString QualityText(int imageCount) {
  if (imageCount == 1)
    return _("<b>Die Bildqualität reicht für eine<br>") +
           _("Darstellung in dieser Größe nicht aus.</b><br><br>") +
           _("Im fertigen Ergebnis wird das Bild unscharf.<br><br>");
  return _("<b>Die Bildqualität von") + QString::number(imageCount) + _(" Bildern reicht für eine<br>") +
         _("Darstellung in dieser Größe nicht aus.</b><br><br>") +
         _("Im fertigen Ergebnis werden die Bilder unscharf.<br><br>");
}

QString QualityAdvice() {
  return _("Mögliche Lösung des Problems:<br><br>") + _("1. Verkleinern Sie den Zoom-Faktor.<br>") +
         _("&nbsp;&nbsp;&nbsp;&nbsp;Klicken Sie dazu auf das Verkleinern-Symbol (Lupe).<br>") +
         _("2. Verkleinern Sie die Bildbox.");
}
}  // namespace

TfrmCreativeEditorQualityMessage::TfrmCreativeEditorQualityMessage(QWidget* owner)
    : TEditorDialog(owner, "frmCreativeEditorQualityMessage", ProgramTitle()),
      lblMessage(NewControl<THtmlLabel>("lblMessage")),
      chbDisable(NewControl<QCheckBox>("chbDisable", _("Diesen Hinweis nicht mehr anzeigen."))),
      btnClose(AddMainButton("btnClose", _("Schließen"), mrNo)) {
  setFixedWidth(540);
  auto* sign = NewControl<TPicture>("imgWarning");
  sign->SetImage(DrawMessageSign(TMessageSign::Warning, 66, devicePixelRatioF()));
  auto* row = new QHBoxLayout;
  row->setSpacing(20);
  row->addWidget(sign, 0, Qt::AlignTop);
  row->addWidget(lblMessage, 1);
  Body->addLayout(row);
  Footer->insertWidget(0, chbDisable);
  btnClose->setFocus();
}

void ShowQualityMessage(QWidget* owner, const std::optional<QStringList>& pageCaptions, int imageCount,
                        int pageCount) {
  static bool isShown = false;
  if (imageCount <= 0 || isShown || !PortalTools::IsMessageEnabled(QualityMessageId).value_or(false)) return;
  const TBusyFlag shown(isShown);
  TfrmCreativeEditorQualityMessage dialog(owner);
  const bool listsPages = pageCount > 1 && pageCaptions;
  dialog.lblMessage->SetHtml(
      (listsPages ? QualityTextWithPages(*pageCaptions, imageCount) : QualityText(imageCount)) +
      QualityAdvice());
  dialog.setMinimumHeight(listsPages ? 400 : 270);
  dialog.ShowModal();
  if (dialog.chbDisable->isChecked()) PortalTools::DisableMessage(QualityMessageId);
}
