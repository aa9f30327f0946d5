#pragma once

#include "document/photos/dtpCropRect.h"
#include "platform/xml/Xml.h"

/// The crop in the XML of a photo box. It may lie beside the photo, but never so far that its size is no
/// number.
TCropRect ReadCropRect(TXmlNode shape, const QString& name = "CropRect");
void WriteCropRect(TXmlNode shape, const TCropRect& crop, const QString& name = "CropRect");
