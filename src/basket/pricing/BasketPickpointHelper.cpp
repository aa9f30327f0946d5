#include "basket/pricing/BasketPickpointHelper.h"

bool TBasketPickpointHelper::IsPickpointValid() const {
  return !FBasket.GoesToShop() || FBasket.GetTransfer() != toOnline || IsOpen(FBasket.GetPickpoint());
}

bool TBasketPickpointHelper::IsOpen(int id) const {
  const TPickPoint point = GetPickpoint(id);
  return point.Enabled && !point.Maintenance;
}

TPickPoint TBasketPickpointHelper::GetPickpoint(int id) const {
  return FPickpoints.GetPickPointExists(id) ? FPickpoints.GetPickPoint(id) : TPickPoint();
}

QString TBasketPickpointHelper::GetPickpointAddress() const {
  if (FBasket.GetPickpoint() <= 0) return {};
  const TPickPoint point = GetPickpoint(FBasket.GetPickpoint());
  QString address;
  for (const QString& line : {point.Name.trimmed(), point.Street.trimmed()})
    if (!line.isEmpty()) address += line + '\r';
  return address + point.Zip.trimmed() + ' ' + point.City.trimmed() + '\r' + point.Phone.trimmed();
}
