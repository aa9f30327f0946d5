/*
 * Checks the small helpers around Qt widgets: a register of names, a link from an action to a
 * control, and guards that undo their change at the end of a scope. The tests use real widgets, so
 * Qt's own rules on ownership, focus and visibility take part. Nothing is shared between them.
 */
#include "platform/forms/ActionLink.h"
#include "platform/forms/ComponentRegistry.h"
#include "platform/forms/Guards.h"
#include "platform/forms/RepaintLock.h"

#include <gtest/gtest.h>

#include <QAction>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTest>

TEST(ComponentRegistry, FindsByNameWithoutCaseAndRefusesASecondOne) {
  TComponentRegistry components;
  QLabel label;
  QPushButton button;
  components.Add(label, "lblTitle");
  // An empty name is allowed: the button appears in All(), but Find("") does not return it.
  components.Add(button, "");
  EXPECT_EQ(components.Find("LBLTITLE"), &label);
  EXPECT_EQ(components.Find<QPushButton>("lblTitle"), nullptr);
  EXPECT_EQ(components.Find(""), nullptr);
  // Names clash without regard to case. The refused call leaves the list as it was, so All() still
  // holds two entries.
  EXPECT_THROW(components.Add(button, "LBLtitle"), EDuplicateName);
  EXPECT_EQ(components.All(), (std::vector<QObject*>{&label, &button}));
}

TEST(ComponentRegistry, NamesAreFreeBeforeTheWidgetsDieAndAfterTheirDeath) {
  TComponentRegistry components;
  QWidget tile;
  auto* price = new QLabel(&tile);
  components.Add(tile, "TILE1");
  components.Add(*price, "TILE1PRICE");
  // Removing the tile also gives up the names of its children: TILE1PRICE is free although price
  // still lives.
  components.Remove(tile);
  QLabel next;
  EXPECT_NO_THROW(components.Add(next, "TILE1PRICE"));
  EXPECT_EQ(components.Find("TILE1PRICE"), &next);
  {
    QLabel brief;
    components.Add(brief, "BRIEF");
  }
  EXPECT_EQ(components.Find("BRIEF"), nullptr);
  // Works for two reasons: price left the registry together with its tile, and the death of brief
  // freed the name.
  EXPECT_NO_THROW(components.Add(*price, "BRIEF"));
}

TEST(ActionLink, TakesOverTheStateOfTheActionAndRunsIt) {
  QAction action("Warenkorb");
  int runs = 0;
  QObject::connect(&action, &QAction::triggered, [&] { ++runs; });
  action.setToolTip("Zeigt den Warenkorb");
  QWidget window;
  auto* label = new QLabel("Warenkorb", &window);
  auto* button = new QPushButton(&window);
  // Hidden on purpose, so that linking has to show it again. isHidden() tells this even while the
  // window is not yet shown.
  label->hide();
  LinkAction(*label, &action);
  LinkAction(*button, &action);
  EXPECT_FALSE(label->isHidden());
  EXPECT_EQ(button->toolTip(), "Zeigt den Warenkorb");

  window.show();
  QTest::mouseClick(label, Qt::LeftButton);
  QTest::mouseClick(button, Qt::LeftButton);
  QTest::keyClick(label, Qt::Key_Return);
  EXPECT_EQ(runs, 3);
  // What lay there took the first press of the double click, and is gone.
  for (const QEvent::Type type : {QEvent::MouseButtonDblClick, QEvent::MouseButtonRelease}) {
    QMouseEvent event(type, QPointF(1, 1), label->mapToGlobal(QPointF(1, 1)), Qt::LeftButton, {}, {});
    QApplication::sendEvent(label, &event);
  }
  EXPECT_EQ(runs, 3);
  action.setEnabled(false);
  action.setVisible(false);
  EXPECT_FALSE(label->isEnabled());
  EXPECT_TRUE(button->isHidden());

  QAction other;
  // A new link replaces the old one. The click below must reach only the other action, so runs
  // stays at 3.
  LinkAction(*label, &other);
  action.setVisible(true);
  action.setEnabled(true);
  QTest::mouseClick(label, Qt::LeftButton);
  EXPECT_EQ(runs, 3) << "the former action was left";
}

TEST(RepaintLock, OnlyTheLastLockToGoRepaints) {
  QWidget control;
  auto outer = std::make_unique<TRepaintLock>(control);
  { const TRepaintLock inner(control); }
  EXPECT_FALSE(control.updatesEnabled());
  outer.reset();
  EXPECT_TRUE(control.updatesEnabled());
}

TEST(Guards, GiveTheOldStateBackWhenAnExceptionLeaves) {
  QWidget owner, disabled;
  // Two fields, so that a focus that merely falls on the first one does not pass for the restored
  // one.
  QLineEdit first_field(&owner), field(&owner);
  owner.show();
  field.setFocus();
  disabled.setEnabled(false);
  bool busy = false;
  try {
    const TWaitCursor cursor;
    // The second was disabled before its guard came, and must still be so afterwards.
    const TDisabledOwner first(&owner), second(&disabled);
    const TBusyFlag flag(busy);
    EXPECT_TRUE(busy && !owner.isEnabled() && QApplication::overrideCursor());
    throw 1;
  } catch (int) {
  }
  EXPECT_TRUE(!busy && owner.isEnabled() && !disabled.isEnabled() && !QApplication::overrideCursor());
  EXPECT_EQ(owner.focusWidget(), &field);
}
