#pragma once

#include <QString>
#include <QStringList>

#include <functional>
#include <optional>

/// Other programs, started without a shell: an argument reaches them as it is, whatever letters it holds.

struct TProgramRun {
  QString Program;  ///< a path, or a name to be found on the PATH
  QStringList Arguments;
  QString Folder;  ///< to work in; "" for the current one
  /// Called about every 100 ms while the program runs, so that the caller's windows stay alive.
  std::function<void()> WhileWaiting;
};
/// Waits for the end and gives the exit code; nothing when the program could not be started.
std::optional<int> RunProgram(const TProgramRun& run);

/// What opening gives, in the numbers that callers and logs know: below 33 is a failure.
enum TShellResult { srFileMissing = 2, srAccessDenied = 5, srNoProgramForIt = 31, srOpened = 42 };

/// Opens a document, folder, or address (http, https, mailto) as the desktop would, and starts a program with
/// its arguments. Returns without waiting for the end of what it opened.
TShellResult OpenWithShell(const QString& target, const QStringList& arguments = {});
