#include "basket/pricing/BasketSplitting.h"

#include "basket/pricing/Amounts.h"
#include "basket/pricing/BasketContents.h"
#include "basket/pricing/Obstacles.h"
#include "basket/pricing/VoucherCalculator.h"
#include "platform/text/Text.h"
#include "projects/model/PrintArticle.h"

namespace {

constexpr int VatOfUnknownProduct = 1900;
constexpr char UsualShipper[] = "DHL";

void SetNumbers(TXmlNode node, std::initializer_list<std::pair<const char*, qint64>> numbers) {
  for (const auto& [name, value] : numbers) node.SetAttribute(name, QString::number(CheckedAmount(value)));
}

void AppendPrice(TXmlNode parent, const QString& name, qint64 gross, int vatRate) {
  SetNumbers(parent.Append(name), {{"gross", gross}, {"vatRate", vatRate}, {"net", 0}, {"vat", 0}});
}

}  // namespace

struct TBasketSplitting::TLine {
  QString Id, ProjectId, Foreign, Description;
  qint64 Quantity = 0, UnitGross = 0;
  int VatRate = 0;
  bool IsCrossselling = false;

  int TotalGross() const { return CheckedAmount(qint64{CheckedAmount(Quantity)} * CheckedAmount(UnitGross)); }
};

struct TBasketSplitting::TSubCart {
  QString Id;
  int HandlingPrice = 0, ShippingPrice = 0;
  std::vector<TLine> Lines;

  qint64 ItemCount() const {
    qint64 count = 0;
    for (const TLine& line : Lines) count += line.Quantity;
    return count;
  }
  void Take(const TSubCart& other) {
    HandlingPrice = std::max(HandlingPrice, other.HandlingPrice);
    ShippingPrice = std::max(ShippingPrice, other.ShippingPrice);
    std::ranges::copy(other.Lines, std::back_inserter(Lines));
  }
};

/// What the basket comes to at most.
struct TBasketSplitting::TSums {
  int Gross = 0, ItemCount = 0;

  /// Adds a project. Null when it fits in, else the line with which it does not; then nothing has changed.
  const TLine* Add(const TSubCart& project) {
    const TLine* current = nullptr;
    try {
      qint64 gross = qint64{Gross} + std::max(project.HandlingPrice, project.ShippingPrice);
      qint64 itemCount = ItemCount;
      for (const TLine& line : project.Lines) {
        current = &line;
        gross = CheckedAmount(gross + line.TotalGross());
        itemCount = CheckedAmount(itemCount + line.Quantity);
      }
      Gross = static_cast<int>(gross);
      ItemCount = static_cast<int>(itemCount);
      return nullptr;
    } catch (const ERangeCheckException&) {
      return current;
    }
  }
};

std::shared_ptr<TXmlDocument> TBasketSplitting::Get(const TBasket& basket) const {
  try {
    const std::vector<TSubCart> subCarts = Split(basket);
    auto description = TXmlDocument::Create("response");
    const TXmlNode cart = description->Root().Append("success").Append("data").Append("cart");
    qint64 itemCount = 0, total = 0;
    for (const TSubCart& subCart : subCarts) {
      total += WriteSubCart(cart, subCart, basket.GoesHome());
      itemCount += subCart.ItemCount();
    }
    SetNumbers(
        cart,
        {{"itemCount", itemCount}, {"totalGross", total}, {"totalNet", 0}, {"totalVat", 0}, {"vatRate", 0}});
    if (basket.GetVoucher().Active)
      WriteVoucher(cart, basket, subCarts.empty() ? TSubCart() : subCarts.front());
    return description;
  } catch (const std::exception& error) {
    LogExceptAction("Get", error, eaWrapped);
    Raise(EReadException("Splitting Error", TSource("")));
  }
}

std::vector<TBasketSplitting::TSubCart> TBasketSplitting::Split(const TBasket& basket) const {
  std::vector<TSubCart> subCarts;
  TSums sums;
  for (TBasketProjectReference* entry : EntriesInReach(basket)) {
    if (entry->GetItem()->GetArticleCount() == 0) continue;
    const TSubCart project = PriceProject(*entry);
    if (const TLine* tooMuch = sums.Add(project)) {
      tooMuch->IsCrossselling ? SetObstacle(*entry, obBoxNoPrice, tooMuch->Id)
                              : SetObstacle(*entry, obNoPrice);
      continue;
    }
    const QString id = SubCartIdOf(basket, entry->GetItem()->GetProduct());
    auto found =
        std::ranges::find_if(subCarts, [&id](const TSubCart& each) { return SameText(each.Id, id); });
    if (found == subCarts.end()) {
      found = subCarts.emplace(found);
      found->Id = id;
    }
    found->Take(project);
  }
  return subCarts;
}

QString TBasketSplitting::SubCartIdOf(const TBasket& basket, TProductGroup group) const {
  const auto* product = FDefProducts->Find(group);
  if (basket.GetVoucher().Active || FSplittingType == bgsNone || !product) return "default";
  return FSplittingType == bgsProductGroup ? (*product)->GetGroup() : (*product)->GetVat();
}

TBasketSplitting::TSubCart TBasketSplitting::PriceProject(const TBasketProjectReference& entry) const {
  const TBaseProject& project = *entry.GetItem();
  const TSpecProduct& product = *FSpecProducts->Get(project.GetProduct());
  TSubCart subCart;
  if (product.GetHandling()) subCart.HandlingPrice = std::max(0, product.GetHandling()->GetPrice());
  if (const TSpecDelivery* delivery = product.FindDelivery(UsualShipper))
    subCart.ShippingPrice = std::max(0, delivery->GetPrice().GetValue());

  // Prints of one size share a line, and so do the elements of a photo wall. Two projects never do: each has
  // its own scale price, and is ordered by its own lines.
  QHash<QString, size_t> lineOf;
  for (const auto& article : project.GetArticles()) {
    const auto* print = dynamic_cast<const TBasePrintArticle*>(article.get());
    const QString key = print ? article->GetId() : QString();
    if (!lineOf.contains(key)) {
      lineOf.insert(key, subCart.Lines.size());
      subCart.Lines.push_back(LineOf(article->GetId(), entry.GetId(), *article));
    } else if (!print) {
      TLine& whole = subCart.Lines[lineOf.value(key)];
      whole.UnitGross += article->GetPrice();
      whole.Foreign = article->GetForeign();
      whole.Description = article->GetDescription();
    }
    TLine& line = subCart.Lines[lineOf.value(key)];
    line.Quantity = print ? line.Quantity + print->GetQuantity() : entry.GetQuantity();

    for (const TCrossselling* crossselling : CrosssellingsOf(*article)) {
      TLine extra = LineOf(QString::number(crossselling->GetId()), entry.GetId(), crossselling->GetArticle());
      extra.Quantity = crossselling->GetQuantity();
      extra.IsCrossselling = true;
      subCart.Lines.push_back(extra);
    }
  }
  return subCart;
}

TBasketSplitting::TLine TBasketSplitting::LineOf(const QString& id, const QString& projectId,
                                                 const TArticle& article) const {
  const TProductGroup group = article.GetGroup();
  const int rate = HasReducedVat(*FDefProducts, group) ? FVat.Reduced : FVat.Standard;
  return {.Id = id,
          .ProjectId = projectId,
          .Foreign = article.GetForeign(),
          .Description = article.GetDescription(),
          .UnitGross = article.GetPrice(),
          .VatRate = FDefProducts->Contains(group) ? rate : VatOfUnknownProduct};
}

int TBasketSplitting::WriteSubCart(TXmlNode cart, const TSubCart& subCart, bool goesHome) const {
  qint64 reducedGoods = 0, standardGoods = 0;
  for (const TLine& line : subCart.Lines)
    (line.VatRate == FVat.Reduced ? reducedGoods : standardGoods) += line.TotalGross();
  const int vatRate = FVat.Dominant(reducedGoods, standardGoods);
  const int total = CheckedAmount(reducedGoods + standardGoods +
                                  (goesHome ? subCart.ShippingPrice : subCart.HandlingPrice));

  TXmlNode node = cart.Append("subCart");
  node.SetAttribute("id", subCart.Id);
  SetNumbers(node, {{"itemCount", subCart.ItemCount()},
                    {"totalGross", total},
                    {"vatRate", vatRate},
                    {"totalNet", 0},
                    {"totalVat", 0}});
  const TXmlNode charges = node.Append("charges");
  AppendPrice(charges, "shippingCharges", subCart.ShippingPrice, vatRate);
  AppendPrice(charges, "handlingCharges", subCart.HandlingPrice, vatRate);

  TXmlNode products = node.Append("products");
  for (const TLine& line : subCart.Lines) {
    TXmlNode product = products.Append("product");
    product.SetAttribute("id", line.Id);
    product.SetAttribute("projectId", line.ProjectId);
    SetNumbers(product, {{"quantity", line.Quantity}});
    if (line.IsCrossselling) product.SetAttribute("iscrossselling", "True");
    product.SetAttribute("foreign", line.Foreign);
    product.SetAttribute("description", line.Description);
    TXmlNode prices = product.Append("prices");
    AppendPrice(prices, "unitPrice", line.UnitGross, line.VatRate);
    SetNumbers(prices.Append("totalItemPrice"), {{"gross", line.TotalGross()}});
  }
  return total;
}

void TBasketSplitting::WriteVoucher(TXmlNode cart, const TBasket& basket, const TSubCart& only) const {
  const TVoucherValue value =
      TVoucherCalculator(FDefProducts, FVat).GetVoucherValue(basket, only.HandlingPrice, only.ShippingPrice);
  TXmlNode voucher = cart.Append("voucher");
  voucher.SetAttribute("description", basket.GetVoucher().Description);
  if (value.IsValid()) SetNumbers(voucher.Append("value"), {{"gross", -value.Value}, {"vat", value.VatRate}});
  TXmlNode result = voucher.Append("result");
  result.Append("code").SetText(value.ResultCode);
  result.Append("message").SetText(value.Hint);
}
