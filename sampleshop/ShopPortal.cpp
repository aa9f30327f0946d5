#include "sampleshop/ShopPortal.h"

#include "foundation/config/CryptingTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

namespace {

class TAddressChange {
 public:
  explicit TAddressChange(int port) : FNew(ShopAddress(port)) {}

  bool Concerns(const QByteArray& xml) const {
    return xml.contains(FOld.toLatin1()) || xml.contains(FOldScrambled.toLatin1());
  }

  void Apply(TXmlNode node) const {
    for (const auto& [name, value] : node.Attributes()) {
      if (value.startsWith(FOld)) node.SetAttribute(name, Changed(value));
      // Scrambling runs from left to right, so texts that begin alike do so when scrambled, too.
      if (value.startsWith(FOldScrambled))
        node.SetAttribute(name, FScrambler.GetEncrypt(Changed(FScrambler.GetDecrypt(value))));
    }
    for (const TXmlNode child : node) Apply(child);
  }

 private:
  QString Changed(const QString& address) const { return FNew + address.mid(FOld.size()); }

  const TCryptingTools FScrambler;
  const QString FOld = ShopAddress(UsualShopPort), FOldScrambled = FScrambler.GetEncrypt(FOld), FNew;
};

}  // namespace

QString ShopAddress(int port) { return "http://127.0.0.1:" + QString::number(port); }

void PointPortalAt(const QString& resources, int port) {
  if (port == UsualShopPort) return;
  const TAddressChange change(port);
  for (const QString& name : ListFiles(resources, "*.xml")) {
    const QString file = WithTrailingSlash(resources) + name;
    const QByteArray xml = ReadFile(file);
    if (!change.Concerns(xml)) continue;
    const auto document = TXmlDocument::FromBytes(xml);
    change.Apply(document->Root());
    document->SaveToFile(file);
  }
}

TShopPortal::TShopPortal(const QString& resources)
    : FResources(WithTrailingSlash(resources)),
      FConnections(TXmlDocument::FromFile(File("Connections.xml"))),
      FPortal(TXmlDocument::FromFile(File("Portal.xml"))) {
  const auto settings = TXmlDocument::FromFile(File("Settings.xml"));
  FId = settings->Root().Child("portal").AttributeOr("id");
  FCompany = settings->Root().Child("portal").AttributeOr("company");
}

QString TShopPortal::ApiItem(const QString& entry, const QString& key) const {
  const TXmlNode config = ChildWith(FConnections->Root().Child("apiconfigs"), "id", entry);
  return TCryptingTools().GetDecrypt(ChildWith(config, "key", key).AttributeOr("value"));
}

QString TShopPortal::PaymentItem(const QString& payment, const QString& key) const {
  const TXmlNode entry = ChildWith(FPortal->Root().Child("payments"), "id", payment);
  return TCryptingTools().GetDecrypt(ChildWith(entry, "key", key).AttributeOr("value"));
}

TXmlNode ChildWith(TXmlNode parent, const QString& attribute, const QString& value) {
  for (const TXmlNode child : parent)
    if (child.AttributeIs(attribute, value)) return child;
  return {};
}
