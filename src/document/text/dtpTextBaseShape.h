#pragma once

#include "document/drawn/dtpEffectShape.h"
#include "document/shapes/FontStyle.h"
#include "document/text/dtpLineEdit.h"

#include <QSizeF>
#include <QTimer>

#include <algorithm>
#include <cmath>
#include <optional>

/// The order of the values is stored in documents.
enum TVerticalAlignment { alTop, alMiddle, alBottom };

/// One line as it was laid out, in the shape's millimetres.
struct TdtpTextSpan {
  int CharPos = 1;  ///< in the whole text, counted from 1
  int CharCount = 0;
  float Top = 0, Left = 0, Width = 0, Height = 0;
};

/// What all texts of a page share: the text and its font, the way it falls into lines, the box that follows
/// it, and editing in place. How a line is measured and drawn is up to the kinds of text.
class TdtpTextBaseShape : public TdtpEffectShape {
 public:
  TdtpTextBaseShape();

  // Setters record an undo step, change, lay out, and report last.
  const QString& Text() const { return FText; }
  virtual void SetText(const QString& value);
  const QString& FontName() const { return FFontName; }
  void SetFontName(const QString& value);
  virtual float GetFontHeight() const { return FFontHeight; }  ///< millimetres
  virtual void SetFontHeight(float value);
  float GetFontHeightPts() const { return GetFontHeight() * 72 / 25.4F; }
  void SetFontHeightPts(float value) { SetFontHeight(value * 25.4F / 72); }
  TFontStyles FontStyle() const { return FFontStyle; }
  void SetFontStyle(TFontStyles value);
  bool Bold() const { return FFontStyle & fsBold; }
  void SetBold(bool value) { SetFontStyle(TFontStyles(FFontStyle).setFlag(fsBold, value)); }
  bool Italic() const { return FFontStyle & fsItalic; }
  void SetItalic(bool value) { SetFontStyle(TFontStyles(FFontStyle).setFlag(fsItalic, value)); }
  TColor FontColor() const { return FFontColor; }
  void SetFontColor(TColor value);
  TAlignment Alignment() const { return FAlignment; }
  void SetAlignment(TAlignment value);
  TVerticalAlignment VertAlign() const { return FVertAlign; }
  void SetVertAlign(TVerticalAlignment value);
  bool AutoSize() const { return FAutoSize; }
  void SetAutoSize(bool value);
  bool WordWrap() const { return FWordWrap; }
  void SetWordWrap(bool value);
  bool AllowFontSizing() const { return FAllowFontSizing; }
  void SetAllowFontSizing(bool value);
  bool IsMultiLine() const { return FMultiLine; }
  float LineHeight() const { return FLineHeight; }  ///< a factor; 1 is single spacing
  void SetLineHeight(float value);
  float CharacterSpacing() const { return FCharacterSpacing; }  ///< ems after each character
  void SetCharacterSpacing(float value);
  float WordSpacing() const { return FWordSpacing; }
  void SetWordSpacing(float value);
  bool UseKerning() const { return FUseKerning; }
  void SetUseKerning(bool value);

  const std::vector<TdtpTextSpan>& Spans() const { return FSpans; }
  QStringView SpanText(const TdtpTextSpan& span) const {
    return QStringView(FText).mid(span.CharPos - 1, span.CharCount);
  }
  virtual float GetLineHeight() const { return FFontHeight * FLineHeight; }
  /// The height that a box needs to show a line whole in its middle; capitals need less than their line.
  virtual float GetInkHeight() const { return GetLineHeight(); }
  /// Splits the text into lines, fits the box to them and places them in it.
  void AdjustBounds();

  // Editing in place.
  void Edit() override;
  void DoEditClose(bool accept) override;
  void KeyDown(int key, Qt::KeyboardModifiers shift) override;
  void KeyPress(QChar key) override;
  void MouseDown(const TShapeMouse& mouse) override;
  void MouseMove(const TShapeMouse& mouse) override;
  void MouseDblClick(const TShapeMouse& mouse) override;
  void PaintSelectionBorder(TCanvas& canvas) override;
  QRect GetInvalidationRect() override;
  /// Whether a dotted frame stands around the text while it is edited; as the document says, until it is set.
  bool PaintEditBorder() const;
  void SetPaintEditBorder(bool value);
  int CaretIndex() const { return FCaretIndex; }  ///< -1 while nobody edits
  int SelStart() const { return FSelStart; }
  int SelLength() const { return FSelLength; }
  // What is shown, until the next key or click; never beyond the text.
  void SetCaretIndex(int value) { SetShown(FCaretIndex, std::clamp(value, -1, TextLength())); }
  void SetSelStart(int value);
  void SetSelLength(int value) { SetShown(FSelLength, std::clamp(value, 0, TextLength() - FSelStart)); }
  /// Goes on with the editing at this place, with so many letters behind it marked; -1 leaves the caret at
  /// the end.
  void EditAt(int caretIndex, int marked = 0);
  /// Appends a tag that names the font to the text that is being edited.
  void SetNewFont(const QString& name, float size, TFontStyles style, TColor color);
  /// Where the caret stands for each index, from the first to behind the last; only while editing.
  const std::vector<TFloatPoint>& CaretPositions() const { return FCaretPositions; }

  void SetDocSize(float width, float height) override;
  void SetPreserveAspect(bool value) override;
  TFloatPoint GetPasteOffset() const override { return {0, GetLineHeight()}; }
  void SetPropertyByName(const QString& name, const QString& value) override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

 protected:
  /// Millimetres of the characters from a position on, counted from 1.
  virtual QSizeF GetTextExtent(int position, int count) = 0;
  /// Called before a pass of layout; false where nothing can be measured, and the box stays as it is.
  virtual bool PrepareTextExtent() { return true; }
  /// After a change of what the text looks like.
  virtual void DoModification();
  /// The places before each character of a line and behind its last, from the line's left.
  virtual std::vector<double> CalculateCaretPositionsOfSpan(const TdtpTextSpan& span) = 0;
  /// Texts of one line end their editing with the return key.
  void SetMultiLine(bool value) { FMultiLine = value; }
  void CalculateSpanPositions();

  bool FIsAdjusting = false;  ///< the shape changes its own bounds

 private:
  void DetermineSpanDimensions();
  void WrapLine(int start, int end);
  void AddSpan(int start, int count);
  int FittingLength(int start, int end);
  QSizeF GetTotalSpanExtent() const;
  void LayOutChangedText(const QString& before);
  /// So far slanted and ornate letters may reach out of their line.
  float LetterReach() const { return std::abs(GetFontHeight()) / 4; }
  /// The box with all letters: where it does not follow the text, lines are longer than it.
  TFloatRect InkRect(const std::vector<TdtpTextSpan>& spans) const;

  int TextLength() const { return static_cast<int>(FText.size()); }
  void SetShown(int& place, int value);
  void LineEditChanged();
  int LineEditCaretPosition(int index, int key) const;
  void CalculateCaretPositions();
  int SpanOfCaret(int index) const;
  int CaretIndexNear(const TdtpTextSpan& span, float x) const;
  int GetCaretIndexAt(QPoint pos) const;
  void PaintCaret(TCanvas& canvas) const;
  bool IsMarkedPrompt() const;

  QString FText, FFontName = "Arial";
  float FFontHeight = 12, FLineHeight = 1, FCharacterSpacing = 0, FWordSpacing = 0;
  TFontStyles FFontStyle;
  TColor FFontColor;
  TAlignment FAlignment = taLeftJustify;
  TVerticalAlignment FVertAlign = alTop;
  bool FAutoSize = true, FWordWrap = false, FMultiLine = false, FAllowFontSizing = true, FUseKerning = false;
  std::vector<TdtpTextSpan> FSpans;

  std::unique_ptr<TdtpLineEdit> FLineEdit;
  std::unique_ptr<QTimer> FCaretTimer;
  bool FCaretBlinkState = false, FAllSelected = false;
  std::optional<bool> FPaintEditBorder;
  QString FBackupText;
  int FCaretIndex = -1, FSelStart = 0, FSelLength = 0;
  std::vector<TFloatPoint> FCaretPositions;
  /// The line of each caret index; -1 where it stands on none, inside a line break or at a blank that a break
  /// took away.
  std::vector<int> FCaretSpans;
};
