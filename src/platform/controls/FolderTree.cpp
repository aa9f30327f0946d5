/*
 * Shows folders as a tree whose top rows are the places and whose deeper rows are filled on
 * demand. Expanding a row starts Read, which lists the folder on a thread of its own and hands the
 * names back through the event queue to TakeFolders, which merges them into the rows already
 * there. BrowseTo does not wait for that: it makes the rows on its way at once and marks them, so
 * that a late list does not remove them. Rows are recognised by the path they carry, and a timer
 * keeps the places current while the tree is visible.
 */
#include "platform/controls/FolderTree.h"

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/system/Volumes.h"
#include "platform/text/Text.h"

#include <QCoreApplication>
#include <QDir>
#include <QHeaderView>
#include <QPainter>
#include <QPainterPath>
#include <QPointer>
#include <QStandardPaths>

#include <algorithm>
#include <thread>

namespace {
// Paths end with a slash, which makes startsWith a test for whole folder names: "/a/" is no
// beginning of "/ab/".
constexpr int PathRole = Qt::UserRole;
constexpr int OnTheWayRole = Qt::UserRole + 1;  ///< the tree was sent there, so it shows even when hidden
constexpr int PlacesMilliseconds = 2000;

enum class TPlaceSign { Folder, Pictures, Screen, Home, Stick, Computer };

QIcon DrawPlaceSign(TPlaceSign sign) {
  // 40 pixels at a ratio of 2 give 20 by 20 units, in which the shapes below are measured.
  QPixmap picture(40, 40);
  picture.setDevicePixelRatio(2);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  const bool isFolder = sign == TPlaceSign::Folder;
  painter.setPen(
      QPen(QColor(isFolder ? "#d9a147" : "#1f7a74"), 1.3, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
  painter.setBrush(QColor(isFolder ? "#f9d88a" : "#e9f2f0"));
  switch (sign) {
    case TPlaceSign::Folder:
      painter.drawPolygon(
          QPolygonF({{2.5, 4.5}, {7.5, 4.5}, {9.5, 6.5}, {17.5, 6.5}, {17.5, 16}, {2.5, 16}}));
      break;
    case TPlaceSign::Pictures:
      painter.drawRoundedRect(QRectF(2.5, 4, 15, 12), 1.5, 1.5);
      painter.drawPolyline(QPolygonF({{3, 14.5}, {8, 10}, {11, 12.5}, {14, 9.5}, {17, 12.5}}));
      painter.drawEllipse(QPointF(6, 7.3), 0.6, 0.6);
      break;
    case TPlaceSign::Screen:
      painter.drawRoundedRect(QRectF(2.5, 4, 15, 9.5), 1.5, 1.5);
      painter.drawLine(QLineF(10, 13.5, 10, 16.5));
      painter.drawLine(QLineF(6.5, 16.5, 13.5, 16.5));
      break;
    case TPlaceSign::Home:
      painter.drawPolygon(QPolygonF({{10, 3},
                                     {16.5, 9},
                                     {16.5, 16.5},
                                     {12, 16.5},
                                     {12, 12},
                                     {8, 12},
                                     {8, 16.5},
                                     {3.5, 16.5},
                                     {3.5, 9}}));
      break;
    case TPlaceSign::Stick:
      painter.drawRect(QRectF(7.5, 2.5, 5, 4.5));
      painter.drawRoundedRect(QRectF(6, 7, 8, 10.5), 1.5, 1.5);
      break;
    case TPlaceSign::Computer:
      painter.drawRoundedRect(QRectF(4, 4.5, 12, 8.5), 1.2, 1.2);
      painter.drawPolygon(QPolygonF({{4, 13}, {16, 13}, {18, 16}, {2, 16}}));
      break;
  }
  painter.end();
  QIcon icon(picture);
  icon.addPixmap(picture, QIcon::Selected);  // or the style would tint it
  return icon;
}

struct TPlace {
  QString Caption, Path;
  TPlaceSign Sign;
};

// The computer comes last and its "/" begins any absolute path, so BrowseTo can fall back on the
// last row. A home folder of "/" gets no row of its own, for the computer's row has that path
// already.
std::vector<TPlace> Places(const std::function<QString(const QString&)>& translate) {
  const QString home = WithTrailingSlash(QDir::homePath());
  std::vector<TPlace> places;
  const auto addStandard = [&](const char* caption, QStandardPaths::StandardLocation location,
                               TPlaceSign sign) {
    const QString path = WithTrailingSlash(QStandardPaths::writableLocation(location));
    // Desktops name the home folder for a place that the user has switched off.
    if (path != home && QFileInfo(path).isDir()) places.push_back({translate(caption), path, sign});
  };
  addStandard("Bilder", QStandardPaths::PicturesLocation, TPlaceSign::Pictures);
  addStandard("Schreibtisch", QStandardPaths::DesktopLocation, TPlaceSign::Screen);
  if (home != "/") places.push_back({translate("Persönlicher Ordner"), home, TPlaceSign::Home});
  for (const QString& volume : PluggedVolumes())
    places.push_back({FileNameOf(volume), WithTrailingSlash(volume), TPlaceSign::Stick});
  places.push_back({translate("Computer"), "/", TPlaceSign::Computer});
  return places;
}

QString PathOf(const QTreeWidgetItem& item) { return item.data(0, PathRole).toString(); }

QTreeWidgetItem* NewFolderItem(const QString& caption, const QString& path, const QIcon& icon) {
  auto* item = new QTreeWidgetItem({caption});
  item->setData(0, PathRole, path);
  item->setIcon(0, icon);
  // Whether there are subfolders is unknown until the folder is read, so the arrow shows until
  // TakeFolders has a list.
  item->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
  return item;
}

// Names that CompareNatural holds equal are told apart by plain comparison. ChildNamed needs this:
// two different names must have one fixed order, or it could miss a row that exists.
bool IsFolderBefore(const QString& left, const QString& right) {
  const int order = CompareNatural(left, right);
  return order != 0 ? order < 0 : left < right;
}

/// Children are kept in the order of their names.
QTreeWidgetItem& ChildNamed(QTreeWidgetItem& parent, const QString& name, const QIcon& icon) {
  // Walks back to the first child that does not come before the name. With children a and c, the
  // name b stops at place 1, finds c there and is inserted before it; the name c finds its own row
  // and reuses it.
  int place = parent.childCount();
  while (place > 0 && !IsFolderBefore(parent.child(place - 1)->text(0), name)) --place;
  if (place == parent.childCount() || parent.child(place)->text(0) != name)
    parent.insertChild(place, NewFolderItem(name, PathOf(parent) + name + '/', icon));
  return *parent.child(place);
}
}  // namespace

TFolderTree::TFolderTree(QWidget* parent, std::function<QString(const QString&)> translate)
    : QTreeWidget(parent), FTranslate(std::move(translate)), FFolderIcon(DrawPlaceSign(TPlaceSign::Folder)) {
  if (!FTranslate) FTranslate = [](const QString& text) { return text; };
  setHeaderHidden(true);
  setUniformRowHeights(true);
  setIconSize({20, 20});
  setIndentation(14);
  // Deep folders are scrolled to, not cut off.
  header()->setStretchLastSection(false);
  header()->setSectionResizeMode(QHeaderView::ResizeToContents);
  setHorizontalScrollMode(ScrollPerPixel);
  UpdatePlaces();
  connect(&FPlacesTimer, &QTimer::timeout, this, &TFolderTree::UpdatePlaces);
  connect(this, &QTreeWidget::itemExpanded, this, [this](QTreeWidgetItem* item) { Read(*item); });
  connect(this, &QTreeWidget::itemSelectionChanged, this, [this] {
    const QString path = SelectedPath();
    // An emptied selection is not reported, nor is the folder that was reported last. Once the row
    // of that folder is deleted, the persistent index is invalid and yields "", so the same path
    // is reported again.
    if (path.isEmpty() || path == FNamedFolder.data(PathRole).toString()) return;
    FNamedFolder = indexFromItem(selectedItems().front());
    emit FolderChanged(path);
  });
}

void TFolderTree::UpdatePlaces() {
  const std::vector<TPlace> places = Places(FTranslate);
  // Backwards, so that a deletion does not shift the rows still to be looked at.
  for (int index = topLevelItemCount() - 1; index >= 0; --index)
    if (std::ranges::count(places, PathOf(*topLevelItem(index)), &TPlace::Path) == 0)
      delete topLevelItem(index);
  // Rows that stayed are kept with their open folders. This relies on their being in the order of
  // the places: with rows home and "/" and places home, stick and "/", the stick is missing at
  // index 1 and goes in there, and "/" then fits at index 2.
  for (int index = 0; const TPlace& place : places) {
    if (index == topLevelItemCount() || PathOf(*topLevelItem(index)) != place.Path)
      insertTopLevelItem(index, NewFolderItem(place.Caption, place.Path, DrawPlaceSign(place.Sign)));
    ++index;
  }
}

void TFolderTree::Read(QTreeWidgetItem& item) {
  // Nobody waits for it: a drive that does not answer may keep neither the window nor the program's end.
  std::thread([tree = QPointer(this), path = PathOf(item)] {
    // The thread works with copies of the path and a guarded pointer, since the row or the tree
    // may be gone before the list is there. The tree itself is touched in takeOver alone, which
    // runs on the application's thread.
    const QStringList names = ListFolders(path);
    const auto takeOver = [tree, path, names] {
      if (!tree) return;
      // One folder can have several rows, for instance below its place and below the computer.
      // They are collected first because TakeFolders adds and deletes rows, which would disturb
      // the iterator.
      QList<QTreeWidgetItem*> items;
      for (QTreeWidgetItemIterator each(tree); *each; ++each)
        if (PathOf(**each) == path && (*each)->isExpanded()) items << *each;
      for (auto* each : items) tree->TakeFolders(*each, names);
    };
    if (auto* application = QCoreApplication::instance())
      QMetaObject::invokeMethod(application, takeOver, Qt::QueuedConnection);
  }).detach();
}

void TFolderTree::TakeFolders(QTreeWidgetItem& item, QStringList names) {
  // Taken before the hidden names are dropped, so a hidden folder that BrowseTo opened keeps its
  // row as long as it exists.
  const QSet<QString> present(names.begin(), names.end());
  for (int index = item.childCount() - 1; index >= 0; --index) {
    const QTreeWidgetItem* child = item.child(index);
    // A list that was read before the tree was sent to a new folder does not know that one yet.
    const bool isNew = child->data(0, OnTheWayRole).toBool() && SelectedPath().startsWith(PathOf(*child));
    if (!present.contains(child->text(0)) && !isNew) delete child;
  }
  names.removeIf([](const QString& name) { return name.startsWith('.'); });
  // In sorted order, ChildNamed finds the place of a new name at or near the end of the rows
  // filled so far.
  std::ranges::sort(names, IsFolderBefore);
  for (const QString& name : names) ChildNamed(item, name, FFolderIcon);
  item.setChildIndicatorPolicy(QTreeWidgetItem::DontShowIndicatorWhenChildless);
  // Rows inserted above the folder that BrowseTo chose may have pushed it out of view.
  if (currentItem() && currentItem()->data(0, OnTheWayRole).toBool() &&
      SelectedPath().startsWith(PathOf(item)))
    scrollToItem(currentItem());
}

QString TFolderTree::SelectedPath() const {
  const auto selected = selectedItems();
  return selected.isEmpty() ? QString() : PathOf(*selected.front());
}

bool TFolderTree::BrowseTo(const QString& folder) {
  if (!FolderExists(folder)) return false;
  const QString path = WithTrailingSlash(QDir::cleanPath(QDir(ResolvePath(folder)).absolutePath()));
  // A volume plugged in since the last tick of the timer must already count as a place.
  UpdatePlaces();
  // The longest fitting place wins: for "/home/a/Bilder/x/", a place "/home/a/Bilder/" beats
  // "/home/a/" and "/", and the loop below has just "x" left to open. If the folder is a place
  // itself, nothing is left and its own row is selected.
  QTreeWidgetItem* item = topLevelItem(topLevelItemCount() - 1);
  for (int index = 0; index < topLevelItemCount(); ++index)
    if (const QString place = PathOf(*topLevelItem(index));
        path.startsWith(place) && place.size() > PathOf(*item).size())
      item = topLevelItem(index);
  for (const QString& name : path.mid(PathOf(*item).size()).split('/', Qt::SkipEmptyParts)) {
    QTreeWidgetItem& child = ChildNamed(*item, name, FFolderIcon);
    // Expanding starts a Read whose list arrives through the event queue, after this function has
    // returned. By then the mark and the selection are both set, and TakeFolders needs both to
    // keep the row.
    child.setData(0, OnTheWayRole, true);
    item->setExpanded(true);
    item = &child;
  }
  setCurrentItem(item, 0, QItemSelectionModel::ClearAndSelect);
  scrollToItem(item);
  return true;
}

void TFolderTree::Rebuild() {
  UpdatePlaces();
  // Read leaves the rows alone for now, so the iterator stays valid. Closed folders get their
  // arrow back, for they may have gained subfolders, and are read when opened.
  for (QTreeWidgetItemIterator item(this); *item; ++item)
    if ((*item)->isExpanded())
      Read(**item);
    else
      (*item)->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
}

void TFolderTree::showEvent(QShowEvent* event) {
  QTreeWidget::showEvent(event);
  // The first tick comes after the full interval; BrowseTo and Rebuild do not rely on it and
  // update the places themselves.
  FPlacesTimer.start(PlacesMilliseconds);
}

void TFolderTree::hideEvent(QHideEvent* event) {
  QTreeWidget::hideEvent(event);
  FPlacesTimer.stop();
}

void TFolderTree::resizeEvent(QResizeEvent* event) {
  QTreeWidget::resizeEvent(event);
  header()->setMinimumSectionSize(viewport()->width());  // a selected row is as wide as the tree
  // The tree is sent to its folder before it has its size, and a scroll bar may come later still.
  if (!currentItem()) return;
  // Follows the current row if it lay within the old height. A row that the user has scrolled away
  // from is left where it is.
  const int top = visualItemRect(currentItem()).top();
  if (top >= 0 && top < event->oldSize().height()) scrollToItem(currentItem());
}
