#include "basket/model/VoucherTypes.h"

#include "platform/text/Numbers.h"

bool TVoucherInfo::IsArticleAllocated(TProductGroup product, const QString& article) const {
  return Articles.isEmpty() || std::ranges::any_of(Articles, [&](const TVoucherArticle& each) {
           return each.GroupId == product && (each.Id.isEmpty() || each.Id == article);
         });
}

int TVoucherInfo::CalcValue(int total) const {
  if (Typ == "VAE") return std::min(Value, total);
  // Whole numbers are multiplied first: a half must be exactly a half to be rounded to the even side.
  return Typ == "PCT" ? static_cast<int>(Round(static_cast<double>(total) * Value / 10000)) : 0;
}
