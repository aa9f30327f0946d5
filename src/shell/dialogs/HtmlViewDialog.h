#pragma once

#include "platform/forms/Form.h"

class QPushButton;
class THtmlView;

/// Shows a page of the portal or a text in HTML, to be read, printed and saved.
class TfrmViewerHtml : public TForm {
  Q_OBJECT
 public:
  explicit TfrmViewerHtml(QWidget* owner = nullptr);

  /// Raises EUserException when the file cannot be shown.
  static void ShowHtmlFile(const QString& caption, const QString& contentFilename, bool showSaveButton,
                           int width, int height);
  static void ShowHtmlText(const QString& caption, const QString& htmlText, int width, int height,
                           bool isOnlyInformation);

  THtmlView* HTMLViewer;
  QPushButton *btnPrint, *btnSave, *btnClose;

 protected:
  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;

 private:
  void LoadFile(const QString& file);
  void Print();
  void Save();

  QString FFilename;
};
