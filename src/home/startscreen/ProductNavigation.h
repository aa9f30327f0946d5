#pragma once

#include "platform/xml/Xml.h"

class TCategories;
class TProductStart;
class TStartScreen;

/// The two carousels of the start screen: "PRODUCTSSELECTOR", whose items open the categories of a headline,
/// and "CAUSESSELECTOR", whose items start an article for an occasion.
class TProductNavigation {
 public:
  /// Adds the actions of their arrows, which must exist before the controls.
  TProductNavigation(TStartScreen& screen, TCategories& categories, TProductStart& productStart);
  /// Once, when the controls are built.
  void Connect();

  void GetProducts();
  /// Fills the carousel of occasions anew.
  void GetCauses(TXmlNode causes);
  /// Marks a product without opening it.
  void SelectProductSelectorItem(const QString& key);
  void DeselectProductSelector();
  /// Shows the headline that the portal wants to be seen first, when there is one.
  void OpenStartCategory();

 private:
  void ProductsSelectorItemClick(const QString& key);
  void CausesSelectorItemClick(const QString& key);

  TStartScreen& FScreen;
  TCategories& FCategories;
  TProductStart& FProductStart;
};
