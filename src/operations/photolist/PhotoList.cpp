/*
 * Fills a list with photos, and sorts, marks and explains them by facts that are read in the
 * background. ShowFolder empties the list and starts a search, whose answer goes to TakeFolder;
 * that adds the items, marks them, loads the album and sorts. SortPhotos and FindChosenPhotos work
 * alike: they use at once what FFacts or FAreCopies holds, ask the disk for the rest, and run
 * again when it has answered. Both stores last until the next ShowFolder.
 */
#include "operations/photolist/PhotoList.h"

#include "operations/photolist/ImageSorter.h"
#include "operations/pool/PhotoItem.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/PictureFile.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "shell/state/Translation.h"
#include "shell/thumbnails/ThumbnailAlbum.h"

#include <QContextMenuEvent>
#include <QHeaderView>
#include <QMenu>
#include <QPainter>

#include <unordered_map>

namespace {
// An index in here is also the index of the column in the detail view, so the order must be that
// in which CreateDetailColumns hands the columns over.
const QList<TSortBy> DetailColumns = {isoName, isoSize, isoType, isoPictureDate};
/// An album is written and read while the window waits, so it keeps what is seen first on coming back.
constexpr int PhotosInAlbum = 150;

void DrawPhotoMark(QPainter& painter, const QRect& picture, const QImage& mark) {
  constexpr int Inset = 2;
  // On a small picture it shrinks, to leave the photo to be seen.
  const int room = std::max(picture.width(), picture.height()) * 2 / 5;
  QSize size = mark.deviceIndependentSize().toSize();
  // A picture of 100 x 60 leaves a room of 40, so a mark of 60 x 50 becomes 48 x 40. A height of
  // zero is not above the room and so does not get to the division.
  if (size.height() > room) size = size * room / size.height();
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  // QRect::right() is the last pixel inside, hence the 1: two pixels stay free between the mark
  // and the picture's edge.
  painter.drawImage(QRect(QPoint(picture.right() + 1 - Inset - size.width(), picture.top() + Inset), size),
                    mark);
}
}  // namespace

TPhotoList::TPhotoList(QWidget* parent)
    : TExplorerList(parent), FContextMenu(new QMenu(this)), FColumnMenu(new QMenu(this)) {
  SetControlClasses(*this, {"TVirtualMultiPathExplorerEasyListview", "TEasyListview"});
  SetMultiSelect(true);
  SetPictureAlignment(Qt::AlignHCenter | Qt::AlignBottom);
  TThumbnailColors colors;
  colors.BorderWidth = 2;
  colors.SelectedBorderWidth = 4;
  SetColors(colors);
  SetHints([this](const TItem& item) { return HintOf(item); });
  CreateDetailColumns();
  CreateMenus();
}

void TPhotoList::CreateDetailColumns() {
  const auto size = [this](const TItem& item) {
    // A file that has not been read yet gives default facts, with a size of -1 and a date of 0, so
    // its cells stay empty until then.
    const qint64 bytes = FFacts.value(item.FileName).Size;
    return bytes < 0 ? QString() : GetFileSizeString(bytes);
  };
  const auto taken = [this](const TItem& item) {
    const TDateTime date = FFacts.value(item.FileName).Taken;
    return date == 0 ? QString() : FormatDateTime("dd.mm.yyyy hh:nn", date);
  };
  SetDetailColumns({{TImageSorter::ColumnCaption(isoName), [](const TItem& item) { return item.Caption; }},
                    {TImageSorter::ColumnCaption(isoSize), size, 84},
                    {TImageSorter::ColumnCaption(isoType),
                     [](const TItem& item) { return PhotoTypeText(item.FileName); }, 110},
                    {TImageSorter::ColumnCaption(isoPictureDate), taken, 146}});
  SetOrder(FOrder);
  connect(this, &TThumbnailList::DetailColumnClicked, this, [this](int index) {
    const TSortBy column = DetailColumns[index];
    // A click on the column in use turns the order round, and one on another column starts
    // ascending: name, name, size gives descending, ascending, then size ascending.
    SetOrder({column, column == FOrder.Column && !FOrder.IsDescending});
  });
}

void TPhotoList::CreateMenus() {
  FContextMenu->addAction(_("Alles markieren"), this, [this] {
    SelectAll();
    emit SelectionChanged();
  });
  FContextMenu->addAction(_("Markierung umkehren"), this, [this] {
    InvertSelection();
    emit SelectionChanged();
  });
  for (int index = 0; index < DetailColumns.size(); ++index) {
    QAction* action = FColumnMenu->addAction(
        TImageSorter::MenuCaption(DetailColumns[index]), this,
        [this, index] { SetDetailColumnVisible(index, !IsDetailColumnVisible(index)); });
    action->setCheckable(true);
    connect(FColumnMenu, &QMenu::aboutToShow, action, [this, action, index] {
      // With three of the four columns hidden, 3 < 3 fails and the last one shown cannot be
      // unchecked; hidden ones can always be brought back.
      action->setChecked(IsDetailColumnVisible(index));
      // Without any column there would be no header to bring one back with.
      action->setEnabled(!action->isChecked() ||
                         DetailHeader()->hiddenSectionCount() < DetailColumns.size() - 1);
    });
  }
  DetailHeader()->setContextMenuPolicy(Qt::CustomContextMenu);
  connect(DetailHeader(), &QWidget::customContextMenuRequested, this,
          [this](QPoint place) { FColumnMenu->popup(DetailHeader()->mapToGlobal(place)); });
}

void TPhotoList::contextMenuEvent(QContextMenuEvent* event) { FContextMenu->popup(event->globalPos()); }

TThumbnailItem& TPhotoList::AddPhoto(const QString& file, const QString& chosenFile) {
  return Add(PhotoItem(file, chosenFile));
}

void TPhotoList::SaveFolderAlbum() {
  if (Count() == 0) return;
  // Counts in the present order: of 200 photos, those at 150 to 199 are dropped from the loader
  // before the album is written.
  for (int index = PhotosInAlbum; index < Count(); ++index) Loader().Forget(Item(index).FileName);
  TMustangPeakHelper(ProgramFolder()).SaveThumbnailsAlbum(this);
}

void TPhotoList::ShowFolder(const QString& folder, const QString& masks) {
  // Must come first, while the items and RootFolder still are those of the folder being left.
  SaveFolderAlbum();
  for (const QString& file : Loader().Files()) Loader().Forget(file);
  Clear();
  // A late answer would otherwise put facts of the old folder into the emptied store. The folder
  // search needs no Drop here, as FindFiles gives up the one before.
  FFactsSearch.Drop();
  FFacts.clear();
  FCopiesSearch.Drop();
  FAreCopies.clear();
  RootFolder = WithTrailingSlash(folder);
  viewport()->setCursor(Qt::BusyCursor);
  FFolderSearch.FindFiles(RootFolder, masks, [this](const auto& files) { TakeFolder(files); });
}

void TPhotoList::TakeFolder(const std::optional<QStringList>& files) {
  viewport()->unsetCursor();
  // No value means an unreadable folder; a readable one without photos gives an empty list and
  // still ends in FolderShown.
  if (!files) {
    emit FolderUnreadable();
    return;
  }
  emit FolderFound(RootFolder);
  for (const QString& file : *files) AddPhoto(file, file);
  // Needs the items in place, and catches up on chosen files that were set before the folder had
  // answered.
  FindChosenPhotos();
  TMustangPeakHelper(ProgramFolder()).LoadThumbnailsAlbum(this);
  SortPhotos();
  if (Count() > 0) ScrollTo(0);
  emit FolderShown();
}

QStringList TPhotoList::SelectedFiles() const {
  QStringList files;
  for (const int index : Selection()) files << Item(index).FileName;
  return files;
}

QStringList TPhotoList::SelectedOrAllFiles() const {
  QStringList files = SelectedFiles();
  if (files.isEmpty())
    for (int index = 0; index < CountWithoutLastTile(); ++index) files << Item(index).FileName;
  return files;
}

void TPhotoList::SetOrder(TPhotoOrder order) {
  FOrder = order;
  SetDetailSortMark(static_cast<int>(DetailColumns.indexOf(order.Column)), order.IsDescending);
  SortPhotos();
}

void TPhotoList::SortPhotos() {
  std::unordered_map<const TItem*, TComparedPhoto> photos;
  QStringList unread;
  for (int index = 0; index < CountWithoutLastTile(); ++index) {
    const TItem& item = Item(index);
    if (!FFacts.contains(item.FileName)) unread << item.FileName;
    // Gathered beforehand, as the comparison runs many times and must not look up facts or types
    // each time. Unread photos count with size -1 and date 0, and so stand first when ascending.
    photos[&item] = {item.Caption, FOrder.Column == isoType ? PhotoTypeText(item.FileName) : QString(),
                     FFacts.value(item.FileName)};
  }
  // While a search runs, nothing new is asked, since that would drop it; the call from its answer
  // asks for what was added meanwhile. This comes to an end because each file asked for gets an
  // entry, even one that could not be read.
  if (!unread.isEmpty() && !FFactsSearch.IsRunning())
    FFactsSearch.ReadFacts(unread, [this](const QHash<QString, TPhotoFacts>& facts) {
      FFacts.insert(facts);
      SortPhotos();
    });
  Sort([&](const TItem& first, const TItem& second) {
    return ComparePhotos(FOrder, photos.at(&first), photos.at(&second));
  });
}

QString TPhotoList::HintOf(const TItem& item) const {
  const TPhotoFacts facts = FFacts.value(item.FileName);
  QStringList lines = {item.Caption, GetTypeText(item.FileName)};
  if (facts.Pixels.isValid()) lines << GetDimensionsText(facts.Pixels);
  if (facts.Size >= 0) lines << GetFileSizeText(facts.Size);
  return lines.join('\n');
}

void TPhotoList::SetChosenFiles(TChosenFiles files) {
  FChosenFiles = std::move(files);
  FindChosenPhotos();
}

void TPhotoList::FindChosenPhotos() {
  FChosenPhotos.clear();
  QList<TPhotoAndCopy> unasked;
  for (int index = 0; index < Count(); ++index)
    for (const QString& file = Item(index).FileName; const QString& copy : FChosenFiles.CopiesOf(file)) {
      const TPhotoAndCopy pair(file, copy);
      // Pairs that have been answered are not asked again for this folder. With two copies, one
      // that still matches is enough for the mark.
      if (!FAreCopies.contains(pair)) unasked << pair;
      // Until the disk has answered, the path decides.
      if (FAreCopies.value(pair, true)) FChosenPhotos << file;
    }
  if (!unasked.isEmpty() && !FCopiesSearch.IsRunning())
    FCopiesSearch.CompareCopies(unasked, [this](const QHash<TPhotoAndCopy, bool>& areCopies) {
      FAreCopies.insert(areCopies);
      FindChosenPhotos();
    });
  viewport()->update();
}

void TPhotoList::SetMarks(std::function<QImage(const TItem&)> markOf) {
  SetTileDrawing({},
                 [markOf = std::move(markOf)](QPainter& painter, const TItem& item, const TTileState& tile) {
                   if (const QImage mark = markOf(item); !mark.isNull())
                     DrawPhotoMark(painter, tile.Picture, mark);
                   return true;
                 });
}

void TPhotoList::Zoom(int step) {
  const int before = Columns();
  SetColumns(before + step);
  // The count is read again, as the list need not have taken the one it was given; without a
  // change nothing is told.
  if (Columns() != before) emit ColumnsChanged(Columns());
}

QImage LoadCheckMark() { return LoadPicture(ResourcesFolder() + "KeyAccount/POOL00002.png"); }
