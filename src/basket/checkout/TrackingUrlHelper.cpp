#include "basket/checkout/TrackingUrlHelper.h"

#include "basket/context/CustomerFields.h"
#include "basket/pricing/BasketContents.h"
#include "basket/pricing/OrderDescriptionCreator.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

namespace {

constexpr char HandlingArticle[] = "999997", DeliveryArticle[] = "999998", VoucherArticle[] = "999999";

QString Hundredths(qint64 value) {
  return Format("%.2f", {static_cast<double>(value) / 100}, TNumberStyle::User);
}

}  // namespace

QString TTrackingUrlHelper::GetTrackingUrl(const QString& orderIds) const {
  const TConnectionsXmlHelper connections;
  if (!connections.HasValidTrackUrl()) return {};
  const TTrackUrl track = connections.GetTrackUrlWithParameters();
  try {
    return track.TrackingUrl + ReplaceQueryParameters(track.QueryParameters, orderIds).toUtf8().toBase64();
  } catch (const ETrackingUrlReplaceError& error) {
    LogExceptAction("GetTrackingUrl", error, eaRemoved);
    GetLogger()->Warn(QualifiedName("GetTrackingUrl", this),
                      "Order could not be tracked because an error occured while building tracking-url");
    return {};
  }
}

QString TTrackingUrlHelper::ReplaceQueryParameters(const QString& queryString,
                                                   const QString& orderIds) const {
  try {
    const TCustomer& customer = FBasket.GetCustomer();
    return QString(queryString)
        .replace("{TITLE}", GetTitle())
        .replace("{EMAIL}", customer.GetEmail())
        .replace("{ZIP}", customer.GetBillingAddress().GetZip())
        .replace("{TOTAL}", Hundredths(FBasket.GetTotalGross()))
        .replace("{VOUCHER}", HasVoucher() ? FBasket.GetVoucher().Code : QString())
        .replace("{ORDERID}", FSettings.GetPortalId() + orderIds)
        .replace("{POSITIONS}", GetPositions())
        .replace("{PAYMENTMETHOD}", TPaymentOptionHelper::ToDisplayString(FBasket.GetPayment()).toLower());
  } catch (const std::exception& error) {
    LogExceptAction("ReplaceQueryParameters", error, eaWrapped);
    Raise(
        ETrackingUrlReplaceError("Could not replace placeholders in query-parameters", TSource(queryString)));
  }
}

QString TTrackingUrlHelper::GetTitle() const {
  const QString& title = FBasket.GetCustomer().GetBillingAddress().GetTitle();
  if (title == CustomerTitle::Mrs) return "w";
  if (title == CustomerTitle::Mr) return "m";
  if (title == CustomerTitle::Company) return "f";
  Raise(ETitleNotFound(Format("Could not find title for customer-tilte \"%s\"", {title})));
}

QString TTrackingUrlHelper::GetPositions() const {
  QStringList positions;
  for (const TItem& item : GetOrderInformation())
    positions << QStringList{QString::number(item.Quantity),
                             item.Description,
                             Hundredths(qint64{item.Quantity} * item.Value),
                             item.Product,
                             item.Foreign,
                             Hundredths(item.Vat)}
                     .join(';');
  return positions.join('#');
}

TTrackingUrlHelper::TItems TTrackingUrlHelper::GetOrderInformation() const {
  if (FBasket.GetSplitGroupsCount() == 0) Raise(EBasketIsEmpty("Basket does not contain any split-groups"));
  TItems items;
  for (int i = 0; i < FBasket.GetSplitGroupsCount(); ++i) {
    const TBasketSplitGroup& subOrder = FBasket.GetSplitGroup(i);
    for (int k = 0; k < subOrder.GetItemsCount(); ++k)
      if (!subOrder.GetItem(k).GetIsCrossselling()) AddProjectLines(items, subOrder.GetItem(k));
    AddCharge(items, subOrder);
  }
  if (HasVoucher())
    items.append({{},
                  VoucherArticle,
                  FBasket.GetVoucher().Foreignid,
                  FBasket.GetVoucher().Description,
                  FBasket.GetVoucherValue().Value,
                  FBasket.GetVoucherValue().VatRate});
  return items;
}

void TTrackingUrlHelper::AddProjectLines(TItems& items, const TBasketSplitItem& line) const {
  const TBaseProject* project = FBasket.GetProjectReference(line.GetFileID()).GetItem();
  if (!project) Raise(EInternalError(Format("Project \"%s\" is not loaded", {line.GetFileID()})));
  const auto itemOf = [&line](const TArticle& article, const QString& description, int value, int quantity) {
    return TItem{TProductGroupHelper::ToString(article.GetGroup()),
                 article.GetId(),
                 article.GetForeign(),
                 description,
                 value,
                 line.GetVatRate(),
                 quantity};
  };

  const TArticle& article = project->GetArticleById(line.GetID());
  TItem item = itemOf(article, TOrderDescriptionCreator::GetDescription(*project, article),
                      line.GetUnitGross(), line.GetQuantity());
  if (IsPrintProject(*project)) {
    for (TItem& earlier : items) {
      if (earlier.Article != item.Article || earlier.Value != item.Value) continue;
      earlier.Quantity += item.Quantity;
      return;
    }
  } else if (project->GetModule() == prmPhotowall) {
    QStringList foreigns;
    for (const auto& element : project->GetArticles()) foreigns << element->GetForeign();
    item.Foreign = foreigns.join(',');
  }
  items << item;

  for (const TCrossselling* crossselling : CrosssellingsOf(*project)) {
    const TArticle& extra = crossselling->GetArticle();
    items << itemOf(extra, TOrderDescriptionCreator::GetCrosssellingDescription(extra), extra.GetPrice(),
                    crossselling->GetQuantity());
  }
}

void TTrackingUrlHelper::AddCharge(TItems& items, const TBasketSplitGroup& subOrder) const {
  const auto add = [&](const QString& article, const QString& description, int value) {
    if (value > 0) items.append({{}, article, article, description, value, subOrder.GetVatRate()});
  };
  if (FBasket.GoesHome())
    add(DeliveryArticle, _("Versandkosten"), subOrder.GetDeliveryCost());
  else if (FBasket.GoesToShop())
    add(HandlingArticle, _("Versandgebühr"), subOrder.GetHandlingCost());
  else
    GetLogger()->Warn(QualifiedName("GetOrderInformation", this),
                      Format("Unknown delivery %d", {qint64{FBasket.GetDelivery()}}));
}
