#include "editors/creative/interaction/Interaction.h"

TInteraction::TInteraction(TEditorContext& context)
    : Edits(context),
      Clipboard(context),
      Texts(context),
      ToolBoxes(context, Texts),
      Mouse(context),
      Menus(context, Edits, Clipboard, Mouse),
      Keys(context, Edits),
      Margins(context),
      Shapes(context),
      Zoom(context) {
  Mouse.OnDragging = [this] { ToolBoxes.DisableToolsBox(); };
  Mouse.OnReleased = [this] { ToolBoxes.ShowToolsBox(); };
}
