/*
 * Hooks into libjpeg's error manager: errors leave through TLibraryCall, while warnings only set
 * flags and decoding goes on.
 */
#include "platform/images/JpegErrors.h"

#include <jerror.h>

#include <type_traits>

// Fail and Warn cast the manager's address to the whole object, which needs this layout.
static_assert(std::is_standard_layout_v<TJpegErrors>);

TJpegErrors::TJpegErrors() {
  jpeg_std_error(&FManager);
  FManager.error_exit = Fail;
  FManager.emit_message = Warn;
}

void TJpegErrors::Fail(j_common_ptr library) {
  char message[JMSG_LENGTH_MAX];
  library->err->format_message(library, message);
  reinterpret_cast<TJpegErrors*>(library->err)->FCall.Fail(message);
}

void TJpegErrors::Warn(j_common_ptr library, int level) {
  // Warnings come as -1, trace messages as 0 or more.
  if (level >= 0) return;
  auto* self = reinterpret_cast<TJpegErrors*>(library->err);
  if (library->err->msg_code == JWRN_JPEG_EOF) self->FEndReached = true;
  if (library->err->msg_code == JWRN_HIT_MARKER) self->FDataMissing = true;
}
