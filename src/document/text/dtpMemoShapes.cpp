#include "document/text/dtpMemoShapes.h"

#include "document/shapes/dtpShapeClasses.h"
#include "document/text/dtpBentTexts.h"
#include "document/text/dtpProjectiveText.h"

#include <QRegularExpression>

TdtpPolygonMemo::TdtpPolygonMemo() {
  SetMultiLine(true);
  SetAllowFontSizing(false);
}

float TdtpPolygonMemo::GetLineHeight() const {
  if (!Font()) return LineHeight();
  return static_cast<float>(Font()->GetLineHeight(GetFontHeight())) * (Spans().size() < 2 ? 1 : LineHeight());
}

TdtpMemoShape::TdtpMemoShape() {
  SetMultiLine(true);
  SetAllowFontSizing(false);
}

QStringList TdtpMemoShape::Lines() const {
  static const QRegularExpression lineEnd("\r\n|\r|\n");
  return Text().split(lineEnd);
}

void RegisterTextShapes() {
  RegisterShapeClass<TdtpPolygonText>("TdtpPolygonText");
  // Documents of earlier versions hold texts that the system drew.
  RegisterShapeClass<TdtpPolygonText>("TdtpTextShape");
  RegisterShapeClass<TdtpCurvedText>("TdtpCurvedText");
  RegisterShapeClass<TdtpWavyText>("TdtpWavyText");
  RegisterShapeClass<TdtpProjectiveText>("TdtpProjectiveText");
  RegisterShapeClass<TdtpMemoShape>("TdtpMemoShape");
  RegisterShapeClass<TdtpPolygonMemo>("TdtpPolygonMemo");
}
