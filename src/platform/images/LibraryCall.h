#pragma once

#include "platform/images/ImageError.h"

#include <csetjmp>
#include <cstdio>

/// Turns the errors of a C library into exceptions. Its callbacks may neither return from an error nor throw
/// through its frames: they call `Fail`, which jumps back to `Call`, and that raises EImageError.
class TLibraryCall {
 public:
  /// `function` must own nothing, for an error skips its end.
  template <class T>
  void Call(const T& function) {
    if (setjmp(FJump) != 0) throw EImageError(FMessage);
    function();
  }

  [[noreturn]] void Fail(const char* message) {
    std::snprintf(FMessage, sizeof FMessage, "%s", message);
    std::longjmp(FJump, 1);
  }

 private:
  std::jmp_buf FJump;
  char FMessage[200] = {};
};
