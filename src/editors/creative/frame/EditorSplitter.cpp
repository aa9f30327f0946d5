/*
 * Draws a thin seam and turns mouse moves into wishes for its new place; it never moves itself.
 */
#include "editors/creative/frame/EditorSplitter.h"

#include "shell/state/Translation.h"

#include <QMouseEvent>

TEditorSplitter::TEditorSplitter(QWidget* parent, const QString& name, Qt::Orientation orientation)
    : TPanel(parent) {
  setObjectName(name);
  setProperty("skin", "SPLITTER");
  setToolTip(_("Ein Doppelklick blendet den Bereich aus und wieder ein."));
  if (orientation == Qt::Vertical) {
    setFixedWidth(Thickness);
    setCursor(Qt::SplitHCursor);
  } else {
    setFixedHeight(Thickness);
  }
}

// Remembers where within the seam it was gripped: held at 3 and moved to 203 in the parent, it
// asks for 200.
void TEditorSplitter::mousePressEvent(QMouseEvent* event) { FHeldAt = event->pos().x(); }

void TEditorSplitter::mouseMoveEvent(QMouseEvent* event) {
  if (event->buttons() == Qt::LeftButton) emit Dragged(mapToParent(event->pos()).x() - FHeldAt);
}
