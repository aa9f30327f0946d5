#pragma once

#include "document/model/dtpDocument.h"

/// Brings a shape that is being moved level with photos, cliparts and texts whose edges are at most 2 pixels
/// away, and sets the lines of the page that show it. A shape that is being resized stays as it is; only the
/// lines tell that it has come level.
void SetAlignLine(TdtpDocument& document, TdtpShape& shape, bool isMoving);

/// So near is near, in page millimetres.
float AlignReach(const TdtpDocument& document);
