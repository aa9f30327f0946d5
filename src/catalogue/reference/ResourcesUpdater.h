#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/net/Transfer.h"
#include "platform/xml/Xml.h"

#include <QStringList>

#include <vector>

/// Fetches the single files that "Connections.xml" lists into "Resources", before anything else of the
/// program runs: settings and windows do not exist yet. An unreachable server costs the start a limited time
/// and no more.
class TResourcesUpdater : public TLoggedInterfacedObject {
  LOGGED_CLASS(TResourcesUpdater)
 public:
  explicit TResourcesUpdater(const QString& programPath, const TNetTimes& times = {10000, 10000, 0});
  /// Raises EUpdateException; the caller shows it and goes on with the start.
  void Execute();

 private:
  /// A login holds for the entries behind it too, where they ask the same server.
  struct TLogin {
    QString Address, User, Password;
  };

  void UpdateResources(TXmlNode node);
  void UpdateResource(TXmlNode node);
  void SetUrlAuthentication(TXmlNode node, const QString& address);
  TLogin LoginFor(const QString& address) const;
  void SetProxySettings();
  void Fetch(const QString& address, const QString& target);

  const QString FTempPath, FResourcesPath;
  const TNetTimes FTimes;
  TProxy FProxy;
  std::vector<TLogin> FLogins;  ///< the latest first
  QStringList FSilentServers;
};
