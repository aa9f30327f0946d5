#pragma once

#include "editors/creative/context/EditorController.h"
#include "shell/state/IApplicationController.h"

#include <QTimer>

/// Takes the editor from its parameter to a window that is ready for the customer, and does a moment later
/// what needs that window behind it.
class TOpening : public TEditorController {
 public:
  explicit TOpening(TEditorContext& context);

  void SetParams(const TActionParam& param);
  /// What cannot be read is told to the customer, and raises EAbortShow.
  void FormShow();

  /// Starts the first step, when nothing else is going on.
  QTimer tmrDescription;

 private:
  void Load();
  void MendPageCount();
  void ChooseTemplatesTab();
  void ChooseTabs();
  void ApplyStartDesign();
  void tmrDescriptionTimer();
  void FirstStep();
  void ShowBadQualityMessage();

  QString FileName, FStartDesign;
  std::exception_ptr FDesignFailure;  ///< to be told once the window is there
};
