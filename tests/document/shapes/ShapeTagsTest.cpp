/*
 * Checks how tag and name decide whether a shape is printed: the name CUTMARK overrules a
 * printable tag, and 10000 is refused although 10099 is accepted.
 */
#include "document/shapes/ShapeTags.h"

#include <gtest/gtest.h>

TEST(ShapeTags, TellWhatIsPrinted) {
  const struct {
    int Tag;
    const char* Name;
    bool IsPrintable;
  } shapes[] = {{0, "IMAGE", true},     {-1, "IMAGE", false},     {0, "CUTMARK", false}, {9999, "", true},
                {10000, "", false},     {10099, "", true},        {11099, "", true},     {19999, "", false},
                {20000, "IMAGE", true}, {10099, "CUTMARK", false}};
  for (const auto& shape : shapes)
    EXPECT_EQ(TDtpShapeHelper::IsShapePrintable(shape.Tag, shape.Name), shape.IsPrintable) << shape.Tag;
}
