#pragma once

#include <QAction>

#include <functional>

class QMenu;

/// A command of the editor. Its buttons and menu items stay hidden until a controller serves it.
class TEditorCommand : public QAction {
 public:
  /// `busy` is the editor's flag, and keeps the command from running. The icon is named as for EditorIcon;
  /// without a hint the caption serves as one.
  TEditorCommand(const bool& busy, const QString& caption, const QString& icon = {},
                 const QString& hint = {});

  void Serve(std::function<void()> handler);
  /// The command's button drops this menu down; in a menu it is a submenu.
  void Serve(QMenu& menu);

 private:
  const bool& FBusy;
};

/// The commands for which the window has a place, or which several controllers enable.
struct TEditorCommands {
  explicit TEditorCommands(const bool& busy);

  // The tool bar.
  TEditorCommand acFileSave, acUndo, acRedo, acEdit, acArrange, acAdjust, acShapeAddCropBitmap,
      acShapeAddText, acQRCode, acFrame, acShadow, acImageEffects, acColorCorrection, acOptimize, acGrid,
      acDocumentPreview, acHelp, acContact;
  // The tool box of photos and cliparts. Interaction enables them.
  TEditorCommand acShapeCropPlus, acShapeCropMinus, acShapeCropping, acShapeRotateLeft, acShapeRotateRight,
      acShapeAsBackground;
  TEditorCommand acTextCorrection;  ///< in the tool box of texts
  // Menus.
  TEditorCommand acCut, acCopy, acPaste, acDelete, acMoveToFg, acMoveFwd, acMoveBack, acMoveToBg;
  TEditorCommand acBitmapEnhancement;  ///< the submenu of the page's menu
  // Below the pool, and in the footer.
  TEditorCommand acAssistant, acProductChange;
  /// Their sheets give these a place; pages and products switch them off.
  TEditorCommand acTemplateSave, acDesignDelete;
};
