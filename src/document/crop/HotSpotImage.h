/*
 * Declares a picture widget whose clickable areas are painter paths in the widget's own
 * coordinates, each with a name that the click signal carries. Areas are added after construction
 * and are kept in the order of adding.
 */
#pragma once

#include "platform/controls/Picture.h"

#include <QPainterPath>

#include <vector>

/// A picture with places that can be clicked. They light up under the mouse.
class THotSpotImage : public TPicture {
  Q_OBJECT
 public:
  explicit THotSpotImage(QWidget* parent = nullptr);
  void AddHotSpot(const QString& name, const QPainterPath& area);

 signals:
  void HotSpotClick(const QString& name);

 protected:
  void paintEvent(QPaintEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void leaveEvent(QEvent* event) override;

 private:
  struct THotSpot {
    QString Name;
    QPainterPath Area;
  };

  void SetHot(int index, bool isPressed);
  int SpotAt(QPointF place) const;

  std::vector<THotSpot> FSpots;
  // Index into FSpots, or -1 when no spot is hot.
  int FHot = -1;
  bool FIsPressed = false;
};
