#include "basket/account/KavConnection.h"

#include "foundation/config/ConnectionsXmlHelper.h"
#include "platform/text/Format.h"

void TRestKavApiConnection::PrepareRestCall(const TRestCallParams& params) {
  TBasicAuthRestApiConnection::PrepareRestCall(params);
  GetRestRequestAdapter().AddParameter({"apiKey", GetApiConfig().GetItem("apikey"), rpkUrlSegment});
}

QString TRestKavApiConnection::ContentForLog(const THttpAnswer& answer) const {
  return Format("(%d bytes)", {qint64{answer.Content.size()}});
}

std::shared_ptr<TRestConnection> CreateKavConnection(const QString& entry,
                                                     const TProxySettings& proxySettings) {
  const auto connection =
      std::make_shared<TRestKavApiConnection>(proxySettings, TConnectionsXmlHelper().GetApiConfig(entry));
  connection->SetRequestContentType("text/xml");
  connection->SetResponseContentType("text/xml");
  connection->SetAccept("text/xml");
  return connection;
}
