#include "foundation/imaging/ImagingTypes.h"

#include "platform/text/Text.h"

namespace {
constexpr const char* Extensions[] = {".JPG", ".JPEG", ".PNG", ".TIF"};
constexpr TInputImageType Types[] = {iitJpg, iitJpg, iitPng, iitTif};
}  // namespace

QString InputImageExtensionToStr(TInputImageExtensions extension) { return Extensions[extension]; }

bool TryStrToInputImageExtension(const QString& text, TInputImageExtensions& extension) {
  for (const TInputImageExtensions each : {iixJpg, iixJpeg, iixPng, iixTif})
    if (SameText(text, InputImageExtensionToStr(each))) {
      extension = each;
      return true;
    }
  extension = iixJpg;
  return false;
}

TInputImageType ExtensionToInputImageType(const QString& extension) {
  TInputImageExtensions found;
  return TryStrToInputImageExtension(extension, found) ? Types[found] : iitUnknown;
}

QString TInputImageExtensionsHelper::ToString(TInputImageExtensions extension) {
  return InputImageExtensionToStr(extension);
}

QString TInputImageExtensionsHelper::ToFileMask(TInputImageExtensions extension) {
  return '*' + InputImageExtensionToStr(extension).toLower();
}

bool TInputImageExtensionsHelper::IsValidImageExtension(const QString& extension) {
  TInputImageExtensions found;
  return TryStrToInputImageExtension(extension, found);
}
