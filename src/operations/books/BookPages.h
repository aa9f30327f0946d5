#pragma once

#include <QString>

#include <functional>
#include <vector>

class TdtpDocument;
class TXmlDocument;

/// A book grows and shrinks: its pages, its cover, the furniture of its first and last page, and the counts
/// in `project`. Saving, drag-and-drop hints and the size of the spine title's font are the caller's.
class TBookPages {
 public:
  /// All must outlive it.
  TBookPages(TXmlDocument& project, const QString& projectFile, TdtpDocument& document)
      : FProject(project), FProjectFile(projectFile), FDocument(document) {}

  /// Whether the document begins with the cover of a photo book or a print book.
  bool HasBookCover() const;

  /// Gives the index of the first new page: a softcover book keeps its outer pages in place. The project's
  /// file is written on the way, but before anything in it has changed.
  int Insert(int index, int count);
  /// Does nothing without a book's cover, and never takes that.
  void Delete(const std::vector<int>& indexes);
  void Move(int from, int to);
  /// Document and project file are written one after the other. Where the program ended in between, this
  /// gives the project the page count and the spine of the document. True when it had to.
  bool MendPageCount();

  std::function<void(int done)> OnPageInserted;  ///< how many of those that are being inserted

  /// By what was inserted or deleted last.
  bool HasSpineChanged() const { return FHasSpineChanged; }

 private:
  void FollowPageCount(int oldCount);
  void WritePageCount();
  void RenewFurniture(int index);

  TXmlDocument& FProject;
  const QString FProjectFile;
  TdtpDocument& FDocument;
  bool FHasSpineChanged = false;
};
