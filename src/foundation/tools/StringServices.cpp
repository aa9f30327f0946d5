/*
 * Formats times, sizes and unique names, and splits and joins phone numbers around one delimiter.
 * The phone methods belong together: parts that pass ValidateParts contain no delimiter, so what
 * CombineParts makes of them comes apart again in the SplitParts with the same number of parts.
 * The factory passes its delimiter to each separator it creates.
 */
#include "foundation/tools/StringServices.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"

#include <QUuid>

QString TStringTools::FormatTime(int Seconds) {
  if (Seconds < 0) Raise(EConversionError("Cannot convert negative time to string"));
  const int hours = Seconds / 3600;
  // 359,999 seconds are the last value written out, as 99:59:59; one more makes 100 hours and
  // gives the fixed text.
  if (hours >= 100) return "> 99:59:59";
  return Format("%.2d:%.2d:%.2d", {hours, Seconds / 60 % 60, Seconds % 60});
}

QString TStringTools::FormatFileSize(qint64 Size) {
  if (Size < 0) Raise(EConversionError("Cannot convert negative file-size to string"));
  // Largest unit first, because the first one that fits is used. 1536 bytes miss GB and MB and
  // become 1.50 KB, with the user's decimal sign; 1023 fall through to plain bytes.
  const std::pair<qint64, const char*> units[] = {{1 << 30, "GB"}, {1 << 20, "MB"}, {1 << 10, "KB"}};
  for (const auto& [bytes, name] : units)
    if (Size >= bytes)
      return Format("%.2f %s", {static_cast<double>(Size) / static_cast<double>(bytes), name},
                    TNumberStyle::User);
  return Format("%d Bytes", {Size});
}

QString TStringTools::GenerateGuid(bool UseSeparators) {
  // Id128 gives 32 hexadecimal digits without hyphens. QUuid writes lower case, hence the
  // conversion.
  return QUuid::createUuid().toString(UseSeparators ? QUuid::WithoutBraces : QUuid::Id128).toUpper();
}

QString TStringTools::GetUniqueTimestampString() {
  // "nn" stands for the minutes, as "mm" is the month. The 17 digits alone would repeat within a
  // millisecond; seven digits of a fresh GUID set such names apart.
  return Format("%s_%s", {FormatDateTime("yyyymmddhhnnsszzz", Now()), GenerateGuid(false).left(7)});
}

QStringList TStringTools::Split(const QString& Text, QChar Separator) {
  QStringList pieces = Text.split(Separator);
  // Splitting gives at least one piece, even for an empty text, so last() is valid. Only one empty
  // piece goes: "a;;" split at ";" keeps "a" and an empty piece.
  if (pieces.last().isEmpty()) pieces.removeLast();
  return pieces;
}

TPhoneNumberSeparator::TPhoneNumberSeparator(QChar Delimiter) : FDelimiter(Delimiter) {
  if (Delimiter.isNull())
    Raise(EInvalidParamException("Delimiter is not allowed to be empty", TParamName("Delimiter")));
}

void TPhoneNumberSeparator::SplitParts(const QString& Value, QString& CountryCode, QString& AreaCode,
                                       QString& PhoneExtension) {
  const QStringList parts = Value.split(FDelimiter);
  // A wrong number of parts empties the outputs, so no values from an earlier call remain. With
  // "-" as delimiter, "+49-30-123" fills them and "+49-30" clears them.
  const bool isWhole = parts.size() == 3;
  CountryCode = isWhole ? parts[0] : QString();
  AreaCode = isWhole ? parts[1] : QString();
  PhoneExtension = isWhole ? parts[2] : QString();
}

void TPhoneNumberSeparator::SplitParts(const QString& Value, QString& CountryCode, QString& PhoneExtension) {
  const QStringList parts = Value.split(FDelimiter);
  const bool isWhole = parts.size() == 2;
  CountryCode = isWhole ? parts[0] : QString();
  PhoneExtension = isWhole ? parts[1] : QString();
}

QString TPhoneNumberSeparator::CombineParts(const QString& CountryCode, const QString& AreaCode,
                                            const QString& PhoneExtension) {
  return CountryCode + FDelimiter + AreaCode + FDelimiter + PhoneExtension;
}

QString TPhoneNumberSeparator::CombineParts(const QString& CountryCode, const QString& PhoneExtension) {
  return CountryCode + FDelimiter + PhoneExtension;
}

bool TPhoneNumberSeparator::IsFilled(const QString& part) const {
  // A delimiter inside a part would add a piece to the combined number, and splitting would then
  // reject it.
  return !part.isEmpty() && !part.contains(FDelimiter);
}

bool TPhoneNumberSeparator::IsCountryCode(const QString& part) const {
  return IsFilled(part) && part.startsWith(u'+');
}

bool TPhoneNumberSeparator::ValidateParts(const QString& CountryCode, const QString& AreaCode,
                                          const QString& PhoneExtension) {
  return IsCountryCode(CountryCode) && IsFilled(AreaCode) && !AreaCode.startsWith(u'0') &&
         IsFilled(PhoneExtension);
}

bool TPhoneNumberSeparator::ValidateParts(const QString& CountryCode, const QString& PhoneExtension) {
  // Without an area code, the ban on a leading zero moves to the extension.
  return IsCountryCode(CountryCode) && IsFilled(PhoneExtension) && !PhoneExtension.startsWith(u'0');
}

std::shared_ptr<IStringTools> TStringToolsFactory::CreateStringTools() {
  return std::make_shared<TStringTools>();
}
std::shared_ptr<IPhoneNumberSeparator> TStringToolsFactory::CreatePhoneNumberSeparator() {
  return std::make_shared<TPhoneNumberSeparator>(FPhoneDelimiter);
}
