#pragma once

#include "foundation/core/Dictionary.h"
#include "foundation/core/ValueObject.h"

/// Additives: what a customer may choose for an article, such as the number of pages or the paper.

/// A number of pages, and what depends on it.
class TDefPageAdditiveItem : public TValueObject {
  VALUE(QString, Id)  ///< the number, as a text
  VALUE(int, MaxFontSize)
  VALUE(int, Spine)
  VALUE(int, CoverWidth)  ///< -1 when the catalogue gives none
};

class TDefPageMarginAdditiveItem : public TDefPageAdditiveItem {
  VALUE(int, MarginLeft)
  VALUE(int, MarginRight)
};

class TDefMiscAdditiveItem : public TValueObject {
  VALUE(QString, Id)
  VALUE(bool, Active)
};

class TDefColorAdditiveItem : public TDefMiscAdditiveItem {
  VALUE(QString, Color)
};

class TDefFontColorAdditiveItem : public TDefColorAdditiveItem {
  VALUE(QString, FontColor)
};

class TDefImageAdditiveItem : public TDefMiscAdditiveItem {
  VALUE(QString, Description)
  VALUE(QString, ImageFilename)
};

class TDefAdditive : public TValueObject {
  VALUE(QString, DefaultValue)
  VALUE(QString, Description)
  VALUE(QString, Typ)

 public:
  /// In lower case, whatever the catalogue holds.
  const QString& GetId() const { return FId; }
  void SetId(const QString& value) { FId = value.toLower(); }

 private:
  QString FId;
};

/// The choice of the number of pages, with the id "pages".
class TDefPageAdditive : public TDefAdditive {
  VALUE(int, Min)
  VALUE(int, Max)

 public:
  using TItem = std::shared_ptr<const TDefPageAdditiveItem>;
  TItem GetItems(const QString& itemId) const {
    return FItems.Get(itemId);
  }  ///< raises EKeyNotFoundException
  bool HasItem(const QString& itemId) const { return FItems.Contains(itemId); }
  const QList<QString>& GetItemsKeys() const { return FItems.Keys(); }
  void AddItem(const TItem& item) { FItems.Add(item->GetId(), item); }  ///< raises EKeyDuplicatedException

 private:
  TDictionary<QString, TItem> FItems;
};

/// Any other choice. Its items are colours, pairs of colours or pictures.
class TDefMiscAdditive : public TDefAdditive {
  VALUE(QString, Kind)
  VALUE(bool, Dialog)

 public:
  using TItem = std::shared_ptr<const TDefMiscAdditiveItem>;
  TItem GetItems(const QString& itemId) const {
    return FItems.Get(itemId);
  }  ///< raises EKeyNotFoundException
  bool HasItem(const QString& itemId) const { return FItems.Contains(itemId); }
  const QList<QString>& GetItemsKeys() const { return FItems.Keys(); }
  void AddItem(const TItem& item) { FItems.Add(item->GetId(), item); }  ///< raises EKeyDuplicatedException

 private:
  TDictionary<QString, TItem> FItems;
};
