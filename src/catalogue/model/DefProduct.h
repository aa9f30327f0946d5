#pragma once

#include "catalogue/model/Articles.h"

/// Products as the master data define them: what there is, and how it is built. Asking for an id that is not
/// there raises EKeyNotFoundException, adding one twice EKeyDuplicatedException.
class TDefProduct : public TValueObject {
  VALUE(TProductGroup, Id)
  VALUE(bool, Enabled)
  VALUE(QString, Group)   ///< of the part of an order that it belongs to
  VALUE(QString, Module)  ///< the word of its editor, see TryStrToProjectModule
  VALUE(QString, Vat)     ///< "standard", or reduced

 public:
  using TArticle = std::shared_ptr<const TDefArticle>;
  const TArticle& GetDefArticle(const QString& id) const { return FArticles.Get(id); }
  const QList<QString>& GetArticleKeys() const { return FArticles.Keys(); }
  void AddArticle(const TArticle& article);

 private:
  TDictionary<QString, TArticle> FArticles;
};

class TDefProductSurface : public TValueObject {
  VALUE(QString, Id)
  VALUE(QString, Foreign)  ///< the end of the number under which a print is ordered
  VALUE(QString, Description)
};

class TDefAspectRatio : public TValueObject {
  VALUE(QString, Id)
  VALUE(QString, Description)
};

/// Prints of photos.
class TDefPrintProduct : public TDefProduct {
 public:
  const TDefAspectRatio& GetDefAspectRatio(const QString& id) const { return FDefAspectRatios.Get(id); }
  const TDefProductSurface& GetDefProductSurface(const QString& id) const {
    return FDefProductSurfaces.Get(id);
  }
  void AddDefAspectRatio(const TDefAspectRatio& value) { FDefAspectRatios.Add(value.GetId(), value); }
  void AddDefProductSurface(const TDefProductSurface& value) {
    FDefProductSurfaces.Add(value.GetId(), value);
  }

 private:
  TDictionary<QString, TDefAspectRatio> FDefAspectRatios;
  TDictionary<QString, TDefProductSurface> FDefProductSurfaces;
};

class TDefProductHint : public TValueObject {
  VALUE(QString, Id)
  VALUE(QString, Filename)
};

class TDefGroupItem : public TValueObject {
  VALUE(QString, Id)
  VALUE(QString, Description)
  VALUE(QString, ImageFilename)
};

/// One question of an option group, with its answers.
class TDefGroupItems : public TValueObject {
  VALUE(QString, Id)
  VALUE(QString, Description)

 public:
  const TDefGroupItem& GetDefGroupItem(const QString& id) const { return FDefGroupItems.Get(id); }
  const QList<QString>& GetDefGroupItemKeys() const { return FDefGroupItems.Keys(); }
  void AddDefGroupItem(const TDefGroupItem& item) { FDefGroupItems.Add(item.GetId(), item); }

 private:
  TDictionary<QString, TDefGroupItem> FDefGroupItems;
};

/// Leads from a choice of options to an article.
class TDefGroup : public TValueObject {
  VALUE(QString, Id)

 public:
  const TDefGroupItems& GetDefGroupItems(const QString& id) const { return FDefGroupItems.Get(id); }
  const QList<QString>& GetDefGroupItemsKeysOrdered() const { return FDefGroupItems.Keys(); }
  void AddDefGroupItems(const TDefGroupItems& items) { FDefGroupItems.Add(items.GetId(), items); }

  /// The article for the chosen items, one for each question in order, joined by ";".
  const QString& GetArticleMapping(const QString& key) const { return FArticleMapping.Get(key); }
  const QList<QString>& GetArticleMappingKeys() const { return FArticleMapping.Keys(); }
  void AddArticleMapping(const QString& key, const QString& articleId) {
    FArticleMapping.Add(key, articleId);
  }

 private:
  TDictionary<QString, TDefGroupItems> FDefGroupItems;
  TDictionary<QString, QString> FArticleMapping;
};

/// Everything that customers design.
class TDefDesignProduct : public TDefProduct {
 public:
  const TDefGroup& GetDefGroups(const QString& id) const { return FDefGroups.Get(id); }
  const TDefProductHint& GetDefProductHint(const QString& id) const { return FDefProductHint.Get(id); }
  void AddDefGroups(const TDefGroup& group) { FDefGroups.Add(group.GetId(), group); }
  void AddDefProductHint(const TDefProductHint& hint) { FDefProductHint.Add(hint.GetId(), hint); }

 private:
  TDictionary<QString, TDefGroup> FDefGroups;
  TDictionary<QString, TDefProductHint> FDefProductHint;
};

/// The master data of the whole catalogue.
class TDefProductList : public TValueObject,
                        public TDictionary<TProductGroup, std::shared_ptr<const TDefProduct>> {};
