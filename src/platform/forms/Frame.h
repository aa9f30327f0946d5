#pragma once

#include <QWidget>

/// Base of frames `Tfra...`: a part of a window whose controls have names of their own, so that two frames,
/// or a frame and its window, may use the same ones.
class TFrame : public QWidget {
  Q_OBJECT
 public:
  using QWidget::QWidget;
};

/// The named controls of a window or frame in the order of their creation, without those of the frames and
/// windows that stand in it; these themselves are among them.
QList<QWidget*> NamedControls(const QWidget& owner);
/// Without regard to case; none when there is no such control.
QWidget* FindNamedControl(const QWidget& owner, const QString& name);
