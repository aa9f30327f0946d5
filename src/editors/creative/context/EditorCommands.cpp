#include "editors/creative/context/EditorCommands.h"

#include "editors/creative/context/EditorButtons.h"
#include "shell/state/Translation.h"

#include <QMenu>

TEditorCommand::TEditorCommand(const bool& busy, const QString& caption, const QString& icon,
                               const QString& hint)
    : QAction(_(caption)), FBusy(busy) {
  if (!icon.isEmpty()) setIcon(EditorIcon(icon));
  setToolTip(_(hint.isEmpty() ? caption : hint));
  setShortcutVisibleInContextMenu(true);
  setVisible(false);
}

void TEditorCommand::Serve(std::function<void()> handler) {
  connect(this, &QAction::triggered, this, [this, handler = std::move(handler)] {
    if (!FBusy) handler();
  });
  setVisible(true);
}

void TEditorCommand::Serve(QMenu& menu) {
  setMenu(&menu);
  setVisible(true);
}

TEditorCommands::TEditorCommands(const bool& busy)
    : acFileSave(busy, "Speichern", "save", "Projekt Speichern"),
      acUndo(busy, "Rückgängig", "undo"),
      acRedo(busy, "Widerrufen", "redo"),
      acEdit(busy, "Bearbeiten", "edit"),
      acArrange(busy, "Anordnen", "arrange"),
      acAdjust(busy, "Ausrichten", "align"),
      acShapeAddCropBitmap(busy, "Bildbox", "photo-box", "Bildbox hinzufügen"),
      acShapeAddText(busy, "Textbox", "text-box", "Textbox hinzufügen"),
      acQRCode(busy, "QR-Code", "qr-code", "QR-Code hinzufügen"),
      acFrame(busy, "Rahmen", "frame", "Rahmen hinzufügen"),
      acShadow(busy, "Schatten", "shadow", "Schatten hinzufügen"),
      acImageEffects(busy, "Farbeffekt", "effects", "Farbeffekt anwenden"),
      acColorCorrection(busy, "Korrektur", "correction", "Bildkorrektur"),
      acOptimize(busy, "Optimierung", "optimize", "Bildoptimierung"),
      acGrid(busy, "Hilfsraster", "grid"),
      acDocumentPreview(busy, "Vorschau", "preview", "Vorschau öffnen"),
      acHelp(busy, "Hilfe", "help"),
      acContact(busy, "Kontakt", "contact"),
      acShapeCropPlus(busy, "Vergrößern", "zoom-in"),
      acShapeCropMinus(busy, "Verkleinern", "zoom-out"),
      acShapeCropping(busy, "Bildausschnitt festlegen", "crop", "Ausschnitt festlegen"),
      acShapeRotateLeft(busy, "90° gegen den Uhrzeigersinn drehen", "rotate-left"),
      acShapeRotateRight(busy, "90° im Uhrzeigersinn drehen", "rotate-right"),
      acShapeAsBackground(busy, "Bild als Hintergrund", "as-background"),
      acTextCorrection(busy, "Rechtschreibung prüfen", "spelling"),
      acCut(busy, "Ausschneiden", "cut"),
      acCopy(busy, "Kopieren", "copy"),
      acPaste(busy, "Einfügen", "paste"),
      acDelete(busy, "Löschen", "delete"),
      acMoveToFg(busy, "Ganz nach vorne setzen"),
      acMoveFwd(busy, "Eine Ebene nach vorne setzen"),
      acMoveBack(busy, "Eine Ebene nach hinten setzen"),
      acMoveToBg(busy, "Ganz nach hinten setzen"),
      acBitmapEnhancement(busy, "Bildoptimierung"),
      acAssistant(busy, "Fotobuch-Assistent", "assistant"),
      acProductChange(busy, "Produkt ändern", "product"),
      acTemplateSave(busy, "Vorlage speichern", "save"),
      acDesignDelete(busy, "Design verwerfen", "delete") {}
