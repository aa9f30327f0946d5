#include "basket/customer/BonusSystemChecker.h"

#include <QString>

namespace {

/// In both schemes the check digit fills the sum up to a multiple of ten. `worth` gets each digit, and
/// whether its position, counted from 1, is odd.
template <class F>
bool HasCheckDigit(const QString& number, int length, F worth) {
  if (number.size() != length) return false;
  int sum = 0;
  for (int i = 0; i < length; ++i) {
    const int digit = number[i].unicode() - '0';
    if (digit < 0 || digit > 9) return false;
    sum += worth(digit, i % 2 == 0);
  }
  return sum % 10 == 0;
}

bool IsEan13(const QString& number) {
  return HasCheckDigit(number, 13, [](int digit, bool isOdd) { return isOdd ? digit : 3 * digit; });
}

}  // namespace

bool TBonusSystemChecker::IsValidPointback(const QString& cardId) {
  return HasCheckDigit(cardId, 16,
                       [](int digit, bool isOdd) { return isOdd ? 2 * digit / 10 + 2 * digit % 10 : digit; });
}

bool TBonusSystemChecker::IsValidPointbackAT(const QString& cardId, const QString& prefix) {
  return IsValidPointback(cardId) && cardId.startsWith(prefix);
}

bool TBonusSystemChecker::IsValidVelunis(const QString& cardId) {
  return cardId.startsWith("90") && IsEan13(cardId);
}

bool TBonusSystemChecker::IsValidTamborin(const QString& cardId) {
  return cardId.startsWith("213") && IsEan13(cardId);
}
