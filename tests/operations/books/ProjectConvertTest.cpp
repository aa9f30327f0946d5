#include "document/text/dtpMemoShapes.h"
#include "operations/books/ProjectConvert.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "products/lookups/CatalogueDocuments.h"
#include "support/NewProjectFixture.h"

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
  EXPECT_NEAR(clipart.DocTop(), 100 * Document->GetPages(3)->DocHeight() / height, 0.01);
  EXPECT_FLOAT_EQ(clipart.DocWidth(), clipart.DocHeight());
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
