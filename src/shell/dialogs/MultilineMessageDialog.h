/*
 * Declares a warning window with a printable list of lines, the view that holds its content, and a
 * factory for such views. Callers get a view from TDialogViewFactory, fill it through the setters
 * and AddLine, and the view then builds the window from it in CreateForm.
 */
#pragma once

#include "shell/modules/FormViews.h"

#include <QStringList>

class QLabel;
class QPlainTextEdit;
class QPushButton;
class TPicture;

/// A message with a list of lines that may be long, to be read and printed.
class TfrmMultilineDialog : public TForm, public IReferencingPresenter {
  Q_OBJECT
 public:
  explicit TfrmMultilineDialog(QWidget* owner = nullptr);
  void SetPresenter(IViewPresenter* presenter) override { FPresenter = presenter; }

  // Public so that the view can fill them; they are children of the form and are deleted with it.
  TPicture* imgWarning;
  QLabel *lblHeadline, *lblTextAbove, *lblTextBelow;
  QPlainTextEdit* memMessage;
  QPushButton *btnOK, *btnPrint;

 private:
  IViewPresenter* FPresenter = nullptr;
};

// Keeps the content apart from the window, so it can be filled before there is one. The getters
// return what was stored, not what a window displays.
class TMultilineDialogView : public TDetailFormView {
  LOGGED_CLASS(TMultilineDialogView)
 public:
  explicit TMultilineDialogView(IDesignToolsFactory& factory);

  QString GetCaptionOkButton() const { return FCaptionOkButton; }
  QString GetCaptionPrintButton() const { return FCaptionPrintButton; }
  QStringList GetLines() const { return FLines; }
  bool GetVisibilityOkButton() const { return FVisibilityOkButton; }
  bool GetVisibilityPrintButton() const { return FVisibilityPrintButton; }
  QString GetHeadline() const { return FHeadline; }
  QString GetTextAbove() const { return FTextAbove; }
  QString GetTextBelow() const { return FTextBelow; }
  void SetCaptionOkButton(const QString& value) { FCaptionOkButton = value; }
  void SetCaptionPrintButton(const QString& value) { FCaptionPrintButton = value; }
  void SetVisibilityOkButton(bool value) { FVisibilityOkButton = value; }
  void SetVisibilityPrintButton(bool value) { FVisibilityPrintButton = value; }
  void SetHeadline(const QString& value) { FHeadline = value; }
  void SetTextAbove(const QString& value) { FTextAbove = value; }
  void SetTextBelow(const QString& value) { FTextBelow = value; }
  void ClearLines();
  // Only stores the line. A window that already exists keeps its list, whereas ClearLines empties
  // that too.
  void AddLine(const QString& line) { FLines.append(line); }

 protected:
  TForm* CreateForm(QWidget* owner) override;

 private:
  QStringList FLines;
  // The two captions get translated defaults in the constructor. The other texts start empty, and
  // a text still empty when the form is created hides its label.
  QString FCaptionOkButton, FCaptionPrintButton, FHeadline, FTextAbove, FTextBelow;
  bool FVisibilityOkButton = true, FVisibilityPrintButton = true;
};

// Every call makes a new view, which lives as long as somebody holds the shared pointer.
class TDialogViewFactory : public TLoggedInterfacedObject {
  LOGGED_CLASS(TDialogViewFactory)
 public:
  std::shared_ptr<TMultilineDialogView> CreateMultilineDialogView();
};
