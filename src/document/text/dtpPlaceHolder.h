#pragma once

#include "document/drawn/dtpGroupShape.h"

/// A white field with a hint, which a shape carries as its first child while it has nothing of its own to
/// show. It is made with its shape and never read from a document.
class TdtpPlaceHolder final : public TdtpGroupShape {
 public:
  TdtpPlaceHolder();
  QString ClassName() const override { return "TdtpPlaceHolder"; }
  bool IsPlaceHolder() const override { return true; }
};
