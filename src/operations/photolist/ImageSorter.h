#pragma once

#include "operations/photolist/PhotoOrder.h"

#include <QMenu>

class QAbstractButton;
class TPhotoList;

/// The menu "Sortieren nach" of a list of photos: it shows the list's order, and a choice sorts at once.
class TImageSorter : public QMenu {
  Q_OBJECT
 public:
  /// Belongs to the button, and opens over it when it is clicked.
  TImageSorter(TPhotoList& list, QAbstractButton& button,
               const QList<TSortBy>& columns = {isoName, isoSize, isoType, isoPictureDate});

  static QString ColumnCaption(TSortBy column);  ///< in the detail view: "Name"
  static QString MenuCaption(TSortBy column);    ///< "Dateiname"
};
