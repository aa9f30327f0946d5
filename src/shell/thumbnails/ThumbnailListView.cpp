#include "shell/thumbnails/ThumbnailListView.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Format.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <algorithm>

bool AskToDeleteTemplates(qint64 count) {
  const QString question = count > 1 ? Format(_("Wollen Sie die %d ausgewählten Vorlagen löschen?"), {count})
                                     : _("Wollen Sie die ausgewählte Vorlage löschen?");
  return MainApp.GetUIServices()->GetUserConfirmation(question) == ctYes;
}

TThumbnailListView::TThumbnailListView(QWidget* owner) : TExplorerList(owner) {
  SetColumnLimits(1, 5);
  SetColumns(1);
  SetMultiSelect(true);
  setFocusPolicy(Qt::ClickFocus);
}

TThumbnailListView::~TThumbnailListView() { TMustangPeakHelper(ProgramFolder()).SaveThumbnailsAlbum(this); }

TThumbnailItem& TThumbnailListView::AddItem(const QString& fileName) {
  TThumbnailItem item;
  item.Caption = FileNameOf(fileName);
  item.FileName = fileName;
  if (RootFolder.isEmpty()) RootFolder = FolderOf(fileName);
  if (std::exchange(FAlbumFolder, RootFolder) != RootFolder)
    TMustangPeakHelper(ProgramFolder()).LoadThumbnailsAlbum(this);
  return Add(std::move(item));
}

int TThumbnailListView::SelectedPathIndex() const {
  const auto selection = Selection();
  return selection.empty() ? -1 : selection.front();
}

qint64 TThumbnailListView::SelectedItemTag() const {
  const int index = SelectedPathIndex();
  return index < 0 ? 0 : Item(index).Tag;
}

bool TThumbnailListView::SelectedPathExists() const {
  const int index = SelectedPathIndex();
  return index >= 0 && FileExists(Item(index).FileName);
}

void TThumbnailListView::DeleteItems() {
  auto selection = Selection();
  if (selection.empty() || !AskToDeleteTemplates(std::ssize(selection))) return;
  std::reverse(selection.begin(), selection.end());
  for (const int index : selection) {
    const QString file = Item(index).FileName;
    const QString data = ChangeExtension(file, ".XML");
    const bool deleted = (!FileExists(file) || RemoveFile(file)) && (!FileExists(data) || RemoveFile(data));
    if (!deleted)
      Raise(EFileException(Format("Error on delete file %s", {file}), TSource(file)),
            TRaisedIn(RaisedIn("DeleteItems")));
    Remove(index);
  }
}

void TThumbnailListView::SetThumbsManagerAspectRatio(int bitmapWidth, int bitmapHeight) {
  const char* const wrong = bitmapWidth <= 0 ? "BitmapWidth" : bitmapHeight <= 0 ? "BitmapHeight" : nullptr;
  if (wrong)
    Raise(EInvalidParamException("Param has wrong value", TParamName(wrong)),
          TRaisedIn(RaisedIn("SetThumbsManagerAspectRatio")));
  SetThumbnailLimits({bitmapWidth, bitmapHeight});
}

void TThumbnailListView::SetThumbsManagerAspectRatio(const QString& fileName) {
  if (!FileExists(fileName)) return;
  try {
    const TImageFileInfo info = ReadImageInfo(fileName);
    SetThumbsManagerAspectRatio(info.Width, info.Height);
  } catch (const std::exception&) {
    Raise(EReadException("Error reading image data", TSource(fileName)),
          TRaisedIn(RaisedIn("SetThumbsManagerAspectRatio")));
  }
}

void TThumbnailListView::SetSelectionColor(QColor value) {
  TThumbnailColors colors = Colors();
  colors.SelectedBorder = value;
  SetColors(colors);
}
