#include "foundation/tools/ColumnFilters.h"

#include "foundation/core/Exceptions.h"

#include <algorithm>

void TColumnFilters::SetFilter(const QString& column, const QString& value, TExpressionType expressionType) {
  if (value.isEmpty())
    DeleteFilter(column);
  else
    FFilters[column] = {value, expressionType};
}

const TColumnFilter& TColumnFilters::GetFilter(const QString& column) const {
  const auto found = FFilters.find(column);
  if (found == FFilters.end())
    Raise(EKeyNotFoundException("There is no filter for this column", TKeyName(column)));
  return found->second;
}

bool TColumnFilters::Matches(const std::function<QString(const QString& column)>& valueOf) const {
  return std::all_of(FFilters.begin(), FFilters.end(), [&](const auto& filter) {
    const auto& [column, wanted] = filter;
    const QString value = valueOf(column);
    return wanted.ExpressionType == etLike ? value.contains(wanted.Value, Qt::CaseInsensitive)
                                           : value.compare(wanted.Value, Qt::CaseInsensitive) == 0;
  });
}
