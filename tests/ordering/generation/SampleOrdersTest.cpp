#include "OrderFixture.h"
#include "ordering/generation/OrderDocument.h"
#include "ordering/generation/OrderIssueTexts.h"
#include "support/NewProjectFixture.h"

using SampleOrders = TOrderFixture;

/// With their templates, backgrounds and the catalogue's components, as a click on a tile makes them.
TEST_F(SampleOrders, NewProjectsOfTheSampleShopCanBeOrdered) {
  for (const QString& article : TSampleProgram::DesignedArticles()) {
    if (article.startsWith("CAL")) continue;  // their layers come from the design service
    SCOPED_TRACE(article.toStdString());
    const QString file = TSampleProgram::NewProject(article, 1), id = ChangeExtension(FileNameOf(file), "");
    Variables::ClearProject();
    Basket().ClearProjectReferences();
    Basket().AddProjectFile(file, 1);
    EXPECT_EQ(Failure([&] { Generate(); }), QStringList());
    EXPECT_EQ(GetIssuesAsStrings(Issues, Issues.GetMaxType()), QStringList());
    ASSERT_EQ(Step, 7);

    QStringList named{id.toUpper() + ".DAT", id.toUpper() + ".PRJ"};
    TOrderDocument production(FolderInOrder(id) + id + ".dat");
    for (int index = 0; index < production.PageCount(); ++index)
      production.WorkOnPage(index, [&](TdtpPage& page) {
        for (TdtpShape* shape : PrintedShapes(page))
          if (auto* picture = dynamic_cast<TdtpBitmapShape*>(shape))
            named << FileNameOf(picture->Image().GetFileName()).toUpper();
      });
    named.removeDuplicates();
    EXPECT_EQ(ListFiles(FolderInOrder(id)).size(), named.size());
    for (const QString& name : named) EXPECT_TRUE(FileExists(FolderInOrder(id) + name)) << name.toStdString();
  }
}
