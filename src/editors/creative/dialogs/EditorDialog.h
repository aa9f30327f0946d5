#pragma once

#include "platform/controls/ControlClass.h"
#include "platform/controls/NewControl.h"
#include "platform/forms/Form.h"

class QHBoxLayout;
class QLabel;
class QPushButton;
class QVBoxLayout;
class TPanel;

/// Plain text that wraps, in a section of the skin.
QLabel* NewLabel(const QString& name, const QString& text = {}, const QString& section = {});

/// Base of the editor's dialogs: the content above a bar of buttons, in the portal's design. Escape gives
/// mrAbort.
class TEditorDialog : public TForm {
  Q_OBJECT
 public:
  TEditorDialog(QWidget* owner, const QString& name, const QString& caption);

 protected:
  /// To the right end of the bar. With mrNone a click does not leave the dialog by itself.
  QPushButton* AddButton(const QString& name, const QString& caption, TModalResult result);
  /// Adds the button that leads on, and that Enter presses.
  QPushButton* AddMainButton(const QString& name, const QString& caption, TModalResult result);

  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;

  TPanel* pnlFooter;
  QVBoxLayout* Body;
  QHBoxLayout* Footer;  ///< begins with a stretch

 private:
  void KeepButtonsInSight();
};
