#pragma once

#include "basket/feedback/FeedbackFiles.h"
#include "platform/forms/Form.h"

#include <optional>

class QCheckBox;
class QPushButton;
class QScrollArea;
class TFeedbackSheet;
class THtmlLabel;
class TPanel;

/// The module "FEEDBACK": the portal's questionnaire and screenshots with notes, to be sent now or kept for
/// later. It stays closed, with a message, when the questionnaire cannot be read.
class TfrmFeedback : public TForm {
  Q_OBJECT
 public:
  explicit TfrmFeedback(QWidget* owner);
  /// Adds a picture of the screen as it is just before the window appears.
  void SetScreenshot(bool value) { FScreenshot = value; }

  QScrollArea* const sbxQuestions;
  TPanel* const pnlTerms;
  QCheckBox* const chbTerms;
  THtmlLabel* const lblTerms;
  QPushButton *const btnBackward, *const btnSave, *const btnFeedback;

 protected:
  void BeforeShow() override;
  bool CanClose() override { return !FBusy; }

 private:
  void SetUpTerms();
  void AddScreenshot();
  void BuildFeedback();
  void RemoveScreenshot(TXmlNode screenshot);
  /// False, with a message, when the files cannot be written.
  bool SaveFeedback(bool withScreenshots);
  void SendClick();
  bool HasCustomer();
  bool Send();

  std::optional<TFeedbackFiles> FFiles;
  TFeedbackSheet* FSheet = nullptr;
  bool FScreenshot = false, FBusy = false;
};

/// For the buttons above the main window.
void ShowFeedback(QWidget* owner, bool withScreenshot);
