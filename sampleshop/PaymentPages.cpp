#include "sampleshop/PaymentPages.h"

#include <QLocale>
#include <QUuid>

namespace {
constexpr auto BillAndChoices = R"(<style>
header { display: none; }
main { max-width: 940px; padding: 16px 24px; }
.cards { align-items: flex-start; }
.bill { flex: 2 1 420px; padding: 8px 20px; }
.bill table { margin: 0; }
.bill td, .bill th { vertical-align: top; }
.bill :is(td, th) + * { padding: 8px 0 8px 20px; text-align: right; white-space: nowrap; }
.bill tfoot th { border: 0; font-size: 18px; color: #17625d; }
.choices { flex: 1 1 260px; padding: 16px 20px; }
.choices p:first-child { margin: 0; }
.choices .button { display: block; width: 100%; margin-bottom: 14px; text-align: center; }
.choices p { margin: 6px 0 0; }
</style>
<p class="quiet">Eine Probezahlung: Sie brauchen weder Karte noch Passwort.</p>
<div class="cards"><div class="card bill"><table>
<thead><tr><th>Artikel</th><th>Anzahl</th><th>Preis</th></tr></thead><tbody>%1</tbody>
<tfoot><tr><th>Summe</th><th></th><th>%2</th></tr></tfoot></table></div>
<div class="card choices">%3</div></div>)";
}

qint64 SumOf(const TBill& bill) {
  qint64 sum = 0;
  for (const TBillItem& item : bill) sum += item.Quantity * item.UnitPrice;
  return sum;
}

QString Euros(qint64 hundredths) {
  return QLocale(QLocale::German).toString(static_cast<double>(hundredths) / 100, 'f', 2) + " €";
}

TShopPage PaymentPage(const QString& title, const TBill& bill, const QString& choices) {
  QString rows;
  for (const TBillItem& item : bill)
    rows += QString("<tr><td>%1</td><td>%2</td><td>%3</td></tr>")
                .arg(item.Name.toHtmlEscaped(), QString::number(item.Quantity),
                     Euros(item.Quantity * item.UnitPrice));
  return {title, QString(BillAndChoices).arg(rows, Euros(SumOf(bill)), choices), false};
}

QString NewPaymentId(const QString& prefix) {
  return prefix + QUuid::createUuid().toString(QUuid::Id128).toUpper();
}
