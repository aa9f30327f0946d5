#include "support/NewProjectFixture.h"

using SampleProjects = TNewProjectFixture;

TEST_F(SampleProjects, AHardcoverBookHasItsCoverAndTwelveDoublePages) {
  const QString file = NewProject("ALB000020");
  EXPECT_EQ(OpenDocument(file)->GetPageCount(), 13);
  EXPECT_NE(TDefaultBroker().Load<TBaseProject>(file), nullptr);
}
