#pragma once

#include <QSize>
#include <QString>

/// What orders, usage events and reports tell about the computer. All of it may be asked from any thread and
/// before there is a window.

struct TSystemVersion {
  int Major = 0, Minor = 0, Build = 0;
};
TSystemVersion SystemVersion();
QString SystemName();    ///< "Debian GNU/Linux 12 (bookworm) x64"
QString UserLanguage();  ///< two or three letters, "de"

/// Whether the user may administer this computer (with a password or without).
bool IsAdministrator();

struct TMemoryInfo {
  qint64 Available = 0, Total = 0;  ///< in bytes
};
TMemoryInfo PhysicalMemory();

/// Of the main screen, in its own pixels; empty in a program without screen.
QSize ScreenResolution();
