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

  TPicture* imgWarning;
  QLabel *lblHeadline, *lblTextAbove, *lblTextBelow;
  QPlainTextEdit* memMessage;
  QPushButton *btnOK, *btnPrint;

 private:
  IViewPresenter* FPresenter = nullptr;
};

class IMultilineDialogView : public virtual IDetailView {
 public:
  virtual QString GetCaptionOkButton() const = 0;
  virtual QString GetCaptionPrintButton() const = 0;
  virtual QStringList GetLines() const = 0;
  virtual bool GetVisibilityOkButton() const = 0;
  virtual bool GetVisibilityPrintButton() const = 0;
  virtual QString GetHeadline() const = 0;
  virtual QString GetTextAbove() const = 0;
  virtual QString GetTextBelow() const = 0;
  virtual void SetCaptionOkButton(const QString& value) = 0;
  virtual void SetCaptionPrintButton(const QString& value) = 0;
  virtual void SetVisibilityOkButton(bool value) = 0;
  virtual void SetVisibilityPrintButton(bool value) = 0;
  virtual void SetHeadline(const QString& value) = 0;
  virtual void SetTextAbove(const QString& value) = 0;
  virtual void SetTextBelow(const QString& value) = 0;
  virtual void ClearLines() = 0;
  virtual void AddLine(const QString& line) = 0;
};

class TMultilineDialogView : public TDetailFormView, public virtual IMultilineDialogView {
  LOGGED_CLASS(TMultilineDialogView)
 public:
  explicit TMultilineDialogView(IDesignToolsFactory& factory);

  QString GetCaptionOkButton() const override { return FCaptionOkButton; }
  QString GetCaptionPrintButton() const override { return FCaptionPrintButton; }
  QStringList GetLines() const override { return FLines; }
  bool GetVisibilityOkButton() const override { return FVisibilityOkButton; }
  bool GetVisibilityPrintButton() const override { return FVisibilityPrintButton; }
  QString GetHeadline() const override { return FHeadline; }
  QString GetTextAbove() const override { return FTextAbove; }
  QString GetTextBelow() const override { return FTextBelow; }
  void SetCaptionOkButton(const QString& value) override { FCaptionOkButton = value; }
  void SetCaptionPrintButton(const QString& value) override { FCaptionPrintButton = value; }
  void SetVisibilityOkButton(bool value) override { FVisibilityOkButton = value; }
  void SetVisibilityPrintButton(bool value) override { FVisibilityPrintButton = value; }
  void SetHeadline(const QString& value) override { FHeadline = value; }
  void SetTextAbove(const QString& value) override { FTextAbove = value; }
  void SetTextBelow(const QString& value) override { FTextBelow = value; }
  void ClearLines() override;
  void AddLine(const QString& line) override { FLines.append(line); }

 protected:
  TForm* CreateForm(QWidget* owner) override;

 private:
  QStringList FLines;
  QString FCaptionOkButton, FCaptionPrintButton, FHeadline, FTextAbove, FTextBelow;
  bool FVisibilityOkButton = true, FVisibilityPrintButton = true;
};

class IDialogViewFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IMultilineDialogView> CreateMultilineDialogView() = 0;
};

class TDialogViewFactory : public TLoggedInterfacedObject, public IDialogViewFactory {
  LOGGED_CLASS(TDialogViewFactory)
 public:
  std::shared_ptr<IMultilineDialogView> CreateMultilineDialogView() override;
};
