#pragma once

#include "catalogue/model/ProductTypes.h"

#include <QString>

/// The texts of an article tile as HTML, in the fonts that the portal gives them.
namespace TileTexts {

/// Empty when the catalogue has none in the user's language.
QString GetArticleTitle(const QString& productId, const QString& articleId);
/// Of the kind of tile, else the article's usual one. Never raises: what is wrong is logged, and the text so
/// far given.
QString GetArticlesDescription(const QString& productId, const QString& articleId, TTileType tileType);

}  // namespace TileTexts
