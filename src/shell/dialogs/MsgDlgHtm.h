#pragma once

#include "shell/dialogs/MsgDlg.h"

class QCheckBox;
class THtmlLabel;
class TPanel;

/// The message box for texts in old-style HTML; long ones scroll.
class TfrmMsgDlgHtm : public TMessageForm {
  Q_OBJECT
 public:
  explicit TfrmMsgDlgHtm(QWidget* owner = nullptr);

  void Initialize(const QString& messageType, const QString& html);

  TPanel *pnlClient, *pnlBottom;
  THtmlLabel* lblMessage;
  TMessageArea* scbMessage;
  QCheckBox* chbDisable;  ///< "don't show again", for callers who offer it
  TMessageButtons Buttons;

 protected:
  void BeforeShow() override;
};
