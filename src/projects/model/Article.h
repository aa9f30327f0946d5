#pragma once

#include "catalogue/model/DefProduct.h"
#include "catalogue/model/SpecProduct.h"
#include "foundation/core/Entity.h"
#include "foundation/core/EntityValue.h"

/// An article of a project: what the customer chose, and what the catalogue says of it.
///
/// The catalogue's part is empty until the Resolve methods have run, in the order in which they stand here:
/// the price of a print counts all prints of its project, and the texts depend on the additives.
class TArticle : public TChildEntity {
  LOGGED_CLASS(TArticle)
  ENTITY_VALUE(QString, Id)
  ENTITY_VALUE(TProductGroup, Group)

 public:
  /// Empty, of the same class.
  virtual std::unique_ptr<TArticle> CreateSame() const { return std::make_unique<TArticle>(); }
  /// A copy without a parent.
  std::unique_ptr<TArticle> Copy() const;
  void Assign(const TEntity& source) override;

  /// Raise EKeyNotFoundException for an article that the catalogue does not have. The more pieces are ordered
  /// together, the less one of them may cost; for a number without a price EInvalidParamException is raised.
  virtual void ResolvePrice(const TSpecProduct& specProduct, int pieces = 1);
  virtual void ResolveDescription(const TSpecProduct& specProduct);
  void ResolveGroupDescription(const TSpecProduct& specProduct);
  virtual void ResolveForeign(const TDefProduct& defProduct);
  void ResolveBulky(const TSpecProduct& specProduct);

  /// How many pieces of it the project holds.
  virtual int GetPieces() const { return 1; }
  int GetPrice() const { return FPrice; }  ///< of one piece, in hundredths
  const QString& GetDescription() const { return FDescription; }
  const QString& GetGroupDescription() const { return FGroupDescription; }
  const QString& GetForeign() const { return FForeign; }  ///< the number under which it is ordered
  bool GetBulky() const { return FBulky; }

 protected:
  /// The pieces are counted only where the price depends on them.
  void ResolvePriceFor(const TSpecProduct& specProduct, const std::function<int()>& pieces);
  void SetPrice(int value) { Set(FPrice, value); }
  void SetDescription(const QString& value) { Set(FDescription, value); }
  void SetForeign(const QString& value) { Set(FForeign, value); }

 private:
  template <class T>
  void Set(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Change();
  }

  int FPrice = 0;
  QString FDescription, FGroupDescription, FForeign;
  bool FBulky = false;
};
