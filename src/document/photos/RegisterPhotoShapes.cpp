#include "document/photos/RegisterPhotoShapes.h"

#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/dtpShapeClasses.h"

void RegisterPhotoShapes() {
  RegisterShapeClass<TdtpBitmapShape>("TdtpBitmapShape");
  RegisterShapeClass<TdtpSnapBitmap>("TdtpSnapBitmap");
  RegisterShapeClass<TdtpCropBitmap>("TdtpCropBitmap");
}
