#include "foundation/core/Exceptions.h"
#include "operations/pool/PoolImages.h"
#include "support/RecordingLogger.h"

#include <gtest/gtest.h>

namespace {
TPoolImages::TItem PoolEntry(const QString& original, const QString& name) {
  const auto entry = std::make_shared<TPoolImage>();
  entry->SetOriginalFilename(original);
  entry->SetImagesFilename("Images/" + name);
  entry->SetThumbnailsFilename("Thumbnails/" + name);
  return entry;
}

TEST(PoolImages, FindsAndDeletesTheFirstMatchWhateverItsCase) {
  const TRecordingLog log;
  TPoolImages pool;
  for (const char* name : {"1", "2", "3"}) pool.AddItem(PoolEntry("c:\\photos\\img_1.jpg", name));
  EXPECT_EQ(pool.GetItemByOriginalFilename("C:\\Photos\\IMG_1.JPG"), pool.GetItemByIndex(0));
  EXPECT_FALSE(pool.GetItemByOriginalFilename("C:/Photos/IMG_1.JPG"));
  EXPECT_EQ(pool.GetItemByImagesFilename("images/2"), pool.GetItemByIndex(1));
  pool.DeleteImageByOriginalFilename("C:\\Photos\\IMG_1.JPG");
  pool.DeleteImageByThumbnailsFilename("Thumbnails/3");
  pool.DeleteImageByImagesFilename("Thumbnails/2");
  ASSERT_EQ(pool.GetItemCount(), 1);
  EXPECT_EQ(pool.GetItemByIndex(0)->GetImagesFilename(), "Images/2");
  EXPECT_EQ(log.Count("No pool-image fpund with images-filename \"Thumbnails/2\""), 1);
  EXPECT_THROW(pool.GetItemByIndex(-1), ERangeCheckException);
  EXPECT_THROW(pool.DeleteImageByIndex(1), ERangeCheckException);
  EXPECT_THROW(pool.AddItem(nullptr), EParamNotAssignedException);
}

TEST(PoolImages, SharesNoEntryWithItsCopy) {
  TPoolImages pool, copy;
  pool.AddItem(PoolEntry("a.jpg", "1"));
  copy.AddItem(PoolEntry("b.jpg", "2"));
  copy.Assign(pool);
  pool.GetItemByIndex(0)->SetOriginalFilename("changed");
  ASSERT_EQ(copy.GetItemCount(), 1);
  EXPECT_EQ(copy.GetItemByIndex(0)->GetOriginalFilename(), "a.jpg");
}
}  // namespace
