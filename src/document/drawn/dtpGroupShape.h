#pragma once

#include "document/drawn/dtpEffectShape.h"

/// Holds other shapes together; they follow its size.
class TdtpGroupShape : public TdtpEffectShape {
 public:
  QString ClassName() const override { return "TdtpGroupShape"; }

  /// Takes in the selected shapes of the current page, in their order, and becomes selected itself.
  void Group();
  /// Gives its shapes back to the page, each at its place, and selects them. The empty group stays.
  void Ungroup();

  QRect GetInvalidationRect() override;
};
