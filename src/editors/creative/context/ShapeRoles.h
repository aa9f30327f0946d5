#pragma once

#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/dtpMemoShapes.h"
#include "document/tools/ShapeWalks.h"
#include "operations/shapes/ShapeQueries.h"

#include <functional>

/// What a shape is for is told by its class, its name and its tag. All of these take null, and give it for a
/// shape of another role.
namespace ShapeRoles {

using CreativeEditorTools::PlaceholderText;

inline TdtpCropBitmap* AsPhotoBox(TdtpShape* shape) { return dynamic_cast<TdtpCropBitmap*>(shape); }
/// Photo boxes, cliparts and QR codes.
inline TdtpBitmapShape* AsBitmap(TdtpShape* shape) { return dynamic_cast<TdtpBitmapShape*>(shape); }
/// Titles and text boxes.
inline TdtpPolygonText* AsText(TdtpShape* shape) { return dynamic_cast<TdtpPolygonText*>(shape); }
inline TdtpPolygonMemo* AsTextBox(TdtpShape* shape) { return dynamic_cast<TdtpPolygonMemo*>(shape); }
TdtpBitmapShape* AsClipart(TdtpShape* shape);
TdtpBitmapShape* AsQrCode(TdtpShape* shape);
bool IsGroup(const TdtpShape* shape);
bool IsBackground(const TdtpShape* shape);
inline bool HoldsPhoto(const TdtpShape& box) {
  return box.Tag() == ContentTag || box.Tag() == PlainPictureTag;
}

}  // namespace ShapeRoles

/// The shapes of a page, also those inside groups, at any depth.
void ForEachShape(const TdtpShape& parent, const std::function<void(TdtpShape&)>& visit);
/// Whether the page holds a photo of the customer that is too small for its box.
bool ShowQualityDialog(const TdtpPage& page);

/// The last one of that name, in whatever case.
void DeleteShapeByName(TdtpPage& page, const QString& name);

/// Of the titles on the front and on the spine.
void SetCoverTitleColor(TdtpDocument& document, TColor color);
