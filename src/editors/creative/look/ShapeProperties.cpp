/*
 * Changes opacity, light, saturation, size, place and angle of the selected shapes, with
 * ChangeSelectedShapes making the walk. Brightness, contrast and saturation go through
 * AdjustPictures, which also gives up the shop's correction and reports that once at the end.
 * Size, place and angle first ask TakesMeasures and then the shape's own permission, so in a mixed
 * selection some shapes change while others stay.
 */
#include "editors/creative/look/ShapeProperties.h"

#include "document/crop/Adjustments.h"
#include "document/effects/dtpColorEffects.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/look/ShapeChanges.h"
#include "operations/shapes/EditorDialogs.h"

#include <QScopedValueRollback>

namespace {

// A lower limit for both sides: a typed 4 becomes 10.
constexpr float LeastTypedLength = 10;  // millimetres

/// `adjust` gives false for a shape that it does not concern. What the customer has chosen is not to be
/// corrected in print.
template <class F>
void AdjustPictures(TEditorContext& context, int position, F adjust) {
  bool isEnhancementOff = false;
  ChangeSelectedShapes(context, [&](TdtpShape& shape) {
    // The order matters: the shape is adjusted first, and position 0 leaves the shop's correction
    // alone. GiveUpEnhancement does work of its own, so it has to be called even when the flag is
    // already set.
    if (adjust(shape) && position != 0 && GiveUpEnhancement(shape)) isEnhancementOff = true;
  });
  if (isEnhancementOff) CreativeEditorTools::ShowImageEnhancementMessage(*context.xmlProject);
}

// Brightness and contrast share one effect; `set` picks the value to write, and the other keeps
// what it had.
void SetLight(TEditorContext& context, int position, void (TdtpBrightContrEffect::*set)(float), float value) {
  AdjustPictures(context, position, [&](TdtpShape& shape) {
    TdtpBitmapShape* picture = ShapeRoles::AsBitmap(&shape);
    if (picture) (EnabledEffect<TdtpBrightContrEffect>(*picture).*set)(value);
    return picture != nullptr;
  });
}

/// A photo is not stretched: its box shows more or less of it, as when the mouse pulls that side.
void ResizeAtSide(TdtpDocument& document, TdtpShape& shape, THitTestInfo side, float width, float height) {
  TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(&shape);
  // Other shapes take just the measure that belongs to the side; the second length is ignored.
  if (!box) return side == THitTestInfo::htLeft ? shape.SetDocWidth(width) : shape.SetDocHeight(height);
  // The document holds the pulled side during the calls below; its former value returns when the
  // function is left.
  const QScopedValueRollback pulled(document.Interaction.HitInfo, side);
  box->DocResize(width, height);
  box->Refresh();
  box->FixAspectRatio();
}

}  // namespace

void SetOpacity(TEditorContext& context, int position) {
  // The position goes to the shape unconverted, and the shop's correction is not touched.
  ChangeSelectedShapes(context, [position](TdtpShape& shape) { shape.SetMasterAlpha(position); });
}

void SetBrightness(TEditorContext& context, int position) {
  SetLight(context, position, &TdtpBrightContrEffect::SetBrightness, Adjustments::BrightnessOf(position));
}

void SetContrast(TEditorContext& context, int position) {
  SetLight(context, position, &TdtpBrightContrEffect::SetContrast, Adjustments::ContrastOf(position));
}

void SetSaturation(TEditorContext& context, int position) {
  AdjustPictures(context, position, [position](TdtpShape& shape) {
    // Narrower than brightness and contrast, which take what AsBitmap accepts: here it has to be a
    // photo box.
    TdtpCropBitmap* box = ShapeRoles::AsPhotoBox(&shape);
    if (box) EnabledEffect<TdtpHSLAdjustEffect>(*box).SetSaturation(Adjustments::SaturationOf(position));
    return box != nullptr;
  });
}

bool TakesMeasures(TdtpShape& shape) {
  using namespace ShapeRoles;
  // A photo box is judged by its name, not by ShapeRoles::IsBackground. The names of cliparts and
  // text boxes play no part.
  return AsPhotoBox(&shape) ? !shape.GetName().contains("BACKGROUND")
                            : AsClipart(&shape) || AsTextBox(&shape);
}

void SetDimensions(TEditorContext& context, std::optional<float> width, std::optional<float> height) {
  ChangeSelectedShapes(context, [&](TdtpShape& shape) {
    if (!TakesMeasures(shape) || !shape.AllowResize()) return;
    if (width)
      ResizeAtSide(context.Document, shape, THitTestInfo::htLeft, std::max(*width, LeastTypedLength),
                   shape.DocHeight());
    // DocWidth is read after the width has been set, so the second call passes on the new width,
    // not the former one.
    if (height)
      ResizeAtSide(context.Document, shape, THitTestInfo::htTop, shape.DocWidth(),
                   std::max(*height, LeastTypedLength));
  });
}

void SetPositions(TEditorContext& context, std::optional<float> left, std::optional<float> top) {
  ChangeSelectedShapes(context, [&](TdtpShape& shape) {
    if (!TakesMeasures(shape) || !shape.AllowMove()) return;
    // Unlike sizes, positions have no lower limit here.
    if (left) shape.SetLeft(*left);
    if (top) shape.SetTop(*top);
  });
}

void SetAngle(TEditorContext& context, std::optional<float> angle) {
  ChangeSelectedShapes(context, [&](TdtpShape& shape) {
    if (angle && TakesMeasures(shape) && shape.AllowRotate()) shape.DocRotate(*angle);
  });
}
