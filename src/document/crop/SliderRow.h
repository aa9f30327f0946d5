#pragma once

#include <QTimer>
#include <QWidget>

class QLineEdit;
class QSlider;

/// A slider with its caption, a button on each side, its value in percent, and the way back. For a `name` of
/// "Contrast" its controls are trbContrast, btnContrastMin, btnContrastMax, edtContrast and btnContrast.
class TSliderRow : public QWidget {
  Q_OBJECT
 public:
  TSliderRow(const QString& name, const QString& caption, int minimum, int maximum, int start);

  int Position() const;
  void SetPosition(int position);  ///< tells nobody, and leaves alone a slider that the user is moving

 signals:
  void Moved();  ///< by the user, on and on while the slider is pulled
  /// The user has finished a change: let go of slider, button or key, or stopped turning the wheel.
  void Applied();

 private:
  class TBar;
  void ShowPercent();
  void EndInput();

  QSlider* FBar;
  QLineEdit* FEdit;
  QTimer FWheelPause;
  bool FIsHeld = false, FIsDue = false;
};
