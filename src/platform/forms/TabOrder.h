#pragma once

class QWidget;

/// Lets the tab key go through the controls as their layouts arrange them. Left alone it would follow the
/// order in which they were made, to and fro across the window.
void SetTabOrderByLayout(QWidget& panel);
