#include "editors/creative/interaction/Stacking.h"

#include "document/shapes/ShapeTags.h"
#include "document/tools/DtpExtractor.h"
#include "editors/creative/context/ShapeRoles.h"
#include "platform/text/Text.h"

namespace Stacking {
namespace {

bool IsMoved(const TdtpShape* shape) { return shape->Selected() && shape->AllowMove(); }

bool StaysInLayer(TdtpShape* shape, const TDesign* design) {
  return design && ShapeRoles::AsPhotoBox(shape) && SameText(shape->GetName(), u"IMAGE");
}

int FrontLimit(TdtpPage& page, TdtpShape* shape, const TDesign* design) {
  const TDtpExtractor extractor(page);
  return StaysInLayer(shape, design) ? extractor.GetVeririZadudeLayerFrontPos(*design)
                                     : extractor.GetFrontPosition(false);
}

int BackLimit(TdtpPage& page, TdtpShape* shape, const TDesign* design) {
  const TDtpExtractor extractor(page);
  return StaysInLayer(shape, design) ? extractor.GetVeririZadudeLayerBackPos(*design)
                                     : extractor.GetBackPosition();
}

/// By swaps, for a shape that is taken off its page loses its selection and its decoded photo.
void MoveShape(TdtpPage& page, int from, int to) {
  const int step = to > from ? 1 : -1;
  for (; from != to; from += step) page.ShapeExchange(from, from + step);
}

}  // namespace

void MoveForward(TdtpPage& page, const TDesign* design) {
  for (int i = page.GetShapeCount() - 2; i >= 0; --i) {
    TdtpShape* shape = page.GetShapes(i);
    if (IsMoved(shape) && !page.GetShapes(i + 1)->Selected() && i < FrontLimit(page, shape, design))
      page.ShapeExchange(i, i + 1);
  }
}

void MoveToFront(TdtpPage& page, const TDesign* design) {
  for (int i = page.GetShapeCount() - 1; i >= 0; --i)
    if (TdtpShape* shape = page.GetShapes(i); IsMoved(shape))
      MoveShape(page, i, std::clamp(FrontLimit(page, shape, design), i, page.GetShapeCount() - 1));
}

void MoveBack(TdtpPage& page, const TDesign* design) {
  for (int i = 1; i < page.GetShapeCount(); ++i) {
    TdtpShape* shape = page.GetShapes(i);
    if (IsMoved(shape) && !page.GetShapes(i - 1)->Selected() && i - 1 >= BackLimit(page, shape, design))
      page.ShapeExchange(i - 1, i);
  }
}

void MoveToBack(TdtpPage& page, const TDesign* design) {
  std::optional<int> limits[2];  // of the page, and of the design's layer
  for (int i = 0; i < page.GetShapeCount(); ++i) {
    TdtpShape* shape = page.GetShapes(i);
    if (!IsMoved(shape)) continue;
    std::optional<int>& limit = limits[StaysInLayer(shape, design)];
    if (!limit) limit = BackLimit(page, shape, design);
    MoveShape(page, i, std::clamp((*limit)++, 0, i));
  }
}

void RaiseFurniture(TdtpPage& page) {
  for (TdtpShape* shape : ShapesOf(page))
    if (shape->Tag() > InFrontTag && shape->GetName() != "MARGIN" && shape->GetName() != "CALENDER")
      MoveShape(page, shape->GetIndex(), page.GetShapeCount() - 1);
}

}  // namespace Stacking
