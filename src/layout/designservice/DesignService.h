#pragma once

#include "catalogue/types/CalendarHolidays.h"
#include "catalogue/types/Design.h"
#include "foundation/net/RestConnection.h"
#include "layout/designservice/DesignServiceErrors.h"

/// What a picture is to show, such as year and month; sent in this order.
using TRenderParameters = TDictionary<QString, QString>;

/// Adds the key of the item "apikey" to every call.
class TRestDesignServiceConnection : public TBasicAuthRestApiConnection {
  LOGGED_CLASS(TRestDesignServiceConnection)
 public:
  using TBasicAuthRestApiConnection::TBasicAuthRestApiConnection;

 protected:
  void PrepareRestCall(const TRestCallParams& params) override;
};

/// The shop's service for the designs of calendars. Every call blocks, and goes to the service: nothing is
/// kept. It raises ENetworkConnectionFailed or one of EDesignServiceError's family.
///
/// Pictures come as the bytes of their file. One whose checksum is wrong is asked for five times in all.
class TDesignService : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDesignService)
 public:
  /// With the entry "DESIGN" of "Connections.xml". The proxy settings must outlive it.
  TDesignService(std::shared_ptr<const IApiConfig> apiConfig, const TProxySettings& proxySettings);

  /// While a call waits, windows repaint and clicks are kept for later; here a caller may have it otherwise.
  TRestConnection& GetConnection() { return FConnection; }

  std::shared_ptr<const TDesigns> GetDesignsForProduct(const QString& foreign);
  std::shared_ptr<const TDesigns> GetAllDesigns();
  std::shared_ptr<const TDesign> GetDesignById(int designId);
  std::shared_ptr<const TDesignLayer> GetLayerById(int layerId);
  QByteArray GetTeaserForDesignById(int designId, TFileType fileType);
  QByteArray GetRenderedDesignById(int designId, const TRenderParameters& parameters, TFileType fileType);
  QByteArray GetRenderedLayerById(int layerId, const TRenderParameters& parameters, TFileType fileType,
                                  bool lowResolution);
  std::shared_ptr<const TCalendarHolidayCountries> GetCalendarHolidayCountries();

 private:
  /// Runs the call, and hands an answer of status 200 to `read`; whatever fails becomes one of our errors.
  template <class TRead>
  auto Execute(const QString& method, const TRestCallParams& call, TRead read);
  template <class TReader>
  auto Fetch(const QString& method, const TRestCallParams& call);
  QByteArray Download(const QString& method, const TRestCallParams& call, const QString& mismatchLine);
  void ValidateRestCallResponse(const TRestCallResponse& response) const;
  QString ReadChecksumFromResponseHeaders(const TRestCallResponse& response) const;
  [[noreturn]] void HandleException(const QString& method, const std::exception& error,
                                    const TRestCallResponse* response) const;

  TRestDesignServiceConnection FConnection;
};
