#pragma once

#include "platform/xml/Xml.h"

/// The port that the files of the sample portal name.
constexpr int UsualShopPort = 8470;
/// One at which nobody listens, for a portal whose shop is to be out of reach.
constexpr int NoShopPort = 1;

QString ShopAddress(int port);

/// Rewrites each attribute in the XML files of a copy of the portal that begins with the address of the usual
/// port, plain or scrambled. Raises EFileError.
void PointPortalAt(const QString& resources, int port);

/// What the shop learns from the folder "Resources": whom it serves, and by which names and keys.
class TShopPortal {
 public:
  /// Raises when "Settings.xml", "Connections.xml" or "Portal.xml" cannot be read.
  explicit TShopPortal(const QString& resources);

  const QString& Id() const { return FId; }
  const QString& Company() const { return FCompany; }
  /// An item of an "apiconfig" of "Connections.xml", plain; empty when there is none.
  QString ApiItem(const QString& entry, const QString& key) const;
  /// A setting of a "payment" of "Portal.xml", likewise.
  QString PaymentItem(const QString& payment, const QString& key) const;
  /// The path of another of the portal's files. The name must not come from a request.
  QString File(const QString& name) const { return FResources + name; }

 private:
  QString FResources, FId, FCompany;
  std::shared_ptr<TXmlDocument> FConnections, FPortal;
};

/// The first child with that value of an attribute; none when there is no such child.
TXmlNode ChildWith(TXmlNode parent, const QString& attribute, const QString& value);
