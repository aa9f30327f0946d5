#include "platform/net/SystemProxy.h"

#include <QNetworkProxyFactory>
#include <QUrl>

TProxy SystemProxy(const QString& address) {
  TProxy result;
  for (const QNetworkProxy& proxy :
       QNetworkProxyFactory::systemProxyForQuery(QNetworkProxyQuery(QUrl(address)))) {
    if (proxy.type() != QNetworkProxy::HttpProxy && proxy.type() != QNetworkProxy::HttpCachingProxy) continue;
    return {TProxyUse::System, proxy.hostName(), proxy.port(), proxy.user(), proxy.password()};
  }
  return {TProxyUse::System};
}
