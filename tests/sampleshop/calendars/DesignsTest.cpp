#include "sampleshop/calendars/Rendering.h"

#include <QDir>
#include <QPainter>

namespace Calendars {
namespace {

/// May 2027 has six weeks and five holidays in Bavaria; in 2008 two fell on the first of May.
const TMonth CrowdedMonths[] = {
    {2027, 5, "DE-BY"}, {2008, 5, "DE-BY"}, {2027, 10, "DE-SN"}, {2027, 9, "DE-TH"}};

const TLayer* LayerOf(const TDesign& design, TKind kind) {
  const auto found = std::ranges::find(design.Layers, kind, &TLayer::Kind);
  return found == design.Layers.end() ? nullptr : &*found;
}

/// Where a layer draws, in millimetres, when nothing cuts it off.
QRectF InkOf(const TDesign& design, TLayer layer, const TMonth& month) {
  constexpr double Dpi = 75;
  layer.Area = PageOf(design.Format);
  const TBitmap32 bitmap = RenderLayer(layer, month, Dpi);
  const QImage picture = bitmap.AsImage();
  int left = picture.width(), top = picture.height(), right = 0, bottom = 0;
  for (int y = 0; y < picture.height(); ++y) {
    const auto* line = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
    for (int x = 0; x < picture.width(); ++x) {
      if (line[x] >> 24 < 64) continue;
      left = std::min(left, x), right = std::max(right, x);
      top = std::min(top, y), bottom = y;
    }
  }
  return {QPointF(left + 0.5, top + 0.5) * 25.4 / Dpi, QPointF(right + 0.5, bottom + 0.5) * 25.4 / Dpi};
}

TEST(CalendarDesigns, KeepPhotosTextAndDaysApartAndAwayFromCutAndBinding) {
  for (const TDesign& design : Designs()) {
    SCOPED_TRACE(design.Id);
    const QRectF page = PageOf(design.Format), safe = page.adjusted(11, 18, -11, -11);
    for (const TKind kind : {Background, Photos, Calendar, CustomerText, CoverBackground, CoverPhotos,
                             CoverForeground, CoverText})
      ASSERT_EQ(std::ranges::count(design.Layers, kind, &TLayer::Kind), 1) << kind;
    const auto area = [&design](TKind kind) { return LayerOf(design, kind)->Area; };
    EXPECT_EQ(area(Background), page);
    EXPECT_EQ(area(CoverBackground), page);
    for (const auto& [photos, text] : {std::pair{Photos, CustomerText}, {CoverPhotos, CoverText}}) {
      EXPECT_TRUE(safe.contains(area(photos)) && safe.contains(area(text)));
      EXPECT_FALSE(area(photos).intersects(area(text)));
      EXPECT_NEAR(area(photos).width() / area(photos).height(), 1.5, 0.16);
    }
    EXPECT_FALSE(area(Calendar).intersects(area(Photos)) || area(Calendar).intersects(area(CustomerText)));
    for (const TMonth& month : CrowdedMonths) {
      const QRectF ink = InkOf(design, *LayerOf(design, Calendar), month);
      EXPECT_TRUE(safe.contains(ink) && area(Calendar).contains(ink)) << month.Year << "/" << month.Month;
    }
  }
}

TEST(CalendarDesigns, NoForegroundIsCutOffByItsLayer) {
  for (const TDesign& design : Designs())
    for (const TKind kind : {Foreground, CoverForeground})
      if (const TLayer* layer = LayerOf(design, kind)) {
        for (const int month : {1, 4, 7, 10})
          EXPECT_TRUE(layer->Area.contains(InkOf(design, *layer, {2028, month, "NONE"})))
              << design.IdOf(*layer) << " in month " << month;
      }
}

TEST(CalendarDesigns, OnlyLayersThatNeverChangeSaySo) {
  for (const TDesign& design : Designs())
    for (const TLayer& layer : design.Layers)
      if (layer.Draw) {
        EXPECT_EQ(RenderLayer(layer, {2027, 1, "DE-BY"}, 20).AsImage() ==
                      RenderLayer(layer, {2028, 7, "NONE"}, 20).AsImage(),
                  layer.IsSameAllYear)
            << design.IdOf(layer);
      }
}

/// Leaves build/shots/calendars-N.jpg, one for each format, for people to look at.
TEST(CalendarDesigns, DISABLED_ContactSheets) {
  const QImage photo("portal/KeyAccount/CAL/KLAR_MONTH.jpg");
  const TMonth months[] = {{2027, 9, "NONE"}, {2027, 5, "DE-BY"}, {2027, 10, "DE-SN"}, {2027, 12, "DE-ALL"}};
  for (const TFormat format : {UprightA4, WideA3, Desk}) {
    const double dpi = format == WideA3 ? 36 : format == Desk ? 70 : 50;
    const QSize cell = (PageOf(format).size() * dpi / 25.4).toSize() + QSize(10, 10);
    QImage sheet(cell * 4, QImage::Format_RGB32);
    sheet.fill(Qt::gray);
    QPainter painter(&sheet);
    for (const TDesign& design : Designs())
      for (int row = 0; row < 4 && design.Format == format; ++row)
        painter.drawImage((design.Id % 100 - 1) * cell.width() + 5, row * cell.height() + 5,
                          RenderSheet(design, row ? TSheet::Month : TSheet::Cover, months[row], dpi, photo));
    QDir().mkpath("build/shots");
    EXPECT_TRUE(sheet.save(QString("build/shots/calendars-%1.jpg").arg(format), nullptr, 92));
  }
}

}  // namespace
}  // namespace Calendars
