#pragma once

#include "editors/creative/dialogs/EditorDialog.h"

class TfraCalendarSettings;

/// The window that asks for the holidays and the start of a new calendar. It takes the frame over.
class TfrmCalendarSettings : public TEditorDialog {
  Q_OBJECT
 public:
  TfrmCalendarSettings(QWidget* owner, TfraCalendarSettings* frame);

  TfraCalendarSettings* const Frame;
};
