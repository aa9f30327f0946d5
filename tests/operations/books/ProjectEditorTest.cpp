#include "operations/books/ProjectEditor.h"
#include "operations/shapes/ShapeQueries.h"
#include "support/NewProjectFixture.h"

namespace {

using CataloguePages = TNewProjectFixture;

QRectF BoundsOfShape(const TdtpShape& shape) {
  return {shape.DocLeft(), shape.DocTop(), shape.DocWidth(), shape.DocHeight()};
}

TEST_F(CataloguePages, ComponentsSitAtTheirAnchorsOnThePagesThatTheyAreMeantFor) {
  const QString file = NewProject("CAL000001");
  WriteFileSafely(ResourcesFolder() + "Mark.jpg", EncodeJpeg(PhotoLike(80, 60)));
  const auto document = OpenDocument(file);
  TdtpPage& page = *document->GetLoadedPages(1);
  page.SetDocWidth(200);
  page.SetDocHeight(300);
  const auto place = [&](const QString& anchor, const QString& pages) {
    const auto component = std::make_shared<TDefArticleComponent>();
    component->SetTyp("image");
    component->SetName(anchor + pages);
    component->SetOwner(TPageTypeHelper::ConvertTagToString(page.Tag()));
    component->SetPageIndex(pages);
    component->SetReference(anchor);
    component->SetImageFilename("Mark.jpg");
    component->SetPrintable(true);
    component->SetX(100);
    component->SetY(50);
    component->SetWidth(300);
    component->SetHeight(200);
    TDefDesignArticle article;
    article.SetMinDpi(150);
    article.AddComponent(component);
    TProjectEditor().AddComponentsToDtpPage(page, document->GetPageCount(), article, file);
    return CreativeEditorTools::FindShapeByName(anchor + pages, page);
  };
  const std::pair<const char*, QRectF> cases[] = {
      {"unknown", {10, 5, 30, 20}}, {"bottomright", {160, 275, 30, 20}}, {"BOTTOMMIDDLE", {60, 275, 30, 20}},
      {"RIGHT", {170, 0, 30, 300}}, {"BOTTOMTOPSY", {0, 300, 200, 20}},  {"RIGHTMIDDLE", {135, 140, 30, 20}}};
  for (const auto& [anchor, bounds] : cases) {
    const TdtpShape* box = place(anchor, "FIRSTPAGE");
    ASSERT_TRUE(box) << anchor;
    EXPECT_EQ(BoundsOfShape(*box), bounds) << anchor;
    EXPECT_EQ(box->Tag(), 10099);
  }
  EXPECT_FALSE(place("NONE", "FIRST"));
  EXPECT_FALSE(place("NONE", "LAST"));
}

TEST_F(CataloguePages, TheStripsFollowTheMarginsOfTheSection) {
  const auto document = OpenDocument(NewProject("ALB000020"));
  TdtpPage& page = *document->GetLoadedPages(1);
  page.SetDocWidth(210);
  page.SetDocHeight(297);
  TDefArticleTemplateSection section;
  section.SetMargin({.TypeName = "CUT", .Top = 100, .Bottom = 200, .Left = 150, .Right = 150});
  TProjectEditor().AdaptMarginSizesOfDtpPage(page, section);
  const TdtpShape* strip = CreativeEditorTools::FindShapeByName("MARGINBOTTOM", page);
  ASSERT_TRUE(strip);
  EXPECT_EQ(BoundsOfShape(*strip), QRectF(15, 277, 180, 20));
}

}  // namespace
