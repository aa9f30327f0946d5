#pragma once

#include "document/crop/frmCropBitmap.h"

/// The window stands over the main window. The caller gives it the portal's design and its two events, and
/// hands it to ShowCropDialog, which also frees it.
TfrmCropBitmap* CreateCropDialog();

/// Lets the customer choose the part of the box's photo. True when the box was changed. A box without a photo
/// of the customer opens no window.
bool ShowCropDialog(TdtpCropBitmap& box, TfrmCropBitmap* form);
