#include "editors/creative/context/DefaultImage.h"

#include "operations/shapes/EditorHelpers.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"
#include "shell/state/ErrorHandler.h"

namespace {
class TCreativeEditor_GetDefaultImage_ErrorHandler : public TDefaultErrorHandler {
  LOGGED_CLASS(TCreativeEditor_GetDefaultImage_ErrorHandler)
 protected:
  int GetDefaultUserErrorCode() const override { return 23; }
};
}  // namespace

TBitmap32 GetDefaultImage() {
  const QString file = CreativeEditorTools::PlaceholderPictureFile();
  try {
    return FileExists(file) ? LoadImageFile(file) : TBitmap32();
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", "GetDefaultImage", error, eaWrapped);
    THandler<TCreativeEditor_GetDefaultImage_ErrorHandler>::Process(error);
  }
}
