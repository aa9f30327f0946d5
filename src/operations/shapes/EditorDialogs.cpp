/*
 * Runs two modal dialogs and stores what the customer decided in them. TextCorrection passes the
 * text of the first selected shape to the spelling window, cleans the result and writes it back
 * together with a matching tag. ShowImageEnhancementMessage shows an HTML page if the project
 * still asks for it, and stores the answer through SaveProjectPart.
 */
#include "operations/shapes/EditorDialogs.h"

#include "document/model/dtpDocument.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/PageText.h"
#include "document/text/dtpTextBaseShape.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/Panel.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/ControlLayout.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QApplication>
#include <QCheckBox>
#include <QPushButton>
#include <QScopeGuard>

namespace {

/// True when the customer does not want to see it again.
bool ShowEnhancementNote(const QString& page) {
  auto& form = *new TfrmViewerHtmlMessage(QApplication::activeWindow());
  // Releases the form on every way out, also when reading the page raises. The returned value is
  // read from the check box before this runs.
  const auto release = qScopeGuard([&] { ReleaseWindow(form); });
  form.resize(500, 360);
  ControlLayout::Arrange(form);  // now, or the anchors would move the controls from their places below
  form.scbHtmlViewer->setGeometry(16, 14, 468, 255);
  form.btnClose->setText(_("OK"));
  form.btnClose->setGeometry(190, 270, 120, 33);
  form.chbDisable->setText(_("Hinweis zukünftig nicht mehr anzeigen."));
  form.chbDisable->setGeometry(16, 303, 468, 38);
  form.HTMLViewer->LoadText(DecodeText(ReadFile(page)).replace("{DIR}", ProgramFolder()));
  form.btnClose->setDefault(true);
  form.ShowModal();
  return form.chbDisable->isChecked();
}

}  // namespace

void CreativeEditorFunctions::TextCorrection(TdtpDocument* document, ISpellCheckWindow& window) {
  using namespace CreativeEditorTools;
  const QString module = "CreativeEditorFunctions.TextCorrection";
  if (!document) return TDefaultLogger::GetInstance()->Warn(module, "Document is nil.");
  TDefaultLogger::GetInstance()->Info(module, Format("SelectionCount=%d", {document->GetSelectionCount()}));
  if (!document->HasSelection()) return;
  EditClose(*document);
  // Null for a shape that holds no text; it gets the same message as an empty text. Further
  // selected shapes are left alone.
  auto* shape = dynamic_cast<TdtpTextBaseShape*>(document->GetSelection(0));
  if (!shape || !IsWritten(shape->Text()))
    return MainApp.GetUIServices()->ShowInfoMessage(
        _("Die Rechtschreibprüfung steht Ihnen zur Verfügung, \rnachdem Sie einen Text eingegeben haben. \r\r"
          "Aktivieren Sie zunächst die Eingabe im Textfeld mit \reinem Doppelklick und fügen Sie Ihren Text "
          "ein."));
  const std::optional<QString> corrected = window.Correct(ToDisplayLines(shape->Text()));
  // Left without confirming: text and tag stay as they are.
  if (!corrected) return;
  QString text = ToPageText(*corrected);
  if (HoldsEmoji(text)) {
    document->OnEditEmoticonsInClipboard({});
    // Drops both halves of every surrogate pair, hence all characters above U+FFFF, not only
    // emojis. U+1F600 is stored as D83D DE00, and both go; U+2600 is a single unit and stays.
    text.removeIf([](QChar character) { return character.isSurrogate(); });
  }
  // Takes off one line break at most: a text that ends in two keeps the first.
  if (text.endsWith("\r\n")) text.chop(2);
  if (!shape->IsMultiLine()) text = ToSingleLine(text);
  const bool hasText = IsWritten(text);
  // A text that was emptied turns back into the placeholder. Text and tag must change together, or
  // the placeholder would be marked as the customer's own content.
  shape->SetText(hasText ? text : PlaceholderText);
  shape->SetTag(hasText ? ContentTag : PlaceholderTag);
}

void CreativeEditorTools::ShowImageEnhancementMessage(TXmlDocument& project) {
  const QString page = ResourcesFolder() + "Html/IMAGEENHANCEMENTOFF/ImageEnhancementOff." +
                       CatalogueDocuments::Settings().GetLanguageId();
  // A project without the attribute counts as "1" and shows the note; any other value suppresses
  // it. The language id is the page's file extension, so a language without a page shows nothing
  // and leaves the project unchanged.
  if (project.Root().AttributeOr("ieoffmessage", "1") != "1" || !FileExists(page)) return;
  // The check box means "not again", so a tick is stored as "0".
  const QString showsAgain = ShowEnhancementNote(page) ? "0" : "1";
  SaveProjectPart(project, Variables::Project.FileName, "CreativeEditorTools.ShowImageEnhancementMessage",
                  [&showsAgain](TXmlNode root) { root.SetAttribute("ieoffmessage", showsAgain); });
}
