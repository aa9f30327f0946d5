/*
 * Answers questions about the computer from Qt, the kernel's files and the group database. The
 * functions do not depend on each other and share no state. Where an answer cannot be read, a
 * default such as zeros, false or an empty size comes back instead of an error.
 */
#include "platform/system/SystemInfo.h"

#include <grp.h>
#include <unistd.h>

#include <QFile>
#include <QGuiApplication>
#include <QLocale>
#include <QRegularExpression>
#include <QScreen>

TSystemVersion SystemVersion() {
  // "6.1.0-18-amd64" gives 6, 1, 0. A missing third number is captured as empty text, which toInt
  // turns into 0.
  static const QRegularExpression Numbers("^(\\d+)\\.(\\d+)(?:\\.(\\d+))?");
  const auto match = Numbers.match(QSysInfo::kernelVersion());
  return {match.captured(1).toInt(), match.captured(2).toInt(), match.captured(3).toInt()};
}

QString SystemName() {
  const bool is64BitIntel = QSysInfo::currentCpuArchitecture() == "x86_64";
  return QSysInfo::prettyProductName() + (is64BitIntel ? " x64" : " x86");
}

QString UserLanguage() {
  // A system without a language of its own speaks English.
  const QString name = QLocale::system().name().section(u'_', 0, 0);
  return name.size() < 2 ? "en" : name;
}

bool IsAdministrator() {
  if (geteuid() == 0) return true;
  // The first call only counts the groups, the second fetches them.
  std::vector<gid_t> groups(static_cast<size_t>(std::max(0, getgroups(0, nullptr))));
  groups.resize(static_cast<size_t>(std::max(0, getgroups(static_cast<int>(groups.size()), groups.data()))));
  return std::any_of(groups.begin(), groups.end(), [](gid_t id) {
    // The name in the entry points into this buffer, so it must be compared before the buffer
    // goes.
    std::vector<char> buffer(1 << 16);
    group entry, *found = nullptr;
    getgrgid_r(id, &entry, buffer.data(), buffer.size(), &found);
    return found && QStringList({"sudo", "wheel", "admin"}).contains(found->gr_name);
  });
}

TMemoryInfo PhysicalMemory() {
  TMemoryInfo memory;
  QFile source("/proc/meminfo");
  if (!source.open(QIODevice::ReadOnly)) return memory;
  // "MemTotal:       32768000 kB"
  for (const QByteArray& line : source.readAll().split('\n')) {
    // The line above gives 32768000 * 1024 = 33554432000.
    const auto bytes = [&line] { return line.simplified().split(' ').value(1).toLongLong() * 1024; };
    if (line.startsWith("MemTotal:")) memory.Total = bytes();
    if (line.startsWith("MemAvailable:")) memory.Available = bytes();
  }
  return memory;
}

QSize ScreenResolution() {
  // Qt's size is in logical pixels: 1920x1080 at a ratio of 2 gives 3840x2160.
  const QScreen* screen = qGuiApp ? QGuiApplication::primaryScreen() : nullptr;
  return screen ? screen->size() * screen->devicePixelRatio() : QSize();
}
