#include "ordering/transfer/OrderSettlement.h"

#include "ordering/transfer/AbortRequest.h"
#include "ordering/transfer/TransferMessages.h"
#include "platform/application/Messages.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

namespace {
QString PlacedText(const std::vector<TNotedOrder>& orders) {
  return Format(orders.size() == 1 ? _("Ihre letzte Bestellung ist angekommen.\rIhre Auftragsnummer: %s")
                                   : _("Ihre letzte Bestellung ist angekommen.\rIhre Auftragsnummern: %s"),
                {OrderNotes::NumbersOf(orders)}) +
         _("\r\rMit diesem Klick wurde nichts bestellt. Bitte löschen Sie aus dem\r"
           "Warenkorb, was schon bestellt ist, und klicken Sie für alles\randere noch einmal.");
}

QString ShopAwayText(const TBasket& basket) {
  const QString text =
      _("Eine frühere Bestellung ist noch offen,\rund der Shop ist im Moment nicht erreichbar.");
  if (basket.GetTransfer() == toCD) return text;
  return text + _("\r\rDeshalb wird jetzt nichts bestellt und nichts bezahlt.\rBitte versuchen Sie es später "
                  "erneut.");
}

QString ArrivedText(const TOrderNotes& notes) {
  const QString text =
      notes.Complete == coYes
          ? _("\r\rIhre Aufträge %s sind angekommen.\rSie werden freigegeben, sobald Sie wieder "
              "auf „Kaufen“ oder „Zur Zahlung“ klicken.")
      : notes.Orders.size() == 1
          ? _("\r\rIhr Auftrag %s ist möglicherweise schon vollständig angekommen.\rWir fragen "
              "nach, sobald Sie wieder auf „Kaufen“ oder „Zur Zahlung“ klicken.")
          : _("\r\rIhre Aufträge %s sind möglicherweise schon vollständig angekommen.\rWir "
              "fragen nach, sobald Sie wieder auf „Kaufen“ oder „Zur Zahlung“ klicken.");
  return Format(text, {OrderNotes::NumbersOf(notes.Orders)});
}

/// Whether the orders are placed, as far as that is up to this program. Refused: they are to be cancelled.
TShopAnswer Place(TKavOrder& kavOrder, const TOrderNotes& notes) {
  if (notes.Complete == coNo) return saRefused;
  const TWaitCursor cursor;
  const std::vector<TKavOrderInfo> orders = OrderNotes::InfosOf(notes.Orders);
  const TShopAnswer whole = notes.Complete == coYes ? saDone : kavOrder.AreWhole(orders);
  return whole == saDone && orders.size() > 1 ? kavOrder.ReleaseAgain(orders) : whole;
}
}  // namespace

bool TOrderSettlement::Settle(const IShoppingBasketModel& model, IUIServices& user) {
  TBasket& basket = model.GetBasket();
  const TOrderNotes notes = basket.GetOrderNotes();
  if (notes.IsEmpty()) return true;
  const TAbortRequest never;
  TKavOrder kavOrder(basket, model.GetSettings(), never, FPace);
  const bool mayGoOnAlone = basket.GetTransfer() == toCD;

  const TShopAnswer placed = Place(kavOrder, notes);
  // An impatient key must not answer the question that may follow.
  ForgetInput();
  if (placed == saDone) {
    user.ShowInfoMessage(PlacedText(notes.Orders));
    OrderNotes::Change(basket, [](TOrderNotes& changed) { changed = {}; });
    return false;
  }
  if (placed == saNone) {
    user.ShowWarningMessage(ShopAwayText(basket) + ArrivedText(notes));
    return mayGoOnAlone;
  }

  const TOrderCancellation cancellation = [&] {
    const TWaitCursor cursor;
    return CancelNotedOrders(basket, kavOrder, FWasPaid);
  }();
  ForgetInput();
  const TPortalXmlHelper portal(model.GetSettings(), Variables::xmlPortal);
  const QString cancelled = CancellationTexts::Cancelled(cancellation),
                refused = CancellationTexts::Refused(cancellation, portal);
  if (cancellation.IsOpen())
    user.ShowWarningMessage(ShopAwayText(basket) + cancelled + CancellationTexts::Open(cancellation, portal) +
                            refused);
  else if (cancellation.HasRefusal())
    user.ShowWarningMessage(
        _("Eine frühere Bestellung ist noch offen.\rDeshalb wird jetzt nichts bestellt.") + cancelled +
        refused);
  // The click may have been meant for the cancellation alone.
  else if (!cancelled.isEmpty())
    return user.GetUserConfirmation(_("Ihre letzte Bestellung wurde nicht abgeschlossen.") + cancelled +
                                    _("\r\rMöchten Sie den Warenkorb jetzt neu bestellen?")) == ctYes;
  ForgetRefused(basket, cancellation);
  return !cancellation.HasRefusal() && (!cancellation.IsOpen() || mayGoOnAlone);
}
