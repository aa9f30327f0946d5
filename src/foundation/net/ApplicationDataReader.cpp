#include "foundation/net/ApplicationDataReader.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/DateTime.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

#include <QUuid>

namespace {
constexpr int GuidLength = 36;

QString DefaultGuid() { return AdaptGuidForPelko("00000000-0000-0000-0000-000000000000"); }

QString WriteNewGuid(const QString& filename) {
  const QString guid = AdaptGuidForPelko(QUuid::createUuid().toString(QUuid::WithoutBraces)).toUpper();
  WriteFileSafely(filename, guid.toLatin1());
  return guid;
}
}  // namespace

QString AdaptGuidForPelko(const QString& guid) {
  if (guid.size() < 15)
    Raise(EInvalidParamException(Format("Guid \"%s\" is too short and cannot be adaoted for pelko", {guid}),
                                 TParamName("Guid")));
  return QString(guid).replace(2, 2, "03").replace(14, 1, "4");
}

QString TApplicationDataReader::GetClientId(const QString& filename) {
  if (!FClientId.isEmpty()) return FClientId;
  try {
    FClientId = ReadClientId(filename);
  } catch (const std::exception& error) {
    LogExceptAction(
        "GetClientId", error, eaRemoved,
        Format("Error (%s) with message \"%s\" occured while reading, generating or writing GUID using "
               "file \"%s\". Exception is ignored and default GUID will be returned",
               {ExceptionClassName(error), ExceptionMessage(error), filename}),
        llWarn);
    FClientId = DefaultGuid();
  }
  return FClientId;
}

QString TApplicationDataReader::ReadClientId(const QString& filename) const {
  if (!FileExists(filename)) return WriteNewGuid(filename);
  const QString stored = DecodeText(ReadFile(ResolvePath(filename))).left(GuidLength);
  if (!IsValidGuid(stored, filename)) return WriteNewGuid(ResolvePath(filename));
  const QString guid = AdaptGuidForPelko(stored.toUpper());
  if (guid != stored.toUpper()) WriteFileSafely(ResolvePath(filename), guid.toLatin1());
  return guid;
}

bool TApplicationDataReader::IsValidGuid(const QString& guid, const QString& filename) const {
  const QString place = QualifiedName("IsValidGuid", this);
  if (guid.size() != GuidLength) {
    GetLogger()->Warn(place,
                      Format("GUID \"%s\" read from file \"%s\" has invalid length", {guid, filename}));
    return false;
  }
  for (int position = 1; position <= GuidLength; ++position) {
    const char character = guid[position - 1].toLatin1();
    const bool isDash = position == 9 || position == 14 || position == 19 || position == 24;
    if (isDash ? character == '-' : std::isxdigit(static_cast<unsigned char>(character)) != 0) continue;
    GetLogger()->Warn(place, Format("GUID \"%s\" read from file \"%s\" has invalid char at position %d",
                                    {guid, filename, qint64{position}}));
    return false;
  }
  return true;
}

QString TApplicationDataReader::GetSessionId() {
  if (FSessionId.isEmpty()) FSessionId = FormatDateTime("yyyymmddhhnnsszzz", Now());
  return FSessionId;
}
