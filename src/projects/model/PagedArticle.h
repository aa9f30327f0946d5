#pragma once

#include "projects/model/Article.h"

/// Another article that the customer took along with this one.
class TCrossselling : public TChildEntity {
  LOGGED_CLASS(TCrossselling)
  ENTITY_VALUE(int, Id)
  ENTITY_VALUE(QString, Title)
  ENTITY_VALUE(int, Quantity)

 public:
  using TChildEntity::TChildEntity;
  void Assign(const TEntity& source) override;

  /// Changes inside it are not told: the catalogue's part of it is filled whenever prices are computed.
  TArticle& GetArticle() { return FArticle; }
  const TArticle& GetArticle() const { return FArticle; }
  void SetArticle(const TArticle& value) { FArticle.Assign(value); }
  QString GetDescription() const;

 private:
  TArticle FArticle;
};

/// An article with pages that the customer designs: a book, a calendar, a card. Sections and components are
/// the catalogue's, as they were when the project was made.
class TPagedArticle : public TArticle {
  LOGGED_CLASS(TPagedArticle)

 public:
  std::unique_ptr<TArticle> CreateSame() const override { return std::make_unique<TPagedArticle>(); }
  void Assign(const TEntity& source) override;

  void ResolvePrice(const TSpecProduct& specProduct, int pieces = 1) override;
  void ResolveDescription(const TSpecProduct& specProduct) override;
  void ResolveForeign(const TDefProduct& defProduct) override;

  /// The chosen additives. The case of their ids does not count; they are listed in lower case, in the order
  /// in which they came. Raises EKeyNotFoundException.
  const QString& GetAdditive(const QString& id) const { return FAdditives.Get(id.toLower()); }
  bool HasAdditive(const QString& id) const { return FAdditives.Contains(id.toLower()); }
  const QList<QString>& GetAdditivesKeysOrdered() const { return FAdditives.Keys(); }
  void AddOrSetAdditive(const QString& id, const QString& value);

  using TSection = std::shared_ptr<const TDefArticleBaseSection>;
  const TSection& GetSections(int index) const { return FSections.at(index); }
  int GetSectionCount() const { return static_cast<int>(FSections.size()); }
  void AddSection(const TSection& section);

  using TComponent = std::shared_ptr<const TDefArticleComponent>;
  const TComponent& GetComponents(int index) const { return FComponents.at(index); }
  int GetComponentCount() const { return static_cast<int>(FComponents.size()); }
  void AddComponent(const TComponent& component);

  /// In the order in which they were added. Raises EKeyNotFoundException.
  TCrossselling& GetCrossselling(int id) const { return *FCrosssellings.Get(id); }
  const QList<int>& GetCrosssellingsKeysOrdered() const { return FCrosssellings.Keys(); }
  /// Adds a copy. Raises EKeyException for an id that is there already.
  void AddCrossselling(const TCrossselling& item);
  /// Raises EKeyException for an id that is not there.
  void DeleteCrossselling(int id);

 private:
  QString GetAdditivesDescription(const TSpecProduct& specProduct) const;
  /// The values of the additives that a price or an order number depends on, joined by ";".
  template <class T>
  QString GetVariantKey(const T& item) const;

  TDictionary<QString, QString> FAdditives;
  QList<TSection> FSections;
  QList<TComponent> FComponents;
  TDictionary<int, std::unique_ptr<TCrossselling>> FCrosssellings;
};
