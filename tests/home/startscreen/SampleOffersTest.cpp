/*
 * Compares what the portal offers with what the master data can open. Article names are gathered
 * from portal attributes and from links in the portal and its HTML pages, then set against the
 * articles that have an action. The two sets must match in both directions. Further tests check
 * the start tab of the occasions and that certain product groups stay enabled.
 */
#include "StartScreenFixture.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"

#include <QDirIterator>

namespace {
class SampleOffers : public TStartScreenFixture {
 protected:
  /// The articles that the element and those below it name, as an attribute or in a link.
  void Collect(TXmlNode node) {
    if (node.HasAttribute("article")) Named.insert(node.AttributeOr("article"));
    CollectLinks(node.AttributeOr("link"));
    for (const TXmlNode child : node) Collect(child);
  }
  void CollectLinks(const QString& text) {
    // The third part is the article: SELECTARTICLE;ALB;ALB000020 yields ALB000020.
    for (const auto& link : QRegularExpression("SELECTARTICLE;\\w+;(\\w+)").globalMatch(text))
      Named.insert(link.captured(1));
    // These links name no article, so they add nothing to the set; their target must instead exist
    // as a headline in the start screen.
    for (const auto& link : QRegularExpression("SELECT(?:PRODUCT|CATEGORY);(\\w+)").globalMatch(text))
      EXPECT_TRUE(CatalogueDocuments::ById(Variables::xmlPortal->Root().Child("startscreen"), "headline",
                                           link.captured(1)))
          << link.captured().toStdString();
  }

  QSet<QString> Named;
};
}  // namespace

TEST_F(SampleOffers, AreExactlyWhatCanBeDesignedOrLookedAt) {
  Collect(Variables::xmlPortal->Root());
  for (QDirIterator pages("portal/Html", {"*.de"}, QDir::Files, QDirIterator::Subdirectories);
       pages.hasNext();)
    CollectLinks(DecodeText(ReadFile(pages.next())));

  QSet<QString> working;
  for (const TXmlNode product : Variables::xmlMasterdata->Root().Child("products"))
    for (const TXmlNode article : product.Child("articles")) {
      EXPECT_FALSE(article.AttributeIs("action", "TESSARY")) << "there is no library to choose a design from";
      if (product.AttributeIs("module", "BOOK") && !article.AttributeOr("action").isEmpty() &&
          !product.AttributeIs("id", "BOX"))  // a gift box is offered in the basket
        working.insert(article.AttributeOr("id"));
    }
  // Two empty sets would also be equal, so this makes sure that something was collected.
  EXPECT_GT(Named.size(), 20);
  // Joining the difference puts the article names into the failure message.
  EXPECT_EQ((Named - working).values().join(' '), "") << "offered, but nothing would open";
  EXPECT_EQ((working - Named).values().join(' '), "") << "nothing leads to them";
}

TEST_F(SampleOffers, ForAnOccasionOpenWithTheirDesignsInFront) {
  const TXmlNode occasions = Variables::xmlPortal->Root().FindDeep("causes");
  // Without occasions the loop below would pass without checking anything.
  EXPECT_GT(occasions.ChildCount(), 0);
  for (const TXmlNode occasion : occasions)
    EXPECT_EQ(
        PortalTools::GetArticleStartTab(occasion.AttributeOr("product"), occasion.AttributeOr("article")),
        "creativetemplates")
        << occasion.AttributeOr("category").toStdString();
}

TEST_F(SampleOffers, LeaveTheProductsOfOldProjectsInTheCatalogue) {
  for (const char* code : {"PHO", "POS", "PWA", "LAS"}) {
    EXPECT_TRUE(MainApp.GetContainer()->GetMasterdata()->Get(StrToProductGroup(code))->GetEnabled()) << code;
    EXPECT_TRUE(MainApp.GetContainer()->GetSpecification()->Get(StrToProductGroup(code))) << code;
  }
}
