#include "platform/ui/PictureFile.h"

#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"

QImage LoadPicture(const QString& file) { return LoadImageFile(ResolvePath(file)).AsImage().copy(); }
