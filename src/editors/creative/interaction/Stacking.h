#pragma once

#include "catalogue/types/Design.h"
#include "document/model/dtpPage.h"

/// Moves the selected shapes of a page that may be moved up and down its stack: never over its furniture, nor
/// under its backgrounds. With a design, photos stay inside its layer for them.
namespace Stacking {

void MoveForward(TdtpPage& page, const TDesign* design);
void MoveToFront(TdtpPage& page, const TDesign* design);
void MoveBack(TdtpPage& page, const TDesign* design);
void MoveToBack(TdtpPage& page, const TDesign* design);

/// After shapes were added on top of everything.
void RaiseFurniture(TdtpPage& page);

}  // namespace Stacking
