#include "document/crop/SliderRow.h"

#include "document/crop/CropPictures.h"
#include "platform/text/Numbers.h"
#include "shell/state/Translation.h"

#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>
#include <QSignalBlocker>
#include <QSlider>
#include <QToolButton>

/// Tells its row when mouse, keys and wheel take hold of it, and when they let go.
class TSliderRow::TBar : public QSlider {
 public:
  explicit TBar(TSliderRow& row) : QSlider(Qt::Horizontal), FRow(row) {}

 protected:
  bool event(QEvent* event) override {
    const QEvent::Type type = event->type();
    // The wheel scrolls what lies around the bar, unless the customer is on it.
    if (type == QEvent::Wheel && !hasFocus()) {
      event->ignore();
      return true;
    }
    if (type == QEvent::FocusOut && isSliderDown()) LetGo();
    if (isEnabled() && (type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick ||
                        type == QEvent::Wheel || (type == QEvent::KeyPress && Moves(*event)))) {
      FRow.FIsHeld = true;
      if (type == QEvent::Wheel)
        FRow.FWheelPause.start();
      else
        FRow.FWheelPause.stop();
    }
    const bool isTaken = QSlider::event(event);
    if (type == QEvent::MouseButtonRelease || type == QEvent::FocusOut ||
        (type == QEvent::KeyRelease && !static_cast<QKeyEvent*>(event)->isAutoRepeat()))
      FRow.EndInput();
    // The next click may select something else.
    if (type == QEvent::Leave && FRow.FWheelPause.isActive()) FRow.EndInput();
    return isTaken;
  }

 private:
  /// A window that opens while the bar is pulled takes the mouse's release.
  void LetGo() {
    QMouseEvent release(QEvent::MouseButtonRelease, QPointF(), QPointF(), Qt::LeftButton, Qt::NoButton, {});
    QSlider::mouseReleaseEvent(&release);
  }

  static bool Moves(QEvent& event) {
    const int key = static_cast<QKeyEvent&>(event).key();
    return key >= Qt::Key_Home && key <= Qt::Key_PageDown;
  }

  TSliderRow& FRow;
};

TSliderRow::TSliderRow(const QString& name, const QString& caption, int minimum, int maximum, int start)
    : FBar(new TBar(*this)), FEdit(new QLineEdit) {
  constexpr int wheelPause = 250;  // milliseconds
  const int step = static_cast<int>(Round(maximum * 0.02));
  FWheelPause.setSingleShot(true);
  FWheelPause.setInterval(wheelPause);
  FWheelPause.callOnTimeout(this, &TSliderRow::EndInput);
  FBar->setObjectName("trb" + name);
  FBar->setRange(minimum, maximum);
  FBar->setAccessibleName(caption);
  FBar->setSingleStep(step);
  FBar->setPageStep(maximum / 10);
  FEdit->setObjectName("edt" + name);
  FEdit->setReadOnly(true);
  FEdit->setFocusPolicy(Qt::NoFocus);
  FEdit->setAlignment(Qt::AlignCenter);
  FEdit->setFixedWidth(56);

  const auto button = [this](const QString& objectName, int change, TCropIcon icon) {
    auto* made = new QToolButton;
    made->setObjectName(objectName);
    made->setIcon(DrawCropIcon(icon));
    made->setIconSize({20, 20});
    made->setToolTip(_(change < 0 ? "Weniger" : "Mehr"));
    made->setAccessibleName(made->toolTip());
    made->setFocusPolicy(Qt::NoFocus);  // the arrow keys of the slider do the same
    made->setAutoRepeat(true);
    // A button that repeats stays down: all its clicks are one change.
    connect(made, &QToolButton::clicked, this, [this, made, change] {
      FIsHeld = FIsDue = true;
      FBar->setValue(FBar->value() + change);
      if (!made->isDown()) EndInput();
    });
    connect(made, &QToolButton::released, this, [this, made] {
      // No click follows when the mouse has slipped off.
      QTimer::singleShot(0, this, [this, made] {
        if (!made->isDown()) EndInput();
      });
    });
    return made;
  };
  auto* reset = new QToolButton;
  reset->setObjectName("btn" + name);
  reset->setText(_("Zurücksetzen"));
  reset->setFocusPolicy(Qt::TabFocus);
  connect(reset, &QToolButton::clicked, this, [this, start] {
    FIsHeld = FIsDue = true;
    FBar->setValue(start);
    EndInput();
  });
  connect(FBar, &QSlider::sliderPressed, this, [this] { FIsHeld = FIsDue = true; });
  connect(FBar, &QSlider::valueChanged, this, [this] {
    FIsDue = true;
    ShowPercent();
    emit Moved();
    if (!FIsHeld) EndInput();
  });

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

void TSliderRow::EndInput() {
  // Only a key or the other button was let go, and acting on that could swallow the mouse's release.
  if (FBar->isSliderDown()) return;
  FWheelPause.stop();
  FIsHeld = false;
  if (std::exchange(FIsDue, false)) emit Applied();
}

void TSliderRow::SetPosition(int position) {
  if (FIsDue) return;
  const QSignalBlocker quiet(FBar);
  FBar->setValue(position);
  ShowPercent();
}

void TSliderRow::ShowPercent() {
  FEdit->setText(QString::number(Round(FBar->value() * 100.0 / FBar->maximum())));
}
