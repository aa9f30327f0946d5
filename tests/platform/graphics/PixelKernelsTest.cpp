/*
 * Runs the plain and the fast pixel kernels on equal input and demands equal output, bit for bit.
 * The plain form serves as the reference, so a mistake made by both forms would pass here. Input
 * comes from generators with fixed seeds, which makes a failure repeatable. The lengths matter as
 * much as the values, since loops that work in groups need their leftovers tested too.
 */
#include "platform/graphics/PixelKernels.h"
#include "platform/graphics/TestPictures.h"

#include <gtest/gtest.h>

namespace {

/// Every length up to some groups of four, and one long row.
constexpr int Counts[] = {0, 1, 2, 3, 4, 5, 7, 8, 31, 1000};

// Both limits are included. The cast wraps values that do not fit: as uchar, -300 becomes 212, so
// a wide range still yields valid bytes.
template <class Value>
std::vector<Value> Numbers(size_t count, int least, int most, unsigned seed) {
  std::mt19937 random(seed);
  std::uniform_int_distribution<int> distribution(least, most);
  std::vector<Value> numbers(count);
  for (Value& number : numbers) number = static_cast<Value>(distribution(random));
  return numbers;
}

TEST(PixelKernels, DrawTheSamePixelsInBothForms) {
  for (const int count : Counts)
    for (const int masterAlpha : {255, 254, 128, 1, 0})
      for (const bool opaqueGround : {true, false}) {
        const auto source = NoisePixels(static_cast<size_t>(count), 1);
        auto plain = NoisePixels(static_cast<size_t>(count), 2);
        if (opaqueGround)
          for (quint32& pixel : plain) pixel |= 0xFF000000;
        auto fast = plain;
        SCOPED_TRACE(testing::Message() << count << " pixels, alpha " << masterAlpha << ", " << opaqueGround);
        // Each step draws onto the result of the one before, in both copies. The asserts stop at
        // the first difference, so a later kernel never starts from unequal grounds.
        PlainKernels.Blend(source.data(), plain.data(), count, masterAlpha);
        FastKernels.Blend(source.data(), fast.data(), count, masterAlpha);
        ASSERT_EQ(plain, fast);
        PlainKernels.Merge(source.data(), plain.data(), count, masterAlpha);
        FastKernels.Merge(source.data(), fast.data(), count, masterAlpha);
        ASSERT_EQ(plain, fast);
        const auto coverage = Numbers<uchar>(static_cast<size_t>(count), -300, 500, 3);
        const TColor32 color = TColor32::FromArgb(masterAlpha, 200, 100, 3);
        PlainKernels.Cover(color, coverage.data(), plain.data(), count);
        FastKernels.Cover(color, coverage.data(), fast.data(), count);
        ASSERT_EQ(plain, fast);
      }
}

TEST(PixelKernels, MergeEveryAlphaWithEveryOther) {
  for (quint32 above = 0; above < 256; ++above) {
    std::vector<quint32> source, plain;
    for (quint32 below = 0; below < 256; ++below) {
      // Pairs one upper alpha with all 256 lower ones in a single row; over the outer loop that
      // makes 65536 pairs. The colours stay fixed.
      source.push_back(above << 24 | 0x10FF80), plain.push_back(below << 24 | 0xF00081);
    }
    auto fast = plain;
    PlainKernels.Merge(source.data(), plain.data(), 256, 255);
    FastKernels.Merge(source.data(), fast.data(), 256, 255);
    ASSERT_EQ(plain, fast) << above;
  }
}

TEST(PixelKernels, StretchTheSamePixelsInBothForms) {
  for (const int count : Counts) {
    SCOPED_TRACE(count);
    // Four values for each pixel, with the count rounded up to a whole pair of pixels: 5 pixels
    // need 3 pairs, or 24 values.
    const size_t room = static_cast<size_t>(count + 1) / 2 * 8;
    auto source = NoisePixels(static_cast<size_t>(count), 4);
    std::vector<qint16> plain(room), fast(room);
    for (const bool opaque : {false, true}) {
      if (opaque)
        for (quint32& pixel : source) pixel |= 0xFF000000;
      // The returned values must agree as well as the written ones. The first round has mixed
      // alpha, the second only opaque pixels.
      EXPECT_EQ(PlainKernels.OpaqueToPairs(source.data(), plain.data(), count),
                FastKernels.OpaqueToPairs(source.data(), fast.data(), count));
      EXPECT_EQ(plain, fast);
      PlainKernels.AnyToPairs(source.data(), plain.data(), count);
      FastKernels.AnyToPairs(source.data(), fast.data(), count);
      EXPECT_EQ(plain, fast);
    }

    const auto rows = Numbers<qint16>(room * 4, -9000, 32767, 5);
    const qint16* starts[] = {rows.data(), rows.data() + room, rows.data() + room * 2,
                              rows.data() + room * 3};
    // The shares add up to 16384, and the negative ones let sums leave the range of the input.
    const qint16 shares[] = {-2000, 10000, 9384, -1000};
    PlainKernels.WeighRows(starts, shares, 4, plain.data(), count);
    FastKernels.WeighRows(starts, shares, 4, fast.data(), count);
    // Drops the room for the missing half of a pair before comparing: of 24 values for 5 pixels,
    // 20 count.
    fast.resize(static_cast<size_t>(count) * 4), plain.resize(static_cast<size_t>(count) * 4);
    EXPECT_EQ(plain, fast);

    std::vector<quint32> plainPixels(static_cast<size_t>(count)), fastPixels(static_cast<size_t>(count));
    for (const auto finish : {&TPixelKernels::FinishOpaque, &TPixelKernels::FinishAny}) {
      (PlainKernels.*finish)(rows.data(), plainPixels.data(), count);
      (FastKernels.*finish)(rows.data(), fastPixels.data(), count);
      EXPECT_EQ(plainPixels, fastPixels);
    }

    // Sums start at 7 rather than 0, so a form that overwrites differs from one that adds.
    std::vector<quint32> plainSums(static_cast<size_t>(count) * 4, 7), fastSums = plainSums;
    PlainKernels.AddToSums(source.data(), plainSums.data(), count);
    FastKernels.AddToSums(source.data(), fastSums.data(), count);
    EXPECT_EQ(plainSums, fastSums);
  }

  const auto pairs = Numbers<qint16>(400, 0, 16320, 6);
  // Four target pixels take six shares each, hence 24 shares and 16 results. The last one starts
  // at pixel 94 and reads up to 99, the end of the 400 values.
  const TStretchShares columns = {6, {0, 2, 20, 94}, Numbers<qint16>(24, -3000, 12000, 7)};
  std::vector<qint16> plain(16), fast(16);
  PlainKernels.StretchRow(pairs.data(), columns, plain.data());
  FastKernels.StretchRow(pairs.data(), columns, fast.data());
  EXPECT_EQ(plain, fast);
}

}  // namespace
