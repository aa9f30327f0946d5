#pragma once

#include "document/text/dtpTransFormText.h"

#include <array>

/// A text that fills a free quadrilateral: tilted, tapered or distorted by pulling its corners.
class TdtpProjectiveText : public TdtpTransFormText {
 public:
  TdtpProjectiveText();
  QString ClassName() const override { return "TdtpProjectiveText"; }

  /// Left top, right top, left bottom, right bottom; shape millimetres. The shape's box always surrounds
  /// them.
  TFloatPoint GetPoints(int index) const;
  void SetPoints(int index, TFloatPoint value);

  /// The mean height of both sides; setting it scales the whole shape.
  float GetFontHeight() const override;
  void SetFontHeight(float value) override;

  void SetDocSize(float width, float height) override;
  void CreateHandles() override;
  void AcceptDragBorder() override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  void PerformTransformationEffect(double width, double height) override;

 private:
  void AdjustPoints();

  std::array<TFloatPoint, 4> FPoints{{{0, 0}, {40, 0}, {0, 30}, {40, 30}}};
};
