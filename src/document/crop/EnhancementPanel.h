#pragma once

#include "platform/controls/Panel.h"

#include <optional>
#include <vector>

class QCheckBox;
class QLabel;
class TdtpCropBitmap;
class TdtpEffect;

/// Whether the shop improves a photo before printing it.
enum TEnhancementState { esUnavailable, esOff, esOn };

/// Only the customer's photos can be improved, and only while they are not corrected by hand.
TEnhancementState EnhancementStateOf(const TdtpCropBitmap& box);
/// Gives the box the tag of a photo that comes into it. Where the light or the colours were corrected by hand
/// before, the new photo is printed as it is, too.
void SetTagOfNewPhoto(TdtpCropBitmap& box, int tag);
/// Brightness, contrast, saturation and sepia.
bool IsColorEffect(const TdtpEffect* effect);

/// The switch for that, with a lamp that shows the state and offers an explanation.
class TEnhancementPanel : public TPanel {
  Q_OBJECT
 public:
  TEnhancementPanel();

  void ShowState(TEnhancementState state);

 signals:
  void Switched(bool isOn);  ///< by the customer
  void LampClicked(QWidget* lamp);

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  TPanel* shpEnhancement;
  QCheckBox* chbEnhancement;
  QLabel* lblEnhancement;
  std::vector<QWidget*> FLamps;
  std::optional<TEnhancementState> FShown;
};
