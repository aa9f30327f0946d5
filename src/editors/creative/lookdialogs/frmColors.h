#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "platform/graphics/Color.h"

#include <QAbstractButton>

#include <array>
#include <optional>

class QLineEdit;
class THSVBox;

/// A patch of one colour that can be clicked. It carries its text, or an "X" while it is checked.
class TColorField : public QAbstractButton {
  Q_OBJECT
 public:
  TColorField();
  TColor Color() const { return FColor; }
  void SetColor(TColor color);

 protected:
  void paintEvent(QPaintEvent*) override;

 private:
  TColor FColor = TColor::FromRgb(255, 255, 255);
};

/// The colour picker: the shop's colours, those that the customer has kept, and any other.
class TfrmColors : public TEditorDialog {
  Q_OBJECT
 public:
  /// Nothing when it was cancelled. The customer's colours are kept either way.
  static std::optional<TColor> Execute(QWidget* owner, std::optional<TColor> currentColor = {});

  THSVBox* HSVBox;
  TColorField* pnlColorPreview;
  QLineEdit *edtRed, *edtGreen, *edtBlue, *edtHue, *edtSat, *edtVal;
  std::array<TColorField*, 48> PreDefinedColors;
  std::array<TColorField*, 16> DefinedColors;
  QPushButton *btnSetColor, *btAbort, *btNext;

 private:
  explicit TfrmColors(QWidget* owner);
  QLayout* NewPalettes();
  QLayout* NewMixer();
  void ShowColor(TColor color);
  void HSVBoxChange(const QLineEdit* typedIn = nullptr);
  void GetDefaults();
  void SetDefaults() const;
};
