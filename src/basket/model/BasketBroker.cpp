/*
 * Turns the basket into XML and back. The reader fills a new basket step by step and runs
 * projects, voucher and loyalty card through Try, so that an error in one of them costs only that
 * part. The writer builds a document with the same element and attribute names and saves it at the
 * end; a name changed on one side must change on the other. Totals, sub-orders, obstacles and the
 * IsNew mark are not stored, so a basket that was just read has none of them until they are set
 * anew.
 */
#include "basket/model/BasketBroker.h"

#include "platform/files/Paths.h"
#include "platform/text/Format.h"

namespace {

const TDomXmlWrapper Wrapper;

// Children are found by name, so their order in the file does not matter. A missing title becomes
// "Herr", any other missing field an empty text.
void ReadAddress(TXmlNode node, TAddress& address) {
  address.SetTitle(Wrapper.ReadChildString(node, "title", "Herr"));
  address.SetCompany(Wrapper.ReadChildString(node, "company", ""));
  address.SetFirstname(Wrapper.ReadChildString(node, "firstname", ""));
  address.SetLastname(Wrapper.ReadChildString(node, "lastname", ""));
  address.SetStreet(Wrapper.ReadChildString(node, "street", ""));
  address.SetStreetnumber(Wrapper.ReadChildString(node, "streetnumber", ""));
  address.SetZip(Wrapper.ReadChildString(node, "zip", ""));
  address.SetCity(Wrapper.ReadChildString(node, "city", ""));
  address.SetCountryID(Wrapper.ReadChildString(node, "country", ""));
}

// Apart from WritePlace because WriteCustomer puts phone, fax and mobile between the two halves of
// the billing address.
void WriteName(TXmlNode node, const TAddress& address) {
  Wrapper.WriteChildString(node, "title", address.GetTitle());
  Wrapper.WriteChildString(node, "company", address.GetCompany());
}

void WritePlace(TXmlNode node, const TAddress& address) {
  Wrapper.WriteChildString(node, "firstname", address.GetFirstname());
  Wrapper.WriteChildString(node, "lastname", address.GetLastname());
  Wrapper.WriteChildString(node, "street", address.GetStreet());
  Wrapper.WriteChildString(node, "streetnumber", address.GetStreetnumber());
  Wrapper.WriteChildString(node, "zip", address.GetZip());
  Wrapper.WriteChildString(node, "city", address.GetCity());
  Wrapper.WriteChildString(node, "country", address.GetCountryID());
}

// The counterpart of WriteOrderNotes, which writes no element at all for empty notes.
TOrderNotes ReadOrderNotes(TXmlNode node) {
  TOrderNotes notes;
  const TXmlNode payment = node.Child("payment");
  notes.Payment = {TPaymentOptionHelper::Parse(payment.AttributeOr("option")), payment.AttributeOr("id"),
                   payment.AttributeIs("made", "True")};
  // An order whose info is empty is skipped and does not count for the check below.
  for (const TXmlNode order : node.Child("orders"))
    if (const TKavOrderInfo info{order.AttributeOr("id"), order.AttributeOr("transmitted")}; !info.IsEmpty())
      notes.Orders.push_back({info, order.AttributeIs("maybewhole", "True")});
  // Without a single order, the "complete" attribute is ignored and Complete keeps its default.
  if (notes.Orders.empty()) return notes;
  if (node.AttributeIs("complete", "Perhaps")) notes.Complete = coPerhaps;
  if (node.AttributeIs("complete", "True")) notes.Complete = coYes;
  return notes;
}

void WriteOrderNotes(TXmlNode root, const TOrderNotes& notes) {
  if (notes.IsEmpty()) return;
  // Only a set flag is written; the reader compares with "True", so a missing attribute reads as
  // false.
  const auto mark = [](TXmlNode node, const char* name, bool isSet) {
    if (isSet) node.SetAttribute(name, "True");
  };
  TXmlNode node = root.Append("openorder");
  // Three states in one attribute: "True" for coYes, "Perhaps" for coPerhaps, and no attribute for
  // coNo.
  if (notes.Complete != coNo) node.SetAttribute("complete", notes.Complete == coYes ? "True" : "Perhaps");
  // A payment without an id is not written, and its option and made flag are then not stored
  // either.
  if (!notes.Payment.Id.isEmpty()) {
    TXmlNode payment = node.Append("payment");
    payment.SetAttribute("option", TPaymentOptionHelper::ToString(notes.Payment.Option));
    payment.SetAttribute("id", notes.Payment.Id);
    mark(payment, "made", notes.Payment.IsMade);
  }
  TXmlNode orders = node.Append("orders");
  for (const TNotedOrder& order : notes.Orders) {
    TXmlNode each = orders.Append("order");
    each.SetAttribute("id", order.Info.OrderId);
    each.SetAttribute("transmitted", order.Info.Transmitted);
    mark(each, "maybewhole", order.MayBeWhole);
  }
}

class TBasketReader : public TDomXmlReader<std::unique_ptr<TBasket>> {
  LOGGED_CLASS(TBasketReader)
 public:
  TBasketReader(const QString& filename, const TProjectFinder& projects,
                std::shared_ptr<IVoucherParserFactory> voucherParsers)
      : TDomXmlReader(filename), FProjects(projects), FVoucherParsers(std::move(voucherParsers)) {}

 protected:
  // The basket is handed out only when it is filled. What stands outside Try is not caught here:
  // an exception there ends the whole load.
  std::unique_ptr<TBasket> Load(TXmlNode root) override {
    auto basket = std::make_unique<TBasket>();
    ReadCustomer(root, basket->GetCustomer());
    // Each entry gets its own Try, so a bad one does not stop those after it.
    for (const TXmlNode section : root.Child("sections"))
      Try("project", [&] { ReadProject(section, *basket); });
    // The stored text is parsed anew at each load; if that fails, the basket has no voucher.
    Try("voucher",
        [&] { basket->SetVoucher(FVoucherParsers->CreateParser()->GetInfo(root.Child("voucher").Text())); });
    // An unknown partner code raises in Parse, and the card number is then left out with it.
    Try("bonussystem", [&] {
      const TXmlNode node = root.Child("bonussystem");
      basket->SetBonusSystem(
          {TBonusSystemIdHelper::Parse(node.AttributeOr("partnerid")), node.AttributeOr("cardid")});
    });
    // Missing attributes fall back to home delivery, online transfer, no pickpoint and payment by
    // invoice. An unknown transfer code does not raise but gives toUnknown.
    basket->SetDelivery(TDeliveryOptionHelper::Parse(Wrapper.ReadAttributeString(root, "delivery", "HOME")));
    basket->SetTransfer(TTransferOptionHelper::Parse(Wrapper.ReadAttributeString(root, "transfer", "ON")));
    basket->SetTransferId(Wrapper.ReadAttributeString(root, "transferid", ""));
    basket->SetPickpoint(Wrapper.ReadAttributeInteger(root, "pickpoint", 0));
    basket->SetPayment(TPaymentOptionHelper::Parse(Wrapper.ReadAttributeString(root, "payment", "INVOICE")));
    basket->SetPaymentId(Wrapper.ReadAttributeString(root, "paymentid", ""));
    basket->SetOrderNotes(ReadOrderNotes(root.Child("openorder")));
    return basket;
  }

 private:
  /// What cannot be read is left out; the rest of the basket stays.
  template <class F>
  void Try(const char* part, F read) const {
    // Setters that ran before the exception keep their effect, so each part stores its result in
    // the basket as its last step.
    try {
      read();
    } catch (const std::exception& error) {
      LogExceptAction("Load", error, eaRemoved, Format("A %s of the basket is left out", {part}), llWarn);
    }
  }

  // The billing address lies directly in the customer element, next to e-mail and phone, while the
  // delivery address has an element of its own.
  static void ReadCustomer(TXmlNode root, TCustomer& customer) {
    const TXmlNode node = root.Child("customer");
    customer.SetEmail(Wrapper.ReadChildString(node, "email", ""));
    customer.SetPhone(Wrapper.ReadChildString(node, "phone", ""));
    customer.SetFax(Wrapper.ReadChildString(node, "fax", ""));
    customer.SetMobile(Wrapper.ReadChildString(node, "mobile", ""));
    ReadAddress(node, customer.GetBillingAddress());
    const TXmlNode delivery = root.Child("deliveryaddress");
    // Without the element, the delivery address stays as the new customer has it.
    if (!delivery) return;
    customer.SetDeliveryAddressActive(Wrapper.ReadAttributeBool(delivery, "active", false));
    ReadAddress(delivery, customer.GetDeliveryAddress());
  }

  // Raises for an entry that cannot be used, and Try in Load turns that into a warning. The file
  // attribute may come with or without the extension: "a.b.prj" and "a.b" both give the id "a.b".
  // The writer stores it without.
  void ReadProject(TXmlNode section, TBasket& basket) const {
    const QString file = Wrapper.ReadAttributeString(section, "file");
    TBasketProjectReference reference;
    // Names may hold other dots.
    reference.SetId(file.endsWith(".prj", Qt::CaseInsensitive) ? file.chopped(4) : file);
    // The id becomes the name of a file and of a folder that is deleted with all it holds.
    if (!IsPlainName(reference.GetId()))
      Raise(EReadException(Format("\"%s\" is no name of a project", {file}), TSource("file")));
    // Left out without a warning, as this is no error; the next save then drops it from the file,
    // too.
    if (FProjects.IsGone(reference.GetId())) return;
    reference.SetQuantity(Wrapper.ReadAttributeInteger(section, "quantity", 1));
    // A second entry with the same id raises here, so the first one stays.
    basket.AddProjectReference(reference);
  }

  // A copy, so the reader does not depend on the life of the broker that made it.
  const TProjectFinder FProjects;
  const std::shared_ptr<IVoucherParserFactory> FVoucherParsers;
};

class TBasketWriter : public TDomXmlWriter<TBasket> {
  LOGGED_CLASS(TBasketWriter)
 public:
  using TDomXmlWriter::TDomXmlWriter;

 protected:
  void Save(const QString& filename, const std::shared_ptr<TXmlDocument>& document,
            TBasket& basket) override {
    TXmlNode root = document->SetRoot("basket");
    root.SetAttribute("delivery", TDeliveryOptionHelper::ToString(basket.GetDelivery()));
    root.SetAttribute("transfer", TTransferOptionHelper::ToString(basket.GetTransfer()));
    // Written only when set, as the reader takes a missing attribute for an empty text; the same
    // goes for the payment's id.
    if (!basket.GetTransferId().isEmpty()) root.SetAttribute("transferid", basket.GetTransferId());
    root.SetAttribute("pickpoint", QString::number(basket.GetPickpoint()));
    root.SetAttribute("payment", TPaymentOptionHelper::ToString(basket.GetPayment()));
    if (!basket.GetPaymentId().isEmpty()) root.SetAttribute("paymentid", basket.GetPaymentId());

    WriteCustomer(root, basket.GetCustomer());
    TXmlNode sections = root.Append("sections");
    for (const QString& id : basket.GetProjectReferenceKeys()) {
      // The entries bear the same name as their parent; the reader goes through the children
      // without asking for their name.
      TXmlNode section = sections.Append("sections");
      section.SetAttribute("file", id);
      section.SetAttribute("quantity", QString::number(basket.GetProjectReference(id).GetQuantity()));
    }
    // The text as it was received, not the parsed values, because the reader hands it to the
    // voucher parser again.
    root.Append("voucher").SetText(basket.GetVoucher().Encrypted);
    TXmlNode bonusSystem = root.Append("bonussystem");
    // bsiNone is written as an empty text, which Parse turns back into bsiNone.
    bonusSystem.SetAttribute("partnerid", TBonusSystemIdHelper::ToString(basket.GetBonusSystem().Id));
    bonusSystem.SetAttribute("cardid", basket.GetBonusSystem().CardId);
    WriteOrderNotes(root, basket.GetOrderNotes());
    document->SaveToFile(filename, TXmlLayout::Compact);
  }

  /// A basket that is deleted leaves its file as it is.
  void Remove(const QString&, const std::shared_ptr<TXmlDocument>&, TBasket&) override {}

 private:
  static void WriteCustomer(TXmlNode root, const TCustomer& customer) {
    const TXmlNode node = root.Append("customer");
    Wrapper.WriteChildString(node, "email", customer.GetEmail());
    WriteName(node, customer.GetBillingAddress());
    Wrapper.WriteChildString(node, "phone", customer.GetPhone());
    Wrapper.WriteChildString(node, "fax", customer.GetFax());
    Wrapper.WriteChildString(node, "mobile", customer.GetMobile());
    WritePlace(node, customer.GetBillingAddress());
    TXmlNode delivery = root.Append("deliveryaddress");
    delivery.SetAttribute("active", customer.GetDeliveryAddressActive() ? "True" : "False");
    // An inactive address is not stored; after the next load its fields are empty and its title is
    // "Herr".
    if (!customer.GetDeliveryAddressActive()) return;
    WriteName(delivery, customer.GetDeliveryAddress());
    WritePlace(delivery, customer.GetDeliveryAddress());
  }
};

}  // namespace

// The object id is ignored, since there is only one basket.
std::shared_ptr<IReader<std::unique_ptr<TBasket>>> TBasketBroker::CreateReader(const QString& filename,
                                                                               const QString&) {
  return std::make_shared<TBasketReader>(filename, FProjects, FVoucherParserFactory);
}

std::shared_ptr<IWriter<TBasket>> TBasketBroker::CreateWriter(const QString& filename, const QString&) {
  return std::make_shared<TBasketWriter>(filename);
}
