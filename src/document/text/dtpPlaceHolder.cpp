#include "document/text/dtpPlaceHolder.h"

#include "document/drawn/dtpOutlinedShapes.h"
#include "document/text/dtpMemoShapes.h"

void AddPlaceHolderField(TdtpShape& owner, float width, float height) {
  constexpr float Margin = 2;
  const TShapeAnchors followSize = saSizeXProp | saSizeYProp | saLeftLock | saTopLock;

  auto& field = owner.ShapeAddNew(std::make_unique<TdtpRectangleShape>());
  field.SetAutoCreated(true);
  field.SetOutlineColor({0x000000});
  field.SetOutlineWidth(0);
  field.SetFillColor({0xFFFFFF});
  field.SetDocBounds(0, 0, width, height);
  field.SetAnchors(followSize);

  auto& caption = owner.ShapeAddNew(std::make_unique<TdtpMemoShape>());
  caption.SetAutoCreated(true);
  caption.SetAutoSize(false);
  caption.SetDocBounds(Margin, Margin, width - 2 * Margin,
                       height - 2 * Margin);  // first: the text is laid out in it
  caption.SetAllowEdit(false);
  caption.SetFontHeightPts(12);
  caption.SetText("Place image here");
  caption.SetAlignment(taCenter);
  caption.SetVertAlign(alMiddle);
  caption.SetAnchors(followSize);

  owner.FindFittingBounds();
}
