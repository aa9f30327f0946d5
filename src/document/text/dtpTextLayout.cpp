/*
 * Breaks a text into lines and gives each one a place in its box. AdjustBounds runs the steps in a
 * fixed order: cut and measure the spans, resize an auto-sized box around them, then hand out left
 * and top edges, which depend on both the measured widths and the final box. FSpans carries the
 * result from step to step; CharPos in it counts from 1, while indices into FText count from 0.
 * DoModification redoes everything, whereas LayOutChangedText tries to have only the strip of
 * changed lines drawn again.
 */
#include "document/shapes/ShapeHost.h"
#include "document/text/dtpTextBaseShape.h"

#include <QScopedValueRollback>

#include <algorithm>

namespace {

bool EndsLine(QChar character) { return character == '\r' || character == '\n'; }

/// How much of `free` lies before the text.
float Before(float free, bool isCentred, bool isAtEnd) {
  // `free` may be negative. A line of 60 in a box of 50 gives -10, so a centred line starts at -5
  // and overhangs both sides equally.
  return isAtEnd ? free : isCentred ? free * 0.5F : 0;
}

}  // namespace

void TdtpTextBaseShape::DoModification() {
  Invalidate();
  AdjustBounds();
  Regenerate();
  Changed();
}

/// A typed letter changes a line or two: the rest of a long text need not be drawn again.
void TdtpTextBaseShape::LayOutChangedText(const QString& before) {
  // A copy, because AdjustBounds clears and refills FSpans, and the old places are needed to know
  // which ink has to disappear.
  const std::vector<TdtpTextSpan> old = FSpans;
  const TFloatRect box = DocRect();
  if (!FLineEdit || GetMustCache()) return DoModification();
  AdjustBounds();
  if (DocRect() != box || FSpans.size() != old.size()) {
    if (FDocument) FDocument->InvalidateShapePart(*this, InkRect(old));
    Regenerate();
    Changed();
    return;
  }
  // CharPos is left out on purpose: a letter typed in the first line shifts the CharPos of all
  // later lines by one, though they look the same. The old spans index the old text, hence
  // `before`.
  const auto looksAlike = [&](const TdtpTextSpan& now, const TdtpTextSpan& then) {
    return now.Left == then.Left && now.Top == then.Top && now.Width == then.Width &&
           SpanText(now) == QStringView(before).mid(then.CharPos - 1, then.CharCount);
  };
  TFloatRect part;
  for (size_t i = 0; i < FSpans.size(); ++i) {
    const TdtpTextSpan& span = FSpans[i];
    if (looksAlike(span, old[i])) continue;
    // Spans run from top to bottom, so the first changed line fixes the upper edge and later ones
    // only move the lower edge down.
    if (part.Height() == 0) part = {0, span.Top, FDocWidth, span.Top};
    part = {std::min({part.Left, span.Left, old[i].Left}), part.Top,
            std::max({part.Right, span.Left + span.Width, old[i].Left + old[i].Width}),
            span.Top + span.Height};
  }
  MustRegenerate();
  if (FDocument && part.Height() > 0)
    FDocument->InvalidateShapePart(*this, InflateRect(part, LetterReach(), LetterReach()));
  Changed();
}

TFloatRect TdtpTextBaseShape::InkRect(const std::vector<TdtpTextSpan>& spans) const {
  // Starting from the box keeps the result at least that large, while lines that overhang it still
  // widen it.
  TFloatRect all{0, 0, FDocWidth, FDocHeight};
  for (const TdtpTextSpan& span : spans)
    all = {std::min(all.Left, span.Left), std::min(all.Top, span.Top),
           std::max(all.Right, span.Left + span.Width), std::max(all.Bottom, span.Top + span.Height)};
  return InflateRect(all, LetterReach(), LetterReach());
}

void TdtpTextBaseShape::AdjustBounds() {
  if (!PrepareTextExtent()) return;
  DetermineSpanDimensions();
  if (FAutoSize) {
    // With FIsAdjusting set, SetDocSize merely passes the size to the base class. Otherwise a
    // resize from here could scale the font or start another layout.
    const QScopedValueRollback adjusting(FIsAdjusting, true);
    const TdtpNoRecording quiet(FDocument);
    QSizeF size = GetTotalSpanExtent();
    if (size.isNull()) size = GetTextExtent(1, 0);
    // Wrapped lines were broken to fit FDocWidth, so that width has to stay; only the height
    // follows the text.
    const float width = FMultiLine && FWordWrap ? FDocWidth : static_cast<float>(size.width());
    const float height = static_cast<float>(size.height());
    // The box grows and shrinks around the edge that the text stands on.
    SetDocBounds(FDocLeft + Before(FDocWidth - width, FAlignment == taCenter, FAlignment == taRightJustify),
                 FDocTop + Before(FDocHeight - height, FVertAlign == alMiddle, FVertAlign == alBottom), width,
                 height);
  }
  CalculateSpanPositions();
}

void TdtpTextBaseShape::CalculateSpanPositions() {
  const float total = static_cast<float>(GetTotalSpanExtent().height());
  float top = Before(FDocHeight - total, FVertAlign == alMiddle, FVertAlign == alBottom);
  for (TdtpTextSpan& span : FSpans) {
    span.Left = Before(FDocWidth - span.Width, FAlignment == taCenter, FAlignment == taRightJustify);
    span.Top = top;
    top += GetLineHeight();
  }
  if (FLineEdit) CalculateCaretPositions();
}

QSizeF TdtpTextBaseShape::GetTotalSpanExtent() const {
  if (FSpans.empty()) return {0, 0};
  if (!FMultiLine) return {FSpans.front().Width, GetLineHeight()};
  const float widest = std::ranges::max(FSpans, {}, &TdtpTextSpan::Width).Width;
  const float height = static_cast<float>(FSpans.size()) * GetLineHeight();
  return {widest, height + (FLineHeight < 1 ? 1 - FLineHeight : 0)};
}

void TdtpTextBaseShape::DetermineSpanDimensions() {
  FSpans.clear();
  const int length = static_cast<int>(FText.size());
  if (!FMultiLine) return AddSpan(0, length);
  // Runs at least once, so an empty text still has one span. A break at the end adds an empty
  // line: "a\n" gives spans of 1 and 0 characters. WrapLine adds nothing for an empty range, which
  // is why such lines go straight to AddSpan.
  for (int start = 0;;) {
    int end = start;
    while (end < length && !EndsLine(FText[end])) ++end;
    if (FWordWrap && end > start)
      WrapLine(start, end);
    else
      AddSpan(start, end - start);
    if (end == length) return;
    start = end + (FText[end] == '\r' && end + 1 < length && FText[end + 1] == '\n' ? 2 : 1);
  }
}

void TdtpTextBaseShape::AddSpan(int start, int count) {
  const QSizeF size = GetTextExtent(start + 1, count);
  FSpans.push_back({.CharPos = start + 1,
                    .CharCount = count,
                    .Width = static_cast<float>(size.width()),
                    .Height = static_cast<float>(size.height())});
}

void TdtpTextBaseShape::WrapLine(int start, int end) {
  // FittingLength gives at least 1, so this ends even in a box narrower than a letter. Blanks at a
  // break belong to no span: "one two" broken after "one" gives CharPos 1 and CharPos 5, each with
  // 3 characters.
  while (start < end) {
    const int count = FittingLength(start, end);
    AddSpan(start, count);
    start += count;
    while (start < end && FText[start] == ' ') ++start;
  }
}

/// The longest beginning of a line that is narrower than the box and ends before a blank or a hyphen; where
/// not even the first word fits, as many of its characters as do.
int TdtpTextBaseShape::FittingLength(int start, int end) {
  const auto fits = [&](int stop) { return GetTextExtent(start + 1, stop - start).width() < FDocWidth; };
  const auto isBreak = [&](int at) { return FText[at] == ' ' || FText[at] == '-'; };
  const auto trimmed = [&](int stop) {
    while (stop > start + 1 && FText[stop - 1] == ' ') --stop;
    return stop - start;
  };
  if (end - start == 1) return 1;
  // Lines of one text are of much the same length: look from a guess on instead of measuring all that
  // follows.
  int low = start + 1, high = std::min(end, start + (FSpans.empty() ? 64 : 2 * FSpans.back().CharCount + 8));
  while (high < end && fits(high)) {
    low = high;
    high = std::min(end, start + 2 * (high - start));
  }
  if (high == end && fits(end)) return end - start;
  // From here on `high` is too wide and `low` fits, except that the first character is accepted
  // unmeasured.
  while (high - low > 1) {
    const int middle = (low + high) / 2;
    (fits(middle) ? low : high) = middle;
  }
  // Begins at `low` itself, the first character left out: if that is a blank, the whole word
  // before it fits. A hyphen moves to the next line.
  for (int at = low; at > start; --at)
    if (isBreak(at)) return trimmed(at);
  return isBreak(start) ? 1 : low - start;
}

void TdtpTextBaseShape::SetDocSize(float width, float height) {
  if (FIsAdjusting || FDocHeight == 0) {
    TdtpEffectShape::SetDocSize(width, height);
    // A text that had no box yet was laid out for a width of nothing.
    if (!FIsAdjusting && !FAutoSize) AdjustBounds();
    return;
  }
  if (FAllowFontSizing && FAutoSize) {
    // Pulling a box from height 20 to 30 turns a font height of 10 into 15. The test for a height
    // of 0 above also keeps this division valid.
    SetFontHeight(GetFontHeight() * height / FDocHeight);
    if (!FMultiLine) return;
  }
  TdtpEffectShape::SetDocSize(width, height);
  if (FMultiLine)
    AdjustBounds();
  else
    CalculateSpanPositions();
}
