/*
 * Remembers from one start to the next which projects passed a check, as a text file with one mark
 * on each line. The constructor reads the old marks into FKnown, which Contains asks, while Add
 * collects new ones in FPassed. Save writes FPassed alone, so a project that is not added again
 * drops out.
 */
#include "projects/files/PassedProjects.h"

#include "foundation/core/LoggedObject.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "projects/files/ProjectPaths.h"

namespace {
QByteArray MarkOfProject(const QString& projectFile) {
  QByteArray mark;
  for (const QString& file : {ProjectPaths::DatFileOf(projectFile), projectFile})
    mark += QByteArray::number(FileSize(file)) + ' ' + QByteArray::number(FileTime(file), 'g', 17) + ' ';
  return mark + projectFile.toUtf8();
}
}  // namespace

TPassedProjects::TPassedProjects(const QString& listName)
    : FFile(ProgramFolder() + "Temp/" + listName + ".txt") {
  try {
    if (FileExists(FFile))
      for (const QByteArray& line : ReadFile(FFile).split('\n'))
        if (!line.isEmpty()) FKnown += line;
  } catch (const EFileError& error) {
    LogExceptAction("TPassedProjects", "Create", error, eaRemoved, FFile, llWarn);
  }
}

bool TPassedProjects::Contains(const QString& projectFile) const {
  return FKnown.contains(MarkOfProject(projectFile));
}

void TPassedProjects::Add(const QString& projectFile) { FPassed += MarkOfProject(projectFile); }

void TPassedProjects::Save() const try {
  // Sets compare without regard to order, so an unchanged list is not written again.
  if (FPassed != FKnown) WriteFileSafely(FFile, QByteArrayList(FPassed.begin(), FPassed.end()).join('\n'));
} catch (const EFileError& error) {
  LogExceptAction("TPassedProjects", "Save", error, eaRemoved, FFile, llWarn);
}
