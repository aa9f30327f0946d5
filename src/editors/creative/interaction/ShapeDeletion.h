#pragma once

#include "editors/creative/context/EditorContext.h"

/// Which layers of the page have lost something.
struct TDeleted {
  bool PhotoBoxes = false, Foreground = false, Background = false;
};

/// A box that holds a photo or a text of the customer is emptied; the next time it goes itself. A group goes
/// when all in it may.
TDeleted DeleteSelectedShapes(TEditorContext& context);

/// Gives a text its placeholder back.
void ResetText(TdtpShape& text);
