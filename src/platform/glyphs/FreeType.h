#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H

#include <memory>

/// The calling thread's own library; it lives on as long as a face of it does.
std::shared_ptr<FT_LibraryRec_> FreeTypeLibrary();
