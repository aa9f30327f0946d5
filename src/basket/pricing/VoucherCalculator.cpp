#include "basket/pricing/VoucherCalculator.h"

#include "basket/pricing/Amounts.h"
#include "basket/pricing/BasketContents.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

TVoucherCalculator::TVoucherCalculator(std::shared_ptr<const TDefProductList> defProducts, TVatRates vat)
    : FDefProducts(std::move(defProducts)), FVat(vat) {
  if (!FDefProducts) Raise(EParamNotAssignedException("DefProducts"));
}

TVoucherValue TVoucherCalculator::GetVoucherValue(const TBasket& basket, int handlingPrice,
                                                  int shippingPrice) const {
  if (!basket.GetVoucher().Active) return {};
  try {
    return Calculate(basket, handlingPrice, shippingPrice);
  } catch (const std::exception& error) {
    LogExceptAction("GetVoucherValue", error, eaWrapped);
    Raise(EProcessingException("Error while calculating voucher-value"));
  }
}

TVoucherValue TVoucherCalculator::Calculate(const TBasket& basket, int handlingPrice,
                                            int shippingPrice) const {
  const TVoucherInfo& voucher = basket.GetVoucher();
  const TGoods goods = SumGoods(basket);
  if (goods.Positions < voucher.BasketMinPositions || goods.Standard + goods.Reduced < voucher.BasketMinValue)
    return {};

  const bool goesHome = basket.GoesHome(), goesToShop = basket.GoesToShop();
  qint64 total = goods.Covered;
  if (total > 0 && voucher.HandlingCharges && goesToShop) total += handlingPrice;
  if (total > 0 && voucher.ShippingCharges && goesHome) total += shippingPrice;

  TVoucherValue result;
  result.Value = voucher.CalcValue(CheckedAmount(total));
  result.VatRate = FVat.Dominant(goods.Reduced, goods.Standard);
  result.ResultCode = result.Value != 0 ? "VoucherCodeValid" : "VoucherCodeInvalid";
  if (result.Value == 0)
    result.Hint = (voucher.HandlingCharges && goesHome) || (voucher.ShippingCharges && goesToShop)
                      ? _("Aktivierter Gutschein ist bei dieser Versandoption nicht gültig!")
                      : _("Aktivierter Gutschein ist nicht für Produkt im Warenkorb gültig!");
  return result;
}

TVoucherCalculator::TGoods TVoucherCalculator::SumGoods(const TBasket& basket) const {
  for (const QString& id : IdsOutOfReach(basket))
    GetLogger()->Warn(QualifiedName("GetVoucherValue", this),
                      Format("Item in Project %s is missing and ignored in Voucher calculation", {id}));

  TGoods goods;
  for (const TBasketProjectReference* entry : EntriesInReach(basket)) {
    const TBaseProject& project = *entry->GetItem();
    const bool isCovered =
        basket.GetVoucher().IsArticleAllocated(project.GetProduct(), project.GetArticleId());
    // Extras go with their project, but a voucher may also be for them alone.
    const auto add = [&](TProductGroup group, const QString& article, qint64 amount) {
      (HasReducedVat(*FDefProducts, group) ? goods.Reduced : goods.Standard) += amount;
      if (isCovered || basket.GetVoucher().IsArticleAllocated(group, article)) goods.Covered += amount;
    };
    add(project.GetProduct(), project.GetArticleId(),
        qint64{project.GetPrice()} * (IsPrintProject(project) ? 1 : entry->GetQuantity()));
    for (const TCrossselling* crossselling : CrosssellingsOf(project))
      add(crossselling->GetArticle().GetGroup(), crossselling->GetArticle().GetId(),
          qint64{crossselling->GetArticle().GetPrice()} * crossselling->GetQuantity());
    ++goods.Positions;
  }
  return goods;
}
