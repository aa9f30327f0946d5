#pragma once

#include <QFlags>
#include <QMargins>

class QWidget;

/// Where a control sticks to its parent. Aligned controls take the room in the order top, bottom, left,
/// right, client; the client takes what is left.
enum class TAlign { None, Top, Bottom, Left, Right, Client };

/// The edges to which a control that is not aligned keeps its distance when its parent changes size. Both
/// sides stretch it, right or bottom alone move it, none keeps its relative place.
enum TAnchor { akLeft = 1, akTop = 2, akRight = 4, akBottom = 8 };
Q_DECLARE_FLAGS(TAnchors, TAnchor)
Q_DECLARE_OPERATORS_FOR_FLAGS(TAnchors)

/// The rules by which the portal's data and the old windows place their controls. They take effect at once
/// and whenever the parent changes its size or a control its visibility or size. Distances are measured when
/// the anchors are set and anew after code has moved the control. The rules follow a control to a new parent.
namespace ControlLayout {
void SetAlignment(QWidget& control, TAlign alignment);
void SetAnchors(QWidget& control, TAnchors anchors);
TAlign Alignment(const QWidget& control);
TAnchors Anchors(const QWidget& control);
/// Inner distance of the aligned children from the parent's edges.
void SetPadding(QWidget& parent, QMargins padding);
/// Places the children now; needed only before their sizes are read while the window is still hidden.
void Arrange(QWidget& parent);
}  // namespace ControlLayout
