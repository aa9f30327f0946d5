/*
 * Stands in for the document that shapes talk to, so a test can drive them without an editor.
 * Calls from the shapes end up in public lists and counters, while the public flags and values are
 * what the shapes get back when they ask. Undo steps gather in one list and are played back on the
 * page, and a separate helper paints that page into a bitmap.
 */
#pragma once

#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShape.h"
#include "support/Shots.h"

#include <QLabel>
#include <QPixmap>

#include <vector>

/// A document of a single page for tests of shapes: notes what they tell it, and can undo.
class TTestShapeHost : public ShapeHost {
 public:
  TTestShapeHost() { Page.SetDocument(this); }
  // FPlaces is declared after Page and so destroyed before it; clearing here removes the shapes
  // while all members still exist.
  ~TTestShapeHost() override { Page.ShapeClear(); }

  template <class T>
  T& Add() {
    return Page.ShapeAddNew(std::make_unique<T>());
  }
  /// Takes back the last step; what it records becomes the redo list.
  bool Undo() {
    if (Undos.empty()) return false;
    const TdtpCommand step = Undos.back();
    Undos.pop_back();
    // With the flags swapped, the page sees undo as off and redo as on while it performs the step.
    // Afterwards undo is on, even if it was off before the call.
    UndoOn = false;
    RedoOn = true;
    const bool done = Page.PerformCommand(step);
    UndoOn = true;
    RedoOn = false;
    return done;
  }

  bool IsLoading() const override { return Loading; }
  int GetNewSessionRef() override { return ++LastRef; }
  std::shared_ptr<TdtpResourcePlaces> Places() const override { return FPlaces; }
  void DoLoadError(TdtpShape&, const QString& reason) override { LoadErrors += reason; }
  void InvalidateShape(TdtpShape& shape) override { Invalidated.push_back(&shape); }
  void InvalidateShapePart(TdtpShape&, const TFloatRect& part) override { Parts.push_back(part); }
  void InvalidateOverlay(TdtpShape&) override {}
  void DoShapeChanged(TdtpShape&) override { ++Changes; }
  bool GetUndoEnabled() const override { return UndoOn; }
  bool GetRedoEnabled() const override { return RedoOn; }
  void UndoAdd(TdtpCommand command) override { Undos.push_back(std::move(command)); }
  void RedoAdd(TdtpCommand command) override { Redos.push_back(std::move(command)); }
  THitTestInfo HitInfo() const override { return Hit; }
  bool IsDragging() const override { return Hit != THitTestInfo::htNone; }
  TFloatPoint DragPosDoc() const override { return DragStart; }
  float StepAngle() const override { return Step; }
  const TdtpShape* EditedShape() const override { return Edited; }
  void DoEditClose(bool accept) override {
    // Edited is emptied before the shape is told, so a nested call finds null and does nothing.
    if (TdtpShape* shape = std::exchange(Edited, nullptr)) shape->DoEditClose(accept);
  }
  TdtpShape* CurrentPageShape() override { return &Page; }

  bool Loading = false, UndoOn = false, RedoOn = false;
  int LastRef = 0, Changes = 0;
  QStringList LoadErrors;
  // Plain pointers without ownership: don't follow one after its shape is gone.
  std::vector<TdtpShape*> Invalidated;
  std::vector<TFloatRect> Parts;
  std::vector<TdtpCommand> Undos, Redos;
  THitTestInfo Hit = THitTestInfo::htNone;
  TFloatPoint DragStart;
  float Step = 0;
  TdtpShape* Edited = nullptr;
  TdtpShape Page;

 private:
  std::shared_ptr<TdtpResourcePlaces> FPlaces = std::make_shared<TdtpResourcePlaces>();
};

/// The page as a person would see it, on white paper.
inline TBitmap32 PaintPage(TdtpShape& page, float width, float height, float dpm = 5) {
  // Fractions of a pixel are cut off: a width of 10.5 at 5 gives 52.
  TBitmap32 paper(static_cast<int>(width * dpm), static_cast<int>(height * dpm), {0xFFFFFFFF});
  TDeviceContext context;
  context.Background = {0x00FFFFFF};
  context.ActualDpm = context.CacheDpm = dpm;
  page.SetDocBounds(0, 0, width, height);
  page.RenderShape(paper, {0, 0, width, height}, context, TShapeSpace::Own);
  return paper;
}

inline void SaveShot(TBitmap32& picture, const QString& name) {
  QLabel label;
  label.setPixmap(QPixmap::fromImage(picture.AsImage()));
  label.setFixedSize(picture.Width(), picture.Height());
  SaveShot(label, name);
}
