#pragma once

#include "editors/creative/context/EditorContext.h"
#include "editors/creative/extras/QrCode.h"

// QR codes on the current page. Each call is one step; when the picture cannot be written, the customer is
// told and the page stays as it is.

/// With its left top corner at pixels of the view; without them in the middle of the page.
void AddQrCode(TEditorContext& context, const TQrCode& code, std::optional<QPoint> pos = {});
/// The shape keeps its place and its size.
void ChangeQrCode(TEditorContext& context, TdtpBitmapShape& shape, const TQrCode& code);
