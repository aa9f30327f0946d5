#include "home/startscreen/TileGrid.h"

#include <gtest/gtest.h>

TEST(TileGrid, SpreadsTheTilesOverTheArea) {
  const struct {
    const char* Name;
    int AreaWidth, Cells, TileWidth, Gap, Columns;
    QPoint First, Second;
  } cases[] = {
      {"three columns", 1000, 9, 300, 10, 3, {20, 8}, {340, 8}},
      {"one column", 620, 9, 300, 10, 1, {150, 8}, {150, 118}},
      {"fewer cells than room", 1000, 2, 300, 10, 2, {127, 8}, {554, 8}},
      {"a half gap goes to the even side", 1002, 9, 300, 10, 3, {20, 8}, {340, 8}},
      {"narrower than a tile", 100, 9, 300, 10, 1, {10, 8}, {10, 118}},
      {"no tile size at all", 100, 9, 0, 0, 1, {40, 8}, {80, 8}},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.Name);
    const auto document = TXmlDocument::Create("layout");
    TXmlNode node = document->Root();
    node.SetAttribute("width", QString::number(test.TileWidth));
    node.SetAttribute("height", "100");
    node.SetAttribute("left", "10");
    node.SetAttribute("top", "8");
    node.SetAttribute("spacinghorizontal", QString::number(test.Gap));
    node.SetAttribute("spacingvertical", "10");
    TTileGrid grid(node, test.AreaWidth, test.Cells);
    EXPECT_EQ(grid.Columns(), test.Columns);
    EXPECT_EQ(grid.Next(), test.First);
    EXPECT_EQ(grid.Next(), test.Second);
  }
}
