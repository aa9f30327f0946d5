#include "basket/checkout/BonusCardCheck.h"

#include "basket/customer/BonusSystemChecker.h"
#include "shell/state/Translation.h"

TBonusCardCheck ValidateBonusCard(const TBonusSystem& entered, const QString& prefix) {
  const QString number = entered.Id == bsiPointbackAT ? entered.CardId : prefix + entered.CardId;
  TBonusCardCheck check{{entered.Id, number}, false, _("Unbekannte Bonuskarte")};
  if (entered.Id == bsiPointBack || entered.Id == bsiPointbackAT) {
    check.IsValid = entered.Id == bsiPointBack ? TBonusSystemChecker::IsValidPointback(number)
                                               : TBonusSystemChecker::IsValidPointbackAT(number, prefix);
    check.Message = check.IsValid
                        ? _("Die eingegebene Pointback-Kartennummer\rwurde erfolgreich aktiviert!")
                        : _("Die eingegebene Pointback-Kartennummer\rkonnte nicht gefunden werden!");
  } else if (entered.Id == bsiVelunis) {
    check.IsValid = TBonusSystemChecker::IsValidVelunis(number);
    check.Message = check.IsValid
                        ? _("Die eingegebene Orsel Velunis Kartennummer\rwurde erfolgreich übernommen!")
                        : _("Die eingegebene Orsel Velunis Kartennummer\rist nicht korrekt, bitte "
                            "kontrollieren Sie Ihre Eingabe.");
  }
  return check;
}
