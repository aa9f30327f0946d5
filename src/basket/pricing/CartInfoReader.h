#pragma once

#include "basket/model/Basket.h"
#include "foundation/xml/BaseNodeReader.h"
#include "foundation/xml/DomXmlWrapper.h"

/// Reads the description of a cart, as TBasketSplitting makes it.
class TCartInfoReader : public TBaseNodeReader {
  LOGGED_CLASS(TCartInfoReader)

 public:
  /// A basket that holds nothing but totals, sub-orders and the voucher's value. Raises EReadException.
  std::unique_ptr<TBasket> Read(TXmlNode root) const;

 private:
  TXmlNode Required(TXmlNode parent, const QString& name) const;
  template <class T>
  void ReadTotals(TXmlNode node, T& target) const;
  void ReadSubCart(TXmlNode node, TBasketSplitGroup& group) const;
  void ReadProduct(TXmlNode node, TBasketSplitItem& item) const;
  TVoucherValue ReadVoucher(TXmlNode node) const;

  const TDomXmlWrapper FXml;
};
