#include "document/drawn/dtpGroupShape.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/dtpMemoShapes.h"
#include "operations/books/ProjectConvert.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "support/NewProjectFixture.h"

#include <QLineF>

#include <cmath>

namespace {

class ArticleChange : public TNewProjectFixture {
 protected:
  void OpenProject(const QString& article, const QString& ids = {}, const QString& values = {}) {
    const QString file = NewProject(article, 0, ids, values);
    Project = TXmlDocument::FromFile(file);
    Document = OpenDocument(file);
  }
  void ConvertTo(const QString& article) {
    const QString before = Project->Root().AttributeOr("article");
    Project->Root().SetAttribute("article", article);
    PortalTools::ProjectConvert(*Project, *Document, before);
  }
  TdtpShape& Add(int page, const QString& name, const TShapePlace& place) const {
    TdtpShape& shape =
        Document->GetLoadedPages(page)->ShapeAddNew(CreativeEditorTools::NewPicture(150, place, 0, {}));
    shape.SetName(name);
    return shape;
  }

  std::shared_ptr<TXmlDocument> Project;
  std::unique_ptr<TdtpDocument> Document;
};

/// Where a shape is seen on its page, also out of a group. Corner and middle tell its size, too.
struct TSeen {
  TdtpShape* Shape;
  QPointF Corner, Middle;
  bool IsStraight;
  TCropRect Cut;
};

void LookAtContent(TdtpShape& parent, const TdtpPage& page, std::vector<TSeen>& seen) {
  for (int index = 0; index < parent.GetShapeCount(); ++index) {
    TdtpShape& shape = *parent.GetShapes(index);
    if (shape.Tag() >= FurnitureTag) continue;
    const auto onPage = [&](QPointF point) { return page.DocToShape(shape.ShapeToDoc(point)); };
    const QPointF corner = onPage({0, 0}), side = onPage({1, 0}) - corner;
    auto* box = dynamic_cast<TdtpCropBitmap*>(&shape);
    seen.push_back({&shape, corner, onPage({shape.DocWidth() / 2, shape.DocHeight() / 2}),
                    std::abs(side.x() * side.y()) < 0.001, box ? box->CropRect() : TCropRect()});
    if (dynamic_cast<TdtpGroupShape*>(&shape)) LookAtContent(shape, page, seen);
  }
}

/// Photos that are cut, only moved in their box, and turned, a caption, a clipart and a QR code.
void AddContent(TdtpShape& parent, float left, float top) {
  using namespace CreativeEditorTools;
  const auto add = [&](const char* name, const TShapePlace& place,
                       std::unique_ptr<TdtpShape> shape) -> auto& {
    shape->SetName(name);
    shape->SetDocBounds(left + place.Left, top + place.Top, place.Width, place.Height);
    return parent.ShapeAddNew(std::move(shape));
  };
  const auto addPhoto = [&](const char* name, const TShapePlace& place, float angle, float share,
                            int fromLeft, int fromTop) {
    auto& box =
        dynamic_cast<TdtpCropBitmap&>(add(name, place, NewPhotoBox(150, place, 0, PlaceholderPictureFile())));
    const TCropRect all = box.GetDefaultCropRect();
    box.SetCropRect({fromLeft, fromTop, fromLeft + static_cast<int>(Round(all.Width() * share)),
                     fromTop + static_cast<int>(Round(all.Height() * share))});
    box.DocRotate(angle);
  };
  addPhoto("cut", {0, 0, 30, 30}, 0, 0.5F, 200, 60);
  addPhoto("moved to its edge", {40, 0, 20, 30}, 0, 1, 0, 0);
  addPhoto("on its side", {0, 40, 30, 20}, 90, 0.5F, 0, 100);
  addPhoto("tilted", {40, 40, 30, 20}, 20, 0.4F, 100, 100);
  add("uncut", {80, 0, 40, 30}, NewPhotoBox(150, {0, 0, 40, 30}, 0, PlaceholderPictureFile()));
  add("CLIPART", {80, 40, 20, 20}, NewPicture(150, {}, 0, {}));
  add("QRCODE", {80, 65, 40, 40}, NewPicture(150, {}, 0, {}));
  auto caption = std::make_unique<TdtpPolygonMemo>();
  caption->SetText("Am See");
  add("caption", {10, 80, 30, 0}, std::move(caption));
}

/// The same in a group, and in a group inside that one.
void AddGroups(TdtpShape& page, float angle) {
  auto inner = std::make_unique<TdtpGroupShape>(), outer = std::make_unique<TdtpGroupShape>();
  AddContent(*inner, 0, 0);
  inner->FindFittingBounds();
  inner->DocRotate(angle);
  outer->ShapeAdd(std::move(inner));
  AddContent(*outer, 0, 120);
  outer->FindFittingBounds();
  outer->DocMove(60, 20);
  outer->DocRotate(angle);
  page.ShapeAdd(std::move(outer));
}

TEST_F(ArticleChange, AThickBookGetsTheCoverOfAThickBook) {
  const auto measures = [this] {
    TdtpPage &cover = *Document->GetLoadedPages(0), &inner = *Document->GetLoadedPages(7);
    const TdtpShape& title = *CreativeEditorTools::FindShapeByName("COVERTITLESLAVE", cover);
    QStringList all{CreativeEditorTools::SectionOf(Project->Root(), ptPhotobookCover).AttributeOr("spine")};
    for (const float length : {cover.DocWidth(), cover.DocHeight(), inner.DocWidth(), inner.DocHeight(),
                               title.DocLeft(), title.DocTop(), title.DocWidth()})
      all << QString::number(length, 'f', 1);
    return all;
  };
  OpenProject("ALB000019", "pages;", "60;");
  const QStringList expected = measures();
  OpenProject("ALB000020", "pages;", "60;");
  const float height = Document->GetLoadedPages(3)->DocHeight();
  const TdtpShape& clipart = Add(3, "CLIPART", {20, 100, 40, 40});
  ConvertTo("ALB000019");
  EXPECT_EQ(measures(), expected);
  EXPECT_NEAR(clipart.DocTop() + clipart.DocHeight() / 2, 120 * Document->GetPages(3)->DocHeight() / height,
              0.01);
  EXPECT_FLOAT_EQ(clipart.DocWidth(), clipart.DocHeight());
}

TEST_F(ArticleChange, ATitleFitsOnAThinnerAndOnAShorterSpine) {
  using namespace CreativeEditorTools;
  const auto title = [this]() -> auto& {
    return dynamic_cast<TdtpTextBaseShape&>(
        *FindShapeByName("COVERTITLESLAVE", *Document->GetLoadedPages(0)));
  };
  GetPagesItem("ALB", "ALB000021", 60).SetAttribute("maxfontsize", "40");
  OpenProject("ALB000020", "pages;", "60;");
  title().SetFontHeightPts(26);
  ConvertTo("ALB000019");
  EXPECT_FLOAT_EQ(title().GetFontHeightPts(), 26);
  ConvertTo("ALB000021");
  EXPECT_FLOAT_EQ(title().GetFontHeightPts(), 11);

  OpenProject("ALB000020", "pages;", "60;");
  title().SetText("Unser großer Sommer in Schweden und Norwegen");
  title().SetFontHeightPts(26);
  EXPECT_LT(title().Spans().front().Width, title().DocWidth());
  ConvertTo("ALB000019");
  EXPECT_LT(title().Spans().front().Width, title().DocWidth());
  EXPECT_GT(title().Spans().front().Width, 0.9F * title().DocWidth());

  TXmlNode reckoned = AdditiveOf(CatalogueDocuments::DefArticle("ALB", "ALB000021"), "PAGES");
  reckoned.Clear();
  for (const auto& [name, value] : {std::pair("type", "CALCULATION"), {"multiplier", "10"}, {"suffix", "5"}})
    reckoned.SetAttribute(name, value);
  OpenProject("ALB000020", "pages;", "60;");
  title().SetText("SOMMER");
  title().SetFontHeightPts(26);
  ConvertTo("ALB000021");
  EXPECT_FLOAT_EQ(title().GetFontHeightPts(), 26) << "capitals are seen whole";
  for (const auto& [text, style] : {std::pair("Frühling", TFontStyles()), {"SOMMER", fsUnderline}}) {
    title().SetText(text);
    title().SetFontStyle(style);
    title().SetFontHeightPts(26);
    LimitSpineTitle(*Project, *Document);
    EXPECT_LT(title().GetLineHeight(), title().DocHeight()) << text << " is cut off below";
    EXPECT_GT(title().GetLineHeight(), 0.9F * title().DocHeight()) << text;
  }
}

TEST_F(ArticleChange, PhotosAreJudgedByTheNewSize) {
  OpenProject("LIN000002");
  auto box = CreativeEditorTools::NewPhotoBox(150, {0, 0, 40, 30}, 0, {});
  auto& photo = dynamic_cast<TdtpCropBitmap&>(Document->GetLoadedPages(0)->ShapeAddNew(std::move(box)));
  ConvertTo("LIN000003");
  EXPECT_FLOAT_EQ(photo.LowresDPM(), 80 / 25.4F);
}

TEST_F(ArticleChange, TextsThatLayInsideTheMarginsStayThere) {
  const auto isInside = [](TdtpPage& page, const TdtpShape& text) {
    const TFloatRect area = page.MarginRect();
    return text.Left() >= area.Left - 0.01 && text.Top() >= area.Top - 0.01 &&
           text.Right() <= area.Right + 0.01 && text.Bottom() <= area.Bottom + 0.01;
  };
  for (const auto& [before, now] : {std::pair{"ALB000020", "ALB000019"}, {"ALB000019", "ALB000020"}}) {
    SCOPED_TRACE(before);
    OpenProject(before);
    TdtpPage &cover = *Document->GetLoadedPages(0), &inner = *Document->GetLoadedPages(1);
    auto& title =
        dynamic_cast<TdtpTextBaseShape&>(*CreativeEditorTools::FindShapeByName("COVERTITLEMASTER", cover));
    title.SetText("Ein langer Sommer");
    auto& note = dynamic_cast<TdtpTextBaseShape&>(inner.ShapeAddNew(std::make_unique<TdtpPolygonMemo>()));
    note.SetWordWrap(true);
    note.SetText("Am See");
    note.SetDocBounds(100, 60, 80, 0);
    const auto middleOf = [](const TdtpShape& text) { return (text.Top() + text.Bottom()) / 2; };
    const float titleHeight = title.DocHeight(), noteShare = middleOf(note) / inner.DocHeight();
    ASSERT_TRUE(isInside(cover, title));
    ConvertTo(now);
    EXPECT_TRUE(isInside(cover, title));
    EXPECT_NEAR(title.DocHeight(), titleHeight, 0.01) << "its letters keep their size";
    EXPECT_NEAR(middleOf(note) / inner.DocHeight(), noteShare, 0.001);
  }
}

TEST_F(ArticleChange, AnotherFormatAndBackLeavesWholeWhatTheCustomerHasMade) {
  const auto expectNear = [](QPointF point, QPointF expected) {
    EXPECT_NEAR(point.x(), expected.x(), 0.05);
    EXPECT_NEAR(point.y(), expected.y(), 0.05);
  };
  for (const auto& [before, now] : {std::pair{"ALB000020", "ALB000019"},
                                    {"ALB000019", "ALB000020"},
                                    {"ALB000020", "ALB000021"},
                                    {"ALB000021", "ALB000019"},
                                    {"LIN000001", "LIN000004"},
                                    {"LIN000005", "LIN000003"},
                                    {"PRP000001", "PRP000003"},
                                    {"PRP000002", "PRP000005"}}) {
    OpenProject(before);
    const int last = Document->GetPageCount() - 1;
    const auto look = [&] {
      std::vector<TSeen> seen;
      LookAtContent(*Document->GetLoadedPages(last), *Document->GetPages(last), seen);
      return seen;
    };
    TdtpPage& page = *Document->GetLoadedPages(last);
    AddContent(page, 60, 15);
    for (const float angle : {0.0F, 90.0F, 30.0F}) AddGroups(page, angle);
    const std::vector<TSeen> old = look();
    const float width = page.DocWidth(), height = page.DocHeight();

    ConvertTo(now);
    const std::vector<TSeen> changed = look();
    ASSERT_EQ(changed.size(), old.size());
    for (size_t i = 0; i < old.size(); ++i) {
      const auto& [shape, corner, middle, isStraight, cut] = changed[i];
      SCOPED_TRACE(Format("%s to %s: %d, %s", {before, now, qint64(i), shape->GetName()}).toStdString());
      const auto onNewPage = [&](QPointF point) {
        return QPointF(point.x() * page.DocWidth() / width, point.y() * page.DocHeight() / height);
      };
      if (auto* box = dynamic_cast<TdtpCropBitmap*>(shape)) {
        EXPECT_NEAR(cut.Width() * box->DocHeight() / box->DocWidth(), cut.Height(), 2);
        EXPECT_TRUE(QRect({}, box->Image().GetPictureSize()).contains(cut.ToRect()));
        if (isStraight) expectNear(corner, onNewPage(old[i].Corner));
        if (isStraight) expectNear(middle, onNewPage(old[i].Middle));
      } else if (dynamic_cast<TdtpBitmapShape*>(shape)) {
        EXPECT_FLOAT_EQ(shape->DocWidth(), shape->DocHeight());
      }
    }

    Document->SaveToFile(ProjectPaths::DatFileOf(Variables::Project.FileName));
    Document = OpenDocument(Variables::Project.FileName);
    ConvertTo(before);
    const std::vector<TSeen> back = look();
    ASSERT_EQ(back.size(), old.size());
    for (size_t i = 0; i < old.size(); ++i) {
      const auto& [shape, corner, middle, isStraight, cut] = back[i];
      SCOPED_TRACE(
          Format("%s to %s and back: %d, %s", {before, now, qint64(i), shape->GetName()}).toStdString());
      const bool isText = dynamic_cast<TdtpTextBaseShape*>(shape),
                 isBox = dynamic_cast<TdtpCropBitmap*>(shape);
      if (!isText) expectNear(corner, old[i].Corner);
      if (isText || isBox) expectNear(middle, old[i].Middle);
      EXPECT_NEAR(cut.Left, old[i].Cut.Left, 1);
      EXPECT_NEAR(cut.Top, old[i].Cut.Top, 1);
      EXPECT_NEAR(cut.Right, old[i].Cut.Right, 1);
      EXPECT_NEAR(cut.Bottom, old[i].Cut.Bottom, 1);
    }
  }
}

/// Written pages, lines at the edges, turned ones, cliparts in the corners and around a face, and a QR code.
std::vector<TdtpShape*> AddWork(TdtpPage& page) {
  std::vector<TdtpShape*> all;
  const TFloatRect room = page.MarginRect();
  const float middleX = page.DocWidth() / 2, middleY = page.DocHeight() / 2;
  const auto write = [&](float left, float top, float width, int words, float angle) {
    auto memo = std::make_unique<TdtpPolygonMemo>();
    memo->SetWordWrap(true);
    memo->SetFontHeightPts(12);
    memo->SetText(QString("Sommer ").repeated(words));
    TdtpShape& text = page.ShapeAddNew(std::move(memo));
    text.SetDocBounds(left, top, width, 0);
    text.DocRotate(angle);
    all.push_back(&text);
  };
  write(room.Left + 20, room.Top, 60, 150, 0);
  write(room.Left, room.Top, 50, 1, 0);
  write(room.Right - 50, room.Top, 50, 2, 0);
  for (const float angle : {0, 90, 30}) write(middleX - 20, middleY, 40, 3, angle);
  const auto stick = [&](const char* name, float left, float top, float side) {
    all.push_back(&page.ShapeAddNew(CreativeEditorTools::NewPicture(150, {left, top, side, side}, 0, {})));
    all.back()->SetName(name);
  };
  stick("CLIPART", room.Left, room.Top, 20);
  stick("CLIPART", room.Right - 22, room.Bottom - 21, 20);
  stick("CLIPART", room.Left + 1, room.Bottom - 20, 20);
  stick("CLIPART", middleX - 30, page.DocHeight() * 0.4F, 25);
  stick("CLIPART", middleX, room.Top, 25);
  stick("CLIPART", middleX, room.Bottom - 45, 45);
  stick("QRCODE", middleX, page.DocHeight() * 0.4F, 30);
  return all;
}

TEST_F(ArticleChange, WhatLiesAtTheEdgesStaysOnThePageAndIsFoundAgainThroughSeveralFormats) {
  for (const QStringList& route : {QStringList{"ALB000020", "ALB000019", "ALB000020"},
                                   {"ALB000019", "ALB000020", "ALB000019"},
                                   {"ALB000020", "ALB000019", "ALB000021", "ALB000020"},
                                   {"LIN000001", "LIN000004", "LIN000003", "LIN000001"},
                                   {"CAL000001", "CAL000003", "CAL000002", "CAL000001"}}) {
    OpenProject(route.first());
    for (const int index : {0, Document->GetPageCount() - 1}) {
      TdtpPage& page = *Document->GetLoadedPages(index);
      const std::vector<TdtpShape*> work = AddWork(page);
      const auto wreath = [&] {
        const TFloatRect seen = work[9]->RealRect();
        return QPointF((seen.Left + seen.Right) / page.DocWidth(),
                       (seen.Top + seen.Bottom) / page.DocHeight());
      };
      const QPointF face = wreath();
      std::vector<TFloatRect> places;
      for (const TdtpShape* shape : work) places.push_back(shape->RealRect());
      for (const QString& article : route.sliced(1)) {
        SCOPED_TRACE((route.join(' ') + ' ' + article).toStdString());
        ConvertTo(article);
        const TFloatRect room = page.MarginRect();
        for (const TdtpShape* shape : work) {
          EXPECT_GT(shape->Top(), room.Top - 0.01);
          if (shape->GetName() != "CLIPART") continue;
          EXPECT_GT(shape->Left(), room.Left - 0.01);
          EXPECT_LT(shape->Right(), room.Right + 0.01);
          EXPECT_LT(shape->Bottom(), room.Bottom + 0.01);
        }
        EXPECT_LT(QLineF(face, wreath()).length(), 0.0001);
      }
      SCOPED_TRACE(route.join(' ').toStdString());
      for (size_t i = 0; i < work.size(); ++i) {
        const TFloatRect now = work[i]->RealRect(), &before = places[i];
        EXPECT_LT(QLineF(now.Left, now.Top, before.Left, before.Top).length(), 0.2) << i;
        EXPECT_LT(QLineF(now.Right, now.Bottom, before.Right, before.Bottom).length(), 0.2) << i;
      }
    }
  }
}

TEST_F(ArticleChange, FirstLinesKeepTheirPlaceAndLogosTheirCorner) {
  OpenProject("ALB000020");
  TdtpPage& page = *Document->GetLoadedPages(3);
  const auto write = [&](float top, int lines) -> TdtpShape& {
    auto memo = std::make_unique<TdtpPolygonMemo>();
    memo->SetFontHeightPts(12);
    memo->SetText(QString("Sommer\r\n").repeated(lines));
    TdtpShape& text = page.ShapeAddNew(std::move(memo));
    text.SetDocBounds(30, top, 60, 0);
    return text;
  };
  const TFloatRect former = page.MarginRect();
  const TdtpShape &story = write(60, 10), &longStory = write(40, 40);
  const TdtpShape& logo = Add(3, "CLIPART", {former.Right - 28, former.Bottom - 25, 20, 20});
  const float height = page.DocHeight();
  ConvertTo("ALB000019");
  const TFloatRect room = page.MarginRect();
  const float down = page.DocHeight() / height;
  EXPECT_NEAR(story.Top(), 70 * down - 10, 0.01);
  EXPECT_GT(longStory.DocHeight(), room.Height());
  EXPECT_NEAR(longStory.Top(), room.Top, 0.4);
  const float side = 20 * std::sqrt(down);
  EXPECT_NEAR(logo.DocWidth(), side, 0.01);
  EXPECT_NEAR((room.Right - logo.Right()) / (room.Width() - side), 8 / (former.Width() - 20), 0.001);
  EXPECT_NEAR((room.Bottom - logo.Bottom()) / (room.Height() - side), 5 / (former.Height() - 20), 0.001);
}

TdtpPolygonMemo& Write(TdtpShape& parent, const QString& words, float points, float left, float top) {
  auto memo = std::make_unique<TdtpPolygonMemo>();
  memo->SetFontHeightPts(points);
  memo->SetText(words);
  memo->SetDocBounds(left, top, 60, 0);
  return parent.ShapeAddNew(std::move(memo));
}

QPointF MiddleOf(const TFloatRect& rect) {
  return {(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2};
}

TEST_F(ArticleChange, WhatIsGroupedAndQrCodesStayWholeAndFindBack) {
  const auto expectWithin = [](const TFloatRect& room, const TFloatRect& seen) {
    EXPECT_GT(seen.Left, room.Left - 0.01);
    EXPECT_GT(seen.Top, room.Top - 0.01);
    EXPECT_LT(seen.Right, room.Right + 0.01);
    EXPECT_LT(seen.Bottom, room.Bottom + 0.01);
  };
  for (const QStringList& route : {QStringList{"LIN000001", "LIN000004", "LIN000001"},
                                   {"ALB000020", "ALB000019", "ALB000020"},
                                   {"ALB000021", "ALB000019", "ALB000020", "ALB000021"},
                                   {"PRP000001", "PRP000002", "PRP000001"}})
    for (const float angle : {0, 90, 12}) {
      OpenProject(route.first());
      const int last = Document->GetPageCount() - 1;
      TdtpPage& page = *Document->GetLoadedPages(last);
      const TFloatRect former = page.MarginRect();
      auto grouped = std::make_unique<TdtpGroupShape>();
      TdtpShape &welcome = Write(*grouped, "Willkommen bei uns", 30, 0, 0),
                &heart = grouped->ShapeAddNew(CreativeEditorTools::NewPicture(150, {40, 14, 20, 20}, 0, {}));
      heart.SetName("CLIPART");
      if (angle != 0)  // with a photo only what is turned moves as a whole
        grouped->ShapeAddNew(CreativeEditorTools::NewPhotoBox(150, {20, 14, 30, 20}, 0,
                                                              CreativeEditorTools::PlaceholderPictureFile()));
      grouped->FindFittingBounds();
      TdtpShape& group = page.ShapeAddNew(std::move(grouped));
      group.DocRotate(angle);
      group.SetRight(former.Right - 2);
      group.SetBottom(former.Bottom - 1);
      const TdtpShape& code = Add(last, "QRCODE", {former.Left, former.Bottom - 30, 30, 30});
      const std::vector<const TdtpShape*> all{&group, &welcome, &heart, &code};
      std::vector<TFloatRect> places;
      for (const TdtpShape* shape : all) places.push_back(shape->RealRect());
      const QPointF between = MiddleOf(heart.RealRect()) - MiddleOf(welcome.RealRect());
      const QSizeF size(page.DocWidth(), page.DocHeight());
      for (const QString& article : route.sliced(1)) {
        SCOPED_TRACE(Format("%s, %s, turned by %d", {route.join(' '), article, qint64(angle)}).toStdString());
        ConvertTo(article);
        expectWithin(page.MarginRect(), group.RealRect());
        expectWithin(page.MarginRect(), code.RealRect());
        EXPECT_FLOAT_EQ(code.DocWidth(), 30);
        const TFloatRect parts = group.GetUnionRect();
        expectWithin({0, 0, group.DocWidth(), group.DocHeight()}, parts);
        if (angle == 12) continue;
        EXPECT_NEAR(parts.Width(), group.DocWidth(), 0.01);
        EXPECT_NEAR(parts.Height(), group.DocHeight(), 0.01);
        const QPointF now = MiddleOf(heart.RealRect()) - MiddleOf(welcome.RealRect());
        const double across = page.DocWidth() / size.width(), down = page.DocHeight() / size.height();
        EXPECT_NEAR(now.x(), between.x() * (angle == 0 ? across : down), 0.01);
        EXPECT_NEAR(now.y(), between.y() * (angle == 0 ? down : across), 0.01);
      }
      SCOPED_TRACE(Format("%s, turned by %d", {route.join(' '), qint64(angle)}).toStdString());
      for (size_t i = 0; i < all.size(); ++i) {
        const TFloatRect now = all[i]->RealRect();
        EXPECT_LT(QLineF(now.Left, now.Top, places[i].Left, places[i].Top).length(), 0.3) << i;
        EXPECT_LT(QLineF(now.Right, now.Bottom, places[i].Right, places[i].Bottom).length(), 0.3) << i;
      }
    }
}

TEST_F(ArticleChange, BesideAPhotoThatFillsThePageEachPartOfAGroupSeesToTheMarginsForItself) {
  OpenProject("ALB000020");
  TdtpPage& page = *Document->GetLoadedPages(3);
  const TFloatRect former = page.MarginRect();
  auto grouped = std::make_unique<TdtpGroupShape>();
  const TShapePlace all{0, 0, page.DocWidth(), page.DocHeight()};
  const TdtpShape& photo = grouped->ShapeAddNew(CreativeEditorTools::NewPicture(150, all, 0, {}));
  const TdtpShape& caption = Write(*grouped, QString("Am See\r\n").repeated(5), 12, 30, former.Bottom - 30);
  TdtpShape& code = grouped->ShapeAddNew(
      CreativeEditorTools::NewPicture(150, {former.Left, former.Bottom - 30, 30, 30}, 0, {}));
  code.SetName("QRCODE");
  grouped->FindFittingBounds();
  TdtpShape& group = page.ShapeAddNew(std::move(grouped));
  const std::vector<const TdtpShape*> parts{&photo, &caption, &code};
  std::vector<TFloatRect> places;
  for (const TdtpShape* part : parts) places.push_back(part->RealRect());
  ConvertTo("ALB000019");
  EXPECT_NEAR(group.DocHeight(), page.DocHeight(), 0.01);
  EXPECT_NEAR(photo.DocHeight(), page.DocHeight(), 0.01);
  EXPECT_LT(caption.Bottom(), page.MarginRect().Bottom + 0.01);
  EXPECT_LT(code.Bottom(), page.MarginRect().Bottom + 0.01);
  ConvertTo("ALB000020");
  for (size_t i = 0; i < parts.size(); ++i) EXPECT_NEAR(parts[i]->Top(), places[i].Top, 0.3) << i;
}

TEST_F(ArticleChange, GroupedPhotosStayBesideTheirNeighboursAndKeepTheirCliparts) {
  for (const auto& [before, now] : {std::pair{"ALB000020", "ALB000019"},
                                    {"ALB000019", "ALB000020"},
                                    {"LIN000002", "LIN000001"},
                                    {"LIN000001", "LIN000002"}})
    for (const bool reachesEdge : {false, true}) {
      SCOPED_TRACE(QString("%1 %2").arg(before).arg(reachesEdge).toStdString());
      OpenProject(before);
      TdtpPage& page = *Document->GetLoadedPages(0);
      const TFloatRect former = page.MarginRect();
      const auto newPhoto = [&](float left) {
        const TFloatPoint corner = reachesEdge ? TFloatPoint{} : TFloatPoint{former.Left, former.Top};
        return CreativeEditorTools::NewPhotoBox(150, {corner.X + left, corner.Y, 80, 80}, 0,
                                                CreativeEditorTools::PlaceholderPictureFile());
      };
      auto grouped = std::make_unique<TdtpGroupShape>();
      const TdtpShape &photo = grouped->ShapeAddNew(newPhoto(0)),
                      &caption = Write(*grouped, "Am See", 12, former.Left, former.Top + 2);
      TdtpShape& heart = grouped->ShapeAddNew(
          CreativeEditorTools::NewPicture(150, {former.Left + 9, former.Top + 9, 9, 9}, 0, {}));
      heart.SetName("CLIPART");
      grouped->FindFittingBounds();
      page.ShapeAdd(std::move(grouped));
      const TdtpShape& neighbour = page.ShapeAddNew(newPhoto(83));
      const auto onPage = [&](const TdtpShape& part, float share = 0) {
        return page.DocToShape(part.ShapeToDoc({part.DocWidth() * share, part.DocHeight() * share}));
      };
      const double gap = onPage(neighbour).x() - onPage(photo).x();
      const QPointF captionBefore = onPage(caption), heartBefore = onPage(heart, 0.5F);
      const QSizeF size(page.DocWidth(), page.DocHeight());
      ConvertTo(now);
      const TFloatRect room = page.MarginRect();
      const double across = page.DocWidth() / size.width(), down = page.DocHeight() / size.height();
      EXPECT_NEAR(onPage(neighbour).x() - onPage(photo).x(), gap * across, 0.01);
      EXPECT_NEAR(onPage(neighbour).y(), onPage(photo).y(), 0.01);
      EXPECT_GT(onPage(caption).x(), room.Left - 0.01);
      EXPECT_GT(onPage(caption).y(), room.Top - 0.01);
      // Only where the photo reaches the edge of the page a margin may move what lies on it.
      const double half = reachesEdge ? heart.DocWidth() / 2 : -size.width();
      EXPECT_NEAR(onPage(heart, 0.5F).x(), std::max(room.Left + half, heartBefore.x() * across), 0.21);
      EXPECT_NEAR(onPage(heart, 0.5F).y(), std::max(room.Top + half, heartBefore.y() * down), 0.21);
      ConvertTo(before);
      EXPECT_LT(QLineF(onPage(caption), captionBefore).length(), 0.3);
      EXPECT_LT(QLineF(onPage(heart, 0.5F), heartBefore).length(), 0.3);
    }
}

TEST_F(ArticleChange, AClipartOnAGroupedPhotoFindsBackAlsoFromBesideAMargin) {
  OpenProject("LIN000002");
  TdtpPage& page = *Document->GetLoadedPages(0);
  const TFloatRect room = page.MarginRect();
  auto grouped = std::make_unique<TdtpGroupShape>();
  grouped->ShapeAddNew(CreativeEditorTools::NewPhotoBox(150, {room.Left, room.Top, 80, 80}, 0,
                                                        CreativeEditorTools::PlaceholderPictureFile()));
  std::vector<std::pair<const TdtpShape*, float>> hearts;
  for (float left = 31; left < 33; left += 0.1F) {  // one of them comes to lie just inside the next margin
    TdtpShape& heart = grouped->ShapeAddNew(
        CreativeEditorTools::NewPicture(150, {room.Left + left, room.Top + 30, 9, 9}, 0, {}));
    heart.SetName("CLIPART");
    hearts.emplace_back(&heart, room.Left + left);
  }
  grouped->FindFittingBounds();
  page.ShapeAdd(std::move(grouped));
  ConvertTo("LIN000001");
  ConvertTo("LIN000002");
  for (const auto& [heart, left] : hearts)
    EXPECT_NEAR(page.DocToShape(heart->ShapeToDoc({0, 0})).x(), left, 0.1);
}

TEST_F(ArticleChange, WhatWasAlignedToAMarginStaysBesideItsNeighbours) {
  OpenProject("LIN000001");
  const TFloatRect room = Document->GetLoadedPages(0)->MarginRect();
  const TdtpShape &photo = Add(0, "IMAGE", {room.Left, 90, 30, 30}),
                  &heart = Add(0, "CLIPART", {room.Left, 90, 30, 30});
  ConvertTo("LIN000002");
  EXPECT_LT(QLineF(MiddleOf(photo.RealRect()), MiddleOf(heart.RealRect())).length(), 0.1);
}

TEST_F(ArticleChange, ACaptionStaysWithItsPhotoWhereTheirGroupWasAlignedToAMargin) {
  for (const auto& [before, now] :
       {std::pair{"LIN000001", "LIN000003"}, {"PRP000001", "PRP000005"}, {"ALB000019", "ALB000020"}})
    for (const bool isAtEnd : {false, true})
      for (const bool fillsRoom : {false, true}) {
        OpenProject(before);
        const auto cornerOf = [isAtEnd](const TFloatRect& rect) {
          return isAtEnd ? QPointF(rect.Right, rect.Bottom) : QPointF(rect.Left, rect.Top);
        };
        const auto lookAtLast = [this] {
          std::vector<TSeen> seen;
          LookAtContent(*Document->GetLoadedPages(0), *Document->GetPages(0), seen);
          return std::array{seen.end()[-3], seen.end()[-2], seen.end()[-1]};
        };
        TdtpPage& page = *Document->GetLoadedPages(0);
        const TFloatRect room = page.MarginRect();
        const float width = fillsRoom ? room.Width() - 0.3F : 101.2345F;
        auto grouped = std::make_unique<TdtpGroupShape>();
        grouped->ShapeAddNew(CreativeEditorTools::NewPhotoBox(150, {0, 0, width, 50.1234F}, 0,
                                                              CreativeEditorTools::PlaceholderPictureFile()));
        TdtpPolygonMemo& words = Write(*grouped, "Am See", 12, 0, 52);
        words.SetWordWrap(true);
        words.SetDocWidth(width);
        grouped->FindFittingBounds();
        TdtpShape &group = page.ShapeAddNew(std::move(grouped)), &year = Write(page, "2026", 12, 0, 0);
        for (TdtpShape* shape : {&group, &year}) {
          isAtEnd ? shape->SetRight(room.Right) : shape->SetLeft(room.Left);
          isAtEnd ? shape->SetBottom(room.Bottom) : shape->SetTop(room.Top);
        }
        if (fillsRoom) group.SetLeft(room.Left + 0.1F);  // as well as a hand does it
        const double share = lookAtLast()[1].Middle.y() / page.DocHeight();
        for (const char* article : {now, before, now}) {
          SCOPED_TRACE(Format("%s to %s, %d %d", {before, article, isAtEnd, fillsRoom}).toStdString());
          Document->SaveToFile(ProjectPaths::DatFileOf(Variables::Project.FileName));
          Document = OpenDocument(Variables::Project.FileName);
          ConvertTo(article);
          TdtpPage& changed = *Document->GetLoadedPages(0);
          const auto [photo, caption, date] = lookAtLast();
          EXPECT_NEAR(caption.Middle.x(), photo.Middle.x(), 3);
          EXPECT_NEAR(caption.Middle.y(), share * changed.DocHeight(), 3);
          EXPECT_LT(QLineF(cornerOf(date.Shape->RealRect()), cornerOf(changed.MarginRect())).length(), 0.2);
        }
      }
}

TEST_F(ArticleChange, ACodeWhoseEdgeReachesOverAMarginIsNotCutInHalf) {
  OpenProject("ALB000020");
  TdtpPage& page = *Document->GetLoadedPages(3);
  const TFloatRect former = page.MarginRect();
  const TdtpShape& code = Add(3, "QRCODE", {former.Right - 29, former.Bottom - 29, 30, 30});
  ConvertTo("ALB000019");
  EXPECT_LT(code.Right(), page.MarginRect().Right + 0.01);
  EXPECT_LT(code.Bottom(), page.MarginRect().Bottom + 0.01);
}

TEST_F(ArticleChange, TextsOfAGroupThatHasNoRoomAnyMoreStayBelowEachOther) {
  OpenProject("ALB000020");
  auto grouped = std::make_unique<TdtpGroupShape>();
  std::vector<const TdtpShape*> texts;
  for (const float top : {0.0F, 90.0F, 180.0F})
    texts.push_back(&Write(*grouped, QString("Sommer\r\n").repeated(5), 30, 0, top));
  grouped->FindFittingBounds();
  TdtpPage& page = *Document->GetLoadedPages(3);
  TdtpShape& group = page.ShapeAddNew(std::move(grouped));
  group.SetLeft(30);
  group.SetBottom(page.MarginRect().Bottom - 0.1);  // as if a margin had pushed it there from far away
  ConvertTo("ALB000019");
  ASSERT_GT(3 * texts[0]->DocHeight(), page.MarginRect().Height());
  EXPECT_GT(texts[1]->Top(), texts[0]->Top() + 20);
  EXPECT_GT(texts[2]->Top(), texts[1]->Top() + 20);
  for (const TdtpShape* text : texts) {
    EXPECT_GT(group.Top() + text->Top(), page.MarginRect().Top - 0.01);
    EXPECT_LT(group.Top() + text->Bottom(), page.MarginRect().Bottom + 0.01);
  }
}

TEST_F(ArticleChange, AWreathStaysAroundItsPhotoWhereItOnlyJustReachesOverAMargin) {
  OpenProject("ALB000021");
  const TdtpShape &photo = Add(3, "IMAGE", {55.1F, 40.7F, 105.8F, 105.8F}),
                  &wreath = Add(3, "CLIPART", {32.4F, 18, 151.2F, 151.2F});
  for (const char* article : {"ALB000019", "ALB000021"}) {
    ConvertTo(article);
    EXPECT_LT(QLineF(MiddleOf(photo.RealRect()), MiddleOf(wreath.RealRect())).length(), 0.4) << article;
  }
}

TEST_F(ArticleChange, LinesThatAFormerVersionHasPushedOffThePageComeBack) {
  OpenProject("ALB000020");
  TdtpPage& page = *Document->GetLoadedPages(3);
  TdtpShape& story = Write(page, QString("Sommer\r\n").repeated(40), 12, 30, 20);
  const float before = story.DocTop(), middle = MiddleOf(story.RealRect()).y(), height = page.DocHeight();
  ConvertTo("ALB000019");
  story.SetDocCenter(60, middle * page.DocHeight() / height);  // as that version did
  ASSERT_LT(story.Top(), -10);
  ConvertTo("ALB000020");
  EXPECT_NEAR(story.Top(), before, 0.01);
}

TEST_F(ArticleChange, ProjectsFromBeforeTheShopChangedItsMeasuresGetThoseOfToday) {
  const auto sizes = [this] {
    QStringList all;
    for (const int index : {0, 1})
      for (const float length :
           {Document->GetLoadedPages(index)->DocWidth(), Document->GetPages(index)->DocHeight()})
        all << QString::number(length, 'f', 1);
    return all.join(' ');
  };
  OpenProject("ALB000019");
  const QString landscape = sizes();
  for (const bool hasOwnMeasures : {true, false}) {
    OpenProject("ALB000020");
    const QString upright = sizes();
    for (TXmlNode section : CatalogueDocuments::DefArticle("ALB", "ALB000020").Child("sections"))
      for (const char* side : {"width", "height"}) {
        TXmlNode own = CreativeEditorTools::SectionOf(
            Project->Root(), TPageTypeHelper::ParseFromString(section.AttributeOr("type")));
        if (!hasOwnMeasures) own.RemoveAttribute(side);
        if (hasOwnMeasures)
          section.SetAttribute(side, QString::number(section.AttributeOr(side).toInt() + 60));
      }
    ConvertTo("ALB000019");
    EXPECT_EQ(sizes(), landscape);
    ConvertTo("ALB000020");
    EXPECT_EQ(sizes() == upright, !hasOwnMeasures);
    ConvertTo("ALB000019");
    EXPECT_EQ(sizes(), landscape);
    if (!hasOwnMeasures) continue;
    for (TXmlNode section : CatalogueDocuments::DefArticle("ALB", "ALB000020").Child("sections"))
      for (const char* side : {"width", "height"})
        section.SetAttribute(side, QString::number(section.AttributeOr(side).toInt() - 60));
  }
}

TEST_F(ArticleChange, NothingMovesOnAPageOfTheSameSize) {
  TXmlNode article = CatalogueDocuments::DefArticle("ALB", "ALB000020");
  article.Parent().AppendCopy(article).SetAttribute("id", "ALB000098");
  OpenProject("ALB000020");
  for (const int index : {0, 1}) {
    const std::vector<TdtpShape*> work = AddWork(*Document->GetLoadedPages(index));
    std::vector<TFloatRect> places;
    for (const TdtpShape* shape : work) places.push_back(shape->DocRect());
    ConvertTo(index == 0 ? "ALB000098" : "ALB000020");
    for (size_t i = 0; i < work.size(); ++i) EXPECT_EQ(work[i]->DocRect(), places[i]) << i;
  }
}

TEST_F(ArticleChange, ACalendarKeepsItsStartAndAnUnknownArticleChangesNothing) {
  OpenProject("CAL000001");
  Project->Root().FindOrAppend("calendar").SetAttribute("startyear", "2027");
  ConvertTo("CAL000002");
  EXPECT_EQ(Project->Root().Find("calendar").AttributeOr("startyear"), "2027");
  const QByteArray before = Project->ToBytes();
  EXPECT_THROW(PortalTools::ProjectConvert(*Project, *Document, "CAL999999"), EObjectMissing);
  EXPECT_EQ(Project->ToBytes(), before);
}

TEST_F(ArticleChange, ThePartsOfASplitPageChangeSidesUnlessSomethingLiesAcross) {
  TXmlNode old = CatalogueDocuments::DefArticle("ALB", "ALB000020");
  TXmlNode mirrored = old.Parent().AppendCopy(old);
  old.SetAttribute("horizontalsplit", "1500");
  mirrored.SetAttribute("horizontalsplit", "500");
  mirrored.SetAttribute("id", "ALB000099");
  OpenProject("ALB000020");
  const TdtpShape &photo = Add(1, "IMAGE", {10, 10, 50, 50}), &text = Add(1, "MEMO", {160, 10, 30, 30}),
                  &held = Add(2, "IMAGE", {10, 10, 50, 50});
  Add(2, "IMAGE", {140, 10, 20, 20});
  ConvertTo("ALB000099");
  EXPECT_EQ(photo.DocLeft(), 60);
  EXPECT_EQ(text.DocLeft(), 10);
  EXPECT_EQ(held.DocLeft(), 10);
}

}  // namespace
