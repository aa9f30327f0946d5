#include "platform/controls/ChoiceBox.h"

#include <gtest/gtest.h>

#include <QAbstractItemView>
#include <QApplication>
#include <QSignalSpy>
#include <QTest>
#include <QWheelEvent>

TEST(ChoiceBox, AValueLooksLikeAChoiceAndAPromptDoesNot) {
  TChoiceBox box;
  box.AddLine("75%", "75");
  box.resize(120, 30);
  const auto shown = [&box] { return box.grab().toImage(); };
  box.SetPrompt("75%");
  const QImage prompt = shown();
  box.SetValue("75%");
  const QImage value = shown();
  box.Choose("75");
  EXPECT_EQ(value, shown());
  EXPECT_NE(value, prompt);
}

TEST(ChoiceBox, ChangesOnlyWhenTheUserMeansIt) {
  TChoiceBox box;
  box.SetPrompt("Größe wählen");
  box.AddLine("Klein", "S");
  box.AddSeparator();
  box.AddLine("Groß", "XL", TColor{0x0000FF});
  box.resize(120, 30);
  box.show();
  EXPECT_FALSE(box.HasChoice()) << "the first line does not choose itself";
  EXPECT_EQ(box.ChosenId(), "");

  QWheelEvent wheel({10, 10}, box.mapToGlobal(QPointF(10, 10)), {}, {0, -120}, Qt::NoButton, Qt::NoModifier,
                    Qt::NoScrollPhase, false);
  QApplication::sendEvent(&box, &wheel);
  EXPECT_FALSE(box.HasChoice()) << "the wheel scrolls the page";
  EXPECT_FALSE(wheel.isAccepted());

  QSignalSpy chosen(&box, &QComboBox::activated);
  EXPECT_TRUE(box.Choose("s"));
  EXPECT_FALSE(box.Choose("M"));
  EXPECT_EQ(box.ChosenId(), "S");
  EXPECT_EQ(chosen.count(), 0);
  QTest::keyClick(&box, Qt::Key_Down);
  EXPECT_EQ(box.ChosenId(), "XL") << "over the rule";
  EXPECT_EQ(chosen.count(), 1);
}

TEST(ChoiceBox, ALineThatTheScreenCutsStaysWhereItIsWhenThePointerReachesIt) {
  TChoiceBox box;
  for (int line = 0; line < 40; ++line) box.AddLine("Zeile " + QString::number(line), QString::number(line));
  box.show();
  box.showPopup();
  QAbstractItemView& list = *box.view();
  list.window()->resize(list.window()->width(), 10 * list.sizeHintForRow(0) + list.sizeHintForRow(0) / 2);
  QApplication::processEvents();
  const QPoint cut(10, list.viewport()->height() - 3);
  const QModelIndex line = list.indexAt(cut);
  list.setCurrentIndex(line);  // as the popup does it for the line below the pointer
  EXPECT_EQ(list.indexAt(cut).row(), line.row());
  box.hidePopup();
}
