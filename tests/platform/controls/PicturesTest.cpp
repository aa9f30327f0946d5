#include "platform/controls/ImageButton.h"
#include "platform/controls/Panel.h"
#include "platform/controls/Picture.h"
#include "platform/files/SafeFile.h"
#include "support/Shots.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

namespace {
QImage Plain(QSize size, Qt::GlobalColor color) {
  QImage image(size, QImage::Format_RGB32);
  image.fill(color);
  return image;
}

/// Where the colour begins in what the control shows.
QPoint CornerOf(QWidget& control, Qt::GlobalColor color) {
  const QImage shown = control.grab().toImage();
  for (int y = 0; y < shown.height(); ++y)
    for (int x = 0; x < shown.width(); ++x)
      if (shown.pixelColor(x, y) == QColor(color)) return {x, y};
  return {-1, -1};
}
}  // namespace

TEST(ImageButton, CentresItsPictureAndShowsAnotherOneUnderTheMouse) {
  TPanel panel;
  panel.SetColor(TColor{0xffffff});
  panel.resize(140, 80);
  TImageButton button(&panel);
  button.setGeometry(20, 15, 101, 51);
  button.SetImages(Plain({40, 20}, Qt::red), Plain({60, 70}, Qt::blue));
  panel.show();
  EXPECT_EQ(CornerOf(button, Qt::red), QPoint(30, 15));
  button.setText("Start");
  EXPECT_EQ(CornerOf(button, Qt::red), QPoint(30, 13)) << "a caption counts";
  SaveShot(panel, "ui_image_button");

  button.setAttribute(Qt::WA_UnderMouse);
  EXPECT_EQ(CornerOf(button, Qt::blue), QPoint(20, 0)) << "a picture that is too high begins at the top";
  button.setEnabled(false);
  EXPECT_EQ(CornerOf(button, Qt::blue), QPoint(-1, -1));
}

TEST(Picture, IsCutOffOrStretched) {
  TPicture picture;
  picture.resize(50, 50);
  picture.SetImage(Plain({100, 20}, Qt::red));
  EXPECT_EQ(picture.grab().toImage().pixelColor(49, 19), QColor(Qt::red));
  EXPECT_NE(picture.grab().toImage().pixelColor(25, 40), QColor(Qt::red));
  picture.SetStretch(true);
  EXPECT_EQ(picture.grab().toImage().pixelColor(25, 40), QColor(Qt::red));

  QTemporaryDir folder;
  ASSERT_TRUE(Plain({9, 9}, Qt::blue).save(folder.filePath("Logo.png")));
  WriteFileSafely(folder.filePath("half.png"), ReadFile(folder.filePath("Logo.png")).left(40));
  EXPECT_FALSE(picture.LoadFile(folder.filePath("missing.png")));
  EXPECT_FALSE(picture.LoadFile(folder.filePath("half.png"))) << "and nothing else happens";
  EXPECT_EQ(picture.Image().width(), 100);
  EXPECT_TRUE(picture.LoadFile(folder.filePath("LOGO.PNG")));
  EXPECT_EQ(picture.Image().width(), 9);
}
