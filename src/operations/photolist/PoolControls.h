#pragma once

#include <QList>
#include <QString>

class QLabel;
class QToolButton;
class QWidget;

/// The parts around the lists of windows that show the photos of folders and pools.

/// The headline over a list.
QLabel* CreatePoolCaption(const QString& name, const QString& text, QWidget* parent);
/// The bar below a list, with the controls in a row; a null among them takes the room that is left.
QWidget* CreatePoolBar(const QString& name, const QList<QWidget*>& controls, QWidget* parent);
/// A count in such a bar.
QLabel* CreateCountLabel(const QString& name, QWidget* parent);
/// A small button that shows only a sign, which the portal's design gives it by its name.
QToolButton* CreateSignButton(const QString& name, const QString& hint, QWidget* parent);
