/*
 * Declares the logged implementation of IOsTools. Its only field is the platform tools object,
 * needed while ShellOpenAndWait waits for a program; the other calls work without it.
 */
#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/core/PlatformTools.h"
#include "foundation/tools/IOsTools.h"

class TOsTools : public TLoggedInterfacedObject, public IOsTools {
  LOGGED_CLASS(TOsTools)
 public:
  /* Raises EParamNotAssignedException for a null pointer, so an existing object has its platform
     tools. */
  explicit TOsTools(std::shared_ptr<IPlatformTools> PlatformTools);

  TWinVersionNumber GetWinVersionNumber() const override;
  QString GetWinVersion() const override;
  QString GetWinServicepack() const override;
  QString GetWinLanguageCodeISO639() const override;
  /* C++ takes default arguments from the type the call is made through, not from the override that
     runs. Keep them here equal to those in IOsTools. */
  quint32 ShellOpen(const QString& Filename, const QStringList& Params = {}) override;
  quint32 ShellOpen(const QString& Filename, TShellOpenOperation Operation,
                    const QStringList& Params = {}) override;
  quint32 ShellOpen(const QString& Filename, const QString& Verb, const QStringList& Params) override;
  bool ShellOpenAndWait(const QString& Filename, const QStringList& Parameter, TShowMode ShowMode) override;
  bool ShellOpenAndWait(const QString& Filename, const QString& Directory, const QStringList& Parameter,
                        TShowMode ShowMode) override;
  qint64 GetAvaliableMemoryMB() const override;
  qint64 GetTotalMemoryMB() const override;
  std::vector<TAntiVirusInfo> GetAntiVirInfo() const override;
  QString IsAdmin() const override;
  bool GetDiskFreeSpace(const QString& DirectoryName, qint64& FreeBytesAvailableCurrentUser,
                        qint64& TotalNumberOfBytes, qint64* TotalNumberOfFreeBytes = nullptr) const override;
  TIntSize GetScreenResolution() const override;

 private:
  /* Shared ownership keeps the tools alive for as long as this object. */
  std::shared_ptr<IPlatformTools> FPlatformTools;
};
