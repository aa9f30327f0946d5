/*
 * Builds a menu with two groups of entries, one for the column and one for the direction. Each
 * entry holds a function that changes its part of an order and leaves the other. A choice applies
 * it to the list's order; the opening of the menu compares its result with that order to set the
 * check mark. The menu stores no order itself.
 */
#include "operations/photolist/ImageSorter.h"

#include "operations/photolist/PhotoList.h"
#include "shell/state/Translation.h"

#include <QAbstractButton>
#include <QActionGroup>

TImageSorter::TImageSorter(TPhotoList& list, QAbstractButton& button, const QList<TSortBy>& columns)
    : QMenu(&button) {
  // An entry is checked while choosing it would change nothing.
  const auto addChoice = [&](QActionGroup* group, const QString& caption, auto changed) {
    QAction* action = addAction(caption, &list, [&list, changed] { list.SetOrder(changed(list.Order())); });
    action->setCheckable(true);
    group->addAction(action);
    // Worked out at each opening, since the list may have been sorted elsewhere in the meantime.
    connect(this, &QMenu::aboutToShow, &list,
            [&list, action, changed] { action->setChecked(changed(list.Order()) == list.Order()); });
  };
  addAction(_("Sortieren nach"))->setEnabled(false);
  addSeparator();
  auto *columnGroup = new QActionGroup(this), *directionGroup = new QActionGroup(this);
  for (const TSortBy column : columns)
    addChoice(columnGroup, MenuCaption(column), [column](TPhotoOrder order) {
      // From name descending, a choice of size gives size descending.
      return TPhotoOrder{column, order.IsDescending};
    });
  addSeparator();
  for (const bool isDescending : {false, true})
    addChoice(directionGroup, _(isDescending ? "Absteigend" : "Aufsteigend"),
              [isDescending](TPhotoOrder order) {
                return TPhotoOrder{order.Column, isDescending};
              });
  // The captured reference holds, as the button is the menu's parent and destroys it.
  connect(&button, &QAbstractButton::clicked, this,
          [this, &button] { popup(button.mapToGlobal(QPoint(5, 5))); });
}

QString TImageSorter::ColumnCaption(TSortBy column) {
  return _(column == isoSize          ? "Größe"
           : column == isoType        ? "Elementtyp"
           : column == isoPictureDate ? "Aufnahmedatum"
                                      : "Name");
}

QString TImageSorter::MenuCaption(TSortBy column) {
  return _(column == isoSize          ? "Dateigröße"
           : column == isoType        ? "Dateityp"
           : column == isoPictureDate ? "Aufnahmedatum"
                                      : "Dateiname");
}
