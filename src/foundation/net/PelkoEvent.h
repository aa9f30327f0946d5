#pragma once

#include "foundation/core/Types.h"
#include "platform/text/DateTime.h"

#include <QJsonObject>

#include <map>
#include <memory>

/// What the program tells the usage-event service about one thing that the user did.

enum TPelkoEventCategory { pecEvent, pecPageView, pecTiming, pecPurchase, pecException };

namespace TPelkoEventCategoryHelper {
QString ToString(TPelkoEventCategory category);
}

/// A text, a Boolean, a whole or a floating-point number; it keeps its type on the way to the service.
using TPelkoDataElement = QJsonValue;

/// Filled before the event is added, only read afterwards.
class TPelkoData {
 public:
  TPelkoData() = default;
  explicit TPelkoData(const std::map<QString, QString>& keyValuePairs);
  /// As many values as keys, else EInvalidParamException.
  TPelkoData(const QStringList& keys, const QStringList& values);

  QStringList GetKeys() const { return FElements.keys(); }
  TPelkoDataElement GetElements(const QString& key) const;              ///< raises EKeyNotFoundException
  void AddElement(const QString& key, const TPelkoDataElement& value);  ///< raises EKeyDuplicatedException

 private:
  QJsonObject FElements;
};

struct TPelkoQueueEvent {
  QString Id;
  TPelkoEventCategory Category = pecEvent;
  TDateTime Time = 0;
  std::shared_ptr<const TPelkoData> Data;  ///< may be null
};

/// Who sends: the same in every event of a run.
struct TPelkoBaseParams {
  QString ClientId, ClientVersion, Device, Os, OsLanguage, PortalId, SessionId;
};
