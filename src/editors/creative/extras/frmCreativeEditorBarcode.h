#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/extras/QrCode.h"

class QFormLayout;
class QLineEdit;
class QPlainTextEdit;
class QToolButton;
class TChoiceBox;
class TColorField;

/// Asks what a QR code is to say, and how large and in which colour. It gives mrOk only for a code that can
/// be drawn.
class TfrmCreativeEditorBarcode : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorBarcode(QWidget* owner);

  /// Shows a code that lies on a page already; its size is changed there, not here.
  void SetBarCodeText(const QString& settings);
  TQrCode GetBarcode() const;

  TChoiceBox* cboBarcode;
  QLineEdit *edtUrl, *edtEmail, *edtPhone, *edtSmsTo, *edtWidth;
  QPlainTextEdit *edtSms, *edtText;
  QToolButton *btnWidthMinus, *btnWidthPlus;
  TColorField* btnBarcodeColor;
  QLabel* lblTooLong;
  QPushButton *btnHelp, *btAbort, *btNext;

 protected:
  void BeforeShow() override;

 private:
  QLayout* NewFields();
  QWidget* NewExplanation();
  /// The fields of the chosen kind, from top to bottom.
  QList<QWidget*> ShownEdits() const;
  void cboBarcodeChange();
  void ClearWarnings();
  bool ValidateEdits();
  void SetWidth(int centimetres);

  QFormLayout* FFields;
};
