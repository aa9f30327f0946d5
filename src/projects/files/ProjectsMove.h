#pragma once

#include <QStringList>

#include <functional>

/// The answer to a project that the new folder has already.
struct TProjectsMoveConflictMsgResult {
  bool ForAll = false, Replace = false, Cancel = false;
};

/// Takes all projects to another projects folder: copies them, has the new folder stored, and only then
/// deletes what it has copied. One of which something is still to come (LateFiles.h), or whose copy is not
/// whole, stays where it is. For any thread; the callbacks come on that thread.
class TProjectsMove {
 public:
  TProjectsMove(const QString& sourceFolder, const QString& targetFolder);

  std::function<TProjectsMoveConflictMsgResult(const QString& projectName)> OnConflict;
  /// Once when a project is copied or skipped, and once when its source is done with.
  std::function<void()> OnProgress;
  /// Makes the target the projects folder. When it raises, the move has failed.
  std::function<void(const QStringList& copiedIds)> OnCopied;

  /// False when it was cancelled. Then, and when it raises, the source is as it was and what was new in the
  /// target is gone again; a project that the user chose to replace there stays replaced.
  bool Run();
  bool HasLeftProjects() const { return FHasLeftProjects; }
  /// The projects that stay in the source, while the target has another project of their name.
  const QStringList& SkippedIds() const { return FSkippedIds; }
  /// The projects that are still to be moved, while the target has none of their name.
  const QStringList& LateIds() const { return FLateIds; }

  static int CountProjects(const QString& folder);
  /// Of its projects with their folders, and a tenth to spare.
  static qint64 RequiredBytes(const QString& folder);
  /// Whether the customer has only projects in the target, and neither folder lies in one of the other's.
  static bool IsAllowedTarget(const QString& sourceFolder, const QString& targetFolder);

 private:
  bool CopyProjects();
  /// False when the target does not hold all of it.
  bool CopyProject(const QString& file, const QString& id) const;

  const QString FSourceDir, FTargetDir;
  QStringList FCopiedIds, FSkippedIds, FLateIds, FNewIds;
  bool FHasLeftProjects = false;
};
