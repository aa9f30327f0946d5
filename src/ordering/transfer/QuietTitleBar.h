#pragma once

#include "platform/forms/MainWindow.h"

#include <QPointer>
#include <QWidget>

#include <vector>

/// While it lives, the title bar's buttons that open a window are off: an order would stand still behind it.
class TQuietTitleBar {
 public:
  TQuietTitleBar() {
    if (!MainWindow()) return;
    for (const char* name : {"acTitleBarScreenshot", "acTitleBarFeedback"})
      if (auto* button = MainWindow()->findChild<QWidget*>(name); button && button->isEnabled()) {
        button->setEnabled(false);
        FButtons.emplace_back(button);
      }
  }
  ~TQuietTitleBar() {
    for (const QPointer<QWidget>& button : FButtons)
      if (button) button->setEnabled(true);
  }
  TQuietTitleBar(const TQuietTitleBar&) = delete;
  TQuietTitleBar& operator=(const TQuietTitleBar&) = delete;

 private:
  std::vector<QPointer<QWidget>> FButtons;
};
