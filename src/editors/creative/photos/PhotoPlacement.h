#pragma once

#include "document/graphics/dtpGraphics.h"
#include "shell/state/Variables.h"

#include <QStringList>

#include <deque>

class TdtpCropBitmap;
class TdtpShape;
class TEditorContext;
struct TSingleRect;

/// Puts photos of the pool, and empty boxes for them, on the current page. Each call is one undo step.
class TPhotoPlacement {
 public:
  explicit TPhotoPlacement(TEditorContext& context) : FContext(context) {}

  /// The first photo goes into the shape that it was dropped on, when that is a box for photos; the next ones
  /// into the page's empty boxes, and the rest into new ones from `place` on. PNG files become cliparts. What
  /// cannot be placed is told afterwards. True when one of the photos is too small for its box.
  bool DropImagesToDocument(const QStringList& thumbnails, TFloatPoint place, TdtpShape* droppedOn);
  /// Whether a box of the current page waits for a photo. One that lies hidden below `marked` does not.
  bool HasEmptyBox(const TdtpShape& marked) const;
  /// The command "Bildbox".
  void AddEmptyBox();

 private:
  struct TOutcome {
    bool HasPoorQuality = false;
    QStringList Unreadable;
  };

  /// Whether the suggestions lay out what comes to the page: on a bare one all photos, and several also where
  /// one empty box waits, as most products begin.
  bool Arranges(const QStringList& thumbnails) const;
  TOutcome AddImagesToDocument(const QStringList& thumbnails, TFloatPoint place, TdtpCropBitmap* target);
  std::deque<TdtpCropBitmap*> GetEmptyCropBitmapShapes(const TdtpCropBitmap* except) const;
  TdtpCropBitmap& AddCropBitmapShape(const QString& file, int tag, const TSingleRect& place);
  void TellLayouts(bool areArranged);
  void TellWhatWasLeftOut(const TOutcome& outcome) const;

  TEditorContext& FContext;
  Variables::Rec_LastShapePos ImageLastPos;
};
