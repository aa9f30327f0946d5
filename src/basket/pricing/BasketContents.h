#pragma once

#include "basket/model/Basket.h"
#include "projects/model/PagedArticle.h"

#include <vector>

/// Walks through what a basket holds.

/// The entries that can be ordered, in the basket's order. The others are out of reach: not loaded, or
/// without a price.
std::vector<TBasketProjectReference*> EntriesInReach(const TBasket& basket);
QStringList IdsOutOfReach(const TBasket& basket);

/// What was taken along with an article, or with all those of a project, in the order in which it was added.
std::vector<TCrossselling*> CrosssellingsOf(const TArticle& article);
std::vector<TCrossselling*> CrosssellingsOf(const TBaseProject& project);
/// By the id that a line of a sub-order holds. Raises EKeyNotFoundException.
TCrossselling& CrosssellingOf(const TBaseProject& project, const QString& id);

/// Prints carry their own quantities: that of their entry does not count.
bool IsPrintProject(const TBaseProject& project);
