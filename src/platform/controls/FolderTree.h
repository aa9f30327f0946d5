#pragma once

#include <QTimer>
#include <QTreeWidget>

#include <functional>

/// The folders of the computer, from the places where people keep photos: the pictures folder, the desktop,
/// the home folder, sticks and cards while they are plugged in, and the whole computer. Hidden folders are
/// left out. A folder is read when it is opened, and off the windows' thread.
class TFolderTree : public QTreeWidget {
  Q_OBJECT
 public:
  /// The names of the places are German, and pass through `translate`.
  explicit TFolderTree(QWidget* parent = nullptr, std::function<QString(const QString&)> translate = {});

  /// With a trailing slash; "" while nothing is selected.
  QString SelectedPath() const;
  /// Opens the way to the folder, below the nearest place, and selects it. False when it does not exist.
  bool BrowseTo(const QString& folder);
  /// Reads the open folders anew.
  void Rebuild();

 signals:
  /// Another folder is selected, by the user or by BrowseTo.
  void FolderChanged(const QString& folder);

 protected:
  void showEvent(QShowEvent* event) override;
  void hideEvent(QHideEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;

 private:
  void UpdatePlaces();
  void Read(QTreeWidgetItem& item);
  void TakeFolders(QTreeWidgetItem& item, QStringList names);

  std::function<QString(const QString&)> FTranslate;
  /// By FolderChanged. It goes with its item: another card may bring a folder of the same name.
  QPersistentModelIndex FNamedFolder;
  QIcon FFolderIcon;
  QTimer FPlacesTimer;
};
