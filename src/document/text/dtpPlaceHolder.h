#pragma once

#include "document/drawn/dtpGroupShape.h"

/// Gives a shape a white field with a hint, as children that grow with it, and the size of that field.
void AddPlaceHolderField(TdtpShape& owner, float width, float height);

/// A white field with a hint, which a shape carries as its first child while it has nothing of its own to
/// show. It is made with its shape and never read from a document.
class TdtpPlaceHolder final : public TdtpGroupShape {
 public:
  TdtpPlaceHolder() { AddPlaceHolderField(*this, 40, 30); }
  QString ClassName() const override { return "TdtpPlaceHolder"; }
  bool IsPlaceHolder() const override { return true; }
};
