#include "editors/creative/content/Ornaments.h"

#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/tools/DtpExtractor.h"
#include "document/tools/ShapeWalks.h"
#include "editors/creative/content/ContentMessages.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/PictureStore.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "shell/dialogs/PleaseWait.h"

#include <algorithm>

namespace {

/// What lies in the project already stays the same file, for its full picture is found by its name.
QString CopyInProject(const QString& file) {
  const TPictureStore store;
  const QString own = ResolvePath(store.ThumbnailFile(FileNameOf(file)));
  return own == ResolvePath(file) ? own : store.AddToThumbnails(file);
}

void AddBitmapMask(TdtpEffectShape& shape, const QString& file) {
  TdtpBitmapResource& mask = shape.EffectAddClass<TdtpMaskEffect>().MaskAddClass<TdtpBitmapMask>().Image();
  mask.SetStorage(rsExternal);
  mask.LoadFromFile(file);
}

/// What would reach over the edge of the printed part is moved onto it, and beside what begins there already.
QPointF CornerOnPage(const TdtpPage& page, const QRectF& room, QPointF corner, QSizeF size) {
  constexpr double step = 10;
  QPointF place(std::clamp(corner.x(), room.left(), std::max(room.right() - size.width(), room.left())),
                std::clamp(corner.y(), 0.0, std::max(page.DocHeight() - size.height(), 0.0)));
  if (place == corner) return corner;
  const std::vector<TdtpShape*> shapes = ShapesOf(page);
  const auto beginsThere = [&place](const TdtpShape* shape) {
    return (QPointF(shape->DocLeft(), shape->DocTop()) - place).manhattanLength() < 1;
  };
  while (place.x() >= room.left() + step && std::ranges::any_of(shapes, beginsThere)) place.rx() -= step;
  return place;
}

TShapePlace ClipartPlace(const TEditorContext& context, QSizeF pixels, std::optional<QPointF> corner) {
  const TdtpPage& page = context.Page();
  const QRectF room = PrintedPartOfPage(context);
  const QSizeF size =
      pixels *
      (pixels.height() < pixels.width()
           ? 0.3 * room.width() / (CreativeEditorTools::IsDoublepage(page.Tag()) ? 2 : 1) / pixels.width()
           : 0.3 * page.DocHeight() / pixels.height());
  const QPointF place = corner ? CornerOnPage(page, room, *corner, size)
                               : room.center() - QPointF(size.width(), size.height()) / 2;
  return {static_cast<float>(place.x()), static_cast<float>(place.y()), static_cast<float>(size.width()),
          static_cast<float>(size.height())};
}

/// The shape itself, or the photos of a group. Without a file they only lose their masks.
void MaskPhotos(TdtpShape& shape, const QString& file, bool onlySelected) {
  if (!shape.AllowSelect() || (onlySelected && !shape.Selected())) return;
  const auto mask = [&file](TdtpShape& part) {
    TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(&part);
    if (!box || box->GetName() != "IMAGE") return;
    const auto* old = box->EffectByClass<TdtpMaskEffect>();
    if (!old && file.isEmpty()) return;
    if (old) box->EffectRemove(old);
    if (file.isEmpty()) {
      box->SetPreserveAspect(false);
      // Its tag would have the box keep its proportions again at the next drag.
      if (auto* other = box->EffectByClass<TdtpMaskEffect>()) other->SetTag(0);
    } else {
      AddBitmapMask(*box, file);
    }
    box->Refresh();
    box->Changed();
  };
  mask(shape);
  ForEachShape(shape, mask);
}

}  // namespace

void AddClipart(TEditorContext& context, const QString& file, std::optional<QPointF> place, int tag) {
  using namespace CreativeEditorTools;
  const QPointF logged = place.value_or(QPointF(-1, -1));
  LogContent("AddClipart",
             "shpFileName:" + file + QString("|shpLeft:%1|shpTop:%2").arg(logged.x()).arg(logged.y()));
  bool isPoor = false;
  const bool isPlaced = TryWithPicture("AddClipart", [&] {
    const TWaitCursor cursor;
    const TShapePlace bounds = ClipartPlace(context, RequirePicture(file), place);
    auto added = NewPicture(GetLowResDpi(*context.xmlProject), bounds, 0, CopyInProject(file));
    TdtpBitmapShape& clipart = *added;
    clipart.FixAspectRatio();
    clipart.SetPreserveAspect(true);
    clipart.SetName("CLIPART");
    clipart.SetTag(tag);
    if (const QString mask = ChangeExtension(file, ".mas.jpg"); FileExists(mask)) {
      RequirePicture(mask);
      AddBitmapMask(clipart, CopyInProject(mask));
    }
    UnselectAll(context.Document);
    const TUndoBracket step(context.UndoObj);
    context.Page().ShapeInsert(TDtpExtractor(context.Page()).GetFrontPosition(true), std::move(added));
    context.Document.SetModified(true);
    isPoor = clipart.QualityIsGood() == 0;
    if (!place) context.View.ScrollTo(clipart.BoundsRect());
  });
  if (isPoor) context.Offers.QualityDialog(std::nullopt, 1);
  if (isPlaced) context.Layouts().RefreshAutoLayoutPreviewsForeground();
}

void SetMask(TEditorContext& context, TShapeScope scope, bool enabled, const QString& maskFile, QPoint pos) {
  LogContent("SetMask", QString("effSelect:%1|effEnabled:%2|effFileName:").arg(scope).arg(enabled ? -1 : 0) +
                            maskFile + QString("|Left:%1|Top:%2").arg(pos.x()).arg(pos.y()));
  TdtpDocument& document = context.Document;
  if (scope == scopeSelected && !document.HasSelection()) return;
  if (scope == scopeAtPoint) {
    // The handles of a selected shape would be found before the box that lies under them.
    CreativeEditorTools::UnselectAll(document);
    TdtpShape* hit = nullptr;
    context.View.GetHitTestInfoAt(pos, hit);
    if (!ShapeRoles::IsGroup(hit) && !(ShapeRoles::AsPhotoBox(hit) && hit->GetName() == "IMAGE")) return;
    document.AddToSelection(hit);
  }
  TryWithPicture("SetMask", [&] {
    const TWaitCursor cursor;
    if (enabled) RequirePicture(maskFile);
    const QString copy = enabled ? CopyInProject(maskFile) : QString();
    std::optional<TPleaseWait> wait;
    if (scope == scopeProject) wait.emplace(&context.Window, true);
    const TUndoBracket step(context.UndoObj, scope == scopeProject ? undoGlobal : undoPage);
    const TDetachedEvents detached(context);
    for (int index = 0; index < document.GetPageCount(); ++index) {
      if (scope != scopeProject && index != document.CurrentPageIndex()) continue;
      for (TdtpShape* shape : ShapesOf(*document.GetLoadedPages(index)))
        MaskPhotos(*shape, copy, scope == scopeSelected || scope == scopeAtPoint);
      ShowWaitProgress(index + 1, document.GetPageCount());
    }
  });
}
