/*
 * A placeholder brings two children with it, a frame as large as itself and a caption with the
 * hint, which leaves a margin. The test compares their rectangles, paints the box into a bitmap of
 * 10 pixels per unit to look for background, frame and letters, then doubles the placeholder and
 * at last hides it.
 */
#include "document/text/dtpMemoShapes.h"
#include "document/text/dtpPlaceHolder.h"

#include <gtest/gtest.h>

TEST(PlaceHolder, ShowsItsHintUntilTheShapeHasSomethingToShow) {
  TdtpShape box;
  box.SetDocSize(40, 30);
  box.CreatePlaceholder(std::make_unique<TdtpPlaceHolder>());
  TdtpShape& holder = *box.GetShapes(0);
  ASSERT_EQ(holder.GetShapeCount(), 2);
  EXPECT_EQ(holder.DocRect(), (TFloatRect{0, 0, 40, 30}));
  const auto& caption = dynamic_cast<TdtpMemoShape&>(*holder.GetShapes(1));
  EXPECT_EQ(caption.DocRect(), (TFloatRect{2, 2, 38, 28}));
  EXPECT_FALSE(caption.AllowSelect() || caption.AllowEdit());

  TBitmap32 shown = box.ExportToBitmap(400, 300, TStretchFilter::Lanczos, TDeviceType::dtScreen);
  QDir().mkpath("build/shots");
  EXPECT_TRUE(shown.AsImage().save("build/shots/placeholder.png"));
  EXPECT_EQ(shown.Pixel(40, 40).Value, 0xFFFFFFFFu);
  EXPECT_EQ(shown.Pixel(0, 150).Value, 0xFF000000u) << "a thin frame";
  int dark = 0;
  for (int y = 100; y < 200; ++y)
    for (int x = 20; x < 380; ++x) dark += shown.Pixel(x, y).Green() < 100;
  EXPECT_GT(dark, 300) << "the hint";

  // The caption was 36 by 26; doubled it is 72 by 52, which ends at 74 and 54 behind the margin of
  // 2. Scaling the margin too would give 76 and 56.
  holder.SetDocBounds(0, 0, 80, 60);
  EXPECT_EQ(holder.GetShapes(0)->DocRect(), (TFloatRect{0, 0, 80, 60}));
  EXPECT_EQ(caption.DocRect(), (TFloatRect{2, 2, 74, 54})) << "its width grows alike, its margin stays";

  box.SetIsPlaceHolderVisible(false);
  EXPECT_TRUE(
      std::ranges::all_of(box.ExportToBitmap(40, 30, TStretchFilter::Lanczos, TDeviceType::dtScreen).Pixels(),
                          [](quint32 p) { return p == 0; }));
}
