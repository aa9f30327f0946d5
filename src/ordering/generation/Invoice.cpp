#include "ordering/generation/Invoice.h"

#include "basket/pricing/BasketContents.h"
#include "basket/pricing/OrderDescriptionCreator.h"
#include "ordering/generation/OrderErrors.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"

namespace {

const TArticle& AccessoryOf(const TBaseProject& project, const QString& id) {
  const TArticle& first = project.GetArticle(0);
  if (!dynamic_cast<const TPagedArticle*>(&first))
    Raise(EInvalidParentException("Parent has wrong class-type", TExpectedType("TBaseProject"),
                                  TActualType(first.ClassName())));
  if (!TextToInt32(id)) Raise(ESplitItemConvertError(id));
  return CrosssellingOf(project, id).GetArticle();
}

TInvoiceLine LineOf(const TBasket& basket, const TBasketSplitItem& item) {
  const TBaseProject& project = *LoadedProjectOf(basket, item.GetFileID()).GetItem();
  if (project.GetArticleCount() == 0) Raise(EProjectNoArticlesFound(item.GetFileID()));
  const bool isAccessory = item.GetIsCrossselling();
  const TArticle& article =
      isAccessory ? AccessoryOf(project, item.GetID()) : project.GetArticleById(item.GetID());
  return {.Kind = isAccessory ? ilkCrossselling : ilkArticle,
          .Article = article.GetId(),
          .Foreign = item.GetForeign(),
          .Description = isAccessory ? TOrderDescriptionCreator::GetCrosssellingDescription(article)
                                     : TOrderDescriptionCreator::GetDescription(project, article),
          .Value = item.GetUnitGross(),
          .Vat = item.GetVatRate(),
          .Quantity = item.GetQuantity(),
          .ProjectId = item.GetFileID()};
}

}  // namespace

TInvoice InvoiceOf(const TBasket& basket, int splitGroupIndex, const TDispatchInfo& dispatch) {
  const TBasketSplitGroup& group = basket.GetSplitGroup(splitGroupIndex);
  const TVoucherInfo& voucher = basket.GetVoucher();
  const TVoucherValue& worth = basket.GetVoucherValue();

  std::vector<TInvoiceLine> lines;
  for (int i = 0; i < group.GetItemsCount(); ++i) lines.push_back(LineOf(basket, group.GetItem(i)));
  if (dispatch.HasHandling)
    lines.push_back(
        {ilkHandling, "999997", "999997", _("Versandgebühr"), group.GetHandlingCost(), group.GetVatRate()});
  if (dispatch.HasDelivery)
    lines.push_back(
        {ilkDelivery, "999998", "999998", _("Versandkosten"), group.GetDeliveryCost(), group.GetVatRate()});
  if (voucher.Active && worth.Value != 0)
    lines.push_back({.Kind = ilkVoucher,
                     .Article = "999999",
                     .Foreign = voucher.Foreignid,
                     .Description = voucher.Description,
                     .Value = worth.Value,
                     .Vat = worth.VatRate,
                     .VoucherType = voucher.Typ,
                     .VoucherCode = voucher.Code});
  return {std::move(lines), group.GetTotalGross() - std::abs(worth.Value)};
}

bool OrderNamesBonusCard(const TBasket& basket) {
  const TBonusSystem& card = basket.GetBonusSystem();
  return !card.CardId.isEmpty() && (card.Id == bsiTamborin || basket.GoesHome());
}

bool OrderNamesDeliveryAddress(const TBasket& basket) {
  return basket.GetCustomer().GetDeliveryAddressActive() && basket.GoesHome();
}

const TProjectReference& LoadedProjectOf(const TBasket& basket, const QString& projectId) {
  if (!basket.GetProjectReferenceKeys().contains(projectId))
    Raise(EOrderGenerationError(Format("No Project with Id %s found", {projectId})));
  const TProjectReference& project = basket.GetProjectReference(projectId);
  if (!project.GetItem())
    Raise(EOrderGenerationError(Format("Item for Project %s not loaded or assigned", {projectId})));
  return project;
}
