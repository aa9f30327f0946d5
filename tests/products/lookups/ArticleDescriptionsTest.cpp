/*
 * Checks the texts shown for an article: its name with the page count, the summary of a project,
 * and its description lines as plain text or HTML. The functions take no documents for the
 * catalogue and the styles but read them from shared variables, which the fixture fills anew for
 * each test. Unknown products or articles give an empty text, and a missing portal document gives
 * an empty text and a log entry instead of an exception.
 */
#include "CatalogueFixture.h"
#include "products/lookups/ArticleDescriptions.h"

using namespace PortalTools;

namespace {

class ArticleDescriptions : public CatalogueFixture {
 protected:
  ArticleDescriptions() {
    // The content serves both products, so differences between them come from the product id
    // alone. The reference &#x95; is expected to come out as a bullet, and the links are escaped
    // because they stand in an attribute.
    const QByteArray content = R"(
      <additives><additive id="PAGES" de=""><item id="24" de="24 Seiten"/></additive>
        <additive id="SURFACE" de="Papier"><item id="MAT" de="matt"/></additive></additives>
      <articles><article id="A1" de="A4 hoch"><additives><additive id="PAGES" de="Seiten"/></additives>
        <descriptions><description id="DE">
          <line type="TITLE" value="A4"/><line type="HEADER" value="Groß"/><line type="LINEFEED" value="x"/>
          <line type="TEXT" value="&#x95; mehr &lt;a href=&quot;X&quot;&gt;hier&lt;/a&gt; und &lt;a href=&quot;Y&quot;&gt;da&lt;/a&gt;"/>
          <line type="HEADER" value="Schön"/></description></descriptions>
      </article></articles>)";
    SetSpecifications(R"(<product id="ALB" de="Fotobuch">)" + content +
                      R"(</product><product id="DPB" de="Buch">)" + content + "</product>");
    SetStyles(
        R"(<item id="TEXT" font="Arial" size="9" color="#112233" bold="1" italic="1"/><item id="TITLE"/>)");
  }
  static void SetStyles(const QByteArray& items) {
    Variables::xmlPortal = TXmlDocument::FromBytes("<portal><design><tiles><items>" + items +
                                                   "</items></tiles></design></portal>");
  }
  // Finds the first description in the document, that of ALB, and looks it up anew at each call.
  static TXmlNode Lines() { return Variables::xmlSpecifications->Root().FindDeep("description"); }
};

}  // namespace

TEST_F(ArticleDescriptions, NameArticlesAndTheirPages) {
  // The unknown product adds an empty text, so the sum equals the name of the known one.
  EXPECT_EQ(GetProductDescription("ALB") + GetProductDescription("XXX"), "Fotobuch");
  EXPECT_EQ(GetDescription("ALB", "A1", 26), "A4 hoch - 26 Seiten");
  // The same article and page count as above: under DPB, 26 pages are shown as 24.
  EXPECT_EQ(GetDescription("DPB", "A1", 26), "A4 hoch - 24 Seiten");
  EXPECT_EQ(GetDescription("ALB", "A1"), "A4 hoch");
  EXPECT_EQ(GetDescription("ALB", "A2", 26), "");
}

TEST_F(ArticleDescriptions, NameWhatAProjectIsMadeOf) {
  const auto project = TXmlDocument::FromBytes(R"(<project product="ALB" article="A1"><additives>
    <additive id="PAGES" value="24"/><additive id="COVER" value="MAT"/><additive id="surface" value="SILK"/><additive id="surface" value="MAT"/>
    </additives></project>)");
  EXPECT_EQ(GetDescriptionAdv(*project, false), "A4 hoch");
  // Traces the additives: PAGES has an empty name of its own and gives "24 Seiten", COVER is not
  // in the catalogue, SILK is not an item of the surface, and both are left out without a trace.
  // The lower-case "surface" still finds SURFACE and gives "Papier matt".
  EXPECT_EQ(GetDescriptionAdv(*project, true), "A4 hoch | 24 Seiten | Papier matt");
  EXPECT_EQ(GetDescriptionAdv(*TXmlDocument::FromBytes("<project/>"), true), "");
}

TEST_F(ArticleDescriptions, GiveLinesOfOneKind) {
  // Plain lines are joined by a carriage return with none at the end, while each HTML line closes
  // with its own break.
  EXPECT_EQ(GetDescriptionByType(Lines(), "HEADER"), "Groß\rSchön");
  EXPECT_EQ(GetHtmlDescriptionByType(Lines(), "HEADER"),
            "<font face=\"Arial\" size=\"4\" color=\"#003986\">Groß</font><br>"
            "<font face=\"Arial\" size=\"4\" color=\"#003986\">Schön</font><br>");
  EXPECT_EQ(GetHtmlDescriptionByType(Lines(), "DESCRIPTION"), "");
}

TEST_F(ArticleDescriptions, UseTheFontsOfThePortal) {
  const QString open = R"(<FONT face="Arial" size="9" color="#112233"><b><i>)";
  // The TITLE line is left out, and LINEFEED gives a small empty line whatever its value. The TEXT
  // line is cut after each closing link, so its two links give two font blocks, each opened and
  // closed in full.
  EXPECT_EQ(GetArticlesDescription("ALB", "A1"),
            "<font face=\"Arial\" size=\"4\" color=\"#003986\">Groß</font><br>"
            "<font face=\"Arial\" size=\"2\" color=\"#666666\"><br></font><br>" +
                open + "• mehr <a href=\"X\">hier</a></b></i></FONT>" + open +
                " und <a href=\"Y\">da</a></b></i></FONT><br>"
                "<font face=\"Arial\" size=\"4\" color=\"#003986\">Schön</font><br>");
  EXPECT_EQ(GetArticlesDescription("ALB", "A2"), "");
  // An unknown article counts as an ordinary answer, not as an error.
  EXPECT_EQ(Log.Count("ERROR"), 0);
}

TEST_F(ArticleDescriptions, LogWhatIsWrongAndNeverRaise) {
  // Takes the styles away while the catalogue stays, so both functions fail on the portal alone.
  // Each must log one error under its own name, the first with the product and article it was
  // asked for.
  Variables::xmlPortal.reset();
  EXPECT_EQ(GetArticlesDescription("ALB", "A1"), "");
  EXPECT_EQ(GetHtmlDescriptionByType(Lines(), "TEXT"), "");
  EXPECT_EQ(Log.Count("ERROR PortalTools.GetArticlesDescription: "), 1);
  EXPECT_EQ(Log.Count("|Product:ALB|ArticleA1|Result:"), 1);
  EXPECT_EQ(Log.Count("ERROR PortalTools.GetHtmlDescriptionByType: "), 1);
}
