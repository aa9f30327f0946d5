#include "sampleshop/Purchases.h"

namespace {
QByteArray PurchaseKey(const QString& code, const QString& id) {
  return code.toUtf8() + ' ' + id.toUtf8().toPercentEncoding();
}
}  // namespace

void TPurchases::Confirm(const QString& code, const QString& id, qint64 amount) {
  FConfirmed.Add(PurchaseKey(code, id) + ' ' + QByteArray::number(amount));
}

void TPurchases::Cancel(const QString& code, const QString& id) { FCancelled.Add(PurchaseKey(code, id)); }

qint64 TPurchases::ReservedAmount(const QString& code, const QString& id) const {
  const QByteArray key = PurchaseKey(code, id);
  if (Cancelled().contains(key)) return -1;
  for (const QByteArray& line : Confirmed())
    if (line.startsWith(key + ' ')) return line.mid(key.size() + 1).toLongLong();
  return -1;
}
