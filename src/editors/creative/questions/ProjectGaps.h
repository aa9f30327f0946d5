#pragma once

#include "document/model/dtpDocument.h"

#include <QStringList>

/// What a customer should look at once more before ordering. Pages are read where needed, never turned.

struct TShapeCounts {
  int BlankShapes = 0;  ///< photo boxes without a photo, and pictures whose file is missing
  int FullShapes = 0;   ///< photos, cliparts and written texts
};
/// Counts the page's shapes, also those in groups.
TShapeCounts CountShapeTypes(const TdtpPage& page);

/// True for a page with an empty box, or with nothing but furniture and placeholders. A page without any
/// shape is meant so.
bool IsPageEmpty(const TdtpPage& page);

/// Names at most five pages by their captions, and then "…".
QStringList GetStringsOfEmptyPagesOrShapes(const TdtpDocument& document, const QStringList& captions);

struct TPoorPhotos {
  int Count = 0;
  QStringList Pages;
};
TPoorPhotos FindPoorPhotos(const TdtpDocument& document, const QStringList& captions);
