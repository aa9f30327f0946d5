#include "catalogue/reference/ResourcesUpdater.h"

#include "foundation/config/CryptingTools.h"
#include "foundation/config/XmlFileChecks.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/net/Address.h"
#include "platform/net/Http.h"
#include "platform/net/SystemProxy.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "platform/text/Text.h"

#include <QElapsedTimer>

#include <algorithm>

namespace {
QString Decrypted(TXmlNode node, const char* attribute) {
  return TCryptingTools().GetDecrypt(node.AttributeOr(attribute));
}

bool IsConnectionFailure(const std::exception& error) {
  const auto* failure = dynamic_cast<const ENetError*>(&error);
  return failure && failure->Failure() == TNetFailure::NoConnection;
}

/// A catalogue that cannot be read, or is none, would end the program; the old one still serves.
void CheckNewFile(const QString& loaded, const QString& present) {
  // The shop was not reached, which is nothing to trouble the customer with at every start.
  if (XmlFileChecks::IsWebPage(ReadFile(loaded)))
    throw ENetError(TNetFailure::NoConnection, "A web page has answered in place of the shop");
  const QString name = XmlFileChecks::ReadDataFile(loaded)->Root().Name();
  QString expected;
  try {
    expected = XmlFileChecks::ReadDataFile(present)->Root().Name();
  } catch (const std::exception&) {
    return;  // missing or damaged, it is no measure
  }
  if (!SameText(name, expected))
    Raise(EFileException(Format("The new file begins with <%s> in place of <%s>", {name, expected}),
                         TSource(present)));
}

EUpdateException UpdateError(const QString& source) {
  return EUpdateException(Format("Error while trying to update file \"%s\"", {source}), TSource(source));
}

/// The configuration may come from elsewhere: its names must not lead out of the folder.
QString TargetIn(const QString& folder, const QString& target) {
  const QString path = target.contains(':') ? QString() : PathInside(folder, target);
  if (path.isEmpty()) Raise(EFileException("The target lies outside of its folder", TSource(target)));
  return path;
}
}  // namespace

TResourcesUpdater::TResourcesUpdater(const QString& programPath, const TNetTimes& times)
    : FTempPath(programPath + "Temp/"), FResourcesPath(programPath + "Resources/"), FTimes(times) {}

void TResourcesUpdater::Execute() {
  const QString connections = FResourcesPath + "Connections.xml";
  try {
    CreateFolder(FTempPath);
    if (!FileExists(connections)) return;
    UpdateResources(TXmlDocument::FromFile(connections)->Root().Child("resources"));
  } catch (const EUpdateException& error) {
    LogExceptAction("Execute", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("Execute", error, eaWrapped);
    Raise(UpdateError(connections));
  }
}

void TResourcesUpdater::UpdateResources(TXmlNode node) {
  if (!node.FirstChild()) return;
  FLogins.clear();
  FSilentServers.clear();
  SetProxySettings();
  for (const TXmlNode entry : node) UpdateResource(entry);
}

void TResourcesUpdater::SetProxySettings() {
  const QString settings = FResourcesPath + "UserSettings.xml";
  FProxy = {};
  if (!FileExists(settings)) return;
  try {
    const auto document = TXmlDocument::FromFile(settings);
    const TXmlNode proxy = document->Root().Child("proxy");
    const QString use = proxy.AttributeOr("use");
    if (use.isEmpty() || use == "0") return;
    if (use == "1") {
      FProxy = SystemProxy("https://example.invalid/");
      return;
    }
    FProxy = {TProxyUse::Manual, proxy.AttributeOr("server"), 0, proxy.AttributeOr("user"),
              Decrypted(proxy, "password")};
    const QString port = proxy.AttributeOr("port");
    if (port.isEmpty()) return;
    const std::optional<qint32> number = TextToInt32(port);
    if (!number) Raise(EConversionError::CreateTypeConversion(port, TTypeText("Integer")));
    FProxy.Port = *number;
  } catch (const std::exception& error) {
    LogExceptAction("SetProxySettings", error, eaWrapped);
    Raise(UpdateError(settings));
  }
}

void TResourcesUpdater::UpdateResource(TXmlNode node) {
  const QString address = Decrypted(node, "url"), target = Decrypted(node, "target");
  if (address.isEmpty() || target.isEmpty()) return;
  SetUrlAuthentication(node, address);
  const bool isSilent = std::any_of(FSilentServers.begin(), FSilentServers.end(),
                                    [&](const QString& server) { return IsSameServer(server, address); });
  if (isSilent) return;

  QElapsedTimer timer;
  timer.start();
  try {
    Fetch(address, target);
  } catch (const std::exception& error) {
    if (!IsConnectionFailure(error)) {
      LogExceptAction("UpdateResource", error, eaWrapped);
      Raise(UpdateError(AddressForLog(address)));
    }
    LogExceptAction("UpdateResource", error, eaRemoved, {}, llInfo);
    // Whoever let the start wait until the time-out is not waited for again.
    if (timer.elapsed() >= std::min(FTimes.Connect, FTimes.Silence)) FSilentServers += address;
  }
}

void TResourcesUpdater::SetUrlAuthentication(TXmlNode node, const QString& address) {
  if (node.AttributeOr("user").isEmpty() || node.AttributeOr("password").isEmpty()) return;
  try {
    FLogins.insert(FLogins.begin(), {address, Decrypted(node, "user"), Decrypted(node, "password")});
  } catch (const std::exception& error) {
    LogExceptAction("SetUrlAuthentication", error, eaRemoved, {}, llInfo);
  }
}

TResourcesUpdater::TLogin TResourcesUpdater::LoginFor(const QString& address) const {
  for (const TLogin& login : FLogins)
    if (IsSameServer(login.Address, address)) return login;
  return {};
}

void TResourcesUpdater::Fetch(const QString& address, const QString& target) {
  const QString loaded = TargetIn(FTempPath, target), file = TargetIn(FResourcesPath, target);
  const TLogin login = LoginFor(address);
  THttpRequest request;
  request.Address = address;
  request.User = login.User;
  request.Password = login.Password;
  request.Proxy = FProxy;
  request.Times = FTimes;
  DownloadFile(request, loaded);
  if (SameText(ExtensionOf(target), u".xml")) CheckNewFile(loaded, file);
  if (!CopyFileTo(loaded, file)) throw EFileError(file, qt_error_string(errno), errno);
  RemoveFile(loaded);
}
