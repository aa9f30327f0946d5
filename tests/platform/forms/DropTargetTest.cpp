/*
 * Sends made-up drag events to a window and watches what its drop target asks and hands over. The
 * fixture is itself the receiver: it answers DropAllowed, records what Drop brings, and can be
 * told to throw in both. Send delivers the events directly, without a real drag.
 */
#include "platform/application/Application.h"
#include "platform/forms/DropTarget.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QDropEvent>
#include <QMimeData>
#include <QWidget>

#include <stdexcept>

namespace {

/// Takes files in its left half.
class DropTarget : public testing::Test, public IDragDrop {
 protected:
  DropTarget() {
    Window.resize(200, 100);
    // Two local files around a web address. Only the two may arrive as names.
    Files.setUrls({QUrl::fromLocalFile("/home/anna/Möwe 1.jpg"), QUrl("https://shop.example/x.jpg"),
                   QUrl::fromLocalFile("/home/anna/2.jpg")});
  }
  bool DropAllowed(const QStringList& names, const QPoint& point) override {
    ++Questions;
    if (Fails) throw std::runtime_error("cannot say");
    EXPECT_EQ(names.size(), 2);
    // The point comes in screen coordinates and is mapped back to the window.
    return Window.mapFromGlobal(point).x() < 100;
  }
  void Drop(const QStringList& names, const QPoint& point) override {
    if (Fails) throw std::runtime_error("cannot take them");
    Dropped = names;
    Place = Window.mapFromGlobal(point);
  }

  template <class TEvent>
  Qt::DropAction Send(const QMimeData& data, QPoint place) {
    TEvent event(place, Qt::CopyAction | Qt::MoveAction, &data, Qt::LeftButton, {});
    QApplication::sendEvent(&Window, &event);
    // A refused event and one accepted with IgnoreAction give the same result here.
    return event.isAccepted() ? event.dropAction() : Qt::IgnoreAction;
  }

  QWidget Window;
  // Declared after Window, which it refers to, so it is also destroyed before it.
  TDropTarget Target{Window, *this};
  QMimeData Files;
  QStringList Dropped;
  QPoint Place;
  int Questions = 0;
  bool Fails = false;
};

TEST_F(DropTarget, AsksAtEveryMoveAndHandsOverTheFiles) {
  EXPECT_EQ(Send<QDragEnterEvent>(Files, {150, 50}), Qt::IgnoreAction);
  EXPECT_EQ(Send<QDragMoveEvent>(Files, {50, 50}), Qt::CopyAction);
  EXPECT_EQ(Send<QDragMoveEvent>(Files, {160, 50}), Qt::IgnoreAction);
  EXPECT_EQ(Send<QDragMoveEvent>(Files, {60, 40}), Qt::CopyAction);
  // One question for the entry and one for each of the three moves: no answer is reused.
  EXPECT_EQ(Questions, 4);
  Send<QDropEvent>(Files, {60, 40});
  EXPECT_EQ(Dropped, QStringList({"/home/anna/Möwe 1.jpg", "/home/anna/2.jpg"}));
  EXPECT_EQ(Place, QPoint(60, 40));
}

TEST_F(DropTarget, RefusesAnythingElseWithoutAsking) {
  QMimeData text;
  text.setText("Hallo");
  EXPECT_EQ(Send<QDragEnterEvent>(text, {50, 50}), Qt::IgnoreAction);
  EXPECT_EQ(Send<QDragMoveEvent>(text, {50, 50}), Qt::IgnoreAction);
  EXPECT_EQ(Questions, 0);
}

TEST_F(DropTarget, OnlyAFailedDropIsReported) {
  QStringList reports;
  // The hook refers to the local list, so the old one must be back before the test ends.
  const auto old =
      SetExceptionHook([&](const std::exception_ptr& error) { reports += ExceptionText(error); });
  Fails = true;
  // An error while asking counts as a refusal and leaves no report.
  EXPECT_EQ(Send<QDragEnterEvent>(Files, {50, 50}), Qt::IgnoreAction);
  EXPECT_EQ(reports, QStringList());
  Send<QDropEvent>(Files, {50, 50});
  EXPECT_EQ(reports, QStringList("cannot take them"));
  SetExceptionHook(old);
}

}  // namespace
