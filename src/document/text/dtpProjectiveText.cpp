#include "document/text/dtpProjectiveText.h"

#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"

#include <QPolygonF>
#include <QScopedValueRollback>

using enum THitTestInfo;

TdtpProjectiveText::TdtpProjectiveText() {
  SetAutoSize(false);
  SetAllowFontSizing(false);  // the corners give the height
  FDocWidth = 40;
  FDocHeight = 30;
}

TFloatPoint TdtpProjectiveText::GetPoints(int index) const {
  return index >= 0 && index < 4 ? FPoints[static_cast<size_t>(index)] : TFloatPoint();
}

void TdtpProjectiveText::SetPoints(int index, TFloatPoint value) {
  if (index < 0 || index >= 4) return;
  FPoints[static_cast<size_t>(index)] = value;
  Invalidate();
  AdjustPoints();
  Regenerate();
  Changed();
}

float TdtpProjectiveText::GetFontHeight() const {
  return (FPoints[2].Y - FPoints[0].Y + FPoints[3].Y - FPoints[1].Y) / 2;
}

void TdtpProjectiveText::SetFontHeight(float value) {
  const float height = GetFontHeight();
  if (FIsAdjusting) return TdtpTransFormText::SetFontHeight(value);
  if (value == height || height == 0) return;
  const float scale = value / height;
  SetDocBounds(FDocLeft, FDocTop, scale * FDocWidth, scale * FDocHeight);
}

void TdtpProjectiveText::SetDocSize(float width, float height) {
  const bool hasSize = FDocWidth * FDocHeight > 0;
  const float across = hasSize ? width / FDocWidth : 1, down = hasSize ? height / FDocHeight : 1;
  TdtpTransFormText::SetDocSize(width, height);
  if (FIsAdjusting || (across == 1 && down == 1)) return;
  Invalidate();
  for (TFloatPoint& point : FPoints) point = {point.X * across, point.Y * down};
  AdjustPoints();
  Changed();
}

/// Puts the box around the points, and the points into the box.
void TdtpProjectiveText::AdjustPoints() {
  if (FIsAdjusting || !(FDocWidth * FDocHeight > 0)) return;
  const TdtpNoRecording quiet(FDocument);
  const QScopedValueRollback adjusting(FIsAdjusting, true);
  const QRectF box = QPolygonF(QList<QPointF>(FPoints.begin(), FPoints.end())).boundingRect();
  const TFloatPoint corner = dtpPoint(ShapeToParent(box.topLeft()));
  const auto width = static_cast<float>(box.width()), height = static_cast<float>(box.height());
  if (height > 0) {
    for (TFloatPoint& point : FPoints) point = dtpPoint(QPointF(point) - box.topLeft());
    if (height != FDocHeight) TdtpTransFormText::SetFontHeight(GetFontHeight() * height / FDocHeight);
    SetDocBounds(corner.X, corner.Y, width, height);
  }
  AdjustBounds();
}

/// A place in the straight text comes to the same place between the edges.
void TdtpProjectiveText::PerformTransformationEffect(double width, double height) {
  if (!(width > 0 && height > 0)) return;
  const auto between = [](QPointF a, QPointF b, double part) { return a * (1 - part) + b * part; };
  for (TContour& contour : FPoly)
    for (QPointF& point : contour) {
      const double across = point.x() / width, down = point.y() / height;
      point = between(between(FPoints[0], FPoints[1], across), between(FPoints[2], FPoints[3], across), down);
    }
}

void TdtpProjectiveText::CreateHandles() {
  TdtpTransFormText::CreateHandles();
  std::vector<TdtpHandle>& handles = FHandles->Handles();
  handles.clear();
  for (const TFloatPoint point : FPoints) handles.push_back({htPoint, point, point, 0});
  const TFloatPoint middle{(FPoints[1].X + FPoints[3].X) / 2 + 0.03F * FDocWidth,
                           (FPoints[1].Y + FPoints[3].Y) / 2};
  handles.push_back({htRotate, middle, middle, 0});
  FHandles->DragLines() = {{0, 1, htTop}, {1, 3, htRight}, {3, 2, htBottom}, {2, 0, htLeft}};
}

void TdtpProjectiveText::AcceptDragBorder() {
  if (FDragHandle < 0 || FDragHandle >= 4 || !FHandles) return TdtpTransFormText::AcceptDragBorder();
  SetPoints(FDragHandle, FHandles->Handles()[static_cast<size_t>(FDragHandle)].Drag);
}

void TdtpProjectiveText::SaveToXml(TXmlNode node) {
  for (const TFloatPoint point : FPoints) {
    const TXmlNode element = node.Append("Point");
    WriteFloat(element, "X", point.X);
    WriteFloat(element, "Y", point.Y);
  }
  TdtpTransFormText::SaveToXml(node);
}

void TdtpProjectiveText::LoadFromXml(TXmlNode node) {
  TdtpTransFormText::LoadFromXml(node);
  size_t index = 0;
  for (const TXmlNode element : node)
    if (element.HasName("Point") && index < FPoints.size())
      FPoints[index++] = {ReadLength(element, "X"), ReadLength(element, "Y")};
  AdjustBounds();
}
