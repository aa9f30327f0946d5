#pragma once

#include "editors/creative/context/SheetPanel.h"

#include <QSet>

class QBoxLayout;
class QComboBox;
class TExplorerList;

/// What tells one sheet from the others.
struct TResourceKind {
  TEditorTab Tab;
  QString Word;  ///< as the library and "Resources.xml" call it
  QString ListName, CategoriesName, MoreName, MoreCaption;
  QString ZoomName;  ///< of both buttons, before "Plus" and "Minus"
};

/// One sheet of the right panel: categories over a list of tiles, and buttons below it.
class TResourceSheet : public TPanel {
  Q_OBJECT
 public:
  /// Keeps `columns` current.
  TResourceSheet(const TResourceKind& kind, int& columns);

  /// A second box, which narrows the choice.
  QComboBox* AddFilter(const QString& name, const QString& hint);
  /// One with its caption, in a row of its own; and one with only its icon, into the bar.
  void AddButton(QToolButton* button);
  void AddToBar(QToolButton* button);

  QString CategoryId() const;
  QString SelectedFile() const;  ///< empty without one
  /// By its name without folder and extension; nothing is selected when the list lacks it.
  void SelectFile(const QString& file);
  void ShowLastTile(bool visible);
  /// Keeps the pictures of its first tiles on the disk. They are read when the sheet is first shown.
  void SaveThumbnailsAlbum();

  const TResourceKind Kind;
  QStringList CategoryIds;
  QComboBox* Categories;
  TExplorerList* List;
  QToolButton* More;
  bool HasContent = false;

 protected:
  void showEvent(QShowEvent* event) override;

 private:
  void LoadThumbnailsAlbum();
  void AddToAlbum(const QString& file);

  QBoxLayout *FBoxes, *FButtons, *FBar;
  const QImage FLastTile;
  QSet<QString> FAlbum;  ///< the files whose pictures it holds
  bool FIsAlbumRead = false, FIsAlbumChanged = false;
};
