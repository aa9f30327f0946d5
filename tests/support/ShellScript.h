#pragma once

#include "platform/files/SafeFile.h"

#include <QFile>

/// A program of the test's own, in the place of a real one.
inline void MakeProgram(const QString& file, const QByteArray& script) {
  WriteFileSafely(file, "#!/bin/sh\n" + script);
  QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
}
