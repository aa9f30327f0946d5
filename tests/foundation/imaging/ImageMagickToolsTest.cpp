/*
 * Checks which arguments the image tools hand to the external program and how they judge its
 * result. TRecordingTools takes the program's place in the first two tests: it notes each argument
 * list and writes a prepared output. The last test starts the real program and compares its
 * colours with those of the built-in decoder.
 */
#include "foundation/imaging/ImageMagickTools.h"
#include "foundation/tools/OsTools.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageFile.h"
#include "platform/images/ImageInfo.h"
#include "support/Pictures.h"

#include <gtest/gtest.h>

#include <QDateTime>
#include <QFileInfo>
#include <QTemporaryDir>

namespace {
/// A program that writes what it is told, or nothing.
class TRecordingTools : public TOsTools {
 public:
  TRecordingTools() : TOsTools(std::make_shared<TVclTools>()) {}
  using TOsTools::ShellOpenAndWait;
  // The first argument has to be a readable copy of the input and the last one the place for the
  // output. It reports success even if it wrote nothing, so a caller can't rely on the return
  // value alone.
  bool ShellOpenAndWait(const QString&, const QStringList& parameters, TShowMode) override {
    Calls.append(parameters);
    EXPECT_EQ(ReadFile(parameters.first()), "photo");
    if (!Output.isEmpty()) WriteFileSafely(parameters.last(), Output);
    return true;
  }

  QList<QStringList> Calls;
  QByteArray Output = "picture";
};
}  // namespace

TEST(ImageMagickTools, HandsOverTheGeometry) {
  const QTemporaryDir folder;
  const QString input = folder.filePath("in.jpg"), output = folder.filePath("out.jpg");
  WriteFileSafely(input, "photo");
  const auto program = std::make_shared<TRecordingTools>();
  TImageMagickTools tools(folder.path() + '/', "magick", program);
  const QRect part(10, 20, 100, 50);
  EXPECT_TRUE(tools.Crop(input, output, part));
  EXPECT_TRUE(tools.Resize(input, output, 300, 200));
  EXPECT_TRUE(tools.CropAndResize(input, output, part, 300, 200));
  // The geometry reads width x height + left + top, so QRect(10, 20, 100, 50) becomes
  // 100x50+10+20.
  const char* expected[] = {"-crop 100x50+10+20", "-resize 300x200", "-crop 100x50+10+20 -resize 300x200"};
  ASSERT_EQ(program->Calls.size(), 3);
  for (int i = 0; i < 3; ++i) {
    // Takes off the first and last arguments, the two file names, and leaves the options between
    // them.
    EXPECT_EQ(program->Calls[i].mid(1, program->Calls[i].size() - 2).join(' '), expected[i]);
  }
  EXPECT_EQ(ReadFile(output), "picture");

  // A width or height of zero is refused before the program is started, so the count of calls
  // stays at 3.
  EXPECT_FALSE(tools.Crop(input, output, QRect(10, 20, 0, 50)));
  EXPECT_FALSE(tools.Resize(input, output, 0, 200));
  EXPECT_FALSE(tools.CropAndResize(input, output, part, 300, 0));
  EXPECT_EQ(program->Calls.size(), 3) << "nonsense never reaches the program";
}

TEST(ImageMagickTools, AnOldOutputIsNoSuccess) {
  const QTemporaryDir folder;
  const QString input = folder.filePath("in.jpg"), output = folder.filePath("out.jpg");
  WriteFileSafely(input, "photo");
  for (const QString& file : {output, folder.filePath("in.icc")}) WriteFileSafely(file, "old");
  const auto program = std::make_shared<TRecordingTools>();
  // The program now claims success but leaves no output. The tools must return false and keep the
  // old file as it was, instead of taking it for a new result.
  program->Output = "";
  TImageMagickTools tools(folder.path() + '/', "magick", program);
  EXPECT_FALSE(tools.Resize(input, output, 300, 200));
  EXPECT_FALSE(tools.ConvertToRgb("CMYK", input, output));
  EXPECT_EQ(ReadFile(output), "old");
  EXPECT_TRUE(program->Calls.last()[2].endsWith("CMYK.icc"))
      << "the old profile beside the photo is not its own";
}

TEST(ImageMagickTools, TheRealProgramConvertsInks) {
  const QTemporaryDir folder;
  // ImageMagick gives brackets and percent signs in file names a meaning of their own: [1] picks a
  // frame and %d stands for a number. A photo with such a name must still be read as a plain file.
  const QString input = folder.filePath("In [1] 100%d.jpg"), output = folder.filePath("in.tmp");
  // The explicit length is needed because the sample begins with a zero byte, which would
  // otherwise end the string.
  WriteFileSafely(input, MakeForeignJpeg({.Sample = QByteArray("\0\xFF\xFF\xFF", 4), .HasAdobeMark = true}));
  // An old time is set on the input so that the check below can tell a time carried over to the
  // output from the time of writing.
  const QDateTime taken(QDate(2020, 5, 17), QTime(12, 30));
  QFile photo(input);
  ASSERT_TRUE(photo.open(QIODevice::ReadWrite) &&
              photo.setFileTime(taken, QFileDevice::FileModificationTime));
  photo.close();

  TImageMagickTools tools(folder.path() + '/', {}, std::make_shared<TOsTools>(std::make_shared<TVclTools>()));
  ASSERT_TRUE(tools.ConvertToRgb("CMYK", input, output)) << "is the package imagemagick installed?";
  EXPECT_EQ(ReadImageInfo(output).ColorSpace, TJpegColorSpace::YCbCr);
  // Two different decoders turn the inks into RGB here, so small differences of up to 6 are
  // accepted.
  EXPECT_LE(LargestDifference(LoadImageFile(output), LoadImageFile(input)), 6)
      << "both ways give the same colours";
  EXPECT_EQ(QFileInfo(output).lastModified(), taken);
  TImageMagickTools named(folder.path() + '/', "convert",
                          std::make_shared<TOsTools>(std::make_shared<TVclTools>()));
  EXPECT_TRUE(named.Resize(output, folder.filePath("small.png"), 20, 20));
  EXPECT_EQ(ReadImageInfo(folder.filePath("small.png")).Width, 20);
}
