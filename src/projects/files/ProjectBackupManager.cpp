/*
 * Copies the two files of a project into its backup folder under names that carry a time, and
 * brings the newest pair back. Two series share that folder and differ in the length of their
 * stamps: eight digits for a day, fourteen for a state. BackupProject writes a state, makes it the
 * copy of the day if that is lacking, and has Prune shorten both series.
 * ResetProjectToMostCurrentBackup takes the first pair from GetBackupFilenames, which sorts by the
 * times that GetDateTimeOfBackupFilename reads from the names.
 */
#include "projects/files/ProjectBackupManager.h"

#include "foundation/tools/FileServices.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"

namespace {

constexpr int SeriesLength = 10;
constexpr qsizetype DayStamp = 8, SecondStamp = 14;  // "yyyymmdd", "yyyymmddhhnnss"

/// What stands between the dot and "DAT" or "PRJ".
QString StampOf(const QString& fileName) { return ExtensionOf(fileName).mid(1).chopped(3); }

// An empty text passes as a number, so the length has to be checked as well.
bool IsNumber(const QString& text) {
  return std::ranges::all_of(text, [](QChar letter) { return letter >= '0' && letter <= '9'; });
}

/// The copies of the page document with stamps of that length, by stamp.
QMap<QString, QString> SeriesIn(const QString& folder, qsizetype stampLength) {
  // The map sorts by stamp, and digits of equal length sort like the times they stand for: first()
  // is the oldest copy, last() the newest. An extension such as ".20240131DAT" has 12 characters,
  // 8 for the stamp and 4 for the dot and the kind.
  QMap<QString, QString> series;
  for (const QString& name : ListFiles(folder, "*dat"))
    if (ExtensionOf(name).size() == stampLength + 4 && GetDateTimeOfBackupFilename(name) != 0)
      series.insert(StampOf(name), folder + name);
  return series;
}

/// A state must count as newer than those before it, also when the clock has been put back meanwhile, as it
/// is every autumn.
QString StampOfNewState(const QString& folder, TDateTime now) {
  constexpr auto pattern = "yyyymmddhhnnss";
  const QString stamp = FormatDateTime(pattern, now);
  const QMap<QString, QString> states = SeriesIn(folder, SecondStamp);
  // If the last state is 20241027025930 and the clock is back at 20241027020000, the new one is
  // stamped one second after the last, 20241027025931. An equal stamp is kept, so two backups
  // within one second share a name.
  if (states.isEmpty() || states.lastKey() <= stamp) return stamp;
  constexpr TDateTime second = 1.0 / 86'400;
  return FormatDateTime(pattern, GetDateTimeOfBackupFilename(states.last()) + second);
}

QString ProjectCopyOf(const QString& datCopy) { return datCopy.chopped(3) + "prj"; }

void Copy(const QString& source, const QString& target) {
  if (!TFileOperation().FileCopy(source, target))
    Raise(EFileSystemException(Format("Copying file \"%s\" to \"%s\" failed", {source, target}),
                               TSource(source)));
}

}  // namespace

void BackupProject(const QString& projectsFolder, const QString& projectId) {
  const QString project = WithTrailingSlash(projectsFolder) + projectId + ".prj";
  try {
    TProjectBackupManager().BackupProject(project);
  } catch (const std::exception& error) {
    LogExceptAction("DtpTools", "BackupProject", error, eaRemoved, project, llWarn);
  }
}

TDateTime GetDateTimeOfBackupFilename(const QString& fileName) {
  // StampOf cuts off the dot and three more characters, and chopped() must not be asked for more
  // than there is.
  if (ExtensionOf(fileName).size() < 4) return 0;
  const QString stamp = StampOf(fileName);
  if ((stamp.size() != DayStamp && stamp.size() != SecondStamp) || !IsNumber(stamp)) return 0;
  // The stamp of a day ends before the time, so the missing parts are filled with zeros:
  // "20240131" is read as "31.01.2024 00:00:00".
  const auto part = [&stamp](qsizetype at) { return stamp.mid(at, 2).leftJustified(2, '0'); };
  return TextToDateTime(part(6) + '.' + part(4) + '.' + stamp.left(4) + ' ' + part(8) + ':' + part(10) + ':' +
                        part(12))
      .value_or(0);
}

QStringList TProjectBackupManager::GetBackupFilenames(const QString& datFilename) {
  if (!FileExists(datFilename))
    Raise(EFileNotExists(Format("File \"%s\" does not exist", {datFilename}), TSource(datFilename)));
  const QString place = QualifiedName("GetBackupFilenames", this);
  const QString folder = ProjectPaths::BackupFolderOf(datFilename);
  if (!FolderExists(folder))
    GetLogger()->Warn(place, Format("Backup-folder of \"%s\" does not exist", {datFilename}));

  QStringList copies;
  for (const QString& name : ListFiles(folder, "*dat")) {
    const QString copy = folder + name;
    if (GetDateTimeOfBackupFilename(copy) != 0 && FileExists(ProjectCopyOf(copy)))
      copies << copy;
    else
      GetLogger()->Warn(place, Format("Name of backup-file \"%s\" is wrong or corresponding backup of "
                                      "project-file \"%s\" does not exist. It is deleted from list",
                                      {copy, ProjectCopyOf(copy)}));
  }
  // The copy of a day counts as midnight and so comes behind the later states of that day.
  std::ranges::stable_sort(copies, std::greater(), GetDateTimeOfBackupFilename);
  return copies;
}

bool TProjectBackupManager::HasNewestBackup(const QString& datFilename) const {
  const QString folder = ProjectPaths::BackupFolderOf(datFilename);
  const QStringList copies = ListFiles(folder, "*DAT;*PRJ");
  // Both kinds are searched, so a newest copy of which only one file has arrived is found too, and
  // then fails the test for the other.
  const auto newest = std::ranges::max_element(copies, {}, GetDateTimeOfBackupFilename);
  if (newest == copies.end()) return false;
  const QString copy = folder + newest->chopped(3);
  return HasContent(copy + "DAT") && HasContent(copy + "PRJ");
}

void TProjectBackupManager::BackupProject(const QString& projectFilename) {
  try {
    const QString dat = ProjectPaths::DatFileOf(projectFilename);
    const QString folder = ProjectPaths::BackupFolderOf(dat);
    if (!CreateFolder(folder))
      Raise(EDirectoryException(
          Format("Directory \"%s\" for backups could not be created successfully", {folder}),
          TSource(folder)));

    const TDateTime now = FDateTools->CurrentDateTime();
    const QString today = FormatDateTime("yyyymmdd", now), newest = StampOfNewState(folder, now);
    // The name keeps its dot, so "7.dat" with a stamp and a kind becomes "7.20240131101500DAT".
    const QString name = folder + ChangeExtension(FileNameOf(dat), ".");
    const QString state = name + newest, day = name + today;
    // On a full disk the larger one fails first and leaves nothing behind.
    Copy(dat, state + "DAT");
    Copy(projectFilename, state + "PRJ");
    // If either file of the day is lacking, both are put there from this state, because a pair
    // must belong together. The PRJ goes first: copies are listed by their DAT, and a break in
    // between then leaves none without its partner.
    if (!FileExists(day + "DAT") || !FileExists(day + "PRJ"))
      for (const char* kind : {"PRJ", "DAT"})
        if (!LinkFileTo(state + kind, day + kind)) Copy(state + kind, day + kind);
    // The length of each stamp tells Prune which series to shorten.
    for (const QString& stamp : {today, newest}) Prune(folder, stamp);
  } catch (const std::exception& error) {
    LogExceptAction("BackupProject", error, eaWrapped);
    Raise(EBackupProjectException(Format("Error \"%s\" while creating backup for project \"%s\"",
                                         {ExceptionMessage(error), projectFilename})));
  }
}

void TProjectBackupManager::Prune(const QString& folder, const QString& newStamp) const {
  QMap<QString, QString> series = SeriesIn(folder, newStamp.size());
  if (series.size() <= SeriesLength) return;
  // After the clock has been put back, today can be the smallest stamp of its series. Taking it
  // out first keeps the copy just made from being deleted as the oldest.
  series.remove(newStamp);
  const QString oldest = series.first();
  for (const QString& file : {oldest, ProjectCopyOf(oldest)})
    if (!RemoveFile(file))
      GetLogger()->Warn(QualifiedName("BackupProject", this), Format("Deleting file \"%s\" failed", {file}));
}

void TProjectBackupManager::ResetProjectToMostCurrentBackup(const QString& projectFilename) {
  const TRaisedIn place(QualifiedName("ResetProjectToInitialState", this));
  try {
    const QString dat = ProjectPaths::DatFileOf(projectFilename);
    const QStringList copies = GetBackupFilenames(dat);
    if (copies.isEmpty())
      Raise(ENoBackupsFound(Format("No backups found for project \"%s\"", {projectFilename})), place);
    std::optional<TProjectRewrite> rewrite;
    // Must stand before the first copy: if one of the two fails, the destructor of the rewrite
    // puts the earlier files back. Without a project file there is no earlier state to keep, and
    // the copies are made directly.
    if (FileExists(projectFilename)) rewrite.emplace(projectFilename);
    Copy(copies.first(), dat);
    Copy(ProjectCopyOf(copies.first()), projectFilename);
    if (rewrite) rewrite->Commit();
  } catch (const ENoBackupsFound& error) {
    // Caught ahead of the general handler, which would wrap it and hide from the caller that there
    // are simply no backups.
    LogExceptAction("ResetProjectToMostCurrentBackup", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("ResetProjectToMostCurrentBackup", error, eaWrapped);
    Raise(EResetProjectToMostCurrentBackupException(
              Format("Error \"%s\" while reset project \"%s\" to most current backup",
                     {ExceptionMessage(error), projectFilename})),
          place);
  }
}
