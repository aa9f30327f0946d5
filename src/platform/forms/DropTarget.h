#pragma once

#include <QObject>
#include <QPoint>
#include <QStringList>

class QDropEvent;
class QWidget;

/// A window that takes files from the desktop. Points are those of the screen.
class IDragDrop {
 public:
  virtual ~IDragDrop() = default;
  /// Asked again at every move.
  virtual bool DropAllowed(const QStringList& fileNames, const QPoint& point) = 0;
  virtual void Drop(const QStringList& fileNames, const QPoint& point) = 0;
};

/// Lets files be dropped on a widget as long as it lives. Anything else than files is refused without asking.
class TDropTarget : public QObject {
 public:
  /// Window and receiver must outlive the target.
  TDropTarget(QWidget& window, IDragDrop& dragDrop);
  ~TDropTarget() override;

  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  QPoint PointOf(const QDropEvent& event) const;
  bool IsAllowed(const QDropEvent& event) const;

  QWidget& FWindow;
  IDragDrop& FDragDrop;
  QStringList FFilenames;
};
