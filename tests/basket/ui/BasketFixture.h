#pragma once

#include "document/model/dtpDocument.h"
#include "platform/application/Application.h"
#include "support/BasketWindow.h"
#include "support/RecordingLogger.h"
#include "support/Sanitizers.h"
#include "support/Shots.h"
#include "support/TestShop.h"
#include "support/WhenShown.h"

#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QTest>

inline constexpr char Book[] = "ALB000020", SmallBook[] = "ALB000019", Canvas[] = "LIN000001",
                      LargeCanvas[] = "LIN000003", Box[] = "BOX000002", Print[] = "PHO000002";
inline constexpr char BookLine[] = "a_ALB000020";

/// The basket's window with the sample shop behind it, and a customer whose data are complete. Errors for the
/// user are told as "error 4".
class TBasketFixture : public testing::Test, protected TBasketWindow {
 protected:
  TBasketFixture() {
    Restart();
    SetCustomer();
    FOldHook = SetExceptionHook([this](const std::exception_ptr& error) {
      try {
        std::rethrow_exception(error);
      } catch (const EUserException& forUser) {
        User->Told << "error " + QString::number(forUser.Usercode());
      } catch (...) {
        FOldHook(error);
      }
    });
  }
  ~TBasketFixture() override {
    EXPECT_EQ(TakeTold(), "");
    CloseProgram();
    SetExceptionHook(FOldHook);
  }

  static void Click(QWidget& control) {
    EXPECT_TRUE(control.isVisible()) << control.objectName().toStdString();
    QTest::mouseClick(&control, Qt::LeftButton, {}, {std::min(8, control.width() / 2), control.height() / 2});
    Settle();
  }
  static void Click(const QString& name, const QString& line = {}) { Click(Find(name, line)); }
  /// As a hand does it: whatever the first click has changed stands there before the second one.
  static void DoubleClick(QWidget& control) {
    QWidget& window = *control.window();
    const QPoint place = control.mapTo(&window, QPoint(8, control.height() / 2));
    Click(control);
    QWidget* const there = window.childAt(place);
    for (const QEvent::Type type : {QEvent::MouseButtonDblClick, QEvent::MouseButtonRelease}) {
      QMouseEvent event(type, there->mapFrom(&window, QPointF(place)), window.mapToGlobal(QPointF(place)),
                        Qt::LeftButton, type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton,
                        {});
      QApplication::sendEvent(there, &event);
    }
    Settle();
  }
  static void Type(QLineEdit& edit, const QString& text) {
    edit.setFocus();
    edit.selectAll();
    edit.insert(text);
  }
  static void Type(const QString& name, const QString& text) { Type(Find<QLineEdit>(name), text); }
  static void Choose(const QString& name, const QString& text) {
    auto& list = Find<QComboBox>(name);
    list.setCurrentIndex(list.findText(text));
    emit list.activated(list.currentIndex());
    Settle();
  }

  /// In small and in large windows.
  static QList<QRect> PlacesOf(const QWidget& button) {
    const QSize smallest = MainWindow()->minimumSize();
    QList<QRect> places;
    for (const QSize growth :
         {QSize(0, 0), QSize(0, 300), QSize(340, 0), QSize(900, 400), QSize(2800, 900)}) {
      MainWindow()->resize(smallest + growth);
      ProcessMessagesWithoutInput();
      places << QRect(button.mapTo(MainWindow(), QPoint()), button.size());
    }
    MainWindow()->resize(smallest);
    return places;
  }

  static QString Text(const QString& name, const QString& line = {}) {
    return Find(name, line).property("text").toString();
  }
  /// As the window shows it, without the words before it.
  static QString Total() {
    return static_cast<TfrmShoppingBasket*>(Find("pnlBottom").parent())->lblTotal->text().section(": ", 1);
  }
  static bool IsChecked(const QString& name) { return Find<QAbstractButton>(name).isChecked(); }
  static bool IsMarked(const QString& name) {
    return QStringList({"EDITWARNING", "BASKETMARKED"}).contains(Find(name).property("skin").toString());
  }

  /// Without any a project is not opened. Only once the program has started, which would count them.
  static void AddPages(const QString& id) {
    TdtpDocument document;
    document.New();
    document.SaveToFile(Settings().GetProjectsPath() + id + '/' + id + ".dat");
  }
  /// A file that is another by its time, too.
  static void ChangeProject(const QString& id, const QByteArray& from, const QByteArray& to) {
    WriteFileSafely(FileOf(id), ReadFile(FileOf(id)).replace(from, to));
    QFile file(FileOf(id));
    ASSERT_TRUE(file.open(QIODevice::Append));
    file.setFileTime(QDate(2020, 1, 1).startOfDay(), QFileDevice::FileModificationTime);
  }

  TTestShop Shop;
  TRecordingLog Log;

 private:
  TApplication::TExceptionHook FOldHook;
};
