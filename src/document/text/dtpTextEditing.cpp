#include "document/graphics/dtpBorders.h"
#include "document/shapes/ShapeHost.h"
#include "document/shapes/ShapeTags.h"
#include "document/shapes/dtpValues.h"
#include "document/text/dtpTextBaseShape.h"
#include "platform/text/Numbers.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int BlinkTime = 400;
constexpr TColor Navy = TColor::FromRgb(0, 0, 128);

}  // namespace

void TdtpTextBaseShape::Edit() {
  FBackupText = FText;
  if (!FAllowEdit) {
    if (FDocument) FDocument->DoEditClose(false);
    return;
  }
  if (!FLineEdit) {
    FLineEdit = std::make_unique<TdtpLineEdit>();
    FLineEdit->SetSingleLine(!FMultiLine);
    FLineEdit->SetText(FText);
    FLineEdit->SelectAll();
    FAllSelected = true;
    FLineEdit->OnChanged = [this] { LineEditChanged(); };
    FLineEdit->OnEditEmoticonsInClipboard = [this](const QByteArray& text) {
      if (FDocument) FDocument->OnEditEmoticonsInClipboard(text);
    };
    if (FMultiLine)
      FLineEdit->OnCaretPosition = [this](int index, int key) { return LineEditCaretPosition(index, key); };
  }
  if (!FCaretTimer) {
    FCaretTimer = std::make_unique<QTimer>();
    FCaretBlinkState = false;
    FCaretTimer->callOnTimeout([this] {
      FCaretBlinkState = !FCaretBlinkState;
      if (FDocument) FDocument->InvalidateOverlay(*this);
    });
    FCaretTimer->start(BlinkTime);
  }
  LineEditChanged();
  Invalidate();
  if (FDocument) FDocument->SetFocus();
}

void TdtpTextBaseShape::DoEditClose(bool accept) {
  if (!FLineEdit) return;
  InvalidateSimple();  // as long as the dotted frame counts
  FCaretTimer.reset();
  FLineEdit.reset();
  FCaretIndex = -1;
  FSelStart = FSelLength = 0;
  FCaretPositions.clear();
  FCaretSpans.clear();
  if (!accept) SetText(FBackupText);
  MustRegenerate();  // a turned text is kept with what was marked in it
  Invalidate();
}

void TdtpTextBaseShape::KeyDown(int key, Qt::KeyboardModifiers shift) {
  if (!FLineEdit) return;
  const bool rejects = key == ekCancel || key == ekEscape;
  const bool accepts = key == ekTab || key == ekExecute || key == ekF2 || (key == ekReturn && !FMultiLine);
  if (!rejects && !accepts)
    FLineEdit->ProcessKeyDown(key, shift & Qt::ShiftModifier);
  else if (FDocument)
    FDocument->DoEditClose(accepts);
  else
    DoEditClose(accepts);
}

void TdtpTextBaseShape::KeyPress(QChar key) {
  if (FLineEdit) FLineEdit->ProcessKeyPress(key);
}

void TdtpTextBaseShape::SetShown(int& place, int value) {
  if (std::exchange(place, value) != value) Invalidate();
}

void TdtpTextBaseShape::SetSelStart(int value) {
  SetShown(FSelStart, std::clamp(value, 0, TextLength()));
  SetSelLength(FSelLength);
}

void TdtpTextBaseShape::SetNewFont(const QString& name, float size, TFontStyles style, TColor color) {
  if (!FLineEdit) return;
  const auto has = [style](TFontStyle bit) { return BoolAsString(style & bit); };
  FLineEdit->SetText(
      FLineEdit->Text() +
      QString(R"(<$font name="%1" size="%2" bold="%3" italic="%4" underline="%5" color="%6"$>)")
          .arg(name, QString("%1").arg(Round(size), 2, 10, QChar('0')), has(fsBold), has(fsItalic),
               has(fsUnderline), ColorToText(color)));
}

void TdtpTextBaseShape::LineEditChanged() {
  if (FDocument && FSelLength > 0 && FLineEdit->Text() != FText) FDocument->DoMarkedReplaced();
  if (FLineEdit) SetText(FLineEdit->Text());
  if (!FLineEdit) return;  // someone who was told ended the editing
  const bool showsOther = (FSelLength > 0 || FLineEdit->SelLength() > 0) &&
                          (FSelStart != FLineEdit->SelStart() || FSelLength != FLineEdit->SelLength());
  FSelStart = FLineEdit->SelStart();
  FSelLength = FLineEdit->SelLength();
  FCaretIndex = FLineEdit->CaretIndex();
  CalculateCaretPositions();
  if (showsOther) Invalidate();
  // A caret that has just moved is to be seen.
  FCaretBlinkState = true;
  if (FDocument) FDocument->InvalidateOverlay(*this);
}

void TdtpTextBaseShape::CalculateCaretPositions() {
  const size_t count = static_cast<size_t>(FText.size()) + 1;
  FCaretPositions.assign(count, {});
  FCaretSpans.assign(count, -1);
  for (size_t line = 0; line < FSpans.size(); ++line) {
    const TdtpTextSpan& span = FSpans[line];
    size_t index = static_cast<size_t>(span.CharPos) - 1;
    for (const double x : CalculateCaretPositionsOfSpan(span)) {
      FCaretPositions[index] = {span.Left + static_cast<float>(x), span.Top};
      FCaretSpans[index++] = static_cast<int>(line);
    }
  }
  // A blank that a break took away has no place of its own.
  for (size_t i = 1; i < count; ++i)
    if (FCaretSpans[i] < 0) FCaretPositions[i] = FCaretPositions[i - 1];
}

int TdtpTextBaseShape::SpanOfCaret(int index) const {
  return index >= 0 && index < static_cast<int>(FCaretSpans.size()) ? FCaretSpans[static_cast<size_t>(index)]
                                                                    : -1;
}

int TdtpTextBaseShape::LineEditCaretPosition(int index, int key) const {
  const int length = static_cast<int>(FText.size());
  if (key == ekLeft || key == ekRight) {
    const int step = key == ekLeft ? -1 : 1;
    do {
      index += step;
    } while (index > 0 && index < length && SpanOfCaret(index) < 0);
    return std::clamp(index, 0, length);
  }
  int shown = index;  // behind blanks that a break took away, the caret stands at the end of their line
  while (shown > 0 && SpanOfCaret(shown) < 0) --shown;
  const int line = SpanOfCaret(shown);
  if (line < 0) return index;
  const TdtpTextSpan& span = FSpans[static_cast<size_t>(line)];
  if (key == ekHome) return span.CharPos - 1;
  if (key == ekEnd) return span.CharPos - 1 + span.CharCount;
  const int target = line + (key == ekUp ? -1 : 1);
  if (target < 0 || target >= static_cast<int>(FSpans.size())) return index;
  return CaretIndexNear(FSpans[static_cast<size_t>(target)], FCaretPositions[static_cast<size_t>(index)].X);
}

int TdtpTextBaseShape::CaretIndexNear(const TdtpTextSpan& span, float x) const {
  const auto first = FCaretPositions.begin() + span.CharPos - 1;
  const auto nearest = std::ranges::min_element(
      first, first + span.CharCount + 1, {}, [x](const TFloatPoint& place) { return std::abs(place.X - x); });
  return static_cast<int>(nearest - FCaretPositions.begin());
}

int TdtpTextBaseShape::GetCaretIndexAt(QPoint pos) const {
  const TFloatPoint place = dtpPoint(ScreenToShape(pos));
  const float x = FMirrored ? FDocWidth - place.X : place.X;
  for (const TdtpTextSpan& span : FSpans)
    if (place.Y <= span.Top + GetLineHeight()) return CaretIndexNear(span, x);
  return -1;
}

/// Many click into a prompt before they type, and the first letter is to replace it all the same.
bool TdtpTextBaseShape::IsMarkedPrompt() const {
  return FTag == PlaceholderTag && FText == FBackupText && FSelLength == TextLength();
}

void TdtpTextBaseShape::MouseDown(const TShapeMouse& mouse) {
  if (!FLineEdit) return;
  if (!IsInBounds(mouse.Pos)) {
    if (FDocument) FDocument->DoEditClose(true);
    return;
  }
  if (mouse.Left && !IsMarkedPrompt()) EditAt(GetCaretIndexAt(mouse.Pos));
}

void TdtpTextBaseShape::EditAt(int caretIndex, int marked) {
  if (!FLineEdit) return;
  // One report for all that changes.
  const auto changed = std::exchange(FLineEdit->OnChanged, nullptr);
  FLineEdit->SetText(FText);
  FLineEdit->UnSelectAll();
  if (caretIndex >= 0) FLineEdit->SetCaretIndex(caretIndex);
  if (marked > 0) FLineEdit->ExtendSelection(caretIndex + marked);
  FLineEdit->OnChanged = changed;
  LineEditChanged();
}

void TdtpTextBaseShape::MouseMove(const TShapeMouse& mouse) {
  if (!FLineEdit) return;
  const bool isInside = IsInBounds(mouse.Pos);
  if (FDocument) FDocument->SetCursor(isInside ? Qt::IBeamCursor : Qt::ArrowCursor);
  if (!mouse.Left || IsMarkedPrompt()) return;
  if (std::exchange(FAllSelected, false)) return;
  if (const int index = GetCaretIndexAt(mouse.Pos); index >= 0) {
    FLineEdit->ExtendSelection(index);
    LineEditChanged();
  }
}

void TdtpTextBaseShape::MouseDblClick(const TShapeMouse& mouse) {
  if (FLineEdit && mouse.Left) FLineEdit->SelectAll();
}

bool TdtpTextBaseShape::PaintEditBorder() const {
  return FPaintEditBorder.value_or(FDocument && FDocument->PaintEditBorder());
}

void TdtpTextBaseShape::SetPaintEditBorder(bool value) {
  FPaintEditBorder = value;
  if (FLineEdit && FDocument) FDocument->InvalidateOverlay(*this);
}

/// In a view that is zoomed in, the dotted frame lies further out than any handle, and so may the letters.
QRect TdtpTextBaseShape::GetInvalidationRect() {
  QRect all = TdtpEffectShape::GetInvalidationRect();
  if (FLineEdit) all |= TdtpBorderPainter(*this).BoundsRect();
  return all | RectOnScreen(InkRect(FSpans));
}

void TdtpTextBaseShape::PaintSelectionBorder(TCanvas& canvas) {
  if (!FLineEdit) return TdtpEffectShape::PaintSelectionBorder(canvas);
  if (PaintEditBorder()) TdtpBorderPainter(*this).PaintBorder(canvas);
  if (FCaretBlinkState) PaintCaret(canvas);
}

void TdtpTextBaseShape::PaintCaret(TCanvas& canvas) const {
  if (FCaretIndex < 0 || FCaretIndex >= static_cast<int>(FCaretPositions.size())) return;
  TFloatPoint top = FCaretPositions[static_cast<size_t>(FCaretIndex)];
  if (FMirrored) top.X = FDocWidth - top.X;
  canvas.SetPen(Navy, 2);
  canvas.Line(RoundPoint(ShapeToScreen(top)), RoundPoint(ShapeToScreen({top.X, top.Y + GetLineHeight()})));
}
