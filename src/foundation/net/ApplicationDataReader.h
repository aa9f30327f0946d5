#pragma once

#include "foundation/core/LoggedObject.h"

/// Tells the service of usage events which installation and which run the events come from.
class TApplicationDataReader : public TLoggedInterfacedObject {
  LOGGED_CLASS(TApplicationDataReader)
 public:
  /// The id that the file holds: made and stored at the first start, mended where it is damaged. Never fails:
  /// without a usable file it is an id of zeros.
  QString GetClientId(const QString& filename);
  /// The time of the first call in 17 digits.
  QString GetSessionId();

 private:
  QString ReadClientId(const QString& filename) const;
  bool IsValidGuid(const QString& guid, const QString& filename) const;

  QString FClientId, FSessionId;
};

/// Puts the program's marks into an id, by which the service knows its own.
QString AdaptGuidForPelko(const QString& guid);
