#pragma once

#include "catalogue/model/ArticleDetails.h"
#include "catalogue/model/VariantTable.h"

/// Texts and prices of articles. Amounts are hundredths of the currency unit, rates hundredths of a percent.

/// A tile of the start screen.
class TSpecDescription : public TValueObject {
 public:
  const TSpecDescriptionLine& GetDescriptionLine(int index) const { return FDescriptionLines.at(index); }
  int GetDescriptionLineCount() const { return static_cast<int>(FDescriptionLines.size()); }
  void AddDescriptionLine(const TSpecDescriptionLine& line) { FDescriptionLines.append(line); }

 private:
  QList<TSpecDescriptionLine> FDescriptionLines;
};

/// Either a base price or a scale price; a dynamic cast tells.
class TSpecArticlePrice : public TValueObject {
  VALUE(QString, Description)
  VALUE(int, Vat)
};

/// One price, or one for each choice of additives.
class TSpecArticleBasePrice : public TSpecArticlePrice {
  VALUE(int, Value)

 public:
  /// The price for the chosen items in the order of the sub-keys, joined by ";". Raises
  /// EKeyNotFoundException.
  int GetItems(const QString& key) const { return FItems.Get(key); }
  QList<QString> GetItemsKeys() const { return FItems.Keys(); }
  /// Raises EKeyDuplicatedException.
  void AddItem(std::string_view key, int value) { FItems.Add(key, value); }
  const QString& GetSubKey(int index) const { return FSubKeys.at(index); }
  int GetSubKeysCount() const { return static_cast<int>(FSubKeys.size()); }
  void AddSubKey(const QString& name) { FSubKeys.append(name); }

 private:
  TVariantTable FItems;
  QList<QString> FSubKeys;
};

class TSpecArticleScaleRangeItem : public TValueObject {
  VALUE(int, Min)
  VALUE(int, Max)
  VALUE(int, Value)
};

/// A price for each range of quantities, in the order of the file; ranges may overlap.
class TSpecArticleScalePrice : public TSpecArticlePrice {
 public:
  const TSpecArticleScaleRangeItem& GetSpecArticleScaleRangeItem(int index) const {
    return FRanges.at(index);
  }
  int GetRangeItemCount() const { return static_cast<int>(FRanges.size()); }
  void AddItem(const TSpecArticleScaleRangeItem& item) { FRanges.append(item); }

 private:
  QList<TSpecArticleScaleRangeItem> FRanges;
};

class TSpecArticle : public TValueObject {
  VALUE(QString, Id)
  VALUE(QString, ArticleDescription)
  VALUE(bool, Bulky)
  VALUE(std::shared_ptr<const TSpecArticlePrice>, Price)

 public:
  /// Null when the article has none of that kind.
  std::shared_ptr<const TSpecDescription> GetDescription(TTileType tileType) const;
  bool HasDescription(TTileType tileType) const { return FDescriptions.Contains(tileType); }
  void AddDescription(TTileType tileType, std::shared_ptr<const TSpecDescription> description);

 private:
  TDictionary<TTileType, std::shared_ptr<const TSpecDescription>> FDescriptions;
};
