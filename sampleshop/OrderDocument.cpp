#include "sampleshop/OrderDocument.h"

#include "platform/files/Paths.h"
#include "platform/xml/Xml.h"
#include "sampleshop/Envelope.h"
#include "sampleshop/Routes.h"

#include <algorithm>

namespace {
[[noreturn]] void RefuseOrderData(const QString& what) { throw TRefusal{400, what, "InvalidOrderData"}; }

TXmlNode WithAttributes(TXmlNode node, std::initializer_list<const char*> attributes) {
  for (const char* attribute : attributes)
    if (!node.HasAttribute(attribute)) RefuseOrderData(node.Name() + " lacks " + attribute);
  return node;
}

TXmlNode OrderPart(TXmlNode parent, const char* name, std::initializer_list<const char*> attributes = {}) {
  if (!parent.Child(name)) RefuseOrderData(parent.Name() + " lacks " + name);
  return WithAttributes(parent.Child(name), attributes);
}

TXmlNode OrderAddress(TXmlNode parent, const char* name) {
  const TXmlNode address = OrderPart(parent, name);
  for (const char* field :
       {"title", "firstname", "lastname", "street", "streetnumber", "zip", "city", "country"})
    OrderPart(address, field);
  return address;
}

qint64 OrderNumber(TXmlNode node, const char* attribute) {
  bool isNumber = false;
  const int number = node.AttributeOr(attribute).toInt(&isNumber);
  if (!isNumber) RefuseOrderData(QString(attribute) + " is no number");
  return number;
}

void CheckAmounts(TXmlNode items) {
  OrderPart(items, "item");
  double sum = 0;
  for (const TXmlNode item : items) {
    WithAttributes(item, {"article", "description", "price", "vat", "quantity"});
    sum += static_cast<double>(OrderNumber(item, "price") * OrderNumber(item, "quantity"));
  }
  if (sum != static_cast<double>(OrderNumber(items, "total")))
    throw TRefusal{400, "The total is not the sum of the lines", "InvalidAmount"};
}

void CheckAnnouncedFiles(TXmlNode files) {
  bool hasOrderFile = false;
  for (const TXmlNode file : files) {
    const QString name = WithAttributes(file, {"name", "type", "size"}).AttributeOr("name");
    if (!std::ranges::all_of(name.split('/'), IsPlainName))
      throw TRefusal{400, "A file would leave the order's folder", "InvalidFilenameForOrder"};
    hasOrderFile = hasOrderFile || name.endsWith(".INF", Qt::CaseInsensitive);
  }
  if (!hasOrderFile) RefuseOrderData("No order file is announced");
}
}  // namespace

void CheckOrderDocument(TXmlNode basket, const TShopPortal& portal) {
  Envelope::CheckPortalId(WithAttributes(basket, {"language", "version", "portal"}).AttributeOr("portal"),
                          portal);
  const TXmlNode billing = OrderAddress(OrderPart(basket, "customer", {"id"}), "billingAddress");
  for (const char* field : {"email", "phone", "mobile"}) OrderPart(billing, field);
  OrderPart(basket, "payment", {"code", "info"});
  OrderAddress(OrderPart(basket, "dispatch", {"code", "pickpoint"}), "deliveryAddress");
  OrderPart(basket, "meta", {"os", "device", "clientVersion"});
  CheckAnnouncedFiles(OrderPart(basket, "files"));
  CheckAmounts(OrderPart(basket, "items", {"total", "currency"}));
}
