#pragma once

#include "catalogue/model/SpecArticle.h"

/// Texts and prices of products. Asking for an id that is not there raises EKeyNotFoundException, adding one
/// twice EKeyDuplicatedException.

/// A way of shipping; the price is a pair of currency and amount.
class TSpecDelivery : public TValueObject {
  VALUE(QString, Shipper)
  VALUE(QString, Description)
  VALUE(TValuePair, Price)
};

class TSpecHandling : public TValueObject {
  VALUE(QString, Description)
  VALUE(int, Price)
};

struct TSpecAdditivesEntry {
  QString GroupId, DisplayName, ItemId, ItemDescription;
};

/// What additives and their items are called. The case of an additive's id does not count, that of an item's
/// does.
class TSpecAdditives : public TValueObject {
 public:
  const QString& GetDisplayNames(const QString& groupId) const {
    return FDisplayNames.Get(groupId.toLower());
  }
  const QString& GetItems(const QString& groupId, const QString& itemId) const;
  bool GetIsEmpty() const { return FDisplayNames.Count() == 0; }
  const QList<QString>& GetGroupIds() const { return FDisplayNames.Keys(); }
  void AddItem(const TSpecAdditivesEntry& item);

 private:
  TDictionary<QString, QString> FItems, FDisplayNames;
};

class TSpecProduct : public TValueObject {
  VALUE(TProductGroup, Id)
  VALUE(QString, Description)
  VALUE(std::shared_ptr<const TSpecHandling>, Handling)

 public:
  using TArticle = std::shared_ptr<const TSpecArticle>;
  const TArticle& GetArticles(const QString& articleId) const { return FArticles.Get(articleId); }
  bool HasArticle(const QString& articleId) const { return FArticles.Contains(articleId); }
  const QList<QString>& GetArticleNames() const { return FArticles.Keys(); }
  void AddArticle(const TArticle& article) { FArticles.Add(article->GetId(), article); }

  /// Where the shop works with others, the first that it names. Null without any.
  const TSpecDelivery* FindDelivery(const QString& shipper) const {
    const TSpecDelivery* delivery = FDeliveries.Find(shipper);
    return delivery || FDeliveries.Count() == 0 ? delivery : FDeliveries.Find(FDeliveries.Keys().first());
  }
  void AddDelivery(const TSpecDelivery& delivery) { FDeliveries.Add(delivery.GetShipper(), delivery); }

  const QString& GetSurface(const QString& surfaceId) const { return FSurfaces.Get(surfaceId); }
  void AddSurface(const QString& id, const QString& description) { FSurfaces.Add(id, description); }
  const QString& GetAspectRatio(const QString& aspectRatioId) const {
    return FAspectRatios.Get(aspectRatioId);
  }
  void AddAspectRatio(const QString& id, const QString& description) { FAspectRatios.Add(id, description); }

 private:
  TDictionary<QString, TArticle> FArticles;
  TDictionary<QString, TSpecDelivery> FDeliveries;
  TDictionary<QString, QString> FSurfaces, FAspectRatios;
};

/// A product whose articles have additives.
class TSpecDesignProduct : public TSpecProduct {
  VALUE(TSpecAdditives, Additives)
};

/// Texts and prices of the whole catalogue.
class TSpecProductList : public TValueObject,
                         public TDictionary<TProductGroup, std::shared_ptr<const TSpecProduct>> {};
