#pragma once

#include <QIcon>
#include <QToolButton>

/// The line drawing "Resources\Icons\{name}.png", in both densities. Null when the portal has none.
QIcon EditorIcon(const QString& name);

/// A button that shows only its drawing, with the translated hint as tool tip and as its name for screen
/// readers. Without the picture it shows the hint as its caption.
QToolButton* NewIconButton(QWidget* parent, const QString& name, const QString& icon, const QString& hint);

/// A button that follows a command: its picture, its words, and whether it is enabled and shown. One whose
/// command has a menu drops it down.
QToolButton* NewCommandButton(QWidget* parent, const QString& name, QAction& command,
                              Qt::ToolButtonStyle style = Qt::ToolButtonIconOnly);
