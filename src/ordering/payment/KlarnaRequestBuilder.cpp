#include "ordering/payment/KlarnaRequestBuilder.h"

#include "basket/model/Basket.h"
#include "basket/pricing/KlarnaCountries.h"
#include "foundation/net/OrderedJson.h"
#include "foundation/tools/StringServices.h"
#include "ordering/payment/ProviderConnection.h"
#include "ordering/payment/PurchaseItems.h"
#include "platform/text/Format.h"

namespace {
const TKlarnaCountry& GetCountryInformation(const QString& id) {
  if (const TKlarnaCountry* country = FindKlarnaCountry(id)) return *country;
  Raise(EKlarnaRequestBuilderError(Format("Klarna does not support country with ID \"%s\"", {id})));
}

TOrderedJson KlarnaCart(const std::vector<TPurchaseItem>& items) {
  std::vector<TOrderedJson> list;
  for (const TPurchaseItem& item : items)
    list.emplace_back()
        .Add("reference", item.Reference)
        .Add("name", QString(item.Name).replace('\r', ' '))
        .Add("quantity", item.Quantity)
        .Add("unit_price", item.UnitPrice)
        .Add("tax_rate", item.TaxRate);
  return TOrderedJson().Add("items", list);
}

/// Klarna delivers to whom it bills.
TOrderedJson KlarnaShippingAddress(const TCustomer& customer) {
  const TAddress& address = customer.GetBillingAddress();
  TOrderedJson json;
  if (QStringList({"DE", "AT"}).contains(address.GetCountryID()) &&
      QStringList({"Frau", "Herr"}).contains(address.GetTitle()))
    json.Add("title", address.GetTitle());
  json.Add("given_name", address.GetFirstname())
      .Add("family_name", address.GetLastname())
      .Add("street_name", address.GetStreet())
      .Add("street_number", address.GetStreetnumber())
      .Add("postal_code", address.GetZip())
      .Add("city", address.GetCity())
      .Add("country", address.GetCountryID())
      .Add("email", customer.GetEmail());
  if (!customer.GetMobile().isEmpty()) json.Add("phone", customer.GetMobile());
  return json;
}

TOrderedJson KlarnaMerchant(const TKlarnaConfig& config) {
  return TOrderedJson()
      .Add("id", config.MerchantId)
      .Add("back_to_store_uri", KlarnaMarkers::BackToStore)
      .Add("terms_uri", KlarnaMarkers::Terms)
      .Add("checkout_uri", KlarnaMarkers::Checkout)
      .Add("confirmation_uri", config.ConfirmationUri)
      .Add("push_uri", config.PushUri)
      .Add("validation_uri", config.ValidationUri);
}
}  // namespace

QByteArray TKlarnaRequestBuilder::GetCheckoutRequest(const TBasket& basket) const try {
  const QString place = QualifiedName("GetCheckoutRequest", this);
  GetLogger()->Info(place, "Beginning building request");
  if (const int count = basket.GetSplitGroupsCount(); count != 1)
    Raise(EKlarnaRequestBuilderError(Format("Basket has invalid split-count (%d)", {count})));

  const QString reference = TStringTools().GenerateGuid(true);
  TOrderedJson order;
  order.Add("merchant_reference", TOrderedJson().Add("orderid1", reference));
  GetLogger()->Info(
      place, Format("merchant-reference with orderid1 \"%s\" has been added to JSONObject", {reference}));
  const TKlarnaCountry& country =
      GetCountryInformation(basket.GetCustomer().GetBillingAddress().GetCountryID());
  const QByteArray request = order.Add("purchase_country", country.CountryId)
                                 .Add("purchase_currency", country.CurrencyId)
                                 .Add("locale", country.Locale)
                                 .Add("cart", KlarnaCart(PurchaseItemsOf(basket)))
                                 .Add("shipping_address", KlarnaShippingAddress(basket.GetCustomer()))
                                 .Add("merchant", KlarnaMerchant(FKlarnaConfig))
                                 .Add("options", TOrderedJson().Add("allow_separate_shipping_address", false))
                                 .ToBytes();
  GetLogger()->Debug(place, Format("Request-body: \"%s\"", {LengthForLog(request)}));
  GetLogger()->Info(place, "Finished building request");
  return request;
} catch (const EKlarnaRequestBuilderError& error) {
  LogExceptAction("GetCheckoutRequest", error, eaReRaised);
  throw;
} catch (const std::exception& error) {
  LogExceptAction("GetCheckoutRequest", error, eaWrapped);
  Raise(EKlarnaRequestBuilderError(
      Format("Error (%s) with message \"%s\" while generating checkout-request for klarna",
             {ExceptionClassName(error), ExceptionMessage(error)})));
}

QByteArray TKlarnaRequestBuilder::GetRemoveMerchantReferenceRequest() const {
  GetLogger()->Info(QualifiedName("GetRemoveMerchantReferenceRequest", this),
                    "Empty merchant-reference has been added to JSONObject");
  return TOrderedJson().Add("merchant_reference", TOrderedJson()).ToBytes();
}
