#pragma once

#include "document/graphics/dtpHandles.h"
#include "document/shapes/dtpCommand.h"
#include "document/storage/dtpResource.h"

#include <memory>
#include <vector>

class TdtpShape;
class TdtpFontManager;

enum class TWarnStyle { wsInfo, wsHint, wsWarn, wsFail };

/// What a shape asks of the document it belongs to. The answers here are those of a document that nobody
/// looks at: it shows nothing, records nothing, and one screen pixel is one at 150 dpi.
class ShapeHost {
 public:
  virtual ~ShapeHost() = default;

  // Identity and storage.
  /// While true, shapes report no changes.
  virtual bool IsLoading() const { return false; }
  /// The number by which undo steps find a shape, never used twice.
  virtual int GetNewSessionRef() = 0;
  /// The container and folder of the document, for resources; null without one.
  virtual std::shared_ptr<TdtpResourcePlaces> Places() const { return nullptr; }
  /// Finds the file behind a stored name; leaves the name alone where there is none.
  virtual void LocateFilename(QString& /*name*/) const {}
  /// Glyphs of the document's texts; null without any.
  virtual TdtpFontManager* FontManager() { return nullptr; }
  /// An old form was read, or a picture was found elsewhere: the pages must be written anew.
  virtual void ForceUpgradeFromPreviousVersion() {}
  /// The application's own elements in a shape's XML.
  virtual void DoShapeLoadAdditionalInfo(TdtpShape& /*shape*/, TXmlNode /*node*/) {}
  virtual void DoShapeSaveAdditionalInfo(TdtpShape& /*shape*/, TXmlNode /*node*/) {}
  /// A child of `parent` could not be read; its XML is kept and written back.
  virtual void DoLoadError(TdtpShape& /*parent*/, const QString& /*reason*/) {}
  virtual void DoDebugOut(const TdtpShape& /*sender*/, TWarnStyle, const QString& /*message*/) {}

  // Notices.
  virtual void InvalidateShape(TdtpShape& /*shape*/) {}
  /// Only a part of the shape, in its own millimetres, looks different.
  virtual void InvalidateShapePart(TdtpShape& shape, const TFloatRect& /*part*/) { InvalidateShape(shape); }
  /// Only what the view draws over the page, such as the caret.
  virtual void InvalidateOverlay(TdtpShape& shape) { InvalidateShape(shape); }
  /// The file of a picture has come, or has changed: what was painted before shows too little.
  virtual void DoPictureBack(TdtpShape& shape) { InvalidateShape(shape); }
  virtual void SetModified(bool /*value*/) {}
  virtual void DoShapeChanged(TdtpShape& /*shape*/) {}
  virtual void DoSelectionChanged() {}
  /// The shape is about to go; forget what points at it.
  virtual void DoShapeDestroy(TdtpShape& /*shape*/) {}

  // Undo. A shape records into the undo list while that is enabled, else into the redo list.
  virtual bool GetUndoEnabled() const { return false; }
  virtual bool GetRedoEnabled() const { return false; }
  virtual void UndoAdd(TdtpCommand /*command*/) {}
  virtual void RedoAdd(TdtpCommand /*command*/) {}
  virtual void BeginUndo() {}
  virtual void EndUndo() {}
  virtual void DisableUndo() {}
  virtual void EnableUndo() {}
  virtual void NextUndoNoRepeatedPropertyChange() {}
  /// True inside a TdtpNoRecording.
  bool IsRecordingOff() const { return FRecordingOff > 0; }

  // The view and its mouse.
  virtual bool HasView() const { return false; }
  virtual float ScreenDpm() const { return 5.905512F; }  ///< pixels per millimetre
  virtual QPointF DocToScreen(QPointF point) const { return point * ScreenDpm(); }
  virtual QPointF ScreenToDoc(QPointF point) const { return point / ScreenDpm(); }
  /// What the mouse points at or drags, unless the program has set something else.
  virtual THitTestInfo HitInfo() const { return THitTestInfo::htNone; }
  virtual TFloatPoint DragPosDoc() const { return {}; }  ///< where the running drag began
  virtual bool IsDragging() const { return false; }
  virtual float StepAngle() const { return 0; }  ///< turning by the mouse snaps to its multiples
  /// Pixels around the mouse that count as hit, so that thin shapes can be caught.
  virtual std::vector<QPoint> SmartHitPoints() const { return {{0, 0}}; }
  virtual bool ShowHint() const { return false; }
  virtual std::unique_ptr<TdtpHandlePainter> CreateHandlePainter(const TdtpShape& /*shape*/) {
    return nullptr;
  }
  virtual TColor HandleColor() const { return {0xFFFFFF}; }
  virtual TColor HandleEdgeColor() const { return {}; }
  virtual const QImage* CropHandlePicture() const { return nullptr; }

  // Editing in place.
  virtual const TdtpShape* EditedShape() const { return nullptr; }
  virtual void DoEditClose(bool /*accept*/) {}
  /// The edited text still has its marked words, and is about to lose them.
  virtual void DoMarkedReplaced() {}
  virtual void SetFocus() {}
  virtual void SetCursor(Qt::CursorShape /*cursor*/) {}
  virtual bool PaintEditBorder() const { return false; }
  /// Someone wants to paste small faces, which no font draws.
  virtual void OnEditEmoticonsInClipboard(const QByteArray& /*text*/) {}

  // Painting.
  virtual bool EffectSort() const { return true; }
  /// Whether pictures of too low a resolution are marked, and the mark.
  virtual bool ShowsQualityWarnings() const { return false; }
  virtual const TBitmap32* QualityPicture() const { return nullptr; }
  /// True when the host has drawn a mark of its own; it may also only move the place.
  virtual bool DrawQualityIndicator(TdtpShape& /*shape*/, TBitmap32& /*image*/, QRect& /*place*/,
                                    int /*quality*/) {
    return false;
  }
  /// A print came out without this picture. Whoever prints for others must not go on as if all were well.
  virtual void DoPictureMissing(TdtpShape& /*shape*/, const QString& /*file*/) {}

  /// A shape takes itself off its page, and is gone after that.
  virtual void ShapeRemove(TdtpShape& shape);
  /// The page whose shapes can be grouped; null without one.
  virtual TdtpShape* CurrentPageShape() { return nullptr; }

 private:
  friend class TdtpNoRecording;
  int FRecordingOff = 0;
};

/// While one exists, setters leave no undo or redo steps: for loading, and for what follows from another
/// step.
class TdtpNoRecording {
 public:
  explicit TdtpNoRecording(ShapeHost* host) : FHost(host) {
    if (FHost) ++FHost->FRecordingOff;
  }
  ~TdtpNoRecording() {
    if (FHost) --FHost->FRecordingOff;
  }
  TdtpNoRecording(const TdtpNoRecording&) = delete;
  TdtpNoRecording& operator=(const TdtpNoRecording&) = delete;

 private:
  ShapeHost* FHost;
};

/// What the work records is undone as a single step. No guard object: the end of a step reports changes, and
/// a handler of those may raise.
template <class TWork>
void AsOneUndoStep(ShapeHost* host, TWork work) {
  if (!host) return work();
  host->BeginUndo();
  try {
    work();
  } catch (...) {
    host->EndUndo();
    throw;
  }
  host->EndUndo();
}
