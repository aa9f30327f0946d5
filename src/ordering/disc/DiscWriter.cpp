/*
 * Runs two command-line programs, one that builds a disc image and one that handles the drive, and
 * reads drives, medium state and write progress from their text. The calls go through
 * RunDiscProgram, which raises EDiscProgramError when a program does not start or ends with a code
 * other than 0. FindDrives and Eject log that error, AskMedium passes over it when the medium has
 * been named and is not blank, and MakeImage and WriteImage let it through. The texts looked for
 * are English, so they depend on the environment that RunDiscProgram sets.
 */
#include "ordering/disc/DiscWriter.h"

#include "foundation/core/ILogger.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/system/Programs.h"
#include "platform/text/Format.h"

#include <QElapsedTimer>
#include <QRegularExpression>

#include <algorithm>

namespace {
/// Runs it in the language whose words we know, and raises with its last words unless it succeeds.
void RunDiscProgram(TProgramRun run) {
  constexpr int keptLines = 6;
  QStringList lastWords;
  run.Environment = {{"LC_ALL", "C"}};
  // The capture takes the caller's listener before the assignment replaces it, so the new function
  // calls the old one and not itself.
  run.OnErrorLine = [&lastWords, listener = run.OnErrorLine](const QString& line) {
    lastWords << line;
    if (lastWords.size() > keptLines) lastWords.removeFirst();
    if (listener) listener(line);
  };
  // No value means that the program did not start, which is told apart from an exit code other
  // than 0.
  const std::optional<int> code = RunProgram(run);
  if (!code) Raise(EDiscProgramError(Format("\"%s\" could not be started", {run.Program})));
  if (*code != 0)
    Raise(EDiscProgramError(Format("\"%s\" ended with %d: %s", {run.Program, *code, lastWords.join(" | ")})));
}

/// A longer one is refused.
QString VolumeLabel(const QString& title) {
  // The limit counts UTF-8 bytes, not characters: 31 plain letters and an "ä" make 33 bytes, so
  // the "ä" goes and 31 remain. A character made of two surrogates is removed whole, as half of
  // one would be invalid text.
  constexpr int mostBytes = 32;
  QString label = title;
  while (label.toUtf8().size() > mostBytes) label.chop(label.back().isLowSurrogate() ? 2 : 1);
  return label;
}

bool HoldsHugeFile(const QString& folder) {
  // This is 4294967295 bytes, the largest number that 32 bits hold. A file of exactly that size
  // already counts as huge.
  constexpr qint64 largestPlainFile = (qint64{4} << 30) - 1;
  return std::ranges::any_of(ListFilesDeep(folder),
                             [](const QString& file) { return FileSize(file) >= largestPlainFile; });
}

/// Follows what the writer says.
class TWriteReport {
 public:
  // A line without a known word leaves the action as it was. Once waCompleted is reached nothing
  // changes it, as a late "Media current:" would otherwise set it back to waValidatingMedia.
  void Read(const QString& line) {
    static const std::pair<const char*, TWriteAction> words[] = {
        {"Media current:", waValidatingMedia},     {"Formatting", waFormattingMedia},
        {"Beginning to write", waPreparing},       {"MB written", waWritingData},
        {"Closing track/session", waFinalization}, {"completed successfully", waCompleted}};
    // At its end it looks at the medium once more.
    if (FAction == waCompleted) return;
    for (const auto& [word, action] : words)
      if (line.contains(QLatin1String(word))) FAction = action;

    // Matches text such as "50 of 650 MB written" and takes 50 and 650 from it.
    static const QRegularExpression written(R"((\d+) of +(\d+) MB written)");
    if (const auto match = written.match(line); match.hasMatch())
      EstimateTotal(match.captured(1).toDouble(), match.captured(2).toDouble());
  }

  TWriteProgress Now() const {
    const int elapsed = FClock.isValid() ? static_cast<int>(FClock.elapsed() / 1000) : 0;
    // A known total is never below the elapsed time: with an estimate of 60 and 65 seconds gone,
    // 65 is told. A total of 0 is passed on, as it means unknown.
    return {FAction, FTotalTime == 0 ? 0 : std::max(FTotalTime, elapsed), elapsed};
  }

 private:
  /// The clock starts with the first figure: what came before says nothing of the speed.
  void EstimateTotal(double written, double all) {
    if (!FClock.isValid()) {
      FClock.start();
      FWrittenAtStart = written;
    } else if (written > FWrittenAtStart) {
      // The speed since the first figure is carried on to the end. If the first line says 10 of
      // 650 and 20 seconds later it is 50, the total is 1 + 20 * 640 / 40 = 321. The added 1 keeps
      // a known total from being 0, and the condition above keeps the divisor from being 0.
      const double seconds = static_cast<double>(FClock.elapsed()) / 1000;
      FTotalTime = 1 + static_cast<int>(seconds * (all - FWrittenAtStart) / (written - FWrittenAtStart));
    }
  }

  TWriteAction FAction = waPreparing;
  QElapsedTimer FClock;
  double FWrittenAtStart = 0;
  int FTotalTime = 0;
};
}  // namespace

std::vector<TDiscDrive> TDiscWriter::FindDrives() const {
  // Takes the address from the first pair of quotes and, if they follow, vendor and product from
  // the next two: 0 -dev '/dev/sr0' rwrw-- : 'VENDOR' 'MODEL'. Without them both stay empty.
  static const QRegularExpression entry(R"(^\s*\d+\s+-dev '([^']+)'[^']*(?:'(.*?)' '(.*)')?)");
  std::vector<TDiscDrive> drives;
  try {
    RunDiscProgram(
        {.Program = Writer,
         .Arguments = {"-no_rc", "-devices"},
         .WhileWaiting = ProcessMessagesWithoutInput,
         .OnOutputLine = [&](const QString& line) {
           if (const auto match = entry.match(line); match.hasMatch())
             drives.push_back({match.captured(1), match.captured(2).trimmed(), match.captured(3).trimmed()});
         }});
  } catch (const EDiscProgramError& error) {
    // A failed search is no error for the caller: drives read before the failure stay in the list,
    // which may also be empty.
    TDefaultLogger::GetInstance()->Warn("TDiscWriter.FindDrives", ExceptionMessage(error));
  }
  return drives;
}

TDiscMedium TDiscWriter::AskMedium(const TDiscDrive& drive, const TShallEnd& shallEnd) const {
  QString status;
  TDiscMedium medium;
  // Used for both output streams, so it does not matter on which one a line comes. "Media space  :
  // 359844s" gives 359844, and a value without a number gives 0.
  const auto read = [&](const QString& line) {
    const QString value = line.section(':', 1).trimmed();
    if (line.startsWith("Media status :")) status = value;
    if (line.startsWith("Media space  :")) medium.FreeSectors = value.section('s', 0, 0).toLongLong();
  };
  // Covers a missing status line as well as one that says what the medium or drive "is not".
  const auto isAbsent = [&] { return status.isEmpty() || status.contains("is not "); };
  // An error is passed over only if the status names a medium that is not blank, which is then
  // reported as such. A blank one is reported only when the program ended with 0, as the caller
  // goes on to write it.
  try {
    RunDiscProgram({.Program = Writer,
                    .Arguments = {"-no_rc", "-outdev", drive.Address, "-toc", "-tell_media_space"},
                    .OnOutputLine = read,
                    .OnErrorLine = read,
                    .ShallEnd = shallEnd});
  } catch (const EDiscProgramError&) {
    // It complains about a closed medium, after it has said what that is.
    if (isAbsent() || status == "is blank") throw;
  }
  if (isAbsent()) Raise(EDiscProgramError(Format("No medium in \"%s\"", {drive.Address})));
  medium.IsBlank = status == "is blank";
  return medium;
}

void TDiscWriter::MakeImage(const QString& image, const QString& label, const QString& folder,
                            const TShallEnd& shallEnd) const {
  QStringList arguments = {"-quiet", "-J", "-udf", "-input-charset", "utf-8", "-V", VolumeLabel(label)};
  // Such a file has its true size only in the UDF part of the image, so the option is added just
  // where it is needed.
  if (HoldsHugeFile(folder)) arguments << "-allow-limited-size";
  arguments << "-o" << image << ResolvePath(folder);
  RunDiscProgram({.Program = ImageBuilder, .Arguments = arguments, .ShallEnd = shallEnd});
}

void TDiscWriter::WriteImage(const TDiscDrive& drive, const QString& image,
                             const std::function<bool(const TWriteProgress&)>& shallEnd) const {
  // Both functions below share the report: lines of the error stream feed it, and the question
  // whether to end gets its present state, so the caller can decide by the action reached.
  TWriteReport report;
  RunDiscProgram({.Program = Writer,
                  .Arguments = {"-no_rc", "-as", "cdrecord", "-v", "dev=" + drive.Address, image},
                  .OnErrorLine = [&](const QString& line) { report.Read(line); },
                  .ShallEnd = [&] { return shallEnd(report.Now()); }});
}

void TDiscWriter::Eject(const TDiscDrive& drive, const TShallEnd& shallEnd) const {
  try {
    RunDiscProgram({.Program = Writer,
                    .Arguments = {"-no_rc", "-outdev", drive.Address, "-eject", "all"},
                    .ShallEnd = shallEnd});
  } catch (const EDiscProgramError& error) {
    // A tray that stays shut changes nothing of what is on the disc.
    TDefaultLogger::GetInstance()->Warn("TDiscWriter.Eject", ExceptionMessage(error));
  }
}
