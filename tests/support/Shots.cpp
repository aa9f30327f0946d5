#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QPixmap>
#include <QWidget>

void SaveShot(QWidget& window, const QString& name) {
  QDir().mkpath("build/shots");
  EXPECT_TRUE(window.grab().save("build/shots/" + name + ".png")) << name.toStdString();
}
