#pragma once

#include "foundation/core/Types.h"

/// The customer's wish to stop a run, which its steps look at.
class TAbortRequest : public IAbortable {
 public:
  bool GetAborted() const override { return FIsAborted; }
  void SetAborted(bool value) override { FIsAborted = value; }

 private:
  bool FIsAborted = false;
};
