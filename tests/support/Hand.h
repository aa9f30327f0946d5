#pragma once

#include <QEvent>
#include <QKeyCombination>
#include <QPoint>

class QWidget;

/// Mouse and keys as a screen reports them: they wait in the queue until somebody looks at it, and go to
/// whatever lies there by then. Those of Qt Test reach their control at once.
namespace Hand {

/// Two clicks on one place are a double click, unless the hand rests or moves in between.
void Rest(int milliseconds);
void Point(const QWidget& control, QPoint place);
void Mouse(const QWidget& control, QPoint place, QEvent::Type type, Qt::MouseButton button,
           Qt::MouseButtons held, Qt::KeyboardModifiers keys = {});
void Click(const QWidget& control, QPoint place, Qt::MouseButton button = Qt::LeftButton,
           Qt::KeyboardModifiers keys = {});
void Key(const QWidget& window, QKeyCombination key, const QString& text = {});

}  // namespace Hand
