#include "ordering/generation/OrderFile.h"

#include "document/photos/dtpBitmapShape.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "foundation/core/Context.h"
#include "foundation/tools/IOsTools.h"
#include "ordering/generation/Invoice.h"
#include "ordering/generation/OrderDocument.h"
#include "ordering/generation/OrderFolders.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/xml/Xml.h"

namespace OrderGeneration {

namespace {

void AddInfo(TXmlNode info, const TBasket& basket, const TSettings& settings, const TDispatchInfo& dispatch) {
  info.Append("portal").SetText(dispatch.PortalId);
  if (basket.GoesHome()) {
    info.Append("dealer").SetText(dispatch.DealerId);
    info.Append("pickpoint").SetText("0");
  } else if (basket.GoesToShop() && basket.GetTransfer() == toOnline) {
    for (const char* name : {"dealer", "pickpoint"})
      info.Append(name).SetText(QString::number(basket.GetPickpoint()));
  }
  info.Append("dispatch").SetText(TDeliveryOptionHelper::ToString(basket.GetDelivery()));
  info.Append("transfer")
      .SetText(basket.GetTransferId().isEmpty() ? TTransferOptionHelper::ToString(basket.GetTransfer())
                                                : basket.GetTransferId());
  info.Append("payment").SetText(TPaymentOptionHelper::ToLaborString(basket.GetPayment()));
  info.Append("currency").SetText(settings.GetCurrencyId());
  info.Append("language").SetText(settings.GetLanguageId());
  const IOsTools& system = *TContext<IOsTools>::GetInstance();
  info.Append("os").SetText(system.GetWinVersion());
  info.Append("servicepack").SetText(system.GetWinServicepack());
  info.Append("client").SetText(settings.GetRelease());
  info.Append("transmitted").SetText(FormatDateTime("yyyymmddhhnnss", Now()));
}

void AddInfoResources(TXmlNode resources, const QString& language) {
  for (const TInfoResource& resource : TPredefinedXmlHelper().GetInfoResources(language)) {
    const TDateTime date = FileTime(ResourcesFolder() + resource.Id);
    if (date == 0) continue;  // a portal without branches has no list of them
    TXmlNode node = resources.Append("inforesource");
    node.SetAttribute("id", resource.Id);
    node.SetAttribute(language.toLower(), resource.Description);
    node.SetAttribute("date", FormatDateTime("DD.MM.YYYY", date));
  }
}

void AddAddress(TXmlNode node, const TAddress& address) {
  node.Append("title").SetText(address.GetTitle());
  node.Append("company").SetText(address.GetCompany());
  node.Append("firstname").SetText(address.GetFirstname());
  node.Append("lastname").SetText(address.GetLastname());
  node.Append("street").SetText(address.GetStreet());
  node.Append("streetnumber").SetText(address.GetStreetnumber());
  node.Append("zip").SetText(address.GetZip());
  node.Append("city").SetText(address.GetCity());
  node.Append("country").SetText(address.GetCountryID());
}

void AddCustomer(TXmlNode node, const TBasket& basket) {
  const TCustomer& customer = basket.GetCustomer();
  AddAddress(node, customer.GetBillingAddress());
  node.Append("email").SetText(customer.GetEmail());
  node.Append("phone").SetText(customer.GetPhone());
  node.Append("mobile").SetText(customer.GetMobile());
  if (OrderNamesDeliveryAddress(basket))
    AddAddress(node.Append("deliveryAddress"), customer.GetDeliveryAddress());
}

void AddBonusSystem(TXmlNode node, const TBonusSystem& card) {
  node.SetAttribute("partnerid", TBonusSystemIdHelper::ToOrderString(card.Id));
  node.SetAttribute("cardid", card.CardId);
}

void AddItem(TXmlNode item, const TInvoiceLine& line, const TSettings& settings) {
  const QString product = line.Article.left(3);
  if (line.Kind == ilkArticle) item.SetAttribute("product", product);
  item.SetAttribute("article", line.Article);
  if (line.Kind == ilkCrossselling) item.SetAttribute("product", product);
  const bool isSticker = line.Kind == ilkArticle && product == "STR";
  item.SetAttribute("foreign", isSticker
                                   ? line.Foreign + GetForeignSuffix(PageDocumentOf(settings, line.ProjectId))
                                   : line.Foreign);
  item.SetAttribute("description", line.Description);
  if (line.Kind == ilkVoucher) {
    item.SetAttribute("type", line.VoucherType);
    item.SetAttribute("code", line.VoucherCode);
  }
  item.SetAttribute("value", QString::number(line.Value));
  item.SetAttribute("vat", QString::number(line.Vat));
  item.SetAttribute("quantity", QString::number(line.Quantity));
  if (!line.ProjectId.isEmpty()) item.SetAttribute("file", line.ProjectId);
}

void AddInvoicingAndSections(TXmlNode root, const TInvoice& invoice, const TSettings& settings) {
  TXmlNode sections = root.Append("sections"), invoicing = root.Append("invoicing");
  invoicing.SetAttribute("total", QString::number(invoice.Total));
  QStringList projects;
  for (const TInvoiceLine& line : invoice.Lines) {
    AddItem(invoicing.Append("item"), line, settings);
    if (line.ProjectId.isEmpty() || projects.contains(line.ProjectId)) continue;
    projects << line.ProjectId;
    sections.Append("section").SetAttribute("file", line.ProjectId);
  }
}

}  // namespace

void TOrderFile::Generate(const QStringList& filenames, int splitGroupIndex) const {
  const auto document = TXmlDocument::Create("basket");
  try {
    TXmlNode root = document->Root();
    root.SetAttribute("interface", "KAV");
    root.SetAttribute("version", "1.1");
    AddInfo(root.Append("info"), FBasket, FSettings, FDispatchInfo);
    AddInfoResources(root.Append("inforesources"), FSettings.GetLanguageId());
    AddCustomer(root.Append("customer"), FBasket);
    if (OrderNamesBonusCard(FBasket)) AddBonusSystem(root.Append("bonussystem"), FBasket.GetBonusSystem());
    AddInvoicingAndSections(root, InvoiceOf(FBasket, splitGroupIndex, FDispatchInfo), FSettings);
  } catch (const std::exception& error) {
    LogExceptAction("Generate", error, eaWrapped);
    Raise(EWriteException(
        Format("Error while trying to generate order-file for split-group-id %d", {qint64{splitGroupIndex}}),
        TSource("Unspecified Filename")));
  }
  for (const QString& file : filenames) try {
      document->SaveToFile(file);
    } catch (const std::exception& error) {
      LogExceptAction("Generate", error, eaWrapped);
      Raise(
          EWriteException(Format("Error while trying to save order-file to \"%s\"", {file}), TSource(file)));
    }
}

QString GetForeignSuffix(const QString& pageDocument) try {
  QString name;
  TOrderDocument(pageDocument).WorkOnPage(0, [&name](TdtpPage& page) {
    for (int i = 0; i < page.GetShapeCount(); ++i) {
      if (page.GetShapes(i)->GetName() != "CUTMARK") continue;
      if (auto* mark = dynamic_cast<TdtpBitmapShape*>(page.GetShapes(i)))
        name = FileNameOf(mark->Image().GetFileName());
      return;
    }
  });
  return name.size() < 16 ? QString() : name.mid(14, 2);
} catch (const std::exception&) {
  Raise(EFileException(Format("File \"%s\" could not be loaded to bitmap", {pageDocument}),
                       TSource(pageDocument)));
}

}  // namespace OrderGeneration
