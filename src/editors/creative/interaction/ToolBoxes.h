#pragma once

#include "editors/creative/context/EditorController.h"

class TTextCommands;
class TToolBox;

/// Shows the tool box that suits a single selected photo, clipart or text, keeps it beside the shape, and
/// says which of its commands can be used.
class TToolBoxes : public TEditorController {
 public:
  TToolBoxes(TEditorContext& context, TTextCommands& texts);

  void DisableToolsBox();
  void ShowToolsBox();

 private:
  void UpdateMenu();
  TToolBox* BoxOfSelection() const;
  QPoint ShapeCorner() const;
  void GetToolboxPos(TToolBox& box);

  TToolBox *pnlToolsImage, *pnlToolsText;
  TEditorCommand acShapeDelete;
  QAction& acTextDelete;
  /// Where the customer has put the box, from the corner of that shape.
  std::optional<QPoint> FTTBPosition;
  const TdtpShape* FTTBShape = nullptr;
};
