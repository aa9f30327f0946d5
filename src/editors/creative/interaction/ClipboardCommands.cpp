#include "editors/creative/interaction/ClipboardCommands.h"

#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/tools/ProjectPictures.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/context/SinglePages.h"
#include "editors/creative/interaction/Stacking.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/files/Paths.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QClipboard>
#include <QGuiApplication>

#include <algorithm>

namespace {

constexpr float PasteOffset = 20;  // millimetres

/// A project must never depend on the folder of another, which may be deleted. False when the picture is
/// lost.
bool FetchPicture(TProjectPictures& pictures, TdtpResource& picture,
                  TProjectPictures::TUse use = TProjectPictures::TUse::Other) {
  const QString file = picture.GetFileName();
  if (picture.GetStorage() != rsExternal || file.isEmpty() || !pictures.MustMend(file)) return true;
  const std::optional<QString> found = pictures.FindPicture(file, use);
  if (!found) return false;
  if (!found->isEmpty()) picture.SetFileName(*found);
  // One that is late will come where it is named, and the next opening fetches it from there.
  return !found->isEmpty() || pictures.LiesInProject(file) || FileExists(file);
}

bool FetchPicturesOf(TProjectPictures& pictures, TdtpShape& shape) {
  TdtpBitmapShape* bitmap = ShapeRoles::AsBitmap(&shape);
  if (!bitmap) return true;
  for (int i = 0; i < bitmap->GetEffectCount(); ++i)
    if (const auto* effect = dynamic_cast<TdtpMaskEffect*>(bitmap->GetEffects(i)))
      for (int j = 0; j < effect->GetMaskCount(); ++j) {
        auto* mask = dynamic_cast<TdtpBitmapMask*>(effect->GetMasks(j));
        if (mask && !FetchPicture(pictures, mask->Image())) return false;
      }
  using enum TProjectPictures::TUse;
  return FetchPicture(pictures, bitmap->Image(), ShapeRoles::AsPhotoBox(bitmap) ? Photo : Other);
}

/// The way back for what begins beyond one edge or ends before the other.
float WayOntoPage(float start, float end, float pageLength) {
  return std::max(std::min(0.0F, pageLength - end), -start);
}

}  // namespace

TClipboardCommands::TClipboardCommands(TEditorContext& context) : TEditorController(context) {
  Context.Commands.acCut.Serve([this] { Cut(); });
  Context.Commands.acCopy.Serve([this] { Copy(); });
  Context.Commands.acPaste.Serve([this] { Paste(std::nullopt); });
  Hear(Context.Notices.UpdateMenu, [this] { UpdateMenu(); });
  connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, this, [this] {
    FHoldsShapes.reset();
    if (!Context.Busy) Context.UpdateMenu();
  });
}

void TClipboardCommands::UpdateMenu() {
  // The background stays out of the copy by itself.
  const bool canCopy = !std::ranges::all_of(Document.SelectedShapes(), ShapeRoles::IsBackground);
  Context.Commands.acCut.setEnabled(canCopy);
  Context.Commands.acCopy.setEnabled(canCopy);
  if (!FHoldsShapes) FHoldsShapes = CreativeEditorFunctions::HasDocumentClipboardData(&Document);
  Context.Commands.acPaste.setEnabled(FHoldsShapes.value_or(false));
}

void TClipboardCommands::Copy() {
  CreativeEditorTools::EditClose(Document);
  if (CreativeEditorTools::IsNotAllowCopySelected(Context.Page()) > 0) Document.Copy();
  Context.UpdateMenu();
}

void TClipboardCommands::Cut() {
  CreativeEditorTools::EditClose(Document);
  if (CreativeEditorTools::IsNotAllowCopySelected(Context.Page()) > 0) {
    const TUndoBracket step(Context.UndoObj);
    Document.Cut();
  }
  Context.Layouts().FillVeririZadudeComboboxImagesAllLayers();
  Context.UpdateMenu();
}

void TClipboardCommands::Paste(std::optional<TFloatPoint> place) {
  CreativeEditorTools::UnselectAll(Document);
  bool isWhole = true;
  {
    const TUndoBracket step(Context.UndoObj);
    Document.AsOneUpdate([&] {
      const TFloatPoint offset = place.value_or(TFloatPoint{PasteOffset, PasteOffset});
      Document.Paste(place.has_value(), offset.X, offset.Y);
      const int count = Document.GetSelectionCount();
      if (count == 0) return;
      AdoptPasted();
      BringOntoPage();
      isWhole = Document.GetSelectionCount() == count;
      Stacking::RaiseFurniture(Context.Page());
    });
  }
  Context.Layouts().FillVeririZadudeComboboxImagesAllLayers();
  Context.UpdateMenu();
  if (!place)
    for (const TdtpShape* pasted : Document.SelectedShapes()) Context.View.ScrollTo(pasted->BoundsRect());
  if (!isWhole)
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Ein Bild konnte nicht eingefügt werden, weil seine Datei fehlt oder sich nicht kopieren ließ."));
}

void TClipboardCommands::AdoptPasted() {
  TProjectPictures pictures(Variables::Project.GetPatch(), Variables::Project.GetName());
  for (TdtpShape* pasted : Document.SelectedShapes()) {
    bool hasPictures = true;
    const auto adopt = [&](TdtpShape& shape) {
      // A book has one title of each kind, and its copies are plain texts.
      if (ShapeRoles::AsText(&shape)) shape.SetName(ShapeRoles::AsTextBox(&shape) ? "MEMO" : "TEXT");
      hasPictures = FetchPicturesOf(pictures, shape) && hasPictures;
    };
    adopt(*pasted);
    if (ShapeRoles::IsGroup(pasted)) ForEachShape(*pasted, adopt);
    if (!hasPictures) Context.Page().ShapeRemove(pasted);
  }
}

/// What comes from another page can lie beyond this one or its printed half, where nobody sees or reaches it.
void TClipboardCommands::BringOntoPage() {
  const QRectF room = PrintedPartOfPage(Context);
  const std::vector<TdtpShape*> pasted = Document.SelectedShapes();
  if (pasted.empty()) return;
  TFloatRect all = pasted.front()->RealRect();
  for (const TdtpShape* shape : pasted) {
    const TFloatRect rect = shape->RealRect();
    const QRectF place(rect.Left, rect.Top, rect.Width(), rect.Height());
    // Of what lies on the unprinted half a strip may still reach onto the page.
    if (ShowsSinglePage(Context) ? room.contains(place.center()) : room.intersects(place)) return;
    all = {std::min(all.Left, rect.Left), std::min(all.Top, rect.Top), std::max(all.Right, rect.Right),
           std::max(all.Bottom, rect.Bottom)};
  }
  const auto left = static_cast<float>(room.left());
  const float right = WayOntoPage(all.Left - left, all.Right - left, static_cast<float>(room.width())),
              down = WayOntoPage(all.Top, all.Bottom, static_cast<float>(room.height()));
  for (TdtpShape* shape : pasted) shape->DocMove(shape->DocLeft() + right, shape->DocTop() + down);
  Document.Copy();  // the next ones go on from here
}
