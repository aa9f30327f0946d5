#include "document/view/dtpShapeHint.h"

#include <QToolTip>

namespace {
constexpr QPoint BelowMouse(0, 24);
}  // namespace

TdtpShapeHint::TdtpShapeHint(QWidget& view, const TdtpHintPauses& pauses) : FView(view), FPauses(pauses) {
  FTimer.setSingleShot(true);
  FTimer.callOnTimeout([this] { Show(); });
}

void TdtpShapeHint::MoveTo(QPoint pos, const TdtpShape* shape) {
  if (shape == FShape) return;
  const int pause = std::exchange(FShape, nullptr) ? FPauses.ShortPause : FPauses.Pause;
  Cancel();
  if (!shape || !shape->ShowHint() || shape->Hint().isEmpty()) return;
  FShape = shape;
  FText = shape->Hint();
  FPos = pos;
  FTimer.start(pause);
}

void TdtpShapeHint::Cancel() {
  FTimer.stop();
  if (std::exchange(FIsShown, false)) QToolTip::hideText();
}

/// As rich text a long hint is wrapped.
void TdtpShapeHint::Show() {
  const QString text = "<span>" + FText.toHtmlEscaped().replace('\n', "<br>") + "</span>";
  FIsShown = true;
  QToolTip::showText(FView.mapToGlobal(FPos + BelowMouse), text, &FView, {}, FPauses.HidePause);
}
