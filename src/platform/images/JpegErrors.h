#pragma once

#include "platform/images/LibraryCall.h"

#include <cstdio>

// jpeglib.h wants FILE and size_t declared before it.
#include <jpeglib.h>

/// What libjpeg reports, for one picture.
class TJpegErrors {
 public:
  TJpegErrors();
  TJpegErrors(const TJpegErrors&) = delete;
  TJpegErrors& operator=(const TJpegErrors&) = delete;

  jpeg_error_mgr* Manager() { return &FManager; }
  /// The data ended before the picture did; what is missing was filled with grey.
  bool IsCutOff() const { return FEndReached && FDataMissing; }
  /// There was no end mark, which alone is no fault.
  bool IsEndReached() const { return FEndReached; }

  template <class T>
  void Call(const T& function) {
    FCall.Call(function);
  }

 private:
  static void Fail(j_common_ptr library);
  static void Warn(j_common_ptr library, int level);

  jpeg_error_mgr FManager;  // first, so that the callbacks find the object
  TLibraryCall FCall;
  bool FEndReached = false, FDataMissing = false;
};
