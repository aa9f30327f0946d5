#include "OrderFixture.h"
#include "ordering/generation/OrderIssueTexts.h"

using OrderIssues = TOrderFixture;

TEST_F(OrderIssues, EachIsHeldOnceAndOnlyOneKindIsShown) {
  AddBook();
  Price();
  const TProjectReference* book = &Basket().GetProjectReference(Book);
  const QString rule(75, '-');
  Issues.AddIssue(TOrderIssue::Default(itNoError));
  EXPECT_TRUE(OrderIssuesMessage(Issues, "").isEmpty());

  for (const char* source : {"a.jpg", "A.jpg", "a.jpg"}) Issues.AddIssue({itFailed, source});
  EXPECT_EQ(OrderIssuesMessage(Issues, "0800 1").mid(1),
            (QStringList{
                "senden Sie anschließend Ihre Bestellung erneut ab:", "", rule,
                "Fehlende Projektreferenz in Quelldatei \"a.jpg\"",
                "Fehlende Projektreferenz in Quelldatei \"A.jpg\"", rule, "",
                "Unser Kundendienst hilft Ihnen bei Rückfragen unter der Rufnummer 0800 1 gerne weiter."}));

  Issues.AddIssue({itRepaired, "b.jpg", book, 0, 13});
  EXPECT_EQ(Issues.GetMaxType(), itFailed);
  EXPECT_EQ(OrderIssuesMessage(Issues, "").mid(10, 7),
            (QStringList{"Liste der betroffenen Projekte und Seiten:", "", rule,
                         "Projekt: \"Sommer & <Meer>\" | Einband |", rule, "",
                         "Bei Rückfragen kontaktieren Sie bitte unseren Kundendienst."}));
}
