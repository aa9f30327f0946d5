#include "ordering/payment/PurchaseItems.h"

#include "basket/pricing/BasketContents.h"
#include "platform/text/Format.h"
#include "projects/model/NonPrintProject.h"
#include "shell/state/Translation.h"

namespace {
/// A project lies in one sub-order; one without articles in none.
const TBasketSplitGroup* SubOrderOf(const TBasket& basket, const QString& projectId) {
  for (int index = 0; index < basket.GetSplitGroupsCount(); ++index) {
    const TBasketSplitGroup& subOrder = basket.GetSplitGroup(index);
    for (int line = 0; line < subOrder.GetItemsCount(); ++line)
      if (subOrder.GetItem(line).GetFileID() == projectId) return &subOrder;
  }
  return nullptr;
}

QString PrintDescription(const TBasketProjectReference& entry, const TBasketSplitGroup& subOrder) {
  QStringList lines;
  for (int index = 0; index < subOrder.GetItemsCount(); ++index)
    if (const TBasketSplitItem& line = subOrder.GetItem(index); line.GetFileID() == entry.GetId())
      lines << Format(" %dx %s", {line.GetQuantity(), line.GetDescription()});
  return entry.GetItem()->GetDescription() + " |" + lines.join(',');
}

void AddProject(std::vector<TPurchaseItem>& items, const TBasketProjectReference& entry,
                const TBasketSplitGroup& subOrder) {
  const TBaseProject& project = *entry.GetItem();
  const TArticle& first = project.GetArticle(0);
  const int vat = subOrder.GetVatRate();
  if (IsPrintProject(project))
    return items.push_back(
        {first.GetForeign(), PrintDescription(entry, subOrder), 1, project.GetPrice(), vat});

  const QString name = dynamic_cast<const TPhotowallProject*>(&project)
                           ? project.GetDescription()
                           : first.GetGroupDescription() + " | " + first.GetDescription();
  items.push_back({first.GetForeign(), name, entry.GetQuantity(), project.GetPrice(), vat});
  for (const TCrossselling* extra : CrosssellingsOf(first))
    items.push_back({extra->GetArticle().GetForeign(), extra->GetDescription(), extra->GetQuantity(),
                     extra->GetArticle().GetPrice(), vat});
}

/// Each sub-order becomes an order that carries its own. The total holds one of the two, whatever the
/// portal's flags say.
void AddCharges(std::vector<TPurchaseItem>& items, const TBasket& basket) {
  const int vat = basket.GetSplitGroup(0).GetVatRate();
  TPurchaseItem delivery{"999998", _("Versandkosten"), 1, 0, vat},
      handling{"999997", _("Versandgebühr"), 1, 0, vat};
  for (int index = 0; index < basket.GetSplitGroupsCount(); ++index) {
    delivery.UnitPrice += basket.GetSplitGroup(index).GetDeliveryCost();
    handling.UnitPrice += basket.GetSplitGroup(index).GetHandlingCost();
  }
  items.push_back(basket.GoesHome() ? delivery : handling);
}
}  // namespace

std::vector<TPurchaseItem> PurchaseItemsOf(const TBasket& basket) {
  std::vector<TPurchaseItem> items;
  for (const TBasketProjectReference* entry : EntriesInReach(basket))
    if (const TBasketSplitGroup* subOrder = SubOrderOf(basket, entry->GetId()))
      AddProject(items, *entry, *subOrder);
  AddCharges(items, basket);
  if (const TVoucherInfo& voucher = basket.GetVoucher(); voucher.Active)
    items.push_back({voucher.Foreignid, voucher.Description, 1, basket.GetVoucherValue().Value,
                     basket.GetVoucherValue().VatRate});
  return items;
}
