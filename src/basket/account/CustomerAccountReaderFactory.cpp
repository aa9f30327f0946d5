#include "basket/account/CustomerAccountReaderFactory.h"

#include "basket/account/KavCustomer.h"

namespace {

class TCustomerLoginResponseReader : public TKavBaseResponseNodeReader {
  LOGGED_CLASS(TCustomerLoginResponseReader)
 protected:
  std::shared_ptr<IValue> ReadData(TXmlNode data) override {
    const TXmlNode node = RequiredChild(data, "customer");
    return std::make_shared<TKavValue<TKavCustomerLogin>>(TKavCustomerLogin{
        FXmlWrapper.ReadAttributeString(node, "sessionId"), FXmlWrapper.ReadAttributeBool(node, "loggedIn")});
  }
};

class TCustomerDataResponseReader : public TKavBaseResponseNodeReader {
  LOGGED_CLASS(TCustomerDataResponseReader)
 protected:
  std::shared_ptr<IValue> ReadData(TXmlNode data) override {
    const TXmlNode node = RequiredChild(data, "customer");
    TKavCustomer customer;
    customer.SessionId = node.AttributeOr("sessionId");
    customer.Password = node.Child("password").Text();
    ReadName(node, customer);
    customer.Email = FXmlWrapper.ReadChildString(node, "email");
    customer.BirthDay = node.Child("birthday").Text();
    for (const TXmlNode address : node.Child("addresses"))
      if (address.HasName("address")) customer.Addresses << ReadAddress(address);
    for (const TXmlNode program : node.Child("loyaltyPrograms"))
      if (program.HasName("loyaltyProgram"))
        customer.LoyaltyPrograms << TKavLoyaltyProgram{FXmlWrapper.ReadAttributeString(program, "id"),
                                                       program.AttributeOr("cardId")};
    for (const TXmlNode promotion : node.Child("promotions"))
      if (promotion.HasName("promotion"))
        customer.Promotions << TKavPromotion{FXmlWrapper.ReadAttributeString(promotion, "id"),
                                             FXmlWrapper.ReadAttributeBool(promotion, "accepted")};
    return std::make_shared<TKavValue<TKavCustomer>>(customer);
  }

 private:
  /// Customers and addresses name a person in the same way.
  static void ReadName(TXmlNode node, auto& person) {
    const QString salutation = node.Child("salutation").Text();
    person.Salutation = TSalutationHelper::TryParseKavApiValue(salutation);
    if (!person.Salutation) person.OtherSalutation = salutation;
    person.Title = node.Child("title").Text();
    person.Firstname = node.Child("firstName").Text();
    person.Lastname = node.Child("lastName").Text();
    person.CompanyName = node.Child("companyName").Text();
  }

  TKavAddress ReadAddress(TXmlNode node) const {
    TKavAddress address;
    if (FXmlWrapper.ReadAttributeBool(node, "isDefaultShippingAddress", false))
      address.Flags.Add(adfIsDefaultShippingAddress);
    if (FXmlWrapper.ReadAttributeBool(node, "isDefaultInvoiceAddress", false))
      address.Flags.Add(adfIsDefaultInvoiceAddress);
    address.AddressType = TAddressTypeHelper::ParseKavApiValue(FXmlWrapper.ReadChildString(node, "type"));
    ReadName(node, address);
    address.Street = node.Child("street").Text();
    address.StreetNumber = node.Child("streetNumber").Text();
    address.AddressAffix = node.Child("addressAffix").Text();
    address.ZipCode = node.Child("zipCode").Text();
    address.City = node.Child("city").Text();
    address.Country = node.Child("country").Text();
    address.Phone = node.Child("phone").Text();
    address.Mobile = node.Child("mobile").Text();
    return address;
  }
};

}  // namespace

TKavResponseReader TCustomerAccountReaderFactory::CreateResponseReader() {
  const auto registry = std::make_shared<TResponseNodeReaderFactory>();
  registry->RegisterReader<TCustomerLoginResponseReader>(TPathBuilder::BuildPath("login"));
  for (const char* call : {"info", "update", "register", "logout"})
    registry->RegisterReader<TCustomerDataResponseReader>(TPathBuilder::BuildPath(call));
  return TKavResponseReader(registry);
}
