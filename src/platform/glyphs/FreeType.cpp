/*
 * Starts FreeType on a thread's first call; later calls share that library, and its last holder
 * shuts it down.
 */
#include "platform/glyphs/FreeType.h"

#include <stdexcept>

std::shared_ptr<FT_LibraryRec_> FreeTypeLibrary() {
  thread_local const std::shared_ptr<FT_LibraryRec_> library = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("Unable to start the font engine");
    return std::shared_ptr<FT_LibraryRec_>(made, FT_Done_FreeType);
  }();
  return library;
}
