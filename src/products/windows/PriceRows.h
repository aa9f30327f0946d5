#pragma once

#include "platform/xml/Xml.h"

#include <QStringList>

#include <functional>

class QTreeWidgetItem;

/// The rows of the price list, in three columns: what it is, a hint, the price. The start screen of
/// "Portal.xml" decides what is listed and under which headings; prices come from the specifications.
class TPriceRows {
 public:
  /// The choices of the list on the left: everything, then each headline of the start screen.
  static QStringList GetProducts();

  /// Adds the rows of a choice below `root`. `advance` is told of each headline that is done.
  void GetPrices(QTreeWidgetItem& root, int choice, const std::function<void(int done, int of)>& advance);

 private:
  void AddHeadline(TXmlNode headline, QTreeWidgetItem& parent);
  void AddCell(TXmlNode cell, QTreeWidgetItem& parent);
  void AddMappings(TXmlNode cell, QTreeWidgetItem& parent);
  void AddArticleOrUpselling(const QString& productId, const QString& articleId, QTreeWidgetItem& parent);
  void GetPriceItem(TXmlNode product, TXmlNode article, QTreeWidgetItem& parent);
  QString WithoutPrefix(const QString& title) const;

  QString FNamePrefix;  ///< the heading above; articles need not repeat it
};
