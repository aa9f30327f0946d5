#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/core/ReadOnlyDictionary.h"

#include <memory>

/// Stored as "URL" and "REST", compared exactly; anything else is nlmURL.
enum TNewsletterMode { nlmURL, nlmREST };

struct TNewsletterConfig {
  QString URL;
  TNewsletterMode Mode = nlmURL;
};

struct TTrackUrl {
  QString TrackingUrl, QueryParameters;
};

/// Answers what "Connections.xml" says about the outside services. Addresses, names and keys are scrambled
/// there and handed out plain. The updater may replace the file at any time, so each call reads it anew; what
/// a call asks for and does not find, it raises.
class TConnectionsXmlHelper : public TLoggedInterfacedObject {
  LOGGED_CLASS(TConnectionsXmlHelper)
 public:
  QString GetUploadUrl() const;
  TNewsletterConfig GetNewsletterConfig() const;
  QString GetTermsUrl() const;
  QString GetPrivacyStatementUrl() const;
  QString GetDeliveryTimesUrl() const;
  /// What is asked to learn whether the shop can be reached; empty when the portal names nothing, never
  /// raises.
  QString GetOnlineCheckUrl() const;
  /// The service that shows a pick point on a map; likewise.
  QString GetMapUrl() const;
  TTrackUrl GetTrackUrlWithParameters() const;
  /// Whether orders are tracked at all. To be asked before the address.
  bool HasValidTrackUrl() const;
  /// The entry of one service ("PELKO", "DESIGN", "KAVORDER"), in whatever case.
  std::shared_ptr<IApiConfig> GetApiConfig(const QString& id) const;

 private:
  QString OptionalUrl(const char* element, const char* method) const;
};
