/*
 * Loads a library once, in the constructor, preferring the ".so" beside the stored name.
 */
#include "platform/system/Library.h"

#include "platform/files/Paths.h"

TLibrary::TLibrary(const QString& file) {
  const QString own = ResolvePath(ChangeExtension(file, ".so"));
  FLibrary.setFileName(FileExists(own) ? own : ResolvePath(file));
  FLibrary.load();
}
