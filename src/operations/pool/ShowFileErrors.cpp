/*
 * Builds the German messages about photos that failed and shows them. TShowFileErrors fixes the
 * course: ShowErrors has GetFileText list the files and FormattedText put the list into a
 * sentence, and a subclass supplies the latter. The free functions serve callers that have plain
 * names or a full disk to report.
 */
#include "operations/pool/ShowFileErrors.h"

#include "operations/pool/frmCreativeEditorPoolError.h"
#include "platform/text/Format.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"

namespace {
QString OneUnreadableText(const QString& file) {
  return Format(
      _("Die Datei %s lässt sich nicht öffnen. \r\nMöglicherweise ist sie beschädigt.\r\n\r\n"
        "Bitte öffnen Sie die Datei in einem anderen Bildbearbeitungsprogramm und speichern Sie eine "
        "Kopie ab.\r\nFügen Sie die Kopie anschließend neu in Ihr Projekt ein."),
      {file});
}

// Joined to the text before it inside _(), so a change here changes the whole text that is looked
// up, in both places that use it.
constexpr char AdviceForSeveral[] =
    "Bitte öffnen Sie die Dateien in einem anderen Bildbearbeitungsprogramm und speichern Sie sie neu ab.\r\n"
    "Fügen Sie die Dateien anschließend erneut in Ihr Projekt ein.";
}  // namespace

void TShowFileErrors::ShowErrors(const TFileErrors& errors) const {
  if (errors.Count() > 0)
    TfrmCreativeEditorPoolError::Execute(FormattedText(errors.Count(), GetFileText(errors)));
}

// One file gives its bare name, to stand within a sentence. Two give "a.jpg\r\nb.jpg\r\n", whose
// last break and the one after %s make the blank line before the advice.
QString TShowFileErrors::GetFileText(const TFileErrors& errors) const {
  return errors.Count() == 1 ? errors.Keys().front() : errors.Keys().join("\r\n") + "\r\n";
}

QString TShowFileOpenErrors::FormattedText(int count, const QString& fileText) const {
  if (count == 1) return OneUnreadableText(fileText);
  return Format(
      _("Folgende %d Dateien lassen sich nicht öffnen.\r\n\r\nMöglicherweise sind sie beschädigt.\r\n\r\n"
        "%s\r\n" +
        QString(AdviceForSeveral)),
      {qint64(count), fileText});
}

// The names stand in one line here, parted by commas, so the text itself brings both line breaks
// after %s. An empty list is not caught as in ShowErrors: there must be at least one name.
void ShowUnreadablePhotos(const QStringList& names) {
  TfrmCreativeEditorPoolError::Execute(names.size() == 1
                                           ? OneUnreadableText(names.front())
                                           : Format(_("Folgende %d Dateien lassen sich nicht "
                                                      "öffnen.\r\nMöglicherweise sind sie beschädigt.\r\n\r\n"
                                                      "%s\r\n\r\n" +
                                                      QString(AdviceForSeveral)),
                                                    {qint64(names.size()), names.join(", ")}));
}

void ShowDiskFullWarning(IUIServices& uiServices) {
  uiServices.ShowWarningMessage(
      _("Um Ihrem Projekt weitere Bilder hinzufügen zu können,\rbenötigen Sie mehr freien Speicherplatz."),
      _("Ihre Festplatte ist voll."));
}
