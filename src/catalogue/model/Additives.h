#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/ValueObject.h"

#include <QList>

#include <algorithm>
#include <memory>
#include <vector>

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

/// An additive whose items are of that kind. Each has few of them, but the catalogue tens of thousands, and
/// every start reads them all: they are looked through, for an index would cost more than it saves.
template <class Item>
class TDefItemsAdditive : public TDefAdditive {
 public:
  using TItem = std::shared_ptr<const Item>;
  /// Raises EKeyNotFoundException.
  const TItem& GetItems(const QString& itemId) const {
    const auto found = Find(itemId);
    if (found == FItems.end()) Raise(EKeyNotFoundException("Key not found in dictionary", TKeyName(itemId)));
    return *found;
  }
  bool HasItem(const QString& itemId) const { return Find(itemId) != FItems.end(); }
  QList<QString> GetItemsKeys() const {
    QList<QString> ids;
    for (const TItem& item : FItems) ids.append(item->GetId());
    return ids;
  }
  /// Raises EKeyDuplicatedException.
  void AddItem(const TItem& item) {
    const QString& id = item->GetId();
    if (HasItem(id)) Raise(EKeyDuplicatedException("duplicated key in dictionary", TKeyName(id)));
    FItems.push_back(item);
  }

 private:
  auto Find(const QString& itemId) const {
    return std::ranges::find_if(FItems, [&](const TItem& item) { return item->GetId() == itemId; });
  }

  std::vector<TItem> FItems;
};

/// The choice of the number of pages, with the id "pages".
class TDefPageAdditive : public TDefItemsAdditive<TDefPageAdditiveItem> {
  VALUE(int, Min)
  VALUE(int, Max)
};

/// Any other choice. Its items are colours, pairs of colours or pictures.
class TDefMiscAdditive : public TDefItemsAdditive<TDefMiscAdditiveItem> {
  VALUE(QString, Kind)
  VALUE(bool, Dialog)
};
