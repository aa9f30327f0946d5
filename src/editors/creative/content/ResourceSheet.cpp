#include "editors/creative/content/ResourceSheet.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/ZoomButton.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "shell/state/Translation.h"
#include "shell/thumbnails/ExplorerList.h"
#include "shell/thumbnails/ThumbnailAlbum.h"

#include <QBoxLayout>
#include <QPainter>

namespace {

/// An album is read and written while the window waits.
constexpr int TilesInAlbum = 48;

/// A mask's file is white on black. Its tile shows the shape that a photo will get, in the list's colour.
void PaintMaskTile(QPainter& painter, const QImage& mask, const TTileState& tile, const QColor& color) {
  QImage shape(mask.size(), QImage::Format_ARGB32);
  shape.fill(color);
  shape.setAlphaChannel(mask.convertToFormat(QImage::Format_Grayscale8));
  painter.fillRect(tile.Picture, Qt::white);
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  painter.setOpacity(0.55);
  painter.drawImage(tile.Picture.adjusted(5, 5, -5, -5), shape);
}

/// Its picture is never made larger than it is; where there is room, the tile says what it leads to.
void PaintMoreTile(QPainter& painter, const TThumbnailItem& item, const TTileState& tile,
                   const QColor& color) {
  const QRect area = tile.Cell.adjusted(6, 6, -6, -6);
  const QSize own = item.Picture.deviceIndependentSize().toSize();
  QRect picture({}, own.scaled(own.boundedTo(area.size()), Qt::KeepAspectRatio));
  const QRect words = painter.boundingRect(area, Qt::AlignHCenter | Qt::TextWordWrap, item.Hint);
  const bool hasWords =
      words.width() <= area.width() && picture.height() + words.height() + 8 <= area.height();
  picture.moveCenter(area.center() - QPoint(0, hasWords ? words.height() / 2 : 0));
  painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
  painter.setPen(QPen(color, 1, tile.IsHovered ? Qt::SolidLine : Qt::DashLine));
  painter.drawRoundedRect(QRectF(area).adjusted(0.5, 0.5, -0.5, -0.5), 4, 4);
  painter.drawImage(picture, item.Picture);
  if (hasWords)
    painter.drawText(words.translated(0, picture.bottom() + 2 - words.top()),
                     Qt::AlignHCenter | Qt::TextWordWrap, item.Hint);
}

}  // namespace

TResourceSheet::TResourceSheet(const TResourceKind& kind, int& columns)
    : TPanel(nullptr),
      Kind(kind),
      List(NewControl<TExplorerList>(kind.ListName)),
      More(NewIconButton(nullptr, kind.MoreName, "add", kind.MoreCaption)),
      FBoxes(new QVBoxLayout),
      FButtons(new QVBoxLayout),
      FBar(new QHBoxLayout),
      FLastTile(LoadPicture(ResourcesFolder() + "KeyAccount/ADDIMAGE.png")) {
  Categories = AddFilter(kind.CategoriesName, "Kategorie");
  SetSkinSection(*List, "RESOURCELIST");
  List->SetColumnLimits(1, 5);
  List->SetColumns(columns);
  List->SetCaptionsVisible(false);
  List->setToolTip(_("Auf die Seite ziehen oder doppelt anklicken"));
  List->SetTileDrawing(
      [this](QPainter& painter, const TThumbnailItem& item, const TTileState& tile) {
        if (item.IsLastTile()) PaintMoreTile(painter, item, tile, List->palette().highlight().color());
        return item.IsLastTile();
      },
      [this](QPainter& painter, const TThumbnailItem& item, const TTileState& tile) {
        const auto* mask = Kind.Tab == tabMasks ? List->Loader().Find(item.FileName) : nullptr;
        if (mask && !mask->Picture.isNull())
          PaintMaskTile(painter, mask->Picture, tile, List->palette().highlight().color());
        return true;
      });
  connect(&List->Loader(), &TThumbnailLoader::Loaded, this, &TResourceSheet::AddToAlbum);
  AddButton(More);
  FBar->addStretch();
  FBar->addWidget(NewZoomButton(*List, TZoom::Out, Kind.ZoomName + "Minus", "Vorschau verkleinern"));
  FBar->addWidget(NewZoomButton(*List, TZoom::In, Kind.ZoomName + "Plus", "Vorschau vergrößern"));
  connect(List, &TThumbnailList::ColumnsChanged, this, [&columns](int count) { columns = count; });

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(6);
  rows->addLayout(FBoxes);
  rows->addWidget(List, 1);
  rows->addLayout(FButtons);
  rows->addLayout(FBar);
  for (QBoxLayout* part : {FBoxes, FButtons, FBar}) part->setSpacing(4);
}

QComboBox* TResourceSheet::AddFilter(const QString& name, const QString& hint) {
  QComboBox* box = NewControl<TChoiceBox>(name);
  box->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
  box->setToolTip(_(hint));
  box->setAccessibleName(_(hint));
  FBoxes->addWidget(box);
  return box;
}

void TResourceSheet::AddButton(QToolButton* button) {
  SetSkinSection(*button, "PANELBUTTON");
  button->setToolButtonStyle(Qt::ToolButtonTextBesideIcon);
  button->setIconSize({18, 18});
  button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  FButtons->addWidget(button);
}

void TResourceSheet::AddToBar(QToolButton* button) {
  button->setIconSize({20, 20});
  FBar->insertWidget(0, button);
}

QString TResourceSheet::CategoryId() const { return CategoryIds.value(Categories->currentIndex()); }

QString TResourceSheet::SelectedFile() const {
  const std::vector<int> selection = List->Selection();
  if (selection.empty()) return {};
  const int focused = List->Focused();
  return List->Item(focused >= 0 && List->IsSelected(focused) ? focused : selection.front()).FileName;
}

void TResourceSheet::SelectFile(const QString& file) {
  const QString name = ChangeExtension(FileNameOf(file), "");
  const int count = List->CountWithoutLastTile();
  int found = 0;
  while (found < count && List->Item(found).Caption.compare(name, Qt::CaseInsensitive) != 0) ++found;
  List->SelectOnly(found < count ? found : -1);
}

void TResourceSheet::ShowLastTile(bool visible) {
  if (visible == List->HasLastTile()) return;
  if (visible)
    List->Add({{}, {}, FLastTile, _(Kind.MoreCaption), TThumbnailItem::LastTileTag, {}, {}});
  else
    List->Remove(List->Count() - 1);
}

void TResourceSheet::showEvent(QShowEvent* event) {
  TPanel::showEvent(event);
  if (!List->RootFolder.isEmpty() && !std::exchange(FIsAlbumRead, true)) LoadThumbnailsAlbum();
}

void TResourceSheet::LoadThumbnailsAlbum() {
  TMustangPeakHelper(ProgramFolder()).LoadThumbnailsAlbum(List);
  // Articles share their folders: pictures that this list does not show make room for its own.
  for (int index = 0; index < List->CountWithoutLastTile(); ++index)
    if (const QString& file = List->Item(index).FileName; List->Loader().Find(file)) FAlbum << file;
}

void TResourceSheet::AddToAlbum(const QString& file) {
  if (FAlbum.size() >= TilesInAlbum && !FAlbum.contains(file)) return;
  FAlbum << file;
  FIsAlbumChanged = true;
}

void TResourceSheet::SaveThumbnailsAlbum() {
  if (!std::exchange(FIsAlbumChanged, false)) return;
  for (const QString& file : List->Loader().Files())
    if (!FAlbum.contains(file)) List->Loader().Forget(file);
  TMustangPeakHelper(ProgramFolder()).SaveThumbnailsAlbum(List);
}
