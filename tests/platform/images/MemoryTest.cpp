#include "platform/images/ImageFile.h"
#include "platform/images/PixelClaim.h"
#include "platform/system/SystemInfo.h"

#include <gtest/gtest.h>
#include <zlib.h>

#include <QDataStream>

#include <atomic>
#include <cmath>
#include <optional>
#include <thread>

namespace {
TImageFileInfo PhotoOf(int width, int height) {
  TImageFileInfo info;
  info.Width = width;
  info.Height = height;
  return info;
}

QByteArray TiffOfSize(quint32 side) {
  QByteArray tiff;
  QDataStream out(&tiff, QIODevice::WriteOnly);
  out.setByteOrder(QDataStream::LittleEndian);
  // Width, height, bits, compression, kind of light, place, samples, rows and bytes of the one strip.
  const std::pair<quint16, quint32> entries[] = {{256, side}, {257, side}, {258, 8},    {259, 1}, {262, 1},
                                                 {273, 8},    {277, 1},    {278, side}, {279, 1}};
  out.writeRawData("II*\0", 4);
  out << quint32(8) << quint16(std::size(entries));
  for (const auto& [tag, value] : entries) out << tag << quint16(4) << quint32(1) << value;
  out << quint32(0);
  return tiff;
}

QByteArray PngOfSize(quint32 side) {
  QByteArray head = "IHDR";
  QDataStream(&head, QIODevice::Append) << side << side << quint8(1) << quint32(0);
  QByteArray png = "\x89PNG\r\n\x1A\n";
  QDataStream out(&png, QIODevice::Append);
  out << quint32(13);
  out.writeRawData(head.constData(), int(head.size()));
  out << quint32(crc32(0, reinterpret_cast<const Bytef*>(head.constData()), uInt(head.size())));
  out << quint32(1'000'000);
  out.writeRawData("IDAT", 4);
  return png;
}
}  // namespace

TEST(Memory, IsNotAskedForPicturesThatItCannotHold) {
  const qint64 memory = PhysicalMemory().Total;
  const auto side = static_cast<quint32>(std::sqrt(memory / 4));
  // As long as the most compact files of that size are.
  const QByteArray content(memory / 20'000, '\0');
  EXPECT_THROW(LoadImageBytes(TiffOfSize(side) + content), std::bad_alloc);
  EXPECT_THROW(LoadImageBytes(PngOfSize(side) + content), std::bad_alloc);
}

TEST(PixelClaim, LetsFourPhotosInAndALargerOneAlone) {
  std::optional<TPixelClaim> held[4];
  for (auto& claim : held) claim.emplace(PhotoOf(6000, 4000));
  int holders = 4;
  std::atomic<bool> isWaiting = false;
  const std::jthread giant([&] {
    isWaiting = true;
    const TPixelClaim claim(PhotoOf(20000, 20000));
    EXPECT_EQ(holders, 0);
  });
  while (!isWaiting) std::this_thread::yield();
  std::stop_source end;
  end.request_stop();
  const TPixelClaim abandoned(PhotoOf(20000, 20000), end.get_token());
  for (auto& claim : held) {
    --holders;
    claim.reset();
  }
}
