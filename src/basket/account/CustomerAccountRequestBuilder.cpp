#include "basket/account/CustomerAccountRequestBuilder.h"

#include "platform/xml/Xml.h"

namespace {

QString RequestText(const TXmlDocument& document) {
  const QString text = QString::fromUtf8(document.ToBytes(TXmlLayout::Compact));
  return R"(<?xml version="1.0" encoding="UTF-8" standalone="yes")" + text.mid(text.indexOf("?>"));
}

void AppendTexts(TXmlNode parent, std::initializer_list<std::pair<const char*, QString>> children) {
  for (const auto& [name, text] : children) parent.Append(name).SetText(text);
}

/// The service wants one for each person.
QString SalutationOf(const auto& person) {
  if (!person.Salutation && !person.OtherSalutation.isEmpty()) return person.OtherSalutation;
  return TSalutationHelper::ToKavApiString(person.Salutation.value_or(sltMrs));
}

QString TrueOrFalse(bool value) { return value ? "true" : "false"; }

void WriteKavAddress(TXmlNode node, const TKavAddress& address) {
  node.SetAttribute("isDefaultShippingAddress",
                    TrueOrFalse(address.Flags.Contains(adfIsDefaultShippingAddress)));
  node.SetAttribute("isDefaultInvoiceAddress",
                    TrueOrFalse(address.Flags.Contains(adfIsDefaultInvoiceAddress)));
  AppendTexts(node, {{"type", TAddressTypeHelper::ToKavApiString(address.AddressType)},
                     {"salutation", SalutationOf(address)},
                     {"title", address.Title},
                     {"firstName", address.Firstname},
                     {"lastName", address.Lastname},
                     {"companyName", address.CompanyName},
                     {"street", address.Street},
                     {"streetNumber", address.StreetNumber},
                     {"addressAffix", address.AddressAffix},
                     {"zipCode", address.ZipCode},
                     {"city", address.City},
                     {"country", address.Country},
                     {"phone", address.Phone},
                     {"mobile", address.Mobile}});
}

}  // namespace

QString TCustomerAccountRequestBuilder::GetLoginRequest(const TKavLoginData& loginData) {
  const auto document = TXmlDocument::Create("credentials");
  AppendTexts(document->Root(), {{"userId", loginData.UserId}, {"password", loginData.Password}});
  return RequestText(*document);
}

QString TCustomerAccountRequestBuilder::GetRegisterRequest(const TKavCustomer& customerData) {
  const auto document = TXmlDocument::Create("customer");
  TXmlNode root = document->Root();
  if (!customerData.Password.isEmpty()) root.Append("password").SetText(customerData.Password);
  AppendTexts(root, {{"title", customerData.Title},
                     {"salutation", SalutationOf(customerData)},
                     {"firstName", customerData.Firstname},
                     {"lastName", customerData.Lastname},
                     {"companyName", customerData.CompanyName},
                     {"email", customerData.Email},
                     {"birthday", customerData.BirthDay}});
  TXmlNode addresses = root.Append("addresses");
  for (const TKavAddress& address : customerData.Addresses)
    if (address.AddressType == adtBilling) WriteKavAddress(addresses.Append("address"), address);
  TXmlNode programs = root.Append("loyaltyPrograms");
  for (const TKavLoyaltyProgram& program : customerData.LoyaltyPrograms) {
    TXmlNode node = programs.Append("loyaltyProgram");
    node.SetAttribute("id", program.Id);
    node.SetAttribute("cardId", program.CardId);
  }
  TXmlNode promotions = root.Append("promotions");
  for (const TKavPromotion& promotion : customerData.Promotions) {
    TXmlNode node = promotions.Append("promotion");
    node.SetAttribute("id", promotion.Id);
    node.SetAttribute("accepted", TrueOrFalse(promotion.Accepted));
  }
  return RequestText(*document);
}
