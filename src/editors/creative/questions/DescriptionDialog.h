#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

#include <optional>

class QLineEdit;
class TdtpDocument;
class TdtpTextBaseShape;

/// Asks for a project's title; gives mrOk only for one that is not blank. Of its two buttons "Weiter" callers
/// hide one.
class TfrmCreativeEditorDescription : public TEditorDialog {
  Q_OBJECT
 public:
  explicit TfrmCreativeEditorDescription(QWidget* owner = nullptr);

  QString Title() const;  ///< trimmed
  /// No more can be typed than fits on the spine of the document, which must outlive the dialog.
  void LimitToSpineTitle(TdtpDocument& document);

  QLineEdit* edDescription;
  QPushButton *btnAbort, *btnNextOne, *btnNextTwo;

 protected:
  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;

 private:
  void Confirm();
  bool FitsOnSpine(const QString& title) const;

  const TdtpTextBaseShape* FSpineTitle = nullptr;
};

/// The editor's form of the question, without "Abbrechen". Nothing when the window was closed.
std::optional<QString> AskForProjectTitle(QWidget* owner, const QString& title, TdtpDocument& document);
