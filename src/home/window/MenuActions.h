#pragma once

#include <QString>

#include <functional>

class TArticlePanel;
class TCategories;
class TProductNavigation;
class TStartPage;
class TStartScreen;

/// What the menus and pictures of the start screen lead to. The portal's data binds them to these actions by
/// name, such as "actGetBasket".
class TMenuActions {
 public:
  TMenuActions(TStartScreen& screen, TArticlePanel& articles, TCategories& categories,
               TProductNavigation& products, TStartPage& startPage);

  /// Back to the page that greets, or to the first category of a portal without one.
  void GetStartsite();

 private:
  void AddModule(const QString& action, const QString& event, const QString& module);
  void AddAddress(const QString& action, const QString& event, const std::function<quint32()>& open,
                  bool heedsBusy = false);
  void AddPage(const QString& action, const QString& caption, const QString& file, const QString& failure);
  void LeaveCategory();
  void GetBasket();
  void GetMyProjects();
  void CreateOrRefreshBasket();
  void GetHelp();

  TStartScreen& FScreen;
  TArticlePanel& FArticles;
  TCategories& FCategories;
  TProductNavigation& FProducts;
  TStartPage& FStartPage;
};
