#pragma once

#include "platform/controls/Panel.h"

#include <QPointer>

class QToolButton;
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
  /// The button's name also gives those of its picture and of its usage event.
  void AddButton(const QString& name, const QString& hint, const std::function<void()>& action);
  void ToggleMagnifier();

  TStartScreen& FScreen;
  std::vector<std::pair<QToolButton*, QString>> FButtons;  ///< with the names of their pictures
  QPointer<TMagnifier> FMagnifier;
};
