#include "editors/creative/interaction/EditorMenus.h"

#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/interaction/ClipboardCommands.h"
#include "editors/creative/interaction/DocumentMouse.h"
#include "editors/creative/interaction/EditCommands.h"
#include "operations/shapes/PictureNames.h"
#include "operations/shapes/ShapeQueries.h"
#include "shell/state/Translation.h"

const std::array<TPageAlignmentItem, 15> PageAlignmentItems = {{
    {"Links ausrichten", Qt::AlignLeft, Qt::SHIFT | Qt::CTRL | Qt::Key_4},
    {"Rechts ausrichten", Qt::AlignRight, Qt::SHIFT | Qt::CTRL | Qt::Key_6},
    {"Oben ausrichten", Qt::AlignTop, Qt::SHIFT | Qt::CTRL | Qt::Key_8},
    {"Unten ausrichten", Qt::AlignBottom, Qt::SHIFT | Qt::CTRL | Qt::Key_2},
    {"Horizontal mittig ausrichten", Qt::AlignHCenter, Qt::CTRL | Qt::Key_H, true},
    {"Vertikal mittig ausrichten", Qt::AlignVCenter, Qt::CTRL | Qt::Key_V},
    {"Mitte links ausrichten", Qt::AlignVCenter | Qt::AlignLeft, Qt::CTRL | Qt::Key_4, true},
    {"Mittig ausrichten", Qt::AlignCenter, Qt::CTRL | Qt::Key_5},
    {"Mitte rechts ausrichten", Qt::AlignVCenter | Qt::AlignRight, Qt::CTRL | Qt::Key_6},
    {"Oben links ausrichten", Qt::AlignTop | Qt::AlignLeft, Qt::CTRL | Qt::Key_7, true},
    {"Oben mittig ausrichten", Qt::AlignTop | Qt::AlignHCenter, Qt::CTRL | Qt::Key_8},
    {"Oben rechts ausrichten", Qt::AlignTop | Qt::AlignRight, Qt::CTRL | Qt::Key_9},
    {"Unten links ausrichten", Qt::AlignBottom | Qt::AlignLeft, Qt::CTRL | Qt::Key_1, true},
    {"Unten mittig ausrichten", Qt::AlignBottom | Qt::AlignHCenter, Qt::CTRL | Qt::Key_2},
    {"Unten rechts ausrichten", Qt::AlignBottom | Qt::AlignRight, Qt::CTRL | Qt::Key_3},
}};

namespace {

void ShowKey(QAction& item, QKeyCombination key) {
  item.setShortcut(key);
  item.setShortcutContext(Qt::WidgetShortcut);
  item.setShortcutVisibleInContextMenu(true);
}

/// Null stands for a rule.
void AddItems(QMenu& menu, std::initializer_list<QAction*> items) {
  for (QAction* item : items) {
    if (item)
      menu.addAction(item);
    else
      menu.addSeparator();
  }
}

}  // namespace

TEditorMenus::TEditorMenus(TEditorContext& context, TEditCommands& edits, TClipboardCommands& clipboard,
                           TDocumentMouse& mouse)
    : TEditorController(context) {
  TEditorCommands& commands = Context.Commands;
  ShowKey(commands.acCut, Qt::CTRL | Qt::Key_X);
  ShowKey(commands.acCopy, Qt::CTRL | Qt::Key_C);
  ShowKey(commands.acPaste, Qt::CTRL | Qt::Key_V);
  ShowKey(commands.acDelete, Qt::Key_Delete);
  ShowKey(edits.acSelectAll, Qt::CTRL | Qt::Key_A);
  AddItems(pmuEdit, {&commands.acCut, &commands.acCopy, &commands.acPaste, &commands.acDelete, nullptr,
                     &edits.acSelectAll});
  AddItems(pmuArrange, {&commands.acMoveToFg, &commands.acMoveFwd, &commands.acMoveBack, &commands.acMoveToBg,
                        nullptr, &edits.acGroup, &edits.acUngroup});
  BuildDocumentMenu(edits, clipboard, mouse);
  BuildAlignmentMenu(edits);
  BuildGridMenu();
  commands.acEdit.Serve(pmuEdit);
  commands.acArrange.Serve(pmuArrange);
  commands.acAdjust.Serve(pmuAlignment);
  commands.acGrid.Serve(pmuSettingsGrid);
  Hear(Context.Notices.UpdateMenu, [this] { UpdateMenu(); });
}

void TEditorMenus::BuildDocumentMenu(TEditCommands& edits, TClipboardCommands& clipboard,
                                     TDocumentMouse& mouse) {
  TEditorCommands& commands = Context.Commands;
  mimCropbitmapFilename = pmDocument.addAction(QString());
  mimCropbitmapFilename->setEnabled(false);
  pmDocument.addSeparator();
  mniDocumentFind = pmDocument.addAction(_("Suchen..."), this, [this] {
    CreativeEditorTools::EditClose(Document);
    if (auto* picture = ShapeRoles::AsBitmap(Document.GetSelection(0)))
      Context.Offers.ShowInPool(UseKeyOf(*picture));
  });
  AddItems(pmDocument, {nullptr, &commands.acCut, &commands.acCopy});
  mniDocumentPaste =
      pmDocument.addAction(commands.acPaste.icon(), commands.acPaste.text(), this, [this, &clipboard] {
        if (!Context.Busy) clipboard.Paste(FPastePlace);
      });
  AddItems(pmDocument,
           {&commands.acDelete, nullptr, &commands.acBitmapEnhancement, nullptr, &commands.acMoveToFg,
            &commands.acMoveFwd, &commands.acMoveBack, &commands.acMoveToBg, nullptr, &edits.acSelectAll});
  connect(&pmDocument, &QMenu::aboutToShow, this, [this, &mouse] {
    FPastePlace = mouse.TakeMenuPlace();
    DocumentMenuOpens();
  });
  Context.View.SetPopupMenu(&pmDocument);
}

void TEditorMenus::DocumentMenuOpens() {
  using namespace ShapeRoles;
  TdtpBitmapShape* picture = Document.GetSelectionCount() == 1 ? AsBitmap(Document.GetSelection(0)) : nullptr;
  QString name;
  if (picture)
    name = CreativeEditorTools::GetImageFileName(*Context.xmlProject, picture->Image().GetFileName());
  mimCropbitmapFilename->setVisible(!name.isEmpty());
  mimCropbitmapFilename->setText(name.replace('&', "&&"));
  mniDocumentFind->setEnabled(picture && (AsPhotoBox(picture) || picture->Tag() == PlainPictureTag));
  mniDocumentPaste->setEnabled(Context.Commands.acPaste.isEnabled());
}

void TEditorMenus::BuildAlignmentMenu(TEditCommands& edits) {
  mimAlignToPage = pmuAlignment.addMenu(_("An Seite ausrichten"));
  for (const TPageAlignmentItem& item : PageAlignmentItems) {
    if (item.BeginsGroup) mimAlignToPage->addSeparator();
    ShowKey(*mimAlignToPage->addAction(_(item.Caption), this,
                                       [&edits, &item] { edits.SetAlignment(item.Where); }),
            item.Key);
  }
  mimAlignToEachOther = pmuAlignment.addMenu(_("Objekte zueinander ausrichten"));
  const auto add = [&](const char* caption, void (TdtpDocument::*align)()) {
    mimAlignToEachOther->addAction(_(caption), this, [&edits, align] { edits.AlignToEachOther(align); });
  };
  add("Links ausrichten", &TdtpDocument::AlignLeft);
  add("Rechts ausrichten", &TdtpDocument::AlignRight);
  add("Oben ausrichten", &TdtpDocument::AlignTop);
  add("Unten ausrichten", &TdtpDocument::AlignBottom);
  mimAlignToEachOther->addSeparator();
  add("Horizontal mittig ausrichten", &TdtpDocument::AlignMiddle);
  add("Vertikal mittig ausrichten", &TdtpDocument::AlignCenter);
}

void TEditorMenus::BuildGridMenu() {
  QAction* show = pmuSettingsGrid.addAction(_("Hilfsraster anzeigen"), this, [this] {
    Document.SetHelperMethod(Document.HelperMethod() == hmGrid ? hmNone : hmGrid);
  });
  pmuSettingsGrid.addSeparator();
  QAction* snap = pmuSettingsGrid.addAction(_("Magnetisches Hilfsraster"), this, [this] {
    Document.SetSnapToGrid(!Document.Settings().SnapToGrid);
  });
  show->setCheckable(true);
  snap->setCheckable(true);
  connect(&pmuSettingsGrid, &QMenu::aboutToShow, this, [=, this] {
    show->setChecked(Document.HelperMethod() == hmGrid);
    snap->setChecked(Document.Settings().SnapToGrid);
  });
}

void TEditorMenus::UpdateMenu() {
  const int count =
      CreativeEditorTools::IsBackgroundSelected(Context.Page()) ? 0 : Document.GetSelectionCount();
  mimAlignToPage->setEnabled(count >= 1);
  mimAlignToEachOther->setEnabled(count >= 2);
}
