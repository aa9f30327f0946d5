/*
 * Answers questions about the system through the platform functions and starts other programs. The
 * opening calls narrow down to one: the form with a word checks the file and turns the word into
 * an operation, the shortest form supplies sooDefault, and the form with an operation does the
 * opening and logs the outcome. ShellOpenAndWait goes through RunProgram instead and keeps
 * messages flowing through FPlatformTools.
 */
#include "foundation/tools/OsTools.h"

#include "foundation/core/EnumTools.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"
#include "platform/net/Address.h"
#include "platform/system/Programs.h"
#include "platform/system/SystemInfo.h"
#include "platform/system/Volumes.h"
#include "platform/text/Format.h"

#include <cerrno>

namespace {
constexpr qint64 Megabyte = 1 << 20;
constexpr quint32 LowestSuccess = 33;
}  // namespace

TOsTools::TOsTools(std::shared_ptr<IPlatformTools> PlatformTools) : FPlatformTools(std::move(PlatformTools)) {
  // Refusing null here lets ShellOpenAndWait use the pointer without a test.
  if (!FPlatformTools) Raise(EParamNotAssignedException("PlatformTools"));
}

TWinVersionNumber TOsTools::GetWinVersionNumber() const {
  const TSystemVersion version = SystemVersion();
  return {version.Major, version.Minor};
}

QString TOsTools::GetWinVersion() const { return SystemName(); }

QString TOsTools::GetWinServicepack() const {
  const TSystemVersion version = SystemVersion();
  return Format("(Version %d.%d, Build %d)", {version.Major, version.Minor, version.Build});
}

QString TOsTools::GetWinLanguageCodeISO639() const { return UserLanguage(); }

quint32 TOsTools::ShellOpen(const QString& Filename, const QStringList& Params) {
  return ShellOpen(Filename, sooDefault, Params);
}

// Exploring a file opens the folder that holds it; a name that is no existing file is passed on as
// it is. Printing never reaches the shell and yields srNoProgramForIt. The log names what the
// caller asked for, not the folder opened in its place.
quint32 TOsTools::ShellOpen(const QString& Filename, TShellOpenOperation Operation,
                            const QStringList& Params) {
  // Desktops here have one way to open a thing, and none to print it.
  const QString target =
      Operation == sooExplore && FileExists(Filename) ? FolderOf(ResolvePath(Filename)) : Filename;
  const quint32 result = Operation == sooPrint ? srNoProgramForIt : OpenWithShell(target, Params);
  const QString module = QualifiedName("ShellOpen", this);
  // Addresses go through AddressForLog before they are written; plain paths are logged unchanged.
  const QString logged = Filename.contains("://") ? AddressForLog(Filename) : Filename;
  if (result < LowestSuccess)
    GetLogger()->Warn(module,
                      Format("Could not open \"%s\" Errorcode: %s", {logged, QString::number(result)}));
  else
    GetLogger()->Info(module, Format("Opening \"%s\"", {logged}));
  return result;
}

quint32 TOsTools::ShellOpen(const QString& Filename, const QString& Verb, const QStringList& Params) {
  // The words stand in the order of TShellOpenOperation, with the empty one in the place of
  // sooDefault. "EDIT" at index 1 matches sooEdit, so a change to the enum needs the same change
  // here.
  static constexpr const char* Verbs[] = {"", "EDIT", "EXPLORE", "OPEN", "PRINT"};
  if (!FileExists(Filename)) {
    GetLogger()->Warn(QualifiedName("ShellOpen", this),
                      Format("Cannot execute file \"%s\". File is missing. %d will be returned",
                             {Filename, qint64{srFileMissing}}));
    return srFileMissing;
  }
  const auto operation = FindWord<TShellOpenOperation>(Verbs, Verb, Qt::CaseInsensitive);
  // Tests whether a word was found, not its value, since sooDefault is 0.
  if (!operation) return srNoProgramForIt;
  return ShellOpen(Filename, *operation, Params);
}

bool TOsTools::ShellOpenAndWait(const QString& Filename, const QStringList& Parameter, TShowMode ShowMode) {
  return ShellOpenAndWait(Filename, {}, Parameter, ShowMode);
}

bool TOsTools::ShellOpenAndWait(const QString& Filename, const QString& Directory,
                                const QStringList& Parameter, TShowMode /*ShowMode*/) {
  const QString module = QualifiedName("ShellOpenAndWait", this);
  const QString program =
      ResolvePath(Directory.isEmpty() ? Filename : WithTrailingSlash(Directory) + Filename);
  if (!FileExists(program)) {
    GetLogger()->Warn(
        module, Format("Cannot execute file \"%s\". File not found. False will be returned", {Filename}));
    return false;
  }
  const auto exitCode =
      RunProgram({program, Parameter, Directory, [this] { FPlatformTools->ProcessMessages(); }});
  // Asks whether there is an exit code at all. A program that ends with 0 passes this test and is
  // reported as run.
  if (!exitCode) {
    GetLogger()->Warn(module, Format("Call to ShellExecuteEx returned false with error-code %d", {errno}));
    return false;
  }
  GetLogger()->Info(module, Format("File \"%s\" with parameter \"%s\" returned with exit-code %d",
                                   {Filename, Parameter.join(u' '), *exitCode}));
  return true;
}

// Integer division drops the remainder: 1,572,864 bytes, one and a half megabytes, give 1.
qint64 TOsTools::GetAvaliableMemoryMB() const { return PhysicalMemory().Available / Megabyte; }
qint64 TOsTools::GetTotalMemoryMB() const { return PhysicalMemory().Total / Megabyte; }

std::vector<TAntiVirusInfo> TOsTools::GetAntiVirInfo() const {
  return {};  // no security centre here that knows the scanners
}

QString TOsTools::IsAdmin() const { return IsAdministrator() ? "Administrator" : "Benutzer"; }

bool TOsTools::GetDiskFreeSpace(const QString& DirectoryName, qint64& FreeBytesAvailableCurrentUser,
                                qint64& TotalNumberOfBytes, qint64* TotalNumberOfFreeBytes) const {
  const auto space = VolumeSpace(DirectoryName);
  // Leaves before any argument is written, so the caller's values survive a failure.
  if (!space) return false;
  FreeBytesAvailableCurrentUser = space->Available;
  TotalNumberOfBytes = space->Total;
  if (TotalNumberOfFreeBytes) *TotalNumberOfFreeBytes = space->Free;
  return true;
}

TIntSize TOsTools::GetScreenResolution() const {
  const QSize size = ScreenResolution();
  // A default QSize is -1 by -1; the test keeps such values from reaching callers, who get a
  // default TIntSize instead.
  return size.isValid() ? TIntSize{size.width(), size.height()} : TIntSize{};
}
