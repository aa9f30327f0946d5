/*
 * Checks which crop rectangles of a photo box survive a repair and which are replaced by a centred
 * part. The fixture's box names a thumbnail, while the repairer also needs the photo of the same
 * name in Images and throws if that is torn or absent.
 */
#include "ProjectFolderFixture.h"
#include "document/tools/CropShapeRepairer.h"

namespace {

class CropShapeRepairer : public ProjectFolder {
 protected:
  CropShapeRepairer() {
    AddPicture(Thumbnails + "IMG1.JPG", {1000, 750});
    AddPicture(Images + "IMG1.JPG", {4000, 3000});
    Box.SetDocSize(100, 50);
    Box.Image().SetFileName(Thumbnails + "IMG1.JPG");
  }
  bool Repair() { return TDtpCropShapeRepairer().RepairShape(Dat, Box); }

  TdtpCropBitmap Box;
};

TEST_F(CropShapeRepairer, KeepsPartsThatLieInTheFullPhoto) {
  // The box is twice as wide as high. Over the full width of 1000 this takes a height of 500,
  // which leaves (750 - 500) / 2 = 125 above and below. Parts that stick out, are empty or are
  // turned round end up here.
  const TCropRect centred{0, 125, 1000, 625};
  const struct {
    TCropRect Stored, Wanted;
  } cases[] = {
      {{100, 100, 900, 700}, {100, 100, 900, 700}},
      {{0, 0, 1000, 750}, {0, 0, 1000, 750}},
      {{0, 0, 1001, 750}, centred},
      {{-1, 0, 500, 500}, centred},
      {{500, 0, 500, 500}, centred},
      {{500, 0, 400, 500}, centred},
  };
  for (const auto& test : cases) {
    Box.SetCropRect(test.Stored);
    Box.SetModified(false);
    const bool isRepaired = !(test.Stored == test.Wanted);
    EXPECT_EQ(Repair(), isRepaired);
    EXPECT_EQ(Box.CropRect(), test.Wanted);
    EXPECT_EQ(Box.Modified(), isRepaired);
  }
}

TEST_F(CropShapeRepairer, RefusesWhatItCannotMeasure) {
  WriteFileSafely(Images + "IMG1.JPG", QByteArray("torn"));
  EXPECT_THROW(Repair(), EInvalidImageData);
  ASSERT_TRUE(RemoveFile(Images + "IMG1.JPG"));
  try {
    Repair();
    FAIL() << "a missing photo was not reported";
  } catch (const EFileNotExists& error) {
    EXPECT_EQ(error.Message(), "File \"" + Images + "IMG1.JPG\" not found");
  }
  Box.Image().SetFileName(Thumbnails + "gone.png");
  EXPECT_FALSE(Repair()) << "only photos are carried over";
  Box.Image().SetFileName("");
  EXPECT_THROW(Repair(), EInvalidImageData);
}

}  // namespace
