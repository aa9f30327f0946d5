/*
 * Packs byte blocks into a child element of an XML node and unpacks them again. Writing codes the
 * differences by rank, then the run lengths, then ranks once more, and stores the result as Base64
 * beside the sizes before and after. Reading undoes these steps in reverse and checks both sizes.
 * Bitmaps take the same path as BMP bytes sorted into byte planes.
 */
#include "document/storage/dtpXmlBitmaps.h"

#include "document/storage/Base64Text.h"
#include "document/storage/nqCompressors.h"
#include "document/storage/nqStorage.h"
#include "platform/images/Bmp.h"
#include "platform/text/Numbers.h"

#include <limits>

namespace {
constexpr int Planes24 = 3, Planes32 = 4;

// A missing or unreadable number gives 0, which XmlReadZQMStream takes for an absent stream.
qint64 Number(TXmlNode node, QAnyStringView name) {
  return TextToInteger(node.Find(name).Text()).value_or(0);
}

// planeCount must be the count used in writing: XmlWriteBitmap sorts into 3 planes, so its
// elements have to be read back with 3.
std::optional<TBitmap32> ReadPlanes(TXmlNode node, const QString& name, int planeCount) {
  const auto content = XmlReadZQMStream(node, name);
  if (!content) return std::nullopt;
  return LoadBmp(UntwiddleBytePlanes(*content, planeCount));
}
}  // namespace

void XmlWriteZQMStream(TXmlNode node, const QString& name, const QByteArray& content) {
  if (content.isEmpty()) return;
  const QByteArray compressed = QuelmCompress(RLECompress(DiffQuelmCompress(content)));
  TXmlNode element = node.Append(name);
  element.Append("SourceSize").SetText(QString::number(content.size()));
  element.Append("CompressedSize").SetText(QString::number(compressed.size()));
  element.Append("Buffer").SetText(ToBase64Lines(compressed));
}

std::optional<QByteArray> XmlReadZQMStream(TXmlNode node, const QString& name) {
  const TXmlNode element = node.Find(name);
  const qint64 size = Number(element, "SourceSize"), compressedSize = Number(element, "CompressedSize");
  if (size <= 0 || compressedSize <= 0 || !element.Find("Buffer")) return std::nullopt;
  const QByteArray compressed = FromBase64Lines(element.Find("Buffer").Text());
  // The text may decode to more than CompressedSize bytes, and the surplus is cut off below; with
  // fewer, first() would reach past the end.
  if (compressedSize > compressed.size() || size > std::numeric_limits<qint32>::max())
    throw EStorageError("The compressed data are corrupt");
  const qint64 mostBetween = 2 * size + 1024;  // no encoder makes random bytes longer than that
  const QByteArray between = RLEDecompress(QuelmDecompress(compressed.first(compressedSize)), mostBetween);
  const QByteArray content = DiffQuelmDecompress(between);
  if (content.size() != size) throw EStorageError("The compressed data are corrupt");
  return content;
}

void XmlWriteBitmap(TXmlNode node, const QString& name, const TBitmap32& bitmap) {
  if (!bitmap.IsEmpty())
    XmlWriteZQMStream(node, name, TwiddleBytePlanes(EncodeBmp(bitmap, TBmpDepth::Bits24), Planes24));
}

std::optional<TBitmap32> XmlReadBitmap(TXmlNode node, const QString& name) {
  return ReadPlanes(node, name, Planes24);
}

std::optional<TBitmap32> XmlReadBitmap32(TXmlNode node, const QString& name) {
  return ReadPlanes(node, name, Planes32);
}
