/*
 * Shows the options as radio buttons in a row, either with their text or as painted faces. The
 * number of an option, counted from 1, is also its ID in the button group, so Index() merely asks
 * for the checked ID and turns the -1 for none into 0. The index at the start is kept, and
 * IsChanged compares with it.
 */
#include "basket/feedback/RatingGroup.h"

#include <QBoxLayout>
#include <QPainter>
#include <QPainterPath>
#include <QRadioButton>

namespace {

constexpr int FaceSize = 32;

struct TFace {
  QRgb Color;
  double Smile;  ///< how far the middle of the mouth lies below its corners
};

const std::map<QString, TFace>& Faces() {
  static const std::map<QString, TFace> faces = {
      {":)", {0xA9D3A0, 4}}, {":|", {0xF9D88A, 0}}, {":(", {0xF0AE9C, -3}}};
  return faces;
}

QPixmap DrawFace(const TFace& face, double density) {
  const QColor ink(0x2C3335);
  // At a density of 2 the picture has 64 by 64 pixels, while the painting below still counts from
  // 0 to 32.
  QPixmap picture(QSize(FaceSize, FaceSize) * density);
  picture.setDevicePixelRatio(density);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(QColor(face.Color).darker(125));
  painter.setBrush(QColor(face.Color));
  painter.drawEllipse(QPointF(16, 16), 15, 15);
  painter.setPen(Qt::NoPen);
  painter.setBrush(ink);
  for (const double x : {11, 21}) painter.drawEllipse(QPointF(x, 12.5), 1.7, 2.2);
  // The curve passes halfway between corners and control point, and y grows downwards. A smile of
  // 4 puts the corners at 19.5, the control point at 27.5 and the middle at 23.5, so 4 lower. With
  // -3 the corners lie at 23 and the middle at 20.
  const double corners = 21.5 - face.Smile / 2;
  QPainterPath mouth({10, corners});
  mouth.quadTo(16, corners + 2 * face.Smile, 22, corners);
  painter.strokePath(mouth, QPen(ink, 1.8, Qt::SolidLine, Qt::RoundCap));
  return picture;
}

}  // namespace

TRatingGroup::TRatingGroup(const QStringList& options, int index) {
  // One unknown text is enough to show the whole row as text.
  const bool areFaces =
      std::ranges::all_of(options, [](const QString& text) { return Faces().contains(text); });
  auto* row = new QHBoxLayout(this);
  row->setContentsMargins(0, 2, 0, 2);
  row->setSpacing(24);
  for (int number = 1; QString text : options) {
    auto* option = new QRadioButton;
    if (areFaces) {
      option->setIconSize({FaceSize, FaceSize});
      option->setIcon(DrawFace(Faces().at(text), devicePixelRatio()));
      option->setAccessibleName(text);
    } else {
      option->setText(text.replace('&', "&&"));
    }
    option->setChecked(number == index);
    FOptions.addButton(option, number++);
    row->addWidget(option);
  }
  row->addStretch();
  // Read back from the buttons instead of taken from the parameter: an index of 9 with three
  // options checks none and must not count as a change.
  FFirstIndex = Index();
}
