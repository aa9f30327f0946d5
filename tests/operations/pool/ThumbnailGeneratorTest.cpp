#include "operations/pool/PhotoWorkers.h"
#include "operations/pool/ThumbnailGenerator.h"
#include "platform/images/Png.h"
#include "support/PoolFixture.h"

#include <QThread>

namespace {
class ThumbnailGenerator : public TPoolFixture {
 protected:
  void Queue(const QString& photo, int count) {
    for (int number = 0; number < count; ++number)
      Generator->CreateThumbnailAsync(photo, ProjectFolder + QString("Thumbnails/%1.jpg").arg(++Queued));
  }
  void Wait() {
    ProcessMessagesWhile([this] { return Generator->IsBusy(); });
  }

  const int Workers = QThread::idealThreadCount();
  int Queued = 0;
  QStringList Created, Failed;
  std::optional<TThumbnailGenerator> Generator{
      std::in_place, [this](const auto& task) { Created << FileNameOf(task.TargetFilename); },
      [this](const auto& task, bool) { Failed << FileNameOf(task.SourceFilename); }};
};

TEST_F(ThumbnailGenerator, ReportsEachTaskOnce) {
  const QString large = WritePhoto("large.png", EncodePng(TBitmap32(2000, 1500, {0xFF204060})));
  Generator->CreateThumbnailAsync(large, PhotoFolder + "small.jpg");
  Generator->CreateThumbnailAsync(large, PhotoFolder + "small.PNG");
  Queue(WriteCutOffPhoto("cut.jpg"), 1);
  Queue(WritePhoto("line.png", EncodePng(TBitmap32(3000, 2, {0xFF204060}))), 1);
  EXPECT_THROW(Generator->CreateThumbnailAsync(PhotoFolder + "none.jpg", PhotoFolder + "x.jpg"),
               EFileNotExists);
  EXPECT_THROW(Generator->CreateThumbnailAsync(large, large), EFileAlreadyExists);
  Wait();
  Failed.sort();
  EXPECT_EQ(Failed, QStringList({"cut.jpg", "line.png"}));
  EXPECT_EQ(Created.size(), 2);
  EXPECT_EQ(LoadJpeg(ReadFile(PhotoFolder + "small.jpg")).Bounds(), QRect(0, 0, 1024, 768));
  EXPECT_EQ(LoadPng(ReadFile(PhotoFolder + "small.PNG")).Width(), 1024);
}

TEST_F(ThumbnailGenerator, AbortsOnlyWhatWaits) {
  Queue(WritePhoto("photo.jpg"), Workers + 10);
  Generator->Abort();
  Wait();
  EXPECT_EQ(Created.size(), Workers);
}

TEST_F(ThumbnailGenerator, EndsUnderLoadAndHasToldOfEveryFile) {
  Queue(WritePhoto("photo.jpg", EncodeJpeg(PhotoLike(1500, 1000))), 5 * Workers);
  ProcessMessagesWhile([this] { return Created.isEmpty(); });
  Generator.reset();
  Created.sort();
  EXPECT_EQ(FilesOf("Thumbnails"), Created);
  ProcessMessages();
}

TEST_F(ThumbnailGenerator, GoesOnWhenAnErrorEndsItsWorkers) {
  struct TBreakingLogger : ILogger {
    TLogLevel GetLogLevel() const override { return llWarn; }
    void Log(TLogLevel, const QString& module, const QString&) override {
      if (module.endsWith("CreateThumbnailInternal")) throw std::bad_alloc();
    }
    void Fatal(const QString&, const QString&, const std::exception*) override {}
    void Error(const QString&, const QString&, const std::exception*) override {}
  };
  TDefaultLogger::SetInstance(std::make_shared<TBreakingLogger>());
  Queue(WriteCutOffPhoto("cut.jpg"), Workers + 1);
  Queue(WritePhoto("photo.jpg"), 2);
  Wait();
  EXPECT_EQ(Failed.size(), Workers + 1);
  EXPECT_EQ(Created.size(), 2);
}
}  // namespace
