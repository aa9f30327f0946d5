#pragma once

#include "editors/creative/context/EditorController.h"

/// Cut, copy and paste of shapes, also from one project to another.
class TClipboardCommands : public TEditorController {
 public:
  explicit TClipboardCommands(TEditorContext& context);

  /// With the corner at a place of the page; without one a little away from where they were copied.
  void Paste(std::optional<TFloatPoint> place);

 private:
  void Cut();
  void Copy();
  void AdoptPasted();
  void BringOntoPage();
  void UpdateMenu();

  /// Reading the clipboard waits for another program, so it is asked only when it has changed.
  std::optional<bool> FHoldsShapes;
};
