#pragma once

#include "platform/controls/Panel.h"

#include <QPointer>

class TMagnifier;
class TStartScreen;

/// The window's extra buttons, in a strip above everything. Each is there when the portal has a picture for
/// it.
class TTitleBar : public TPanel {
  Q_OBJECT
 public:
  explicit TTitleBar(TStartScreen& screen);
  /// Once, when the start screen has looked for the pictures.
  void ShowPictures();

 private:
  void TitleBarMagnifierMouseUp();

  TStartScreen& FScreen;
  QPointer<TMagnifier> FMagnifier;
};
