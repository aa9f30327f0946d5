/*
 * Translates transfer options and loyalty programmes to their codes and back.
 */
#include "basket/model/BasketTypes.h"

#include "foundation/core/EnumTools.h"
#include "platform/text/Format.h"

namespace {
// The enum value is the index, so the order must match the enum: toCD is 2 and gives "CD". A new
// value needs its word at the same place.
const char* const Transfers[] = {"", "ON", "CD"};
const char* const BonusSystems[] = {"", "PB", "PBAT", "VL", "TM"};
}  // namespace

TTransferOption TTransferOptionHelper::Parse(const QString& text) {
  return FindWord<TTransferOption>(Transfers, text).value_or(toUnknown);
}
QString TTransferOptionHelper::ToString(TTransferOption option) { return Transfers[option]; }

TBonusSystemId TBonusSystemIdHelper::Parse(const QString& text) {
  if (const auto id = FindWord<TBonusSystemId>(BonusSystems, text)) return *id;
  Raise(EConversionError(Format("\"%s\" could not be converted", {text})));
}
QString TBonusSystemIdHelper::ToString(TBonusSystemId id) { return BonusSystems[id]; }
// Orders name bsiPointbackAT "PB", not "PBAT".
QString TBonusSystemIdHelper::ToOrderString(TBonusSystemId id) {
  return ToString(id == bsiPointbackAT ? bsiPointBack : id);
}
