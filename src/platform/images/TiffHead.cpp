#include "platform/images/TiffHead.h"

#include "platform/images/Resolution.h"

#include <QIODevice>
#include <QtEndian>

#include <map>

namespace {
enum TTiffTag {
  ttOrientation = 274,
  ttResolutionX = 282,
  ttResolutionY = 283,
  ttResolutionUnit = 296,
  ttExifDirectory = 34665,
  ttProfile = 34675,
  ttDateTimeOriginal = 36867,
};
constexpr quint32 TiffInch = 2, TiffCentimetre = 3;

/// One directory of a TIFF file. Its entries have a tag, a type, a count, and a value or the place of one.
class TTiffDirectory {
 public:
  TTiffDirectory(QIODevice& source, bool isBigEndian, quint32 place)
      : FSource(source), FIsBigEndian(isBigEndian) {
    const QByteArray entries = Read(qint64{place} + 2, qint64{At<quint16>(Read(place, 2), 0)} * EntrySize);
    for (qsizetype at = 0; at < entries.size(); at += EntrySize)
      FEntries[At<quint16>(entries, at)] = entries.mid(at, EntrySize);
  }

  quint32 Number(TTiffTag tag) const {
    const QByteArray entry = Entry(tag);
    return At<quint16>(entry, 2) == ShortType ? At<quint16>(entry, 8) : At<quint32>(entry, 8);
  }
  double Fraction(TTiffTag tag) const {
    const QByteArray parts = FEntries.contains(tag) ? Read(Number(tag), 8) : QByteArray();
    return At<quint32>(parts, 4) == 0 ? 0
                                      : static_cast<double>(At<quint32>(parts, 0)) / At<quint32>(parts, 4);
  }
  /// Of more than four bytes; shorter ones are of no use here.
  QByteArray Bytes(TTiffTag tag) const {
    const quint32 count = At<quint32>(Entry(tag), 4);
    return count > 4 ? Read(Number(tag), count) : QByteArray();
  }

 private:
  static constexpr int EntrySize = 12, ShortType = 3;

  QByteArray Entry(TTiffTag tag) const { return FEntries.contains(tag) ? FEntries.at(tag) : QByteArray(); }
  QByteArray Read(qint64 place, qint64 length) const {
    return place + length <= FSource.size() && FSource.seek(place) ? FSource.read(length) : QByteArray();
  }
  template <class T>
  T At(const QByteArray& bytes, qsizetype place) const {
    if (place + qsizetype{sizeof(T)} > bytes.size()) return 0;
    const char* start = bytes.constData() + place;
    return FIsBigEndian ? qFromBigEndian<T>(start) : qFromLittleEndian<T>(start);
  }

  QIODevice& FSource;
  bool FIsBigEndian;
  std::map<int, QByteArray> FEntries;
};
}  // namespace

void ReadTiffTags(QIODevice& source, TImageFileInfo& info) {
  const QByteArray head = source.seek(0) ? source.read(8) : QByteArray();
  const bool isBigEndian = head.startsWith(QByteArrayView("MM\0*", 4));
  if (head.size() < 8 || !(isBigEndian || head.startsWith(QByteArrayView("II*\0", 4)))) return;
  const char* first = head.constData() + 4;
  const TTiffDirectory picture(
      source, isBigEndian, isBigEndian ? qFromBigEndian<quint32>(first) : qFromLittleEndian<quint32>(first));

  if (const quint32 orientation = picture.Number(ttOrientation); orientation >= 1 && orientation <= 8)
    info.Orientation = static_cast<int>(orientation);
  info.IccProfile = picture.Bytes(ttProfile);
  const quint32 unit = picture.Number(ttResolutionUnit);
  const double factor = unit == TiffCentimetre ? CentimetresPerInch : unit == TiffInch || unit == 0 ? 1 : 0;
  info.DpiX = picture.Fraction(ttResolutionX) * factor;
  info.DpiY = picture.Fraction(ttResolutionY) * factor;
  if (const quint32 place = picture.Number(ttExifDirectory)) {
    const QByteArray text = TTiffDirectory(source, isBigEndian, place).Bytes(ttDateTimeOriginal);
    const QDateTime taken = QDateTime::fromString(text.constData(), "yyyy:MM:dd HH:mm:ss");
    if (taken.isValid()) info.DateTimeOriginal = ToDateTime(taken);
  }
}
