#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/xml/Xml.h"

class TdtpPage;

namespace CreativeEditorTools {

/// What GetPageJpg writes: the page as it is delivered, between the visuals behind and in front of it.
TBitmap32 PaintProductPicture(TdtpPage& page, const TXmlDocument& project, QSize limits);

/// The grey line around previews.
void DrawPreviewFrame(TBitmap32& picture, int width);

}  // namespace CreativeEditorTools
