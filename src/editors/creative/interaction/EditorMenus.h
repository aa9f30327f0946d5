#pragma once

#include "editors/creative/context/EditorController.h"

#include <QMenu>

class TClipboardCommands;
class TDocumentMouse;
class TEditCommands;

/// A place on the page as the menu offers it, with the key that leads there too.
struct TPageAlignmentItem {
  const char* Caption;
  Qt::Alignment Where;
  QKeyCombination Key;
  bool BeginsGroup = false;
};
extern const std::array<TPageAlignmentItem, 15> PageAlignmentItems;

/// The page's own menu and those that drop down from the tool bar. They only show keys: TEditorKeys takes
/// them.
class TEditorMenus : public TEditorController {
 public:
  TEditorMenus(TEditorContext& context, TEditCommands& edits, TClipboardCommands& clipboard,
               TDocumentMouse& mouse);

  QMenu pmDocument, pmuEdit, pmuArrange, pmuAlignment, pmuSettingsGrid;

 private:
  void BuildDocumentMenu(TEditCommands& edits, TClipboardCommands& clipboard, TDocumentMouse& mouse);
  void BuildAlignmentMenu(TEditCommands& edits);
  void BuildGridMenu();
  void DocumentMenuOpens();
  void UpdateMenu();

  QAction *mimCropbitmapFilename, *mniDocumentFind, *mniDocumentPaste;
  QMenu *mimAlignToPage, *mimAlignToEachOther;
  std::optional<TFloatPoint> FPastePlace;
};
