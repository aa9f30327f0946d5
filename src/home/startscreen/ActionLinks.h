#pragma once

#include <QStringList>

class TCategories;
class TProductNavigation;
class TProductStart;
class TStartScreen;

/// A link that steers the start screen: "SELECTPRODUCT;headline", "SELECTCATEGORY;headline;category" or
/// "SELECTARTICLE;product;article". Browsers hand it over as the end of a path.
struct TActionLink {
  explicit TActionLink(const QString& text);
  bool IsKnown() const;
  bool HasParts(qsizetype count, const char* method) const;  ///< logs when there are fewer

  QString Keyword;  ///< in upper case
  QStringList Parts;
};

class TActionLinks {
 public:
  TActionLinks(TStartScreen& screen, TProductNavigation& products, TCategories& categories,
               TProductStart& productStart)
      : FScreen(screen), FProducts(products), FCategories(categories), FProductStart(productStart) {}

  /// Does nothing while the start screen is being rebuilt or a product is being started.
  void ExecuteActionLink(const QString& link);

 private:
  void ExecuteProductLink(const TActionLink& link);
  void ExecuteCategoryLink(const TActionLink& link);
  void ExecuteArticleLink(const TActionLink& link);

  TStartScreen& FScreen;
  TProductNavigation& FProducts;
  TCategories& FCategories;
  TProductStart& FProductStart;
};
