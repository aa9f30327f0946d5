#pragma once

#include "platform/controls/HtmlLabel.h"

class QCheckBox;

/// The text of a check box that has links in it. A click beside them is a click on the box.
class TCheckBoxLabel : public THtmlLabel {
 public:
  explicit TCheckBoxLabel(QCheckBox& box);

 protected:
  void mousePressEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;

 private:
  QCheckBox& FBox;
};
