#pragma once

#include "ordering/disc/CDBurningHelper.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "support/ShellScript.h"

#include <QTemporaryDir>

/// Two drives, and a script in the writer's place that prints what the writer prints about them. The first
/// drive always holds a written disc; the test says what the second does.
class TScriptedDrives {
 public:
  static constexpr char Blank[] = "echo 'Media status : is blank'; echo 'Media space  : 359844s'";
  static constexpr char Writes[] =
      "echo 'xorriso : UPDATE :    1 of    9 MB written (fifo 99%) [buf  50%]' >&2; sleep 0.2\n"
      "echo 'xorriso : UPDATE :    4 of    9 MB written (fifo 99%) [buf  50%]  56.0x.' >&2\n";
  /// After `Writes`: until it is told to end, and then it takes its time to release the drive.
  static constexpr char Stays[] =
      "trap 'sleep 0.3; echo released >> \"$0.calls\"; exit 1' TERM; while :; do sleep 0.05; done";

  TDiscEquipment With(const QByteArray& medium, const QByteArray& write = {}) const {
    RemoveFile(Script() + ".calls");
    MakeProgram(Script(), R"(case "$*" in
  *-devices) echo "0  -dev '/dev/sr0' rwrw-- :  'OPTIWERK' 'DVD-RW 24  '"; echo "1  -dev '/dev/sr1' rwrw-- :  '' ''";;
  *-eject*) echo "eject $3" >> "$0.calls";;
  *'/dev/sr0 -toc'*) echo 'Media status : is written , is closed';;
  *-toc*) )" + medium + R"(;;
  *cdrecord*) echo "write $5" >> "$0.calls"
)" + write + "\n;;\nesac\n");
    return {.Writer = {.Writer = Script()}};
  }
  /// What was done to the drives.
  QString Calls() const {
    const QString file = Script() + ".calls";
    return FileExists(file) ? QString(ReadFile(file)).trimmed().replace('\n', '|') : QString();
  }

 private:
  QString Script() const { return FFolder.filePath("writer"); }
  QTemporaryDir FFolder;
};
