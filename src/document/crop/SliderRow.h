#pragma once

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
  void SetPosition(int position);  ///< tells nobody

 signals:
  void Moved();    ///< by the user, on and on while the slider is pulled
  void Applied();  ///< the user has finished a change

 private:
  void ShowPercent();

  QSlider* FBar;
  QLineEdit* FEdit;
};
