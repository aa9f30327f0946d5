#pragma once

#include "foundation/core/Exceptions.h"

/// The files that customers may add, by their extension.
enum TInputImageExtensions { iixJpg, iixJpeg, iixPng, iixTif };
enum TInputImageType { iitUnknown, iitJpg, iitPng, iitTif };

EXCEPTION_CLASS(EInvalidImageData, ESourceException);

QString InputImageExtensionToStr(TInputImageExtensions extension);  ///< ".JPG"
/// Ignores case. False, and iixJpg, for any other text.
bool TryStrToInputImageExtension(const QString& text, TInputImageExtensions& extension);
TInputImageType ExtensionToInputImageType(const QString& extension);

namespace TInputImageExtensionsHelper {
QString ToString(TInputImageExtensions extension);
QString ToFileMask(TInputImageExtensions extension);  ///< "*.jpg"
bool IsValidImageExtension(const QString& extension);
}  // namespace TInputImageExtensionsHelper
