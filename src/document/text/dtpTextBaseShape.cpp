#include "document/text/dtpTextBaseShape.h"

#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpValues.h"
#include "platform/text/Text.h"

using enum TdtpCommandType;

TdtpTextBaseShape::TdtpTextBaseShape() { FInsertCursor = TdtpInsertCursor::Text; }

void TdtpTextBaseShape::SetText(const QString& value) {
  if (FText == value) return;
  AddCmdToUndo(cmdSetProp, "Text", FText);
  const QString before = std::exchange(FText, value);
  if (FLineEdit && FLineEdit->Text() != value) {
    const int caret = FLineEdit->CaretIndex();
    const auto changed = std::exchange(FLineEdit->OnChanged, nullptr);
    FLineEdit->SetText(value);
    FLineEdit->SetCaretIndex(std::min(caret, static_cast<int>(value.size())));
    FLineEdit->OnChanged = changed;
    FCaretIndex = FLineEdit->CaretIndex();
    FSelStart = FSelLength = 0;
  }
  SetIsPlaceHolderVisible(value.isEmpty());
  LayOutChangedText(before);
}

void TdtpTextBaseShape::SetFontName(const QString& value) {
  if (FFontName == value) return;
  AddCmdToUndo(cmdSetProp, "FontName", FFontName);
  FFontName = value;
  DoModification();
}

void TdtpTextBaseShape::SetFontHeight(float value) {
  if (FFontHeight == value) return;
  AddCmdToUndo(cmdSetProp, "FontHeight", FFontHeight);
  FFontHeight = value;
  DoModification();
}

void TdtpTextBaseShape::SetFontStyle(TFontStyles value) {
  if (FFontStyle == value) return;
  AddCmdToUndo(cmdSetProp, "FontStyle", FFontStyle);
  FFontStyle = value;
  DoModification();
}

void TdtpTextBaseShape::SetFontColor(TColor value) {
  if (FFontColor == value) return;
  AddCmdToUndo(cmdSetProp, "FontColor", static_cast<int>(FFontColor.Value));
  FFontColor = value;
  Refresh();
  Changed();
}

void TdtpTextBaseShape::SetAlignment(TAlignment value) {
  if (FAlignment == value) return;
  AddCmdToUndo(cmdSetProp, "Alignment", static_cast<int>(FAlignment));
  Invalidate();
  FAlignment = value;
  CalculateSpanPositions();
  Regenerate();
  Changed();
}

void TdtpTextBaseShape::SetVertAlign(TVerticalAlignment value) {
  if (FVertAlign == value) return;
  AddCmdToUndo(cmdSetProp, "VertAlign", static_cast<int>(FVertAlign));
  Invalidate();
  FVertAlign = value;
  CalculateSpanPositions();
  Regenerate();
  Changed();
}

void TdtpTextBaseShape::SetAutoSize(bool value) {
  if (FAutoSize == value || (!value && FWordWrap)) return;
  AddCmdToUndo(cmdSetProp, "AutoSize", FAutoSize);
  Invalidate();
  FAutoSize = value;
  if (value)
    DoModification();
  else
    Changed();
}

void TdtpTextBaseShape::SetWordWrap(bool value) {
  if (FWordWrap == value) return;
  AddCmdToUndo(cmdSetProp, "WordWrap", FWordWrap);
  FWordWrap = value;  // first, or the box would be fitted to the text as it is without breaks
  if (value) {
    SetPreserveAspect(false);
    SetAllowFontSizing(false);
    SetAutoSize(true);
  }
  DoModification();
}

void TdtpTextBaseShape::SetAllowFontSizing(bool value) {
  if (!value || !FWordWrap) FAllowFontSizing = value;
}

void TdtpTextBaseShape::SetPreserveAspect(bool value) {
  if (!value || !FWordWrap) TdtpEffectShape::SetPreserveAspect(value);
}

void TdtpTextBaseShape::SetLineHeight(float value) {
  if (FLineHeight == value) return;
  FLineHeight = value;
  DoModification();
}

void TdtpTextBaseShape::SetCharacterSpacing(float value) {
  if (FCharacterSpacing == value) return;
  AddCmdToUndo(cmdSetProp, "CharacterSpacing", FCharacterSpacing);
  FCharacterSpacing = value;
  DoModification();
}

void TdtpTextBaseShape::SetWordSpacing(float value) {
  if (FWordSpacing == value) return;
  AddCmdToUndo(cmdSetProp, "WordSpacing", FWordSpacing);
  FWordSpacing = value;
  DoModification();
}

void TdtpTextBaseShape::SetUseKerning(bool value) {
  if (FUseKerning == value) return;
  AddCmdToUndo(cmdSetProp, "UseKerning", FUseKerning);
  FUseKerning = value;
  DoModification();
}

void TdtpTextBaseShape::SetPropertyByName(const QString& name, const QString& value) {
  TdtpEffectShape::SetPropertyByName(name, value);
  const auto is = [&](const char16_t* property) { return SameText(name, property); };
  const auto number = [&] { return static_cast<float>(FloatFrom(value)); };
  if (is(u"AutoSize")) SetAutoSize(BoolFrom(value));
  if (is(u"Text")) SetText(value);
  if (is(u"FontName")) SetFontName(value);
  if (is(u"FontStyle")) SetFontStyle(FontStylesFrom(value));
  if (is(u"FontHeight")) SetFontHeight(number());
  if (is(u"FontColor")) SetFontColor({static_cast<quint32>(value.toInt())});
  if (is(u"Alignment")) SetAlignment(static_cast<TAlignment>(value.toInt()));
  if (is(u"VertAlign")) SetVertAlign(static_cast<TVerticalAlignment>(value.toInt()));
  if (is(u"WordWrap")) SetWordWrap(BoolFrom(value));
  if (is(u"WordSpacing")) SetWordSpacing(number());
  if (is(u"UseKerning")) SetUseKerning(BoolFrom(value));
  if (is(u"CharacterSpacing")) SetCharacterSpacing(number());
}
