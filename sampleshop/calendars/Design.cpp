#include "sampleshop/calendars/Design.h"

namespace Calendars {

QRectF PageOf(TFormat format) {
  return {0, 0, format == WideA3 ? 426.0 : 216.0, format == Desk ? 111.0 : 303.0};
}

std::optional<TFormat> FormatOf(const QString& foreign) {
  const QString beginning = foreign.section('-', 0, 1);
  if (beginning == "KA-A4") return UprightA4;
  if (beginning == "KA-A3") return WideA3;
  if (beginning == "KA-TI") return Desk;
  return {};
}

const QList<TDesign>& Designs() {
  static const QList<TDesign> designs = [] {
    QList<TDesign> all;
    for (const TFormat format : {UprightA4, WideA3, Desk}) {
      int id = format * 100;
      // A new design goes to the end.
      for (const auto compose : {PlainDesign, PaperDesign, NightDesign, SeasonsDesign}) {
        all << compose(format);
        all.last().Id = ++id;
        all.last().Format = format;
      }
    }
    return all;
  }();
  return designs;
}

}  // namespace Calendars
