/*
 * Runs print jobs behind one guard, so that a printer failure ends in a log entry and a warning
 * instead of an exception in the caller.
 */
#include "shell/dialogs/Printing.h"

#include "foundation/core/LoggedObject.h"
#include "platform/print/PrintError.h"
#include "platform/print/PrintJob.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <QPlainTextEdit>

void PrintOrTell(const std::function<void()>& print) {
  try {
    print();
  } catch (const EPrintError& error) {
    // Only EPrintError is handled here; other exceptions pass on to the caller.
    LogExceptAction("Printing", "PrintOrTell", error, eaRemoved, {}, llWarn);
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Der Druck ist fehlgeschlagen. Bitte prüfen Sie, ob der Drucker eingeschaltet und verbunden ist."));
  }
}

void PrintMessage(QPlainTextEdit& message) {
  // The three empty lines make the top margin, the twelve blanks before each line the left one.
  QStringList lines = {"", "", ""};
  for (const QString& line : message.toPlainText().split('\n')) lines << QString(12, ' ') + line;
  PrintOrTell([&] { PrintLines(message.window(), message.window()->windowTitle(), lines, message.font()); });
}
