/*
 * Writes a priced basket as one XML document with the root "basket" and returns it as text.
 * Generate looks up the dispatch data of the chosen delivery option, then has the helpers append
 * customer, payment, dispatch, items and files below the root, each under the node it is given.
 * Only the items depend on the split group; customer, payment and delivery are read from the
 * basket as a whole. Nothing is kept between calls, and a std::exception on the way comes out as
 * EXmlException.
 */
#include "ordering/upload/RestOrderFileBuilder.h"

#include "basket/account/KavCustomer.h"
#include "basket/model/Basket.h"
#include "foundation/config/PortalXmlHelper.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Context.h"
#include "foundation/tools/IOsTools.h"
#include "ordering/generation/Invoice.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/xml/Xml.h"
#include "shell/state/Variables.h"

namespace {
using TOrderAttributes = std::initializer_list<std::pair<const char*, QString>>;

// The returned node stands for the element just appended, so the caller can go on adding children
// or attributes to it.
TXmlNode AppendWith(TXmlNode parent, const char* name, TOrderAttributes attributes) {
  TXmlNode node = parent.Append(name);
  for (const auto& [attribute, value] : attributes) node.SetAttribute(attribute, value);
  return node;
}

// Billing and delivery address share this layout. The node is returned because AddCustomer adds
// contact data to the billing address, which the delivery address does not carry.
TXmlNode AddAddress(TXmlNode parent, const char* name, const TAddress& address) {
  TXmlNode node = parent.Append(name);
  node.Append("title").SetText(address.GetTitle());
  node.Append("firstname").SetText(address.GetFirstname());
  node.Append("lastname").SetText(address.GetLastname());
  // For any other salutation the element is absent, not empty, even if the address holds a company
  // name.
  if (TSalutationHelper::ParseCustomerTitle(address.GetTitle()) == sltCompany)
    node.Append("company").SetText(address.GetCompany());
  node.Append("street").SetText(address.GetStreet());
  node.Append("streetnumber").SetText(address.GetStreetnumber());
  node.Append("zip").SetText(address.GetZip());
  node.Append("city").SetText(address.GetCity());
  node.Append("country").SetText(address.GetCountryID());
  return node;
}

void AddCustomer(TXmlNode root, const TCustomer& customer) {
  // Email, phone and mobile belong to the customer, but the document carries them inside
  // "billingAddress".
  TXmlNode address =
      AddAddress(AppendWith(root, "customer", {{"id", "0"}}), "billingAddress", customer.GetBillingAddress());
  address.Append("email").SetText(customer.GetEmail());
  address.Append("phone").SetText(customer.GetPhone());
  address.Append("mobile").SetText(customer.GetMobile());
}

// PayPal with a transfer id goes out as "PP". PayPal without one, and every other way to pay, gets
// its code from ToKavString.
QString PaymentCodeOf(const TBasket& basket) {
  const bool isPaidElsewhere = basket.GetPayment() == poPayPal && !basket.GetTransferId().isEmpty();
  return isPaidElsewhere ? "PP" : TPaymentOptionHelper::ToKavString(basket.GetPayment());
}

void AddDispatch(TXmlNode root, const TBasket& basket) {
  // The attribute is written for home delivery too, then as "0", whatever pickpoint the basket
  // still holds.
  const TXmlNode dispatch =
      AppendWith(root, "dispatch",
                 {{"code", TDeliveryOptionHelper::ToString(basket.GetDelivery())},
                  {"pickpoint", QString::number(basket.GoesHome() ? 0 : basket.GetPickpoint())}});
  const TCustomer& customer = basket.GetCustomer();
  // The element is always written: where the order names no delivery address of its own, it
  // repeats the billing address.
  AddAddress(
      dispatch, "deliveryAddress",
      OrderNamesDeliveryAddress(basket) ? customer.GetDeliveryAddress() : customer.GetBillingAddress());
}

// Total and prices are taken from the invoice as they are; nothing is added up here.
// QString::number ignores the user's locale, so the digits look the same on every machine.
void AddItems(TXmlNode root, const TInvoice& invoice, const QString& currency) {
  const TXmlNode items =
      AppendWith(root, "items", {{"total", QString::number(invoice.Total)}, {"currency", currency}});
  for (const TInvoiceLine& line : invoice.Lines) {
    TXmlNode item = AppendWith(items, "item",
                               {{"article", line.Article},
                                {"description", line.Description},
                                {"price", QString::number(line.Value)},
                                {"vat", QString::number(line.Vat)},
                                {"quantity", QString::number(line.Quantity)}});
    // Type and code are for vouchers only; other lines go without these attributes instead of with
    // empty ones.
    if (line.Kind != ilkVoucher) continue;
    item.SetAttribute("type", line.VoucherType);
    item.SetAttribute("code", line.VoucherCode);
  }
}

// The table has its keys in capitals, so the extension is raised first: ".jpg" finds ".JPG" and
// gives "image/jpeg". An extension that is not listed gives "text/plain".
QString BuildFileType(const QString& file) {
  static const QHash<QString, QString> types = {
      {".JPG", "image/jpeg"}, {".JPEG", "image/jpeg"}, {".PRJ", "text/xml"},       {".XML", "text/xml"},
      {".INF", "text/xml"},   {".PNG", "image/png"},   {".ZIP", "application/zip"}};
  return types.value(ExtensionOf(file).toUpper(), "text/plain");
}

void AddFiles(TXmlNode root, const OnlineTransfer::TOrderFiles& orderFiles) {
  const TXmlNode files = root.Append("files");
  // Names go out with forward slashes: "pages\1.jpg" becomes "pages/1.jpg". The copy is needed
  // because replace changes the string in place and the list is const.
  for (const auto& [name, size] : orderFiles)
    AppendWith(files, "file",
               {{"name", QString(name).replace('\\', '/')},
                {"type", BuildFileType(name)},
                {"size", QString::number(size)}});
}
}  // namespace

// The try block spans the whole body, the dispatch lookup included, and the handler can still read
// splitGroupIndex because it is a parameter.
QString TRestOrderFileBuilder::Generate(const OnlineTransfer::TOrderFiles& orderFiles, const TBasket& basket,
                                        int splitGroupIndex, const QString& paymentId) const try {
  const TDispatchInfo dispatch = TPortalXmlHelper(FSettings, Variables::xmlPortal)
                                     .GetDispatch(TDeliveryOptionHelper::ToString(basket.GetDelivery()));
  const auto document = TXmlDocument::Create("basket");
  TXmlNode root = document->Root();
  root.SetAttribute("language", FSettings.GetLanguageId().toUpper());
  root.SetAttribute("version", "2.0");
  root.SetAttribute("portal", FSettings.GetPortalId());
  // Only the fact that there is a transfer id shows here; the id itself is not written.
  if (!basket.GetTransferId().isEmpty()) root.SetAttribute("transfer", "WA");
  AddCustomer(root, basket.GetCustomer());
  AppendWith(root, "payment", {{"code", PaymentCodeOf(basket)}, {"info", paymentId}});
  AddDispatch(root, basket);
  // OrderNamesBonusCard decides whether the element appears at all; the card is fetched before
  // that is known.
  if (const TBonusSystem card = basket.GetBonusSystem(); OrderNamesBonusCard(basket))
    AppendWith(root, "bonusSystem",
               {{"partnerId", TBonusSystemIdHelper::ToOrderString(card.Id)}, {"cardId", card.CardId}});
  AddItems(root, InvoiceOf(basket, splitGroupIndex, dispatch), FSettings.GetCurrencyId());
  AddFiles(root, orderFiles);
  const auto system = TContext<IOsTools>::GetInstance();
  AppendWith(root, "meta",
             {{"os", system->GetWinVersion()},
              {"device", system->GetWinServicepack()},
              {"clientVersion", FSettings.GetRelease()}});
  return QString::fromUtf8(document->ToBytes());
} catch (const std::exception& error) {
  // The new exception names only the split group, so the cause has to be logged before it is
  // replaced.
  LogExceptAction("TRestOrderFileBuilder", "Generate", error, eaWrapped);
  Raise(EXmlException(
            Format("Error while trying to generate order-xml for split-group-id %d", {splitGroupIndex})),
        TRaisedIn("TRestOrderFileBuilder.Generate"));
}
