#pragma once

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

/// Qt's functions lose what they hold when an exception passes through them, a few hundred bytes each time.
/// In the life of this object the leak checker looks away.
struct TThrowingThroughQt {
#ifdef __SANITIZE_ADDRESS__
  TThrowingThroughQt() { __lsan_disable(); }
  ~TThrowingThroughQt() { __lsan_enable(); }
#else
  TThrowingThroughQt() {}
#endif
  TThrowingThroughQt(const TThrowingThroughQt&) = delete;
  TThrowingThroughQt& operator=(const TThrowingThroughQt&) = delete;
};
