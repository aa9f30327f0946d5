#include "basket/model/VoucherTypes.h"

#include "platform/text/Numbers.h"

bool TVoucherInfo::IsArticleAllocated(TProductGroup product, const QString& article) const {
  return Articles.isEmpty() || std::ranges::any_of(Articles, [&](const TVoucherArticle& each) {
           return each.GroupId == product && (each.Id.isEmpty() || each.Id == article);
         });
}

int TVoucherInfo::CalcValue(int total) const {
  qint64 value = 0;
  if (Typ == "VAE") value = Value;
  // Whole numbers are multiplied first: a half must be exactly a half to be rounded to the even side.
  if (Typ == "PCT") value = Round(static_cast<double>(total) * Value / 10000);
  return static_cast<int>(std::clamp<qint64>(value, 0, std::max(total, 0)));
}
