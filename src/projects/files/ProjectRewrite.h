#pragma once

#include <QString>

/// Lets a project's file and its page document change together. While it lives, their earlier state is kept
/// in the projects folder; unless it is committed, that state comes back at its end, and after a kill with
/// UndoBrokenOff. Photos and previews are not kept.
class TProjectRewrite {
 public:
  /// Raises EFileError when the state cannot be kept.
  explicit TProjectRewrite(const QString& projectFile);
  ~TProjectRewrite();
  TProjectRewrite(const TProjectRewrite&) = delete;
  TProjectRewrite& operator=(const TProjectRewrite&) = delete;

  /// Once both files are written. Raises EFileError.
  void Commit();

  /// For all projects of the folder, while no rewrite is under way. One that was deleted stays so.
  static void UndoBrokenOff(const QString& projectsFolder);

 private:
  const QString FProjectFile;
};
