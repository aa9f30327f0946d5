/*
 * Checks the byte stages of the compressor one by one, then the bitmaps that are stored inside XML
 * documents. Each stage must undo itself on many kinds of data, must write exact known bytes so
 * that stored documents stay readable, and must answer damaged input with a storage error. The
 * bitmap tests read fixed XML and then take a new bitmap through a document and back, with false
 * sizes at the end.
 */
#include "document/storage/dtpXmlBitmaps.h"
#include "document/storage/nqCompressors.h"
#include "document/storage/nqStorage.h"

#include <gtest/gtest.h>

#include <random>

namespace {
// Takes ints, so 255 and -1 can both be written for the same byte without a narrowing error.
QByteArray Bytes(std::initializer_list<int> values) {
  QByteArray result;
  for (int value : values) result.append(static_cast<char>(value));
  return result;
}

/// From smooth to wild, for the stages grow and shrink them differently.
std::vector<QByteArray> Samples() {
  std::vector<QByteArray> samples = {"", "a", "ab", "aaa", QByteArray(5000, 'x'), "aaabbbcccabcabcaaaa"};
  // A fixed seed gives the same samples on every run, so a failure can be repeated.
  std::mt19937 random(11);
  // The number of different byte values: few make long runs and short codes, 256 makes data that
  // hardly shrinks.
  for (const unsigned kinds : {2U, 3U, 5U, 19U, 40U, 256U})
    for (const int length : {3, 4, 127, 128, 129, 300, 4001}) {
      QByteArray sample(length, '\0');
      for (char& value : sample) value = static_cast<char>(random() % kinds);
      // Plants runs of 140 equal bytes, longer than one run code holds. A length of 300 gets one
      // at 0, a length of 4001 gets twenty, and samples up to 129 get none.
      for (int i = 0; i + 140 < length; i += 200) sample.replace(i, 140, QByteArray(140, 'r'));
      samples.push_back(sample);
    }
  return samples;
}
}  // namespace

TEST(Compressors, EachStageGivesBackWhatItGot) {
  for (const QByteArray& sample : Samples()) {
    EXPECT_EQ(RLEDecompress(RLECompress(sample)), sample) << sample.toHex().first(20).constData();
    EXPECT_EQ(QuelmDecompress(QuelmCompress(sample)), sample) << sample.toHex().first(20).constData();
    EXPECT_EQ(DifferentialUnmap(DifferentialMap(sample)), sample);
    for (const int planes : {1, 3, 4, 8})
      EXPECT_EQ(UntwiddleBytePlanes(TwiddleBytePlanes(sample, planes), planes), sample);
  }
}

TEST(Compressors, WriteTheBytesThatOldVersionsRead) {
  EXPECT_EQ(RLECompress(""), Bytes({0}));
  EXPECT_EQ(RLECompress("ab"), "\2ab");
  // A negative count n stands for 1 - n repeats: -125 gives 126 and -1 gives 2, together 128.
  EXPECT_EQ(RLECompress(QByteArray(128, 'a')), Bytes({-125, 'a', -1, 'a'}));
  // The 129th 'a' is too short for a run and joins the 'b' in a literal block of two, marked by a
  // positive count.
  EXPECT_EQ(RLECompress(QByteArray(129, 'a') + 'b'), Bytes({-125, 'a', -1, 'a', 2, 'a', 'b'}));
  // The first byte stays and the others become differences modulo 256: 12 - 10 = 2, and 11 - 12 =
  // -1, which is 255.
  EXPECT_EQ(DifferentialMap(Bytes({10, 12, 11})), Bytes({10, 2, 255}));
  // Gathers every third byte: 0 3 6, then 1 4 7, then 2 5 8. The 9 does not fill a group of three
  // and is appended as it is.
  EXPECT_EQ(TwiddleBytePlanes("0123456789", 3), "0361472589");
  // One byte value: rank 0 needs no code, and byte 0 took the place that 'a' left.
  EXPECT_EQ(QuelmCompress("aaaa"),
            Bytes({4, 0, 0, 0, 36, 0, 0, 0, 35, 0, 0, 0, 19}) +
                Bytes({'a', 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19}) +
                Bytes({0, 0, 0, 0}));
  // Ranks a, b, c: classes 0, 1, 1 in the lowest bits first, then the bits 0 and 1 of the second class.
  EXPECT_TRUE(QuelmCompress("aaabbc").endsWith(Bytes({0x40, 0x05, 0, 0x04})));
}

TEST(Compressors, RefuseDamagedBlocks) {
  std::mt19937 random(2);
  const QByteArray block = QuelmCompress(Samples().back()), runs = RLECompress(Samples().back());
  for (int round = 0; round < 3000; ++round) {
    QByteArray damaged = round % 2 ? block : runs;
    // The changes fall on the first 60 bytes, and the cut below may leave anything from nothing to
    // one byte less than the whole.
    for (int i = 0; i < 3; ++i) damaged[static_cast<qsizetype>(random() % 60)] = static_cast<char>(random());
    damaged.truncate(static_cast<qsizetype>(random()) % damaged.size());
    // Damage may go unnoticed and yield wrong bytes, which is accepted here. What must not happen
    // is a crash or an exception of another type, which would fail the test.
    try {
      round % 2 ? QuelmDecompress(damaged) : RLEDecompress(damaged);
    } catch (const EStorageError&) {
    }
  }
  EXPECT_THROW(QuelmDecompress(block.first(200)), EStorageError);
  // The count promises five literal bytes, but only two follow.
  EXPECT_THROW(RLEDecompress("\5ab"), EStorageError);
  // 0x81 is -127 and so means 128 repeats. A hundred such pairs would grow from 200 bytes to
  // 12,800, beyond the limit of 1000 that is passed in.
  EXPECT_THROW(RLEDecompress(QByteArray("\x81z").repeated(100), 1000), EStorageError) << "a bomb";
}

/// Written by hand from the format, as everything that old versions have left behind.
TEST(XmlBitmaps, ComeFromOldDocuments) {
  const QByteArray page = R"(<Page>
  <BackgroundImage>
    <SourceSize>78</SourceSize>
    <CompressedSize>126</CompressedSize>
    <Buffer>
      TQAAAHwAAABvAAAAMAAC/wogAReACAkH7Ojg283IwL69FLq18hizsqqonx6M/oUDcSRrZWFOSEI+
      PTY1MC8eccQxYqrq++/vahr8s7DG/v+jAhUWGRgNBAIGBw4XGgEFCQgSAxMcDwoRAAsQFAwbMoDS
      qctPMeBBViABBzUA
    </Buffer>
  </BackgroundImage>
  <BrushBitmap>
    <SourceSize>78</SourceSize>
    <CompressedSize>128</CompressedSize>
    <Buffer>
      TwAAAH4AAABvAAAAMAD/AgEKvk5AMigDGBDYDs3oysgEFLizFwuyr6WgeWRYIP5NSkZFQ0Ls/So/
      LDg2CDAaccQh4q7m6vu97+D/jMveyru6MhAYFRoWAwYPFAEbDgQJEggZAhcTBQ0cAAcKDBELMITx
      2KB+MhYUa3BSxZkAqgA=
    </Buffer>
  </BrushBitmap>
</Page>)";
  // The line ends become CR LF, so the reader also has to skip those inside the buffers.
  const auto document = TXmlDocument::FromBytes(QByteArray(page).replace("\n", "\r\n"));
  const auto withAlpha = XmlReadBitmap32(document->Root(), "BackgroundImage"),
             opaque = XmlReadBitmap(document->Root(), "BrushBitmap");
  ASSERT_TRUE(withAlpha && opaque);
  ASSERT_EQ(withAlpha->Bounds(), QRect(0, 0, 3, 2));
  ASSERT_EQ(opaque->Bounds(), QRect(0, 0, 3, 2));
  for (int y = 0; y < 2; ++y)
    for (int x = 0; x < 3; ++x) {
      // The formula gives each pixel its own colour, so swapped channels or flipped rows would
      // show. Pixel (2, 1) has alpha 130, red 200, green 20 and blue 20; the second bitmap has the
      // same colours but is opaque.
      EXPECT_EQ(withAlpha->Pixel(x, y), TColor32::FromArgb(128 + x, 200, 20 * y, 10 * x));
      EXPECT_EQ(opaque->Pixel(x, y), TColor32::FromArgb(255, 200, 20 * y, 10 * x));
    }
}

TEST(XmlBitmaps, SurviveTheWayThroughADocument) {
  const auto document = TXmlDocument::Create("Page");
  TBitmap32 bitmap(33, 20, TColor32::FromArgb(255, 9, 99, 199));
  // One odd pixel away from the middle, with three different channels: it would land elsewhere if
  // rows or columns were flipped.
  bitmap.SetPixel(4, 5, TColor32::FromArgb(255, 1, 2, 3));
  XmlWriteBitmap(document->Root(), "BrushBitmap", bitmap);
  const auto read = TXmlDocument::FromBytes(document->ToBytes());
  const auto found = XmlReadBitmap(read->Root(), "BrushBitmap");
  ASSERT_TRUE(found);
  EXPECT_TRUE(std::ranges::equal(found->Pixels(), bitmap.Pixels()));

  // An element that is absent gives no bitmap and is no error.
  EXPECT_FALSE(XmlReadBitmap(read->Root(), "Missing"));
  TXmlNode element = read->Root().Find("BrushBitmap");
  // Kept so that it can be put back, and the next case then fails on the compressed size alone.
  const QString size = element.Find("SourceSize").Text();
  element.Find("SourceSize").SetText("7");
  EXPECT_THROW(XmlReadBitmap(read->Root(), "BrushBitmap"), EStorageError);
  element.Find("SourceSize").SetText(size);
  element.Find("CompressedSize").SetText("99999999");
  EXPECT_THROW(XmlReadBitmap(read->Root(), "BrushBitmap"), EStorageError);
  // A compressed size of zero means that there is no bitmap, while a wrong size above is damage.
  element.Find("CompressedSize").SetText("0");
  EXPECT_FALSE(XmlReadBitmap(read->Root(), "BrushBitmap"));
}
