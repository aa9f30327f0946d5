#include "basket/pricing/BasketEnrichment.h"

#include "basket/pricing/CartInfoReader.h"

void TBasketEnrichment::Get(TXmlNode xmlRoot, TBasket& basket) {
  const std::unique_ptr<TBasket> priced = TCartInfoReader().Read(xmlRoot);
  auto update = basket.BeginEvent();
  basket.SetTotalGross(priced->GetTotalGross());
  basket.SetTotalNet(priced->GetTotalNet());
  basket.SetTotalVat(priced->GetTotalVat());
  basket.SetVatRate(priced->GetVatRate());
  basket.ClearSplitGroups();
  for (int i = 0; i < priced->GetSplitGroupsCount(); ++i) basket.AddSplitGroup(priced->GetSplitGroup(i));
  basket.SetVoucherValue(priced->GetVoucherValue());
  update.EndEvent();
}

void TBasketEnrichment::Get(const QString& xml, TBasket& basket) {
  try {
    Get(TXmlDocument::FromBytes(xml.toUtf8())->Root(), basket);
  } catch (const std::exception& error) {
    Raise(EReadException(ExceptionMessage(error), TSource(xml)));
  }
}
