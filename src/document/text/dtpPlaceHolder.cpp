#include "document/text/dtpPlaceHolder.h"

#include "document/drawn/dtpOutlinedShapes.h"
#include "document/text/dtpMemoShapes.h"

TdtpPlaceHolder::TdtpPlaceHolder() {
  constexpr float Width = 40, Height = 30, Margin = 2;
  const TShapeAnchors followSize = saSizeXProp | saSizeYProp | saLeftLock | saTopLock;

  auto& field = ShapeAddNew(std::make_unique<TdtpRectangleShape>());
  field.SetAutoCreated(true);
  field.SetOutlineColor({0x000000});
  field.SetOutlineWidth(0);
  field.SetFillColor({0xFFFFFF});
  field.SetDocBounds(0, 0, Width, Height);
  field.SetAnchors(followSize);

  auto& caption = ShapeAddNew(std::make_unique<TdtpMemoShape>());
  caption.SetAutoCreated(true);
  caption.SetAutoSize(false);
  caption.SetDocBounds(Margin, Margin, Width - 2 * Margin,
                       Height - 2 * Margin);  // first: the text is laid out in it
  caption.SetAllowEdit(false);
  caption.SetFontHeightPts(12);
  caption.SetText("Place image here");
  caption.SetAlignment(taCenter);
  caption.SetVertAlign(alMiddle);
  caption.SetAnchors(followSize);

  FindFittingBounds();
}
