#pragma once

#include "foundation/core/LoggedObject.h"

#include <functional>
#include <map>

enum TExpressionType { etEqual, etLike };

struct TColumnFilter {
  QString Value;
  TExpressionType ExpressionType = etEqual;
};

/// What the user typed above the columns of a table. A row is shown when it passes the filters of all
/// columns. Upper and lower case are the same.
class TColumnFilters : public TLoggedInterfacedObject {
  LOGGED_CLASS(TColumnFilters)
 public:
  /// An empty value removes the column's filter.
  void SetFilter(const QString& column, const QString& value, TExpressionType expressionType);
  void DeleteFilter(const QString& column) { FFilters.erase(column); }
  bool HasFilterForColumn(const QString& column) const { return FFilters.contains(column); }
  /// Raises EKeyNotFoundException.
  const TColumnFilter& GetFilter(const QString& column) const;

  /// `valueOf` gives the row's text in a column.
  bool Matches(const std::function<QString(const QString& column)>& valueOf) const;

 private:
  std::map<QString, TColumnFilter> FFilters;
};
