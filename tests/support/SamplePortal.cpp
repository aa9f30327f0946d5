#include "support/SamplePortal.h"

#include "foundation/config/CryptingTools.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/xml/Xml.h"

#include <QRegularExpression>
#include <QUrl>

#include <cstdio>
#include <cstdlib>

namespace {
bool IsHere(const QString& host) {
  return host.isEmpty() || host == "localhost" || host == "::1" || host.startsWith("127.") ||
         host.endsWith(".invalid");
}

/// Only a value that stands for an address may leave out the scheme: "Portal.xml" looks like a host, too.
bool LeadsOutside(const QString& text, bool isAddress) {
  static const QRegularExpression bareHost("^[\\w-]+(\\.[\\w-]+)+(:\\d+)?([/?].*)?$");
  if (text.contains("://")) return !IsHere(QUrl(text.section('{', 0, 0)).host());
  return isAddress && bareHost.match(text).hasMatch() && !IsHere(QUrl("http://" + text).host());
}

QString OutsideAddressIn(TXmlNode node) {
  static const QRegularExpression scrambled("^([0-9A-F]{2}){4,}$");
  for (const auto& [name, value] : node.Attributes()) {
    const bool isHidden = scrambled.match(value).hasMatch();
    const QString text = isHidden ? TCryptingTools().GetDecrypt(value) : value;
    const QString key = name == "value" ? node.AttributeOr("key") : name;
    if (LeadsOutside(text, key.endsWith("url") || key.endsWith("host"))) return text;
  }
  for (const TXmlNode child : node)
    if (const QString found = OutsideAddressIn(child); !found.isEmpty()) return found;
  return {};
}
}  // namespace

QString OutsideAddressIn(const QString& folder) {
  for (const QString& name : ListFiles(folder, "*.xml")) {
    const auto document = TXmlDocument::FromFile(WithTrailingSlash(folder) + name);
    if (const QString found = OutsideAddressIn(document->Root()); !found.isEmpty()) return found;
  }
  return {};
}

void RequireSamplePortal() {
  try {
    const QString address = OutsideAddressIn(QString("portal"));
    if (address.isEmpty()) return;
    std::fprintf(stderr, "The portal is not the sample's: it names %s\n", qPrintable(address));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "The portal is not the sample's: %s\n", error.what());
  }
  std::exit(1);
}
