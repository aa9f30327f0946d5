#pragma once

class QWidget;

namespace FormTools {
/// Moves a control that sticks out of its parent on the right back inside.
void CheckResize(QWidget& control);
}  // namespace FormTools
