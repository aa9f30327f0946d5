#include "basket/pricing/CartInfoReader.h"

#include "foundation/xml/DomXmlValidator.h"

std::unique_ptr<TBasket> TCartInfoReader::Read(TXmlNode root) const {
  try {
    const TXmlNode cart = Required(Required(Required(root, "success"), "data"), "cart");
    auto basket = std::make_unique<TBasket>();
    ReadTotals(cart, *basket);
    for (const TXmlNode child : cart) {
      if (!child.HasName("subCart")) continue;
      TBasketSplitGroup group;
      ReadSubCart(child, group);
      basket->AddSplitGroup(group);
    }
    if (const TXmlNode voucher = cart.Child("voucher")) basket->SetVoucherValue(ReadVoucher(voucher));
    return basket;
  } catch (const std::exception& error) {
    HandleException(error, root, "Read");
  }
}

TXmlNode TCartInfoReader::Required(TXmlNode parent, const QString& name) const {
  const TXmlNode child = parent.Child(name);
  if (!child) TDomXmlValidator().CheckNodeAssigned(child, QualifiedName("Read", this), name);
  return child;
}

template <class T>
void TCartInfoReader::ReadTotals(TXmlNode node, T& target) const {
  target.SetTotalGross(FXml.ReadAttributeInteger(node, "totalGross"));
  target.SetTotalNet(FXml.ReadAttributeInteger(node, "totalNet"));
  target.SetTotalVat(FXml.ReadAttributeInteger(node, "totalVat"));
  target.SetVatRate(FXml.ReadAttributeInteger(node, "vatRate"));
}

void TCartInfoReader::ReadSubCart(TXmlNode node, TBasketSplitGroup& group) const {
  group.SetGroupID(FXml.ReadAttributeString(node, "id"));
  ReadTotals(node, group);
  const TXmlNode charges = node.Child("charges");
  if (const TXmlNode shipping = charges.Child("shippingCharges"))
    group.SetDeliveryCost(FXml.ReadAttributeInteger(shipping, "gross"));
  if (const TXmlNode handling = charges.Child("handlingCharges"))
    group.SetHandlingCost(FXml.ReadAttributeInteger(handling, "gross"));
  for (const TXmlNode product : Required(node, "products")) {
    TDomXmlValidator().CheckNodeName(product, "product", QualifiedName("Read", this));
    TBasketSplitItem item;
    ReadProduct(product, item);
    group.AddItem(item);
  }
}

void TCartInfoReader::ReadProduct(TXmlNode node, TBasketSplitItem& item) const {
  item.SetID(FXml.ReadAttributeString(node, "id"));
  item.SetFileID(FXml.ReadAttributeString(node, "projectId"));
  item.SetQuantity(FXml.ReadAttributeInteger(node, "quantity"));
  item.SetIsCrossselling(FXml.ReadAttributeBool(node, "iscrossselling", false));
  item.SetForeign(node.AttributeOr("foreign"));
  item.SetDescription(node.AttributeOr("description"));

  const TXmlNode prices = Required(node, "prices");
  const TXmlNode unit = Required(prices, "unitPrice"), total = Required(prices, "totalItemPrice");
  item.SetUnitGross(FXml.ReadAttributeInteger(unit, "gross"));
  item.SetUnitNet(FXml.ReadAttributeInteger(unit, "net"));
  item.SetUnitVat(FXml.ReadAttributeInteger(unit, "vat"));
  item.SetVatRate(FXml.ReadAttributeInteger(unit, "vatRate", 0));
  item.SetTotalGross(FXml.ReadAttributeInteger(total, "gross"));
  item.SetTotalNet(FXml.ReadAttributeInteger(total, "net", 0));
  item.SetTotalVat(FXml.ReadAttributeInteger(total, "vat", 0));
}

TVoucherValue TCartInfoReader::ReadVoucher(TXmlNode node) const {
  TVoucherValue voucher;
  voucher.Hint = node.AttributeOr("description");
  const TXmlNode result = node.Child("result");
  if (!result) return voucher;

  voucher.ResultCode = result.Child("code").Text();
  if (voucher.ResultCode.isEmpty()) voucher.ResultCode = "VoucherCodeInvalid";
  if (!voucher.IsValid()) {
    const QString message = result.Child("message").Text();
    voucher.Hint = voucher.Hint.isEmpty() ? message : voucher.Hint + '\r' + message;
  } else if (const TXmlNode value = node.Child("value")) {
    voucher.Value = FXml.ReadAttributeInteger(value, "gross", 0);
    voucher.VatRate = FXml.ReadAttributeInteger(value, "vat", 0);
  }
  return voucher;
}
