#pragma once

#include <QString>

class QToolButton;
class QWidget;

/// What the windows that show photos of folders and pools have in common.

/// A small button of a bar that shows only a sign, which the portal's design gives it by its name.
QToolButton* CreateSignButton(const QString& name, const QString& hint, QWidget* parent);
