#pragma once

#include "catalogue/model/MasterdataTools.h"
#include "platform/xml/Xml.h"

/// Prices of articles, in hundredths of the currency and as the catalogue states them: nothing is added or
/// rounded. What has no price gives 0, or the text of 0. For the user-interface thread.
///
/// Names and values of additives are lists separated by ";", such as "pages;surface" and "24;MAT". Articles
/// sold by additive are named by a key "article;additive;price id".
namespace PortalTools {

/// Whether the article has a price in the shop's currency. Without one the basket takes no project of it.
bool IsSold(const QString& productId, const QString& articleId);

/// The price of an article as it is configured. `itemsId` and `count` name a surcharge ("PAGES" and the
/// number of pages); the count also finds the price for a quantity.
int GetPrice(const QString& productId, const QString& articleId, const QString& itemsId, const QString& count,
             const QString& additiveNames, const QString& additiveValues);
int GetArticlePrice(const QString& productId, const QString& articleKey, int quantity = 1);
int GetArticlePriceAdditive(const QString& productId, const QString& articleId, const QString& additiveNames,
                            const QString& additiveValues);

/// The lowest price of what can be chosen. Those that give a text add the currency, and "ab " where the price
/// depends on the quantity.
int GetArticleMinPrice(const QString& productId, const QString& articleId);
QString GetArticleMinPriceStr(const QString& productId, const QString& articleKey);
int GetArticleMinPriceAdditive(const QString& productId, const QString& articleId,
                               const QString& additiveName, const QString& additiveValue);
QString GetArticleMinPriceAdditiveStr(const QString& productId, const QString& articleId,
                                      const QString& additiveNames, const QString& additiveValues);
/// `mapping` holds chosen items by the name of their additive; an empty one is still open. What the price
/// does not depend on is passed over.
int GetArticleMinPriceWithMapping(const QString& productId, const QString& articleId,
                                  const TAdditiveChoice& mapping);
/// Of all articles that the children of `cell` name.
int GetMinPriceCell(const QString& productId, TXmlNode cell);

/// What stands before the article's price, such as "ab".
QString GetArticleHintPrice(const QString& productId, const QString& articleId);

bool IsPriceScaled(const QString& productId, const QString& articleId);
/// Whether the lowest price holds only for several pieces.
bool IsCheaperByQuantity(const QString& productId, const QString& articleId);
/// Shows how the prices of these articles fall with the quantity. Each entry is the code of the product,
/// directly followed by the id of the article. True when the user does not want to see it again.
bool GetPriceScalingInfo(const QStringList& articles, bool showDisableBox);

}  // namespace PortalTools
