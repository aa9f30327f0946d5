/*
 * Runs other programs through QProcess in two ways. RunProgram stays until the child has ended and
 * wakes in short steps to hand output lines and control to the caller's callbacks. OpenWithShell
 * sorts its target into address, document, folder or program; programs are started detached,
 * everything else it accepts goes to xdg-open, whose early failure is still noticed.
 */
#include "platform/system/Programs.h"

#include "platform/files/Paths.h"

#include <sys/prctl.h>

#include <QFile>
#include <QFileInfo>
#include <QProcess>
#include <QUrl>

#include <csignal>
#include <memory>

namespace {
constexpr int WaitingStep = 100;
/// How long the desktop's opener has to say that it cannot open something.
constexpr int OpenerPatience = 1000;

/// Not every file with the right to run is a program: on sticks all files have it.
bool IsProgram(const QString& file) {
  QFile content(file);
  if (!QFileInfo(file).isExecutable() || !content.open(QIODevice::ReadOnly)) return false;
  const QByteArray start = content.read(4);
  // The literal is in two pieces because the hex escape would otherwise swallow the E as a further
  // digit.
  return start ==
             "\x7F"
             "ELF" ||
         start.startsWith("#!");
}

TShellResult OpenWithDesktop(const QString& target) {
  auto opener = std::make_unique<QProcess>();
  opener->setStandardInputFile(QProcess::nullDevice());
  opener->setStandardOutputFile(QProcess::nullDevice());
  opener->setStandardErrorFile(QProcess::nullDevice());
  opener->start("xdg-open", {target});
  if (!opener->waitForStarted()) return srNoProgramForIt;
  if (opener->waitForFinished(OpenerPatience)) {
    const bool isOpened = opener->exitStatus() == QProcess::NormalExit && opener->exitCode() == 0;
    return isOpened ? srOpened : srNoProgramForIt;
  }
  // Some desktops make the opener itself the program that shows the target: it must outlive this call.
  QProcess* const running = opener.release();
  // From here on the object owns itself and goes when the opener ends.
  QObject::connect(running, &QProcess::finished, running, &QObject::deleteLater);
  return srOpened;
}

void PassLines(QProcess& process, QProcess::ProcessChannel channel,
               const std::function<void(const QString&)>& receiver) {
  if (!receiver) return;
  process.setReadChannel(channel);
  // While the program runs, a line without its end stays in the buffer, as the rest may still
  // come. After the end it is passed as it is.
  while (process.canReadLine() || (process.state() == QProcess::NotRunning && !process.atEnd())) {
    QByteArray line = process.readLine();
    if (line.endsWith('\n')) line.chop(1);
    receiver(QString::fromUtf8(line));
  }
}
}  // namespace

std::optional<int> RunProgram(const TProgramRun& run) {
  QProcess process;
  process.setStandardInputFile(QProcess::nullDevice());
  // Output without a receiver goes to the null device; it would otherwise pile up in our memory.
  if (!run.OnOutputLine) process.setStandardOutputFile(QProcess::nullDevice());
  if (!run.OnErrorLine) process.setStandardErrorFile(QProcess::nullDevice());
  if (!run.Folder.isEmpty()) process.setWorkingDirectory(ResolvePath(run.Folder));
  QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
  for (const auto& [name, value] : run.Environment.asKeyValueRange()) environment.insert(name, value);
  process.setProcessEnvironment(environment);
  if (run.ShallEnd) process.setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
  process.start(run.Program, run.Arguments);
  if (!process.waitForStarted()) return std::nullopt;
  for (bool isToldToEnd = false;;) {
    // The state is asked first because waitForFinished also gives false for a process that has
    // already ended, and the loop would go on. The lines are passed before the break, so those of
    // the last step are not lost.
    const bool hasEnded = process.state() == QProcess::NotRunning || process.waitForFinished(WaitingStep);
    PassLines(process, QProcess::StandardOutput, run.OnOutputLine);
    PassLines(process, QProcess::StandardError, run.OnErrorLine);
    if (hasEnded) break;
    if (run.WhileWaiting) run.WhileWaiting();
    if (!isToldToEnd && run.ShallEnd && run.ShallEnd()) {
      isToldToEnd = true;
      process.terminate();
    }
  }
  // After a signal QProcess gives its number as exit code: SIGTERM, 15, becomes 143.
  return process.exitStatus() == QProcess::NormalExit ? process.exitCode() : 128 + process.exitCode();
}

TShellResult OpenWithShell(const QString& target, const QStringList& arguments) {
  // A scheme of one letter is a drive.
  const QUrl address(target);
  // An existing file wins over an address, so a file named "notes:1" can still be opened.
  if (address.scheme().size() > 1 && !address.isLocalFile() && !FileExists(target)) {
    const bool isAllowed = QStringList({"http", "https", "mailto"}).contains(address.scheme());
    return isAllowed && address.isValid() ? OpenWithDesktop(address.toString(QUrl::FullyEncoded))
                                          : srNoProgramForIt;
  }
  const QFileInfo file(ResolvePath(address.isLocalFile() ? address.toLocalFile() : target));
  // An empty target is refused here, whatever ResolvePath makes of it.
  if (target.isEmpty() || !file.exists()) return srFileMissing;
  if (!file.isReadable()) return srAccessDenied;
  // The full path can never be taken for an option.
  if (file.isDir() || !IsProgram(file.absoluteFilePath())) return OpenWithDesktop(file.absoluteFilePath());
  return QProcess::startDetached(file.absoluteFilePath(), arguments) ? srOpened : srAccessDenied;
}
