#include "projects/files/EditorParams.h"

#include <gtest/gtest.h>

TEST(EditorParams, TheEditorTellsTheirKindsApart) {
  const TActionParam plain = FileNameParam("a.prj"),
                     start = StartDesignAndFilenameParam("b.prj", "design.xml"),
                     calendar = CalendarDesignAndFilenameParam("c.prj", 7);
  EXPECT_FALSE(dynamic_cast<IStartDesignParam*>(plain.get()));
  EXPECT_FALSE(dynamic_cast<IStartDesignParam*>(calendar.get()));
  EXPECT_EQ(dynamic_cast<IStartDesignParam&>(*start).GetStartDesign(), "design.xml");
  EXPECT_EQ(dynamic_cast<ICalendarDesignAndFilenameParam&>(*calendar).GetDesignId(), 7);
  EXPECT_EQ(dynamic_cast<IFileNameParam&>(*start).GetFilename() +
                dynamic_cast<IFileNameParam&>(*calendar).GetFilename(),
            "b.prjc.prj");
  const TActionParam preview = PreviewProjectParam("a.prj", 1, true);
  EXPECT_EQ(dynamic_cast<IModalResultParam&>(*preview).GetModalResult(), 0);
}
