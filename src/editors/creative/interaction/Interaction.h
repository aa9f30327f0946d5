#pragma once

#include "editors/creative/interaction/ClipboardCommands.h"
#include "editors/creative/interaction/DocumentMouse.h"
#include "editors/creative/interaction/EditCommands.h"
#include "editors/creative/interaction/EditorKeys.h"
#include "editors/creative/interaction/EditorMenus.h"
#include "editors/creative/interaction/MarginCheck.h"
#include "editors/creative/interaction/ShapeWatch.h"
#include "editors/creative/interaction/TextCommands.h"
#include "editors/creative/interaction/ToolBoxes.h"
#include "editors/creative/interaction/Zoom.h"

/// All that lets the customer work on a page with mouse and keys. It is made before the other controllers,
/// so that they can switch off what it has switched on.
struct TInteraction {
  explicit TInteraction(TEditorContext& context);

  TEditCommands Edits;
  TClipboardCommands Clipboard;
  TTextCommands Texts;
  TToolBoxes ToolBoxes;
  TDocumentMouse Mouse;
  TEditorMenus Menus;
  TEditorKeys Keys;
  TMarginWatch Margins;
  TShapeWatch Shapes;
  TZoom Zoom;
};
