#pragma once

#include <QStringList>

#include <optional>
#include <vector>

/// Around work on a project's files that may fail halfway. Unless it is committed, the files get their old
/// content back at its end, and those that were not there are deleted. What fails then is only logged.
/// It does not outlast a kill, as a TProjectRewrite does, but may stand inside one and inside another.
class TFileRollback {
 public:
  /// Raises EFileError for a file that is there and cannot be read.
  explicit TFileRollback(const QStringList& files);
  ~TFileRollback();
  TFileRollback(const TFileRollback&) = delete;
  TFileRollback& operator=(const TFileRollback&) = delete;

  /// A file that the work has made.
  void AddNewFile(const QString& file) { FFiles.push_back({file, {}}); }
  void Commit() { FFiles.clear(); }

 private:
  struct TOldFile {
    QString Name;
    std::optional<QByteArray> Content;
  };
  std::vector<TOldFile> FFiles;
};
