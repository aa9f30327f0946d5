#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QCoreApplication>
#include <QDir>
#include <QPixmap>
#include <QWidget>

void SaveShot(QWidget& window, const QString& name) {
  QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
  QDir().mkpath("build/shots");
  EXPECT_TRUE(window.grab().save("build/shots/" + name + ".png")) << name.toStdString();
}
