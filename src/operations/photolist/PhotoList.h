#pragma once

#include "operations/photolist/PhotoOrder.h"
#include "operations/photolist/PhotoSearch.h"
#include "operations/pool/ChosenFiles.h"
#include "shell/thumbnails/ExplorerList.h"

class QMenu;

/// A list of photos, of a folder or of a pool: framed tiles that stand on the bottom of their cells, with
/// marks, hints, an order and a detail view. What it shows and sorts by is read once for each file, off the
/// windows' thread. No key deletes anything.
class TPhotoList : public TExplorerList {
  Q_OBJECT
 public:
  explicit TPhotoList(QWidget* parent = nullptr);

  /// Shows `file` under the name of the file that the customer chose, which is the item's TagText. Does not
  /// sort.
  TItem& AddPhoto(const QString& file, const QString& chosenFile);
  /// Leaves the folder shown so far, whose album is saved, and searches this one ("*.jpg;*.png"). When the
  /// photos have come, its album is loaded, they are sorted, and FolderShown is told.
  void ShowFolder(const QString& folder, const QString& masks);
  void SaveFolderAlbum();
  /// The FileName of the selected items, in list order.
  QStringList SelectedFiles() const;
  QStringList SelectedOrAllFiles() const;

  TPhotoOrder Order() const { return FOrder; }
  void SetOrder(TPhotoOrder order);  ///< and sorts
  /// At once by what is known, and again when the rest has been read. For whoever has added items.
  void SortPhotos();
  /// A folder is being searched, or files are being read for the order or the marks.
  bool IsReading() const {
    return FFolderSearch.IsRunning() || FFactsSearch.IsRunning() || FCopiesSearch.IsRunning();
  }

  /// The files that a pool has already, for the marks of this folder's photos. One that was replaced since
  /// loses its mark when the disk has been asked.
  void SetChosenFiles(TChosenFiles files);
  bool IsChosen(const TItem& item) const { return FChosenPhotos.contains(item.FileName); }
  /// What stands in the top right corner of an item's picture; a null picture for nothing. Asked while
  /// painting, so it must not read files.
  void SetMarks(std::function<QImage(const TItem&)> markOf);
  /// Fewer columns for a negative step. Tells ColumnsChanged, like the wheel.
  void Zoom(int step);
  /// Opens on a right click. It holds "Alles markieren" and "Markierung umkehren", which tell
  /// SelectionChanged; owners may add to it.
  QMenu& ContextMenu() const { return *FContextMenu; }
  /// Opens on a right click into the header of the detail view, and hides and shows its columns.
  QMenu& ColumnMenu() const { return *FColumnMenu; }

 signals:
  /// The folder has answered; nothing of it has been loaded yet.
  void FolderFound(const QString& folder);
  void FolderShown();
  /// The list stays empty.
  void FolderUnreadable();

 protected:
  void contextMenuEvent(QContextMenuEvent* event) override;

 private:
  void CreateDetailColumns();
  void CreateMenus();
  void FindChosenPhotos();
  void TakeFolder(const std::optional<QStringList>& files);
  QString HintOf(const TItem& item) const;

  TPhotoOrder FOrder;
  QHash<QString, TPhotoFacts> FFacts;  ///< by the items' FileName
  TChosenFiles FChosenFiles;
  QSet<QString> FChosenPhotos;            ///< of the list, found once and not while painting
  QHash<TPhotoAndCopy, bool> FAreCopies;  ///< as the disk told while this folder has been shown
  TPhotoSearch FFolderSearch, FFactsSearch, FCopiesSearch;
  QMenu *FContextMenu, *FColumnMenu;
};

/// The mark of photos that are in the pool already; null when the portal has none.
QImage LoadCheckMark();
