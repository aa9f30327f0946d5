#include "foundation/config/ConnectionsXmlHelper.h"

#include "foundation/config/ConfigItems.h"
#include "foundation/config/CryptingTools.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "platform/xml/Xml.h"

namespace {

QString ConnectionsFile() { return ResourcesFolder() + "Connections.xml"; }

TXmlNode RequiredNode(TXmlNode parent, const QString& name) {
  const TXmlNode node = parent.Find(name);
  if (!node) Raise(EXmlNodeNotAssigned(Format("Node %s is not assigned", {name}), TNodeName(name)));
  return node;
}

/// A missing attribute is an empty text.
QString Unscrambled(TXmlNode node, const QString& attribute) {
  return TCryptingTools().GetDecrypt(node.AttributeOr(attribute));
}

QString UrlOf(const QString& name) {
  const auto document = TXmlDocument::FromFile(ConnectionsFile());
  return Unscrambled(RequiredNode(document->Root(), name), "url");
}

TXmlNode ApiConfigNode(TXmlNode root, const QString& id) {
  const TXmlNode configs = root.Find("apiconfigs");
  if (!configs) Raise(EReadException(Format("Node \"%s\" missing", {"apiconfigs"}), TSource("apiconfigs")));
  for (const TXmlNode config : configs)
    if (SameText(config.Name(), u"apiconfig") && SameText(config.AttributeOr("id"), id)) return config;
  Raise(EReadException(Format("Node \"%s\" with attribute id \"%s\" missing", {"apiconfig", id}),
                       TSource("apiconfig")));
}

}  // namespace

QString TConnectionsXmlHelper::GetUploadUrl() const {
  const auto document = TXmlDocument::FromFile(ConnectionsFile());
  return Unscrambled(RequiredNode(RequiredNode(document->Root(), "uploads"), "upload"), "url");
}

TNewsletterConfig TConnectionsXmlHelper::GetNewsletterConfig() const {
  const auto document = TXmlDocument::FromFile(ConnectionsFile());
  const TXmlNode node = RequiredNode(RequiredNode(document->Root(), "newsletters"), "newsletter");
  return {Unscrambled(node, "url"), node.AttributeIs("mode", "REST") ? nlmREST : nlmURL};
}

QString TConnectionsXmlHelper::GetTermsUrl() const { return UrlOf("terms"); }

QString TConnectionsXmlHelper::GetPrivacyStatementUrl() const { return UrlOf("privacystatement"); }

QString TConnectionsXmlHelper::GetDeliveryTimesUrl() const {
  if (!FileExists(ConnectionsFile()))
    Raise(EFileNotExists(Format("File \"%s\" not found", {ConnectionsFile()}), TSource(ConnectionsFile())));
  try {
    return UrlOf("deliverytimes");
  } catch (const std::exception& error) {
    LogExceptAction("GetDeliveryTimesUrl", error, eaWrapped);
    Raise(EReadException("Error reading deliverytimes url from Connections.xml", TSource(ConnectionsFile())));
  }
}

QString TConnectionsXmlHelper::GetOnlineCheckUrl() const {
  return OptionalUrl("onlinecheck", "GetOnlineCheckUrl");
}

QString TConnectionsXmlHelper::GetMapUrl() const { return OptionalUrl("map", "GetMapUrl"); }

QString TConnectionsXmlHelper::OptionalUrl(const char* element, const char* method) const {
  try {
    return Unscrambled(TXmlDocument::FromFile(ConnectionsFile())->Root().Find(element), "url");
  } catch (const std::exception& error) {
    LogExceptAction(method, error, eaRemoved);
    return {};
  }
}

TTrackUrl TConnectionsXmlHelper::GetTrackUrlWithParameters() const {
  const auto document = TXmlDocument::FromFile(ConnectionsFile());
  const TXmlNode node = RequiredNode(RequiredNode(document->Root(), "traces"), "trace");
  if (!node.HasAttribute("url"))
    Raise(EXmlAttributeNotFound(Format("Attribute %s not found", {"url"}), TNodeName("trace"),
                                TAttrName("url")));
  return {Unscrambled(node, "url"), Unscrambled(node, "value")};
}

bool TConnectionsXmlHelper::HasValidTrackUrl() const {
  const auto document = TXmlDocument::FromFile(ConnectionsFile());
  return document->Root().Find("traces").Find("trace").HasAttribute("url");
}

std::shared_ptr<IApiConfig> TConnectionsXmlHelper::GetApiConfig(const QString& id) const {
  try {
    const auto document = TXmlDocument::FromFile(ConnectionsFile());
    return std::make_shared<TApiConfig>(ReadScrambledConfigItems(ApiConfigNode(document->Root(), id)));
  } catch (const EReadException& error) {
    LogExceptAction("GetApiConfig", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("GetApiConfig", error, eaWrapped);
    Raise(EReadException(
        Format(
            "Exception of type %s occured while trying to read api-config for \"%s\". Error-message: \"%s\"",
            {ExceptionClassName(error), id, ExceptionMessage(error)}),
        TSource("")));
  }
}
