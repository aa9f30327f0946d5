#pragma once

#include "foundation/core/Types.h"

#include <QString>
#include <QStringList>

#include <vector>

struct TWinVersionNumber {
  int Major = 0, Minor = 0;
};

struct TAntiVirusInfo {
  QString DisplayName;
  quint32 ProductState = 0;
};

enum TShellOpenOperation { sooDefault, sooEdit, sooExplore, sooOpen, sooPrint };

/// How the window of a started program should appear. The desktop decides that here; callers keep saying it.
enum TShowMode {
  smHide,
  smNormal,
  smShowMinimized,
  smShowMaximized,
  smShowNoActivate,
  smShow,
  smMinimize,
  smShowMinNoActive,
  smShowNa,
  smRestore
};

/// The one place where the program asks the system about itself and starts other programs. The names speak of
/// the system that orders and reports have always described; the values have the same shape here.
///
/// Parameters are a list, so that nobody has to quote them.
class IOsTools : public IBaseInterface {
 public:
  virtual TWinVersionNumber GetWinVersionNumber() const = 0;
  virtual QString GetWinVersion() const = 0;             ///< "Debian GNU/Linux 12 (bookworm) x64"
  virtual QString GetWinServicepack() const = 0;         ///< "(Version 6.1, Build 0)"
  virtual QString GetWinLanguageCodeISO639() const = 0;  ///< "de"

  /// Opens a file, folder, address or program without waiting. A result below 33 is a failure, 2 a missing
  /// file.
  virtual quint32 ShellOpen(const QString& Filename, const QStringList& Params = {}) = 0;
  virtual quint32 ShellOpen(const QString& Filename, TShellOpenOperation Operation,
                            const QStringList& Params = {}) = 0;
  /// Only for a file that exists, with the operation as a word: "OPEN", "EDIT", "EXPLORE" or "PRINT".
  virtual quint32 ShellOpen(const QString& Filename, const QString& Verb, const QStringList& Params) = 0;

  /// Runs a program to its end while the windows stay alive, so handlers can run inside the call. True when
  /// it ran, whatever its exit code.
  virtual bool ShellOpenAndWait(const QString& Filename, const QStringList& Parameter,
                                TShowMode ShowMode) = 0;
  /// Opens a program of that folder, in which it also works, and waits.
  virtual bool ShellOpenAndWait(const QString& Filename, const QString& Directory,
                                const QStringList& Parameter, TShowMode ShowMode) = 0;

  virtual qint64 GetAvaliableMemoryMB() const = 0;
  virtual qint64 GetTotalMemoryMB() const = 0;
  virtual std::vector<TAntiVirusInfo> GetAntiVirInfo() const = 0;
  virtual QString IsAdmin() const = 0;  ///< "Administrator" or "Benutzer"
  virtual bool GetDiskFreeSpace(const QString& DirectoryName, qint64& FreeBytesAvailableCurrentUser,
                                qint64& TotalNumberOfBytes,
                                qint64* TotalNumberOfFreeBytes = nullptr) const = 0;
  virtual TIntSize GetScreenResolution() const = 0;
};
