/*
 * Finds out whether a folder can be written to by creating a file in it, and warns the user if
 * that fails.
 */
#include "shell/dialogs/WriteAccess.h"

#include "platform/files/UnfinishedFiles.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QTemporaryFile>

bool CheckWriteAccess(const QString& folder) {
  // The probe is a temporary object, so its file is removed again as soon as the condition has
  // been evaluated.
  if (QTemporaryFile(UnfinishedFileIn(folder)).open()) return true;
  MainApp.GetUIServices()->ShowWarningMessage(
      _("Für das von Ihnen gewählte Verzeichnis\r\nbesitzt diese Anwendung keine Schreibrechte.\r\n\r\n"
        "Bitte wählen Sie ein anderes Verzeichnis."));
  return false;
}
