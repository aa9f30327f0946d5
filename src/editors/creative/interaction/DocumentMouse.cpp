#include "editors/creative/interaction/DocumentMouse.h"

#include "document/crop/CropDialog.h"
#include "document/crop/EnhancementPanel.h"
#include "document/crop/frmCropBitmap.h"
#include "document/effects/dtpMaskEffects.h"
#include "editors/creative/context/HelpPage.h"
#include "editors/creative/context/ShapeRoles.h"
#include "foundation/core/ILogger.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/forms/Guards.h"
#include "platform/text/Format.h"
#include "products/lookups/MessagePages.h"
#include "shell/skin/DesignTools.h"

#include <QMouseEvent>

#include <algorithm>

namespace {

/// At its corners a photo keeps its proportions. At its sides the box shows more or less of it, unless a
/// mask would be distorted.
bool KeepsProportions(const TdtpCropBitmap& box, THitTestInfo hit) {
  using enum THitTestInfo;
  if (hit == htLT || hit == htLB || hit == htRB || hit == htRT) return true;
  bool keeps = false;
  for (int i = 0; i < box.GetEffectCount(); ++i)
    if (const auto* mask = dynamic_cast<TdtpMaskEffect*>(box.GetEffects(i))) keeps = mask->Tag() == 1;
  return keeps;
}

/// What goes with a photo from box to box.
struct TPhoto {
  QString File;
  int Tag;
  bool Mirrored, Flipped;
};

TPhoto PhotoIn(TdtpCropBitmap& box) {
  return {box.Image().GetFileName(), box.Tag(), box.Mirrored(), box.Flipped()};
}

void PutPhoto(TdtpCropBitmap& box, const TPhoto& photo) {
  CreativeEditorTools::MirrorPhoto(box, photo.Mirrored, photo.Flipped);
  CreativeEditorTools::LoadPhoto(box, photo.File);
  SetTagOfNewPhoto(box, photo.Tag);
}

}  // namespace

TDocumentMouse::TDocumentMouse(TEditorContext& context) : TEditorController(context) {
  TdtpDocumentView& view = Context.View;
  view.MultiSelectMethod = msmShift;
  view.AlignLine = true;
  view.OnMouseDown = [this](const QMouseEvent& event) {
    if (!Context.IsOpen()) return;
    if (event.button() == Qt::LeftButton) LeftPress(event.pos());
    if (event.button() == Qt::RightButton) RightPress(event.pos());
  };
  view.OnMouseMove = [this](const QMouseEvent&) {
    if (Document.IsDragging() && OnDragging) OnDragging();
  };
  view.OnMouseUp = [this](const QMouseEvent&) {
    if (!Context.IsOpen() || Context.Editing() || Document.IsDragging()) return;
    Context.UndoObj.ShapesSelect();
    if (OnReleased) OnReleased();
  };
  view.OnDblClick = [this](const QMouseEvent& event) { return DoubleClick(event.pos()); };
  view.OnShapeExchange = [this](TdtpShape& source, TdtpShape& target) {
    ExchangePhotos(*ShapeRoles::AsPhotoBox(&source), *ShapeRoles::AsPhotoBox(&target));
  };
  Document.OnGuideStart = [this](TdtpPage*) {
    Context.UndoObj.AddTyped();  // a guide that comes out of a ruler leaves the text open
    Context.UndoObj.ShapesSelect();
  };
  Document.OnGuideEnd = [this](TdtpPage*) {
    Context.UndoObj.AddUndoSel();
    Context.UndoObj.ShapesSelect();
  };
  Context.Offers.ShowCropWindow = [this](TdtpCropBitmap& box) { ShowCropWindow(box, false); };
}

TDocumentMouse::~TDocumentMouse() {
  static_cast<TdtpDocumentViewEvents&>(Context.View) = {};
  Document.OnGuideStart = Document.OnGuideEnd = nullptr;
}

void TDocumentMouse::LeftPress(QPoint pos) {
  FMenuPlace.reset();
  if (Document.GetSelectionCount() == 1) {
    TdtpShape* shape = Document.GetSelection(0);
    if (const TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(shape))
      shape->SetPreserveAspect(KeepsProportions(*box, Document.Interaction.HitInfo));
    if (ShapeRoles::IsGroup(shape)) shape->SetPreserveAspect(true);
  }
  ShowProductHint(pos);
  Context.UndoObj.ShapesSelect();
}

/// The menu is about what lies under the mouse.
void TDocumentMouse::RightPress(QPoint pos) {
  if (Document.IsDragging()) return;
  FMenuPlace = Context.PagePoint(pos);
  TdtpShape* shape = nullptr;
  Context.View.GetHitTestInfoAt(pos, shape);
  if (shape && shape->IsEditing()) return;
  CreativeEditorTools::EditClose(Document);
  if (shape && shape->Selected()) return;
  Document.AsOneUpdate([&] {
    Document.ClearSelection();
    Document.AddToSelection(shape);
  });
}

void TDocumentMouse::ShowProductHint(QPoint pos) {
  const auto isHint = [](const TdtpShape* shape) { return shape && shape->GetName().startsWith("HINT"); };
  // Few pages have one, and every press would paint what lies there a second time.
  if (std::ranges::none_of(ShapesOf(Context.Page()), isHint)) return;
  TdtpShape* shape = nullptr;
  Context.View.GetHitTestInfoDblClickAt(pos, shape);
  if (!isHint(shape)) return;
  const QString file = PortalTools::GetProductHint(Context.Product(), shape->GetName().mid(4));
  if (!FileExists(file)) return;
  PostTo(*this, [this, file] {
    // The release of this press will go to the page's window.
    Document.View()->CancelInteraction();
    ShowHelpPage(file);
  });
}

/// A handle lies over everything on the page, also over a text or a photo in front of its own shape. On a
/// cover it is the paper's, and lies on the spine. The side of a text opens nothing, so what shows there is
/// meant.
TdtpShape* TDocumentMouse::DoubleClickedShape(QPoint pos) const {
  using namespace ShapeRoles;
  TdtpShape *held = nullptr, *shown = nullptr;
  const THitTestInfo hit = Context.View.GetHitTestInfoAt(pos, held);
  if (!held || hit == THitTestInfo::htShape) return held;
  Context.View.GetHitTestInfoDblClickAt(pos, shown);
  if (!AsText(shown) && !AsPhotoBox(shown) && !AsQrCode(shown)) return held;
  const TdtpPage& page = Context.Page();
  while (shown->Parent() != &page) shown = shown->Parent();
  const bool isTextSide = AsText(held) && (hit == THitTestInfo::htLeft || hit == THitTestInfo::htRight);
  const bool isInFront = page.ShapeIndexOf(shown) > page.ShapeIndexOf(held);
  return shown->AllowSelect() && (isTextSide || isInFront) ? shown : held;
}

bool TDocumentMouse::DoubleClick(QPoint pos) {
  if (Context.Busy || !Context.IsOpen()) return true;
  TdtpShape* shape = DoubleClickedShape(pos);
  if (TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(shape);
      box && ExtensionOf(box->Image().GetFileName()) != ".PNG") {
    ShowCropWindow(*box, true);
    return true;
  }
  TdtpBitmapShape* code = ShapeRoles::AsQrCode(shape);
  if (code) Context.Offers.EditQrCode(*code);
  return code != nullptr;
}

void TDocumentMouse::ShowCropWindow(TdtpCropBitmap& box, bool explainsEnhancement) {
  CreativeEditorTools::EditClose(Document);
  {
    const TBusyFlag busy(Context.Busy);
    const TUndoBracket step(Context.UndoObj, undoSelected);
    RepairCrop(box);
    box.Thumbnail = box.Image().GetFileName();
    box.Duplicate = Context.ProjectFolder() + "Images/" + FileNameOf(box.Thumbnail);
    TfrmCropBitmap* form = CreateCropDialog();
    LoadDesign(*form, "frmCropBitmap");
    if (explainsEnhancement) Context.Offers.PrepareCropDialog(*form);
    ShowCropDialog(box, form);
  }
  Context.UpdateMenu();
}

void TDocumentMouse::RepairCrop(TdtpCropBitmap& box) const {
  const TCropRect crop = box.CropRect();
  if (std::min({crop.Left, crop.Top, crop.Right, crop.Bottom}) >= 0) return;
  const QString file = box.Image().GetFileName();
  TDefaultLogger::GetInstance()->Warn(
      "TfrmCreativeEditor.DocumentDblClick",
      Format("Invalid crop-values (Left=%d|Top=%d|Right=%d|Bottom=%d) for shape with filename \"%s\". "
             "DocLeft=%f|DocTop=%f|DocWidth=%f|DocHeight=%f|Name=%s|Tag=%d|PageIndex=%d",
             {qint64{crop.Left}, qint64{crop.Top}, qint64{crop.Right}, qint64{crop.Bottom}, file,
              double{box.DocLeft()}, double{box.DocTop()}, double{box.DocWidth()}, double{box.DocHeight()},
              box.GetName(), qint64{box.Tag()}, qint64{Document.CurrentPageIndex()}}));
  CreativeEditorTools::LoadPhoto(box, file);
}

/// Together with the drag that led to it, it is one step.
void TDocumentMouse::ExchangePhotos(TdtpCropBitmap& source, TdtpCropBitmap& target) {
  const TPhoto first = PhotoIn(source), second = PhotoIn(target);
  if (HasContent(first.File) && HasContent(second.File)) {
    const TBusyFlag updating(Context.Updating);
    PutPhoto(source, second);
    PutPhoto(target, first);
  }
  Context.UndoObj.AddUndoSel();
}
