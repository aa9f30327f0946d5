#pragma once

#include "platform/controls/Panel.h"

class TPicture;

/// One of the assistant's three steps: its number, its name, and a tick once it is done. The pictures are
/// named "imgStep1" and "imgFinished1", and so on.
class TStepPanel : public TPanel {
  Q_OBJECT
 public:
  TStepPanel(const QString& name, int number, const QString& caption);
  /// The active step has a look of its own in the skin; its colour is the window's business.
  void SetActive(bool isActive);

  TPicture *imgStep, *imgFinished;

 protected:
  void paintEvent(QPaintEvent* event) override;
};
