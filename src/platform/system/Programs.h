#pragma once

#include <QMap>
#include <QString>
#include <QStringList>

#include <functional>
#include <optional>

/// Other programs, started without a shell: an argument reaches them as it is, whatever letters it holds.

struct TProgramRun {
  QString Program;  ///< a path, or a name to be found on the PATH
  QStringList Arguments = {};
  QString Folder = {};  ///< to work in; "" for the current one
  /// Called about every 100 ms while the program runs, so that the caller's windows stay alive.
  std::function<void()> WhileWaiting = {};
  QMap<QString, QString> Environment = {};  ///< added to our own
  /// Get each line, without its end, while the program runs.
  std::function<void(const QString&)> OnOutputLine = {}, OnErrorLine = {};
  /// Asked after WhileWaiting. On true the program gets SIGTERM, once, and the waiting goes on. A program
  /// that can be ended so gets it, too, when we are killed.
  std::function<bool()> ShallEnd = {};
};
/// Waits for the end and gives the exit code, 128 and more after a signal; nothing when the program could not
/// be started. An exception of a callback kills it.
std::optional<int> RunProgram(const TProgramRun& run);

/// What opening gives, in the numbers that callers and logs know: below 33 is a failure.
enum TShellResult { srFileMissing = 2, srAccessDenied = 5, srNoProgramForIt = 31, srOpened = 42 };

/// Opens a document, folder, or address (http, https, mailto) as the desktop would, and starts a program with
/// its arguments. Returns without waiting for the end of what it opened.
TShellResult OpenWithShell(const QString& target, const QStringList& arguments = {});
