#pragma once

#include "foundation/net/RestConnection.h"

/// The way to the order service, which keeps customer accounts and takes orders. Every call carries the
/// entry's credentials and its key.
class TRestKavApiConnection : public TBasicAuthRestApiConnection {
  LOGGED_CLASS(TRestKavApiConnection)
 public:
  using TBasicAuthRestApiConnection::TBasicAuthRestApiConnection;

 protected:
  void PrepareRestCall(const TRestCallParams& params) override;
  /// Answers may hold a session id or a password, so only their length is logged.
  QString ContentForLog(const THttpAnswer& answer) const override;
};

/// For an entry of "Connections.xml", "KAVCUSTOMER" or "KAVORDER"; it sends and accepts "text/xml". The proxy
/// settings must outlive it. Raises EReadException without the entry.
std::shared_ptr<TRestConnection> CreateKavConnection(const QString& entry,
                                                     const TProxySettings& proxySettings);
