#pragma once

#include "editors/creative/lookdialogs/ScopeDialogs.h"

class QCheckBox;
class QLineEdit;
class TColorField;

/// Asks for colour and width of a frame around photos, and remembers both for the next time.
class TfrmCreativeEditorFrames : public TScopeDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorFrames(QWidget* owner);

  /// Millimetres; 0 when the frame is switched off.
  int FrameWidth() const;

  TColorField* btnFrameColor;
  QLineEdit* edtFrameWidth;
  QCheckBox* chbEnabled;

 private:
  int ShownWidth() const;
  void Accept();
};

/// Asks for the colour of a shadow, and remembers it for the next time.
class TfrmCreativeEditorShadow : public TScopeDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorShadow(QWidget* owner);

  TColorField* btnShadowColor;
  QCheckBox* chbEnabled;

 private:
  void Accept();
};

enum TColorEffect { ceNone, ceOriginal, ceGray, ceSepia };

/// Asks whether pictures keep their colours, or become grey or brown.
class TfrmCreativeEditorEffects : public TScopeDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorEffects(QWidget* owner);

  TColorEffect effSelected() const;

  QRadioButton *rbtOriginal, *rbtGray, *rbtSepia;
};
