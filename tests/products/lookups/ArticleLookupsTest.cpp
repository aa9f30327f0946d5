/*
 * Checks the lookups that answer questions about articles, covers, additives and projects from the
 * master data and specifications in shared variables. The fixture loads a small catalogue whose
 * articles differ in what they leave out, so the tests can tell a stored value from a fallback. A
 * missing entry mostly gives an empty text, a zero or a usual value, partly with a warning in the
 * log, while malformed values and unknown groups throw. The later tests work on projects, either
 * in memory or as files in the folder of the fixture.
 */
#include "CatalogueFixture.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/BookGeometry.h"
#include "products/lookups/ProjectLookups.h"

using namespace PortalTools;

namespace {

class ArticleLookups : public CatalogueFixture {
 protected:
  ArticleLookups() {
    // The first article lists its spines by page count, the second and third calculate them, the
    // third with a limit per part. PHO has no articles at all.
    SetMasterdata(R"(
      <product id="ALB" module="BOOK"><articles>
        <article id="ALB000001" template="T1" starttab="templates" link="https://x.invalid" imagebox="FILL">
          <sections><section type="PHOTOBOOKCOVER" width="2100" spine="60"/><section type="PHOTOBOOKPAGE"/></sections>
          <additives><additive id="PAGES" type="VALUE">
            <item id="40" spine="125" coverwidth="2150"/><item id="42" spine="x"/></additive></additives>
          <messages spineadjustment="1" other="0"/>
        </article>
        <article id="ALB000002"><additives><additive id="pages" type="CALCULATION" multiplier="10" suffix="3"/></additives></article>
        <article id="ALB000003"><additives><additive id="PAGES" type="CALCULATION" multiplier="10" suffix="3" maxperpart="120"/></additives></article>
      </articles></product>
      <product id="PHO" module="PRINT"/>)");
    SetSpecifications(R"(
      <product id="ALB"><additives><additive id="SURFACE"><item id="MAT" de="matt" en="mat"/></additive></additives></product>)");
  }
};

}  // namespace

TEST_F(ArticleLookups, AnswerWhatIsThereAndWhatIsUsual) {
  // Calls each function three times: for a known article in lower case, for an unknown article of
  // a known product, and for an unknown product. The middle case shows the fallbacks: the template
  // becomes the id of the article itself and the start tab "backgrounds".
  const struct {
    QString (*Ask)(const QString&, const QString&);
    const char *Known, *OtherArticle, *OtherProduct;
  } cases[] = {
      {GetArticleTemplate, "T1", "ALB000009", ""},
      {GetArticleStartTab, "templates", "backgrounds", ""},
      {GetArticleLink, "https://x.invalid", "", ""},
      {GetArticleFirstPageKind, "PHOTOBOOKCOVER", "", ""},
  };
  for (const auto& [ask, known, otherArticle, otherProduct] : cases) {
    EXPECT_EQ(ask("alb", "alb000001"), known);
    EXPECT_EQ(ask("ALB", "ALB000009"), otherArticle);
    EXPECT_EQ(ask("XXX", "ALB000001"), otherProduct);
  }
  EXPECT_EQ(GetArticleStartTab("PHO", "PHO000001"), "backgrounds");
  EXPECT_EQ(GetProductModule("PHO") + GetProductModule("XXX"), "PRINT");
  EXPECT_TRUE(GetArticleMessages("ALB", "ALB000001", "spineadjustment"));
  // The entry exists but holds "0", which counts as no, just like the missing element of the next
  // article.
  EXPECT_FALSE(GetArticleMessages("ALB", "ALB000001", "other"));
  EXPECT_FALSE(GetArticleMessages("ALB", "ALB000002", "spineadjustment"));
  EXPECT_EQ(GetAdditiveText("ALB", "surface", "mat"), "matt");
  EXPECT_EQ(GetAdditiveText("ALB", "surface", "GLO"), "");
}

TEST_F(ArticleLookups, FollowElementsThatAreAddedAndDocumentsThatAreLoadedAnew) {
  // The article has no tags in the master data, so the first call must leave an element in the
  // document for the second to find again.
  TXmlNode tags = GetArticleTags("ALB", "ALB000001");
  tags.Append("tag").SetAttribute("id", "NEW");
  EXPECT_EQ(GetArticleTags("ALB", "ALB000001").FirstChild().AttributeOr("id"), "NEW");
  EXPECT_FALSE(GetArticleTags("ALB", "ALB000009"));
  // Replaces the whole document. Lookups must not answer from the old one, and the node taken
  // above must not be used from here on.
  SetMasterdata(R"(<product id="ALB" module="LASER"/>)");
  EXPECT_FALSE(GetArticleTags("ALB", "ALB000001"));
  EXPECT_EQ(GetProductModule("ALB"), "LASER");
  Variables::FreeGlobalXmls();
  EXPECT_EQ(GetProductModule("ALB"), "");
}

TEST_F(ArticleLookups, KnowHowThickABookIs) {
  const struct {
    const char* Article;
    int Pages;
    float Millimetres;
  } cases[] = {
      {"ALB000001", 40, 12.5F},  {"ALB000001", 44, 0},     {"ALB000002", 100, 8},
      {"ALB000003", 200, 6.35F}, {"ALB000003", 120, 9.0F}, {"ALB000009", 40, 0},
  };
  for (const auto& [article, pages, millimetres] : cases)
    EXPECT_FLOAT_EQ(GetArticleSpine("ALB", article, pages), millimetres) << article << ' ' << pages;
  // An entry whose spine is not a number throws, unlike a missing entry, which gives 0.
  EXPECT_THROW(GetArticleSpine("ALB", "ALB000001", 42), EXmlAttributeException);
  // Comes back as stored in the section, not divided by ten as the article spine is.
  EXPECT_EQ(GetDefaultSpine("ALB", "ALB000001", "PHOTOBOOKCOVER"), 60);
  EXPECT_EQ(GetCataloguePageCount("ALB", 13), 24);
  EXPECT_EQ(GetCataloguePageCount("DPB", 14), 24);
}

TEST_F(ArticleLookups, KnowHowWideACoverIsAndWarnWhenTheyDoNot) {
  EXPECT_EQ(GetArticleCoverWidth("ALB", "ALB000001", 40, "PHOTOBOOKCOVER"), 2150);
  // The entry for 42 pages has no cover width and 44 pages have no entry; both fall back to the
  // width of the section, without a warning.
  EXPECT_EQ(GetArticleCoverWidth("ALB", "ALB000001", 42, "PHOTOBOOKCOVER"), 2100);
  EXPECT_EQ(GetArticleCoverWidth("ALB", "ALB000001", 44, "PHOTOBOOKCOVER"), 2100);
  EXPECT_EQ(Log.Count("WARN"), 0);
  // From here on something the fallback needs is missing: the article, its sections, the section
  // type and finally the node itself. The width is 0 in these cases, and each leaves its own
  // message.
  EXPECT_EQ(GetArticleCoverWidth("ALB", "ALB000009", 40, "PHOTOBOOKCOVER"), 0);
  EXPECT_EQ(GetArticleCoverWidth("ALB", "ALB000002", 40, "PHOTOBOOKCOVER"), 0);
  EXPECT_EQ(GetArticleCoverWidth("ALB", "ALB000001", 44, "CANVAS"), 0);
  EXPECT_EQ(GetDefaultCoverWidth({}, "CANVAS"), 0);
  EXPECT_EQ(Log.Count("No article node found for product ALB and article ALB000009"), 1);
  EXPECT_EQ(Log.Count("No sections found"), 1);
  EXPECT_EQ(Log.Count("No sectionfound for type CANVAS"), 1);
  EXPECT_EQ(Log.Count("Parameter nodArticle is not assigned"), 1);
}

TEST_F(ArticleLookups, PairIdsOfAdditivesWithValues) {
  // Blanks and the closing semicolon are dropped, ids become upper case and keep their order, and
  // values stay as they are.
  const TAdditiveChoice choice = GetAdditivesDictionary("surface; cover;", "matt;hard;");
  EXPECT_EQ(choice.Keys(), QList<QString>({"SURFACE", "COVER"}));
  EXPECT_EQ(choice.Get("COVER"), "hard");
  // Two ids with one value cannot be paired, so nothing is, not even the first.
  EXPECT_EQ(GetAdditivesDictionary("surface;cover", "matt").Count(), 0);
  // The ids differ just in case and become the same key, which throws rather than letting the
  // later value win.
  EXPECT_THROW(GetAdditivesDictionary("a;A", "1;2"), EKeyDuplicatedException);
}

TEST_F(ArticleLookups, CropPhotosInTheMiddle) {
  // The ratio is turned to lie as the photo does. For 9TO16 at 3000 x 2000 the height is 3000 * 9
  // / 16 = 1687 after cutting the fraction, and the top is (2000 - 1687) / 2 = 156. For 1TO1 the
  // side is 2000, which leaves 500 on the left. The width of 3999 for 3TO4 is part of the expected
  // rounding.
  const struct {
    const char* Ratio;
    int Width, Height;
    QRect Crop;
  } cases[] = {
      {"2TO3", 3000, 2000, {0, 0, 3000, 2000}},    {"1TO1", 3000, 2000, {500, 0, 2000, 2000}},
      {"9TO16", 3000, 2000, {0, 156, 3000, 1687}}, {"3TO4", 4500, 3000, {250, 0, 3999, 3000}},
      {"FULL", 3000, 2000, {0, 0, 3000, 2000}},    {"", 10, 20, {0, 0, 10, 20}},
      {"4TO3", 2000, 3000, {0, 167, 2000, 2666}},  {"1TO1", 0, 2000, {}},
  };
  const auto project = TXmlDocument::FromBytes("<section/>");
  for (const auto& [ratio, width, height, crop] : cases) {
    project->Root().SetAttribute("aspectratio", ratio);
    EXPECT_EQ(GetCropRect(project->Root(), width, height), crop) << ratio;
  }
  EXPECT_EQ(GetCropRect({}, 10, 20), QRect());
  // One message comes from the row with width 0, the other from the empty section above.
  EXPECT_EQ(Log.Count("Section is nil or ImageWidth or ImageHeight is 0."), 2);
}

TEST_F(ArticleLookups, KnowTheArticleOfAProject) {
  const auto project = TXmlDocument::FromBytes(R"(<project product="ALB" article="ALB000001"/>)");
  EXPECT_EQ(GetArticleImagebox(*project), "FILL");
  // An empty value counts like a missing one, and both give FIT. The first article in the document
  // is ALB000001, the one the project names.
  Variables::xmlMasterdata->Root().FindDeep("article").SetAttribute("imagebox", "");
  EXPECT_EQ(GetArticleImagebox(*project), "FIT");
  project->Root().SetAttribute("article", "ALB000002");
  EXPECT_EQ(GetArticleImagebox(*project), "FIT");
  const QString file = Folder.filePath("ALB_1.prj");
  project->SaveToFile(file);
  EXPECT_EQ(GetProjectProduct(file), "ALB");
  // Same file name, damaged content: the exception shows that the product is read from the content
  // and not taken from the name. It is a load error here, not the plain syntax error of the
  // parser.
  WriteFileSafely(file, "<project");
  EXPECT_THROW(GetProjectProduct(file), EXmlLoadError);
}

TEST_F(ArticleLookups, FindTheLastPrintsProjectOfTheBasketThatHasAFile) {
  struct TBasketProjects : IBasketProjects {
    // Answers for the photo group alone, so other known groups appear empty.
    QStringList GetProjectIds(TProductGroup group) override {
      return group == prgPhoto ? QStringList{"PHO_1", "PHO_2", "PHO_3"} : QStringList();
    }
  };
  TContext<IBasketProjects>::SetInstance(std::make_shared<TBasketProjects>());
  EXPECT_EQ(GetPostersProject("PHO"), "");
  for (const char* name : {"PHO_1.prj", "PHO_2.prj"}) WriteFileSafely(Folder.filePath(name), "<project/>");
  // PHO_3 is last in the basket but has no file, so the search falls back to PHO_2.
  EXPECT_EQ(GetPostersProject("PHO"), Folder.filePath("PHO_2.prj"));
  // A known group without projects gives an empty text, while an id that stands for no group
  // throws.
  EXPECT_EQ(GetPostersProject("POS"), "");
  EXPECT_THROW(GetPostersProject("XXX"), EConversionError);
  // The instance is shared by the whole program, so it is taken out again before other tests run.
  TContext<IBasketProjects>::SetInstance(nullptr);
}
