#pragma once

#include <QStringList>

/// Lets a project's file and its page document change together. While it lives, their earlier state is kept
/// in the projects folder; unless it is committed, that state comes back at its end, and after a kill with
/// UndoBrokenOff, but not over the work of another user. Photos and previews are not kept.
///
/// One may stand inside another of the same project. What it commits can still be undone by the outer one,
/// and a kill leads back to the state before the outermost.
class TProjectRewrite {
 public:
  /// Raises EFileError when the state cannot be kept.
  explicit TProjectRewrite(const QString& projectFile);
  ~TProjectRewrite();
  TProjectRewrite(const TProjectRewrite&) = delete;
  TProjectRewrite& operator=(const TProjectRewrite&) = delete;

  /// A file that the work has made, and that goes when this is undone. After a kill it is left over.
  void AddNewFile(const QString& file) { FNewFiles << file; }
  /// Once both files are written. Raises EFileError.
  void Commit();

  /// For all projects of the folder, but for those whose rewrite is under way. One that was deleted stays so.
  static void UndoBrokenOff(const QString& projectsFolder);

 private:
  void End();

  const QString FProjectFile, FKey;
  int FDepth = 0;  ///< how many others stand around it
  QStringList FNewFiles;
  bool FHasEnded = false;
};
