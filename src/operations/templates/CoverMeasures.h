#pragma once

#include "platform/xml/Xml.h"

#include <QRectF>

#include <algorithm>

class TdtpPage;

/// Where back, spine and front of a book's cover lie. Tenths of a millimetre.
struct TCoverMeasures {
  /// Of back and front. On a cover of fixed size it is that of a book with the usual spine, for a thicker one
  /// takes its room from the margins.
  QSizeF Side = {};
  double SpineLeft = 0, SpineRight = 0;

  static TCoverMeasures OfPage(const TXmlDocument& project, TdtpPage& cover);
  /// As the catalogue's section has the cover, but on a book with this spine.
  static TCoverMeasures OfSection(TXmlNode section, double spine);

  double Spine() const { return SpineRight - SpineLeft; }
};

/// Takes shapes from one cover to another. On back and front they keep their distance from the spine, however
/// thick the books are; what lies across the spine grows with it.
class TCoverTransfer {
 public:
  TCoverTransfer(const TCoverMeasures& from, const TCoverMeasures& to);

  /// The place is the one that the shape has before it turns around its upper left corner, the angle in
  /// degrees. What stands askew goes by its middle, and so does a shape that must not be distorted.
  QRectF PlaceOf(const QRectF& place, double angle, bool keepsProportions) const;
  /// The smaller one of both directions, for letters.
  double Factor() const { return std::min(FGrowth.x(), FGrowth.y()); }

 private:
  QPointF Carried(QPointF point) const;

  const TCoverMeasures FFrom, FTo;
  const QPointF FGrowth;
};

namespace CreativeEditorTools {

/// In millimetres; 0 on any other page.
float SpineOfPage(const TXmlDocument& project, TdtpPage& page);

}  // namespace CreativeEditorTools
