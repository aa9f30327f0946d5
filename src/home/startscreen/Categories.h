#pragma once

#include "platform/xml/Xml.h"

class TArticlePanel;
class TStartPage;
class TStartScreen;

/// The categories of the chosen product: the box "CATEGORIESCOMBO" that lists them, and the tiles of the one
/// that is chosen in it.
class TCategories {
 public:
  TCategories(TStartScreen& screen, TArticlePanel& articles, TStartPage& startPage)
      : FScreen(screen), FArticles(articles), FStartPage(startPage) {}
  /// Once, when the controls are built.
  void Connect();

  /// Lists the categories of a headline; with `click` its first one is shown. What fails is logged, and the
  /// start screen stays as far as it was built.
  void GetCategories(const QString& headlineId, bool click);
  void SelectCategory(const QString& headlineId, const QString& categoryId);
  /// The ids of headline and category; empty while none is chosen.
  QString GetSelectedCategory() const;
  void ClearCategories();

 private:
  void ListCategories(TXmlNode headline);
  void CategoriesComboChange();
  void ShowSelectedCategory();

  TStartScreen& FScreen;
  TArticlePanel& FArticles;
  TStartPage& FStartPage;
};
