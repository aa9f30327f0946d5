#include "editors/assistant/ColorSwatches.h"

#include "editors/creative/dialogs/EditorDialog.h"
#include "platform/controls/Picture.h"
#include "platform/text/Format.h"
#include "shell/state/Translation.h"

#include <QAbstractButton>
#include <QPainter>

namespace {
constexpr int SwatchSide = 40, SwatchGap = 5;

class TColorSwatch : public QAbstractButton {
 public:
  TColorSwatch(const QColor& color, QWidget* parent) : QAbstractButton(parent), FColor(color) {
    setCursor(Qt::PointingHandCursor);
    setFocusPolicy(Qt::TabFocus);
  }

 protected:
  void paintEvent(QPaintEvent*) override {
    QPainter painter(this);
    painter.fillRect(rect(), Qt::black);
    painter.fillRect(rect().adjusted(1, 1, -1, -1), FColor);
    if (!hasFocus()) return;
    painter.setPen(QPen(FColor.lightness() > 127 ? Qt::black : Qt::white, 1, Qt::DotLine));
    painter.drawRect(rect().adjusted(3, 3, -4, -4));
  }

 private:
  const QColor FColor;
};
}  // namespace

TColorSwatches::TColorSwatches(QWidget* parent)
    : QWidget(parent),
      imgSelectedColorBright(NewControl<TPicture>("imgSelectedColorBright", this)),
      imgSelectedColorDark(NewControl<TPicture>("imgSelectedColorDark", this)) {
  for (TPicture* marker : {imgSelectedColorBright, imgSelectedColorDark}) {
    marker->SetStretch(true);
    marker->setAttribute(Qt::WA_TransparentForMouseEvents);
  }
  SetColors({});
}

void TColorSwatches::SetColors(const std::vector<TColor>& colors) {
  qDeleteAll(std::exchange(Swatches, {}));
  FColors = colors;
  int index = 0;
  for (const TColor color : colors) {
    QAbstractButton* swatch = Swatches.emplace_back(new TColorSwatch(ToQColor(color), this));
    swatch->setAccessibleName(Format(_("Farbgestaltung %d"), {index + 1}));
    swatch->setGeometry(index * (SwatchSide + SwatchGap), 0, SwatchSide, SwatchSide);
    swatch->show();
    connect(swatch, &QAbstractButton::clicked, this, [this, index] { emit Chosen(index); });
    ++index;
  }
  setFixedSize(std::max(index * (SwatchSide + SwatchGap) - SwatchGap, 0), SwatchSide);
  Mark(-1);
}

void TColorSwatches::Mark(int index) {
  imgSelectedColorBright->hide();
  imgSelectedColorDark->hide();
  const auto place = static_cast<size_t>(index);
  if (place >= Swatches.size()) return;
  TPicture* marker =
      FColors[place] == TColor::FromRgb(255, 255, 255) ? imgSelectedColorBright : imgSelectedColorDark;
  marker->setGeometry(Swatches[place]->geometry());
  marker->show();
  marker->raise();
}
