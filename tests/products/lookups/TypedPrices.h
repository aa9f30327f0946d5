#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "catalogue/model/SpecProduct.h"

/// What the basket asks of the typed catalogue for an article: by additives the chosen item of each sub-key,
/// by quantity the first range that holds it.
inline int TypedPrice(const TSpecArticlePrice& price, const TAdditiveChoice& choice, int quantity = 1) {
  if (const auto* scale = dynamic_cast<const TSpecArticleScalePrice*>(&price)) {
    for (int i = 0; i < scale->GetRangeItemCount(); ++i) {
      const auto& range = scale->GetSpecArticleScaleRangeItem(i);
      if (range.GetMin() <= quantity && quantity <= range.GetMax()) return range.GetValue();
    }
    return 0;
  }
  const auto& base = dynamic_cast<const TSpecArticleBasePrice&>(price);
  if (choice.Count() == 0 || base.GetSubKeysCount() == 0) return base.GetValue();
  QStringList key;
  for (int i = 0; i < base.GetSubKeysCount(); ++i) key += choice.Get(base.GetSubKey(i).toUpper());
  return base.GetItems(key.join(';'));
}
