/*
 * Opens the editor window and drives it with synthetic mouse events, so that benchmarks can time
 * it. The constructor sets size and parameters before it shows the window. Each action ends with
 * ProcessMessages, so the work that it has queued counts towards that action. Context and Strip
 * refer into Window and live no longer than it does.
 */
#pragma once

#include "Timing.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/frame/frmCreativeEditor.h"
#include "editors/creative/preview/PageStripList.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "projects/files/EditorParams.h"

#include <QMouseEvent>

/// The page editor with all its controllers, shown and painted in full HD.
struct TOpenEditor {
  explicit TOpenEditor(const TActionParam& param) {
    Window.resize(1920, 1080);
    Window.SetParams(param);
    Window.ShowForm();
    ProcessMessages();
  }
  explicit TOpenEditor(const QString& projectFile) : TOpenEditor(FileNameParam(projectFile)) {}

  /// As a click in the strip does.
  void TurnTo(int index) {
    Strip.SelectOnly(index);
    emit Strip.SelectionChanged();
    ProcessMessages();
  }
  QPointF PixelOf(float x, float y) const { return Context.Page().ShapeToScreen({x, y}); }
  void Mouse(QEvent::Type type, QPointF pos) const {
    QMouseEvent event(type, pos, pos, type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
                      type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, {});
    QCoreApplication::sendEvent(Context.View.viewport(), &event);
    ProcessMessages();
  }
  void Undo() {
    Window.Undo();
    ProcessMessages();
  }

  /// Drags the shape that lies under `grip`, a pixel at a time.
  void TimeDragSteps(benchmark::State& state, QPointF grip) const {
    Mouse(QEvent::MouseButtonPress, grip);
    // Step i lies 20 + i across and 20 + i % 7 down from the grip, so step 10 is at (30, 23). No
    // two steps in a row share a place.
    TimeSlowSteps(state, [&](int i) { Mouse(QEvent::MouseMove, grip + QPointF(20 + i, 20 + i % 7)); });
    Mouse(QEvent::MouseButtonRelease, grip + QPointF(120, 20));
    if (!Context.UndoObj.CanUndo()) state.SkipWithError("nothing has moved");
  }

  // Must stay before the two references: members are made in the order of declaration, and both
  // are taken from it.
  TfrmCreativeEditor Window;
  TEditorContext& Context = Window.Context();
  TPageStripList& Strip = *Window.findChild<TPageStripList*>();
};
