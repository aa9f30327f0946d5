#pragma once

#include "document/text/dtpPolygonText.h"
#include "document/text/dtpTextShape.h"

#include <QStringList>

/// The text box that customers write into: outline text of several lines.
class TdtpPolygonMemo : public TdtpPolygonText {
 public:
  TdtpPolygonMemo();
  QString ClassName() const override { return "TdtpPolygonMemo"; }
  /// The spacing does not count for a single line.
  float GetLineHeight() const override;

 protected:
  bool IsMemo() const override { return true; }
};

/// Several lines that the program places itself.
class TdtpMemoShape : public TdtpTextShape {
 public:
  TdtpMemoShape();
  QString ClassName() const override { return "TdtpMemoShape"; }
  /// The shape's text, line by line.
  QStringList Lines() const;
  void SetLines(const QStringList& lines) { SetText(lines.join("\r\n")); }
};

/// Registers all texts that documents name.
void RegisterTextShapes();
