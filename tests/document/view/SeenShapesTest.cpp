// On a crowded page the mouse takes what one sees, in whatever order the shapes lie.
#include "ViewFixture.h"
#include "platform/images/Png.h"

#include <QBitmap>

#include <algorithm>
#include <cmath>
#include <random>

namespace {

/// Photos, some side by side, with their captions, and names, hearts and a wreath anywhere.
class CrowdedPage : public ViewTest {
 protected:
  // The shape belongs to the document; the pointer holds until the page is filled anew.
  struct TSeen {
    TdtpShape* Shape;
    QRegion Ink;  ///< where it differs from the empty page, with nothing else on it
  };

  CrowdedPage() {
    WriteFileSafely(File("photo.jpg"), EncodeJpeg(PhotoLike(600, 400)));
    TBitmap32 heart(60, 60), wreath(120, 120);
    for (int y = -60; y < 60; ++y)
      for (int x = -60; x < 60; ++x) {
        // A filled diamond around the middle of the picture. The pixels outside it stay unset, so
        // the corners of its box show nothing.
        if (std::abs(x) + std::abs(y) < 28) heart.SetPixel(x + 30, y + 30, TColor32{0xFFC02030});
        const double way = std::hypot(x, y);
        // A ring between 52 and 58 pixels from the middle, with strips reaching inwards to 42
        // wherever x is in the first 4 of each 20 columns. The open middle lets other shapes be
        // seen, and taken, through it.
        if (way < 58 && (way > 52 || (way > 42 && (x + 60) % 20 < 4)))
          wreath.SetPixel(x + 60, y + 60, TColor32{0xFF206030});
      }
    WriteFileSafely(File("heart.png"), EncodePng(heart));
    WriteFileSafely(File("wreath.png"), EncodePng(wreath));
    // A glaring colour that the photos and cliparts hardly contain, so that they stand out from
    // the empty page.
    Document.GetCurrentPage()->SetPageColor(TColor::FromRgb(255, 0, 255));
  }

  int Below(int count) { return static_cast<int>(FRandom() % static_cast<unsigned>(count)); }
  float Any(float from, float to) { return from + (to - from) * static_cast<float>(Below(1000)) / 1000; }

  void AddPicture(std::unique_ptr<TdtpBitmapShape> picture, const QString& file, const TFloatRect& place,
                  const QString& name) {
    // The reference is taken before the pointer is moved away. The document then owns the picture,
    // which itself stays where it is.
    TdtpBitmapShape& added = *picture;
    Document.ShapeAdd(std::move(picture));
    added.Image().LoadFromFile(File(file));
    added.SetDocRect(place);
    added.SetName(name);
  }
  void AddClipart(const QString& file, float size) {
    // Wherever it lands, the clipart ends at 110 by 85 at the latest.
    const float left = Any(0, 110 - size), top = Any(0, 85 - size);
    AddPicture(std::make_unique<TdtpBitmapShape>(), file, {left, top, left + size, top + size}, "CLIPART");
  }
  void AddWords(const QString& words, float left, float top, float width) {
    auto& text = Add<TdtpPolygonMemo>(Document, {left, top, left + width, top + 10}, "MEMO");
    text.SetWordWrap(true);
    text.SetFontHeight(Any(2.5F, 6));
    text.SetAlignment(Below(2) == 0 ? taLeftJustify : taRightJustify);
    text.SetText(words);
    // Left, top and width are set once more after the text, together with the height the shape has
    // by then.
    text.SetDocBounds(left, top, width, text.DocHeight());
  }
  void FillPage() {
    Document.GetCurrentPage()->ShapeClear();
    for (int i = 0; i < 3; ++i) {
      const float left = Any(0, 70), top = Any(0, 50), width = Any(15, 40), bottom = top + Any(15, 30);
      // The second photo begins exactly where the first one ends, so the two share an edge.
      for (const float from : {left, left + width})
        AddPicture(std::make_unique<TdtpCropBitmap>(), "photo.jpg", {from, top, from + width, bottom},
                   "IMAGE");
      // The caption begins between 8 above and 1 below the lower edge of the photos, and so mostly
      // lies on them.
      AddWords("Am Meer", left, bottom + Any(-8, 1), width);
    }
    for (const char* name : {"Oma", "Opa", "Ida"}) AddWords(name, Any(0, 30), Any(5, 80), Any(40, 80));
    for (const float size : {8.0F, 15.0F}) AddClipart("heart.png", size);
    AddClipart("wreath.png", Any(30, 60));
    // Swapping each shape with a random one mixes the order, so captions may end up behind their
    // photos.
    for (int i = 0; i < Document.GetShapeCount(); ++i)
      Document.ShapeExchange(i, Below(Document.GetShapeCount()));
  }

  QImage Shown() { return View.viewport()->grab().toImage().convertToFormat(QImage::Format_RGB32); }
  static QRegion Difference(const QImage& left, const QImage& right) {
    QImage differs(left.size(), QImage::Format_Mono);
    // A QBitmap takes black pixels as set, and a QRegion made from it holds the set ones. Value 1,
    // a pixel that differs, therefore has to be black.
    differs.setColorTable({qRgb(255, 255, 255), qRgb(0, 0, 0)});
    for (int y = 0; y < left.height(); ++y)
      for (int x = 0; x < left.width(); ++x) {
        const QColor a = left.pixel(x, y), b = right.pixel(x, y);
        const int difference =
            std::abs(a.red() - b.red()) + std::abs(a.green() - b.green()) + std::abs(a.blue() - b.blue());
        // The differences of three channels add up to 765 at most. Below the limit, faint edges of
        // smoothed shapes do not count as seen.
        differs.setPixel(x, y, difference > 150);
      }
    return {QBitmap::fromImage(differs)};
  }
  /// From back to front.
  std::vector<TSeen> LookAtEach() {
    std::vector<TSeen> all;
    for (int i = 0; i < Document.GetShapeCount(); ++i) all.push_back({Document.GetShapes(i), {}});
    // All shapes are hidden first and then shown one at a time, so the ink of each is complete
    // even where others cover it on the full page. At the end all are visible again, as the hit
    // tests need them.
    for (const TSeen& each : all) each.Shape->SetVisible(false);
    const QImage empty = Shown();
    for (auto& [shape, ink] : all) {
      shape->SetVisible(true);
      ink = Difference(empty, Shown());
      shape->SetVisible(false);
    }
    for (const TSeen& each : all) each.Shape->SetVisible(true);
    return all;
  }

  static QRect Around(QPoint pos, int reach) {
    // Both corners belong to the rectangle: a reach of 10 gives 21 by 21 pixels.
    return {pos - QPoint(reach, reach), pos + QPoint(reach, reach)};
  }
  /// Also the empty box of a text that stands on what is seen.
  static bool IsNear(const TSeen& front, const TSeen& seen, QPoint pos) {
    const QRect around = Around(pos, 10);
    // A text may be hit in its box where it has no ink. That counts only if its ink also touches
    // the shape that is seen.
    const bool hasBox = front.Shape->GetName() == "MEMO" && front.Shape->BoundsRect().intersects(around);
    return front.Ink.intersects(around) || (hasBox && front.Ink.intersects(seen.Ink));
  }
  /// The handles of a marked photo lie over everything, and its sides over other photos.
  static bool HasHandleNear(const TdtpShape& marked, const TSeen& seen, QPoint pos) {
    // The marked shape cannot be in its own way.
    if (&marked == seen.Shape) return false;
    const QRect box = marked.BoundsRect();
    // For a photo, the whole box of the marked one is kept clear by 25 pixels; for other shapes,
    // just the places around its handles.
    if (seen.Shape->GetName() == "IMAGE") return box.intersects(Around(pos, 25));
    const QPoint handles[] = {box.topLeft(),     box.topRight(), box.bottomLeft(),
                              box.bottomRight(), box.center(),   {box.right() + 5, box.center().y()}};
    return std::ranges::any_of(handles, [pos](QPoint each) { return Around(pos, 20).contains(each); });
  }

  std::mt19937 FRandom;
};

TEST_F(CrowdedPage, IsTakenWhereItShowsSomething) {
  int presses = 0;
  for (unsigned seed = 0; seed < 8; ++seed) {
    FRandom.seed(seed);
    FillPage();
    const std::vector<TSeen> all = LookAtEach();
    for (int i = 0; i < 1000; ++i) {
      // Otherwise the marks of earlier rounds would add up, and their handles would be in the way
      // unnoticed.
      Document.ClearSelection();
      const TdtpShape* marked = nullptr;
      if (TdtpShape* any = all[Below(all.size())].Shape; any->GetName() == "IMAGE") {
        any->SetSelected(true);
        marked = any;
      }
      const QPoint pos = Pixel({Any(1, 119), Any(1, 89)});
      // The list runs from back to front, so the search from its end finds the foremost shape with
      // ink at this place.
      const auto seen =
          std::find_if(all.rbegin(), all.rend(), [pos](const TSeen& each) { return each.Ink.contains(pos); });
      // Places without a clear answer are left out: bare page, handles of the marked photo, and
      // spots close to a shape lying in front of the one seen. Shapes behind it are not asked,
      // since they must not matter.
      if (seen == all.rend() || (marked && HasHandleNear(*marked, *seen, pos)) ||
          std::any_of(all.rbegin(), seen, [&](const TSeen& each) { return IsNear(each, *seen, pos); }))
        continue;
      ++presses;
      TdtpShape *taken = nullptr, *opened = nullptr;
      View.GetHitTestInfoAt(pos, taken);
      View.GetHitTestInfoDblClickAt(pos, opened);
      EXPECT_EQ(seen->Shape, taken) << "page " << seed << ", " << pos.x() << " " << pos.y();
      EXPECT_EQ(seen->Shape, opened) << "page " << seed << ", " << pos.x() << " " << pos.y();
    }
  }
  // Of 8000 places tried, enough have to remain; otherwise the test could pass by skipping nearly
  // everything.
  EXPECT_GT(presses, 2000);
}

}  // namespace
