#pragma once

#include "document/text/dtpPolygonText.h"
#include "editors/creative/context/EditorController.h"

class QButtonGroup;
class QComboBox;
class TChoiceBox;
class TColorField;

/// Font, size, colour, style and alignment in the box that floats over a selected text. What the customer
/// chooses there is also how new text boxes will look.
class TTextTools : public TEditorController {
 public:
  explicit TTextTools(TEditorContext& context);

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  QWidget* NewFontRow();
  QWidget* NewStyleButtons();
  void FillFonts();

  void GetFontSettings(const TdtpPolygonText& text);
  void SetFontSettings();
  void cboFontSizeChange();
  void btnFontColorClick();
  void LeaveFontSize();
  std::optional<float> TypedFontSize() const;
  void ShowFontSize(float points);
  float LimitedToSpine(float points) const;

  TChoiceBox* cboFont;
  QComboBox* cboFontSize;
  TColorField* btnFontColor;
  QButtonGroup *FStyles, *FAlignments;  ///< their ids are TFontStyle and TAlignment
};
