/*
 * Finds the design that a route names and draws sample sheets, trimmed to the cut edge, for
 * teasers and the selection page.
 */
#include "sampleshop/DesignSamples.h"

const Calendars::TDesign& RequestedDesign(const TCall& call) {
  for (const Calendars::TDesign& design : Calendars::Designs())
    if (QString::number(design.Id) == call.PathPart(1)) return design;
  throw TRefusal{404, "There is no such design"};
}

QImage DrawDesignSample(const TShopPortal& portal, const Calendars::TDesign& design, Calendars::TSheet sheet,
                        int year, int side) {
  constexpr double Bleed = 3;
  const bool isCover = sheet == Calendars::TSheet::Cover;
  const QImage photo(portal.File(
      QString("KeyAccount/CAL/%1_%2.jpg").arg(design.Name.toUpper(), isCover ? "COVER" : "MONTH")));
  const QRectF cut = PageOf(design.Format).adjusted(Bleed, Bleed, -Bleed, -Bleed);
  // Pixels per millimetre: a cut of 210 x 297 with side 900 gives 3.03, thus about 77 dpi and a
  // picture of 636 x 900. The page is rendered with its bleed, which the copy then removes.
  const double scale = side / std::max(cut.width(), cut.height());
  return RenderSheet(design, sheet, {year, isCover ? 1 : design.SampleMonth, "DE-ALL"}, scale * 25.4, photo)
      .copy({(cut.topLeft() * scale).toPoint(), (cut.size() * scale).toSize()});
}
