#include "editors/creative/calendar/fraDesign.h"

#include "editors/creative/context/EditorButtons.h"
#include "editors/creative/context/ZoomButton.h"
#include "editors/creative/dialogs/EditorDialog.h"
#include "layout/designservice/DesignServiceModel.h"
#include "platform/controls/Panel.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "shell/state/Translation.h"

#include <QBoxLayout>
#include <QPainter>
#include <QStyle>

namespace {
constexpr int MostPreviewTries = 5;
constexpr int DesignsNotZoomedError = 27;

/// Not as the item's tag: one of those marks a list's last tile.
int DesignIdOf(const TThumbnailItem& item) { return item.Data.toInt(); }
}  // namespace

TfraDesign::TfraDesign(TPreviewSource previews, int& columns)
    : List(NewControl<TThumbnailList>("lvDesigns")), FPreviewSource(std::move(previews)) {
  setObjectName("fraDesign");
  SetSkinSection(*List, "RESOURCELIST");
  List->SetColumnLimits(1, 5);
  List->SetColumns(columns);
  List->SetThumbnailLimits({400, 400});
  List->SetTileDrawing([this](QPainter& painter, const TThumbnailItem& item, const TTileState& tile) {
    DrawItem(painter, DesignIdOf(item), tile);
    return true;
  });
  connect(List, &TThumbnailList::ColumnsChanged, this, [&columns](int count) { columns = count; });

  auto* bar = new QHBoxLayout;
  bar->setSpacing(4);
  bar->addStretch();
  bar->addWidget(NewZoomButton(*List, TZoom::Out, "btnPreviewMinus", "Vorschaugröße", DesignsNotZoomedError));
  bar->addWidget(NewZoomButton(*List, TZoom::In, "btnPreviewPlus", "Vorschaugröße", DesignsNotZoomedError));

  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(6);
  rows->addWidget(NewLabel("lblNote", {}, "DIALOGNOTE"));
  rows->addWidget(List, 1);
  rows->addLayout(bar);
}

void TfraDesign::ClearItems() {
  List->Clear();
  FPreviews.clear();
}

void TfraDesign::AddItem(const TDesign& design) {
  TThumbnailItem& item = List->Add({});
  item.Hint = design.GetDisplayName();
  item.Data = design.GetId();
}

int TfraDesign::GetSelectedDesignId() const {
  const std::vector<int> selection = List->Selection();
  return selection.empty() ? TDesignServiceUserSettings::NoDesign : DesignIdOf(List->Item(selection.front()));
}

void TfraDesign::SelectDesign(int designId) {
  int index = List->Count() - 1;
  while (index >= 0 && DesignIdOf(List->Item(index)) != designId) --index;
  List->SelectOnly(index);
}

void TfraDesign::DrawItem(QPainter& painter, int designId, const TTileState& tile) {
  const qreal density = devicePixelRatioF();
  const QSize cell = tile.Picture.size() * density;
  if (std::exchange(FPreviewCell, cell) != cell) FPreviews.clear();
  if (!FPreviews.contains(designId)) FPreviews[designId] = FetchDesignServiceDesignPreview(designId, cell);
  const QImage& picture = FPreviews[designId];
  const QRect place = picture.isNull() ? tile.Picture
                                       : QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter,
                                                             picture.size() / density, tile.Picture);
  painter.drawImage(place, picture);

  const QColor chosen = List->Colors().SelectedBorder;
  const QColor accent = chosen.isValid() ? chosen : palette().highlight().color();
  const int width = tile.IsSelected ? List->Colors().SelectedBorderWidth : tile.IsHovered || tile.IsFocused;
  const QRect inner = place.adjusted(-1, -1, 1, 1);
  for (const QRect& side : QRegion(inner.adjusted(-width, -width, width, width)) - inner)
    painter.fillRect(side, accent);
}

QImage TfraDesign::FetchDesignServiceDesignPreview(int designId, QSize cell) const {
  for (int tries = 1; tries <= MostPreviewTries; ++tries) {
    try {
      const QImage preview = FPreviewSource(designId, cell).AsImage().copy();
      if (preview.isNull()) break;  // the shop has none
      return preview;
    } catch (const std::exception& error) {
      TDefaultLogger::GetInstance()->Warn(
          "TfraDesign.FetchDesignServiceDesignPreview",
          Format("Loading preview for design with id %d failed (%s) after %d tries with message \"%s\"",
                 {designId, ExceptionClassName(error), tries, ExceptionMessage(error)}));
      LogExceptAction("TfraDesign", "FetchDesignServiceDesignPreview", error, eaRemoved);
    }
  }
  return FetchDefaultDesignPreview(designId, cell);
}

QImage TfraDesign::FetchDefaultDesignPreview(int designId, QSize cell) const {
  try {
    const TBitmap32 picture = LoadImageFile(ResourcesFolder() + "KeyAccount/DEFAULTPREVIEW.png");
    return ScaledIntoCell(picture, cell.width(), cell.height()).AsImage().copy();
  } catch (const std::exception& error) {
    LogExceptAction("TfraDesign", "FetchDefaultDesignPreview", error, eaRemoved);
    TDefaultLogger::GetInstance()->Warn(
        "TfraDesign.FetchDefaultDesignPreview",
        Format("Loading default-preview for design with id %d failed (%s) with message \"%s\"",
               {designId, ExceptionClassName(error), ExceptionMessage(error)}));
    return {};
  }
}
