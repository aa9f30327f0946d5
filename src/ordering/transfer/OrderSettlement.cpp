#include "ordering/transfer/OrderSettlement.h"

#include "ordering/transfer/AbortRequest.h"
#include "ordering/transfer/TransferMessages.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

namespace {
QString PlacedText(const std::vector<TNotedOrder>& orders) {
  return Format(
      orders.size() == 1
          ? _("Ihre letzte Bestellung ist angekommen.\r"
              "Ihre Auftragsnummer: %s\r\rDer Warenkorb ist unverändert. Wenn Sie ihn noch einmal\r"
              "bestellen möchten, klicken Sie bitte noch einmal.")
          : _("Ihre letzte Bestellung ist angekommen.\r"
              "Ihre Auftragsnummern: %s\r\rDer Warenkorb ist unverändert. Wenn Sie ihn noch einmal\r"
              "bestellen möchten, klicken Sie bitte noch einmal."),
      {OrderNotes::NumbersOf(orders)});
}

QString ShopAwayText(const TBasket& basket) {
  const QString text =
      _("Eine frühere Bestellung ist noch offen,\rund der Shop ist im Moment nicht erreichbar.");
  if (basket.GetTransfer() == toCD) return text;
  return text + _("\r\rDeshalb wird jetzt nichts bestellt und nichts bezahlt.\rBitte versuchen Sie es später "
                  "erneut.");
}

QString NotReleasedText(const std::vector<TNotedOrder>& orders) {
  return Format(_("\r\rIhre Aufträge %s sind angekommen.\rSie werden freigegeben, sobald Sie wieder "
                  "auf „Kaufen“ oder „Zur Zahlung“ klicken."),
                {OrderNotes::NumbersOf(orders)});
}
}  // namespace

bool TOrderSettlement::Settle(const IShoppingBasketModel& model, IUIServices& user) {
  TBasket& basket = model.GetBasket();
  const TOrderNotes notes = basket.GetOrderNotes();
  if (notes.IsEmpty()) return true;
  const TAbortRequest never;
  TKavOrder kavOrder(basket, model.GetSettings(), never, FPace);
  const bool mayGoOnAlone = basket.GetTransfer() == toCD;

  if (notes.AreComplete) {
    const TShopAnswer released =
        notes.Orders.size() == 1 ? saDone : kavOrder.ReleaseAgain(OrderNotes::InfosOf(notes.Orders));
    if (released == saDone) {
      user.ShowInfoMessage(PlacedText(notes.Orders));
      OrderNotes::Change(basket, [](TOrderNotes& changed) { changed = {}; });
      return false;
    }
    if (released == saNone) {
      user.ShowWarningMessage(ShopAwayText(basket) + NotReleasedText(notes.Orders));
      return mayGoOnAlone;
    }
  }

  const TOrderCancellation cancellation = [&] {
    const TWaitCursor cursor;
    return CancelNotedOrders(basket, kavOrder, FWasPaid);
  }();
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
