#pragma once

#include "foundation/core/LoggedObject.h"
#include "shell/thumbnails/ExplorerList.h"
#include "shell/thumbnails/ThumbnailAlbum.h"

/// Before templates are deleted: whether the customer means so many.
bool AskToDeleteTemplates(qint64 count);

/// The grid of template files: suggestions, favourites and design frames. Zoomed between one and five
/// columns; selected ones can be deleted together with their data files.
class TThumbnailListView : public TExplorerList {
  Q_OBJECT
 public:
  explicit TThumbnailListView(QWidget* owner = nullptr);
  ~TThumbnailListView() override;

  TThumbnailItem& AddItem(const QString& fileName);
  void ClearItems() { Clear(); }
  void RefreshItems() { RefreshAll(); }
  /// Asks first.
  void DeleteItems();

  /// Of the first selected item; -1 and 0 without one.
  int SelectedPathIndex() const;
  qint64 SelectedItemTag() const;
  bool SelectedPathExists() const;

  /// Gives the cells the proportions of a bitmap or an image file. Raise EInvalidParamException for a side
  /// that is no length, EReadException for a file that is no picture; a missing file changes nothing.
  void SetThumbsManagerAspectRatio(int bitmapWidth, int bitmapHeight);
  void SetThumbsManagerAspectRatio(const QString& fileName);

  QColor GetSelectionColor() const { return Colors().SelectedBorder; }
  void SetSelectionColor(QColor value);
  /// Only kept for its owner; the columns that are shown are those of SetColumns.
  int GetDisplayColumns() const { return FDisplayColumns; }
  void SetDisplayColumns(int value) { FDisplayColumns = value; }

 private:
  QString RaisedIn(const QString& method) const {
    return QualifiedName(method, TypeName<TThumbnailListView>());
  }

  QString FAlbumFolder;  ///< whose album was read
  int FDisplayColumns = 0;
};
