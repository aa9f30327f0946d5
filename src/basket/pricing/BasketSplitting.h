#pragma once

#include "basket/model/Basket.h"
#include "basket/pricing/VatRates.h"
#include "catalogue/model/SpecProduct.h"
#include "foundation/config/PortalTypes.h"
#include "platform/xml/Xml.h"

/// Divides the basket into sub-orders and prices them. The result is a description of the cart, shaped like
/// the answer of a service; TBasketEnrichment brings it into the basket.
///
/// A sub-order names both its charges, and its total holds the one that fits the delivery. A voucher keeps
/// the basket in one piece; it stands beside the totals, below 0. Net amounts are not computed. A project
/// with which the sums would grow beyond what an order can hold goes out of reach.
class TBasketSplitting : public TLoggedInterfacedObject {
  LOGGED_CLASS(TBasketSplitting)

 public:
  TBasketSplitting(TBasketGroupSplitting splittingType, TVatRates vat,
                   std::shared_ptr<const TSpecProductList> specProducts,
                   std::shared_ptr<const TDefProductList> defProducts)
      : FSplittingType(splittingType),
        FVat(vat),
        FSpecProducts(std::move(specProducts)),
        FDefProducts(std::move(defProducts)) {}

  /// The projects must be resolved. Raises EReadException.
  std::shared_ptr<TXmlDocument> Get(const TBasket& basket) const;

 private:
  struct TLine;
  struct TSubCart;
  struct TSums;

  std::vector<TSubCart> Split(const TBasket& basket) const;
  QString SubCartIdOf(const TBasket& basket, TProductGroup group) const;
  /// The project's own lines and charges.
  TSubCart PriceProject(const TBasketProjectReference& entry) const;
  TLine LineOf(const QString& id, const QString& projectId, const TArticle& article) const;

  /// Gives the sub-order's total.
  int WriteSubCart(TXmlNode cart, const TSubCart& subCart, bool goesHome) const;
  void WriteVoucher(TXmlNode cart, const TBasket& basket, const TSubCart& only) const;

  const TBasketGroupSplitting FSplittingType;
  const TVatRates FVat;
  const std::shared_ptr<const TSpecProductList> FSpecProducts;
  const std::shared_ptr<const TDefProductList> FDefProducts;
};
