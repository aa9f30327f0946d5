#pragma once

#include "foundation/core/Types.h"

#include <QString>

#include <optional>

/// Offers a better article in place of the chosen one. The program has one, in TContext<IUpselling>.
class IUpselling : public IBaseInterface {
 public:
  /// The article to use; nothing when the user has given up.
  virtual std::optional<QString> Open(const QString& productId, const QString& articleId) = 0;
};
