#include "document/crop/SliderRow.h"

#include "document/crop/CropPictures.h"
#include "foundation/app/Translation.h"
#include "platform/text/Numbers.h"

#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QSignalBlocker>
#include <QSlider>
#include <QToolButton>

TSliderRow::TSliderRow(const QString& name, const QString& caption, int minimum, int maximum, int start)
    : FBar(new QSlider(Qt::Horizontal)), FEdit(new QLineEdit) {
  FBar->setObjectName("trb" + name);
  FBar->setRange(minimum, maximum);
  FBar->setPageStep(maximum / 10);
  FEdit->setObjectName("edt" + name);
  FEdit->setReadOnly(true);
  FEdit->setFocusPolicy(Qt::NoFocus);
  FEdit->setAlignment(Qt::AlignCenter);
  FEdit->setFixedWidth(56);

  const int step = static_cast<int>(Round(maximum * 0.02));
  const auto button = [this](const QString& objectName, int change, TCropIcon icon) {
    auto* made = new QToolButton;
    made->setObjectName(objectName);
    made->setIcon(DrawCropIcon(icon));
    made->setIconSize({20, 20});
    made->setAutoRepeat(true);
    connect(made, &QToolButton::clicked, this, [this, change] { FBar->setValue(FBar->value() + change); });
    return made;
  };
  auto* reset = new QToolButton;
  reset->setObjectName("btn" + name);
  reset->setText(_("Zurücksetzen"));
  connect(reset, &QToolButton::clicked, this, [this, start] { FBar->setValue(start); });
  connect(FBar, &QSlider::valueChanged, this, [this] {
    ShowPercent();
    emit Moved();
    if (!FBar->isSliderDown()) emit Applied();
  });
  connect(FBar, &QSlider::sliderReleased, this, &TSliderRow::Applied);

  auto* grid = new QGridLayout(this);
  grid->setContentsMargins(0, 0, 0, 0);
  grid->setSpacing(4);
  grid->addWidget(new QLabel(caption), 0, 0, 1, 2);
  grid->addWidget(reset, 0, 2, 1, 2, Qt::AlignRight);
  grid->addWidget(button("btn" + name + "Min", -step, TCropIcon::Less), 1, 0);
  grid->addWidget(FBar, 1, 1);
  grid->addWidget(button("btn" + name + "Max", step, TCropIcon::More), 1, 2);
  grid->addWidget(FEdit, 1, 3);
  grid->setColumnStretch(1, 1);
  SetPosition(start);
}

int TSliderRow::Position() const { return FBar->value(); }

void TSliderRow::SetPosition(int position) {
  const QSignalBlocker quiet(FBar);
  FBar->setValue(position);
  ShowPercent();
}

void TSliderRow::ShowPercent() {
  FEdit->setText(QString::number(Round(FBar->value() * 100.0 / FBar->maximum())));
}
