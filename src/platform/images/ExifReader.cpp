/*
 * Takes the facts of an EXIF block over into TImageFileInfo. ReadExif has TExifReader parse the
 * block once with libexif and then asks it for one value after another. An entry that is missing
 * or has an unexpected type yields an empty text, 0 or nothing, so one bad entry does not keep the
 * others from being read.
 */
#include "platform/images/ExifReader.h"

#include "platform/images/Exif.h"
#include "platform/images/Resolution.h"

#include <libexif/exif-data.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace {
constexpr int CentimetreUnit = 3;

QString Text(const ExifEntry* entry) {
  if (!entry || entry->format != EXIF_FORMAT_ASCII) return {};
  const auto* text = reinterpret_cast<const char*>(entry->data);
  // The text need not end with a zero, so the search for one stops at the size of the entry.
  return QString::fromUtf8(text, static_cast<qsizetype>(qstrnlen(text, entry->size))).trimmed();
}

class TExifReader {
 public:
  explicit TExifReader(const QByteArray& block) : FData(exif_data_new(), &exif_data_unref) {
    if (!FData) throw std::bad_alloc();
    // The library would add and remove entries to please the standard; we only read.
    exif_data_unset_option(FData.get(), EXIF_DATA_OPTION_FOLLOW_SPECIFICATION);
    // The library expects the mark "Exif" in front, while our blocks are kept without it.
    const QByteArray marked = ExifMark.toByteArray() + block;
    exif_data_load_data(FData.get(), reinterpret_cast<const unsigned char*>(marked.constData()),
                        static_cast<unsigned>(marked.size()));
  }

  // Null when the directory has no such tag; the other methods test for it. The entry belongs to
  // FData and must not be used after the reader is gone.
  const ExifEntry* Find(ExifIfd directory, int tag) const {
    return exif_content_get_entry(FData->ifd[directory], static_cast<ExifTag>(tag));
  }
  int Number(ExifIfd directory, int tag) const {
    const ExifEntry* entry = Find(directory, tag);
    // 0 thus means missing, too short or of another type as well as a stored 0.
    if (!entry || entry->format != EXIF_FORMAT_SHORT || entry->size < 2) return 0;
    return exif_get_short(entry->data, Order());
  }
  /// None where the entry has no such part or it cannot be computed. Some telephones write signed ones.
  std::optional<double> Fraction(ExifIfd directory, int tag, unsigned part = 0) const {
    const ExifEntry* entry = Find(directory, tag);
    // A fraction takes 8 bytes, 4 for each number. The seconds of an angle are part 2 and need an
    // entry of at least 24 bytes.
    if (!entry || entry->size < (part + 1) * 8) return std::nullopt;
    const auto quotient = [](auto value) {
      return value.denominator == 0 ? std::nullopt
                                    : std::optional(static_cast<double>(value.numerator) / value.denominator);
    };
    if (entry->format == EXIF_FORMAT_RATIONAL)
      return quotient(exif_get_rational(entry->data + part * 8, Order()));
    if (entry->format == EXIF_FORMAT_SRATIONAL)
      return quotient(exif_get_srational(entry->data + part * 8, Order()));
    return std::nullopt;
  }
  TDateTime Date(ExifIfd directory, int tag) const {
    // Cameras without a set clock may write zeros or blanks; such a date is not valid and counts
    // as missing.
    const QDateTime date = QDateTime::fromString(Text(Find(directory, tag)), "yyyy:MM:dd HH:mm:ss");
    return date.isValid() ? ToDateTime(date) : 0;
  }
  /// Degrees, minutes and seconds, with a letter or a sign for the half of the globe.
  std::optional<double> Angle(int tag, int letterTag, QChar negative, double largest) const {
    const auto degrees = Fraction(EXIF_IFD_GPS, tag);
    if (!degrees) return std::nullopt;
    // Only the degrees are required. Missing minutes or seconds count as 0, as when the degrees
    // are stored with decimals.
    const double minutes = Fraction(EXIF_IFD_GPS, tag, 1).value_or(0),
                 seconds = Fraction(EXIF_IFD_GPS, tag, 2).value_or(0);
    // 48 degrees, 30 minutes and 36 seconds give 48 + 0.5 + 0.01 = 48.51. The signs are left out
    // of the sum, for -10 degrees and 30 minutes are -10.5, not -9.5.
    const double angle = std::abs(*degrees) + std::abs(minutes) / 60 + std::abs(seconds) / 3600;
    if (angle > largest) return std::nullopt;
    const bool hasSign = std::min({*degrees, minutes, seconds}) < 0;
    // A sign and a letter together still negate only once.
    return hasSign || Text(Find(EXIF_IFD_GPS, letterTag)).startsWith(negative) ? -angle : angle;
  }
  // Copies the bytes, since the library frees its own with the reader.
  QByteArray Thumbnail() const {
    return {reinterpret_cast<const char*>(FData->data), static_cast<qsizetype>(FData->size)};
  }

 private:
  ExifByteOrder Order() const { return exif_data_get_byte_order(FData.get()); }

  std::unique_ptr<ExifData, decltype(&exif_data_unref)> FData;
};
}  // namespace

void ReadExif(const QByteArray& block, TImageFileInfo& info) {
  const TExifReader exif(block);
  info.Exif = block;
  const int orientation = exif.Number(EXIF_IFD_0, EXIF_TAG_ORIENTATION);
  // Any other number leaves the orientation that info already had.
  if (orientation >= 1 && orientation <= 8) info.Orientation = orientation;
  // A resolution that is already in info takes precedence over the one in the block.
  if (info.DpiX == 0) {
    // 118 dots per centimetre become about 300 per inch. Any other unit, or none, is taken as
    // inches.
    const bool isMetric = exif.Number(EXIF_IFD_0, EXIF_TAG_RESOLUTION_UNIT) == CentimetreUnit;
    const double factor = isMetric ? CentimetresPerInch : 1;
    info.DpiX = exif.Fraction(EXIF_IFD_0, EXIF_TAG_X_RESOLUTION).value_or(0) * factor;
    info.DpiY = exif.Fraction(EXIF_IFD_0, EXIF_TAG_Y_RESOLUTION).value_or(0) * factor;
  }
  info.Software = Text(exif.Find(EXIF_IFD_0, EXIF_TAG_SOFTWARE));
  info.DateTime = exif.Date(EXIF_IFD_0, EXIF_TAG_DATE_TIME);
  info.DateTimeOriginal = exif.Date(EXIF_IFD_EXIF, EXIF_TAG_DATE_TIME_ORIGINAL);
  info.DateTimeDigitized = exif.Date(EXIF_IFD_EXIF, EXIF_TAG_DATE_TIME_DIGITIZED);
  const auto latitude = exif.Angle(EXIF_TAG_GPS_LATITUDE, EXIF_TAG_GPS_LATITUDE_REF, 'S', 90);
  const auto longitude = exif.Angle(EXIF_TAG_GPS_LONGITUDE, EXIF_TAG_GPS_LONGITUDE_REF, 'W', 180);
  // Half a position is of no use, so both angles must be readable and within their range.
  if (latitude && longitude) info.Gps = TGpsPosition{*latitude, *longitude};
  info.Thumbnail = exif.Thumbnail();
}
