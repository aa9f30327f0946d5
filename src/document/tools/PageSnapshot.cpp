/*
 * Keeps a page as XML and brings it back later with as few new shapes as possible. The constructor
 * sorts the saved nodes into shapes, guides and the remaining paper settings, and comparison goes
 * by these three. Restore takes a second snapshot of the present page: if the paper is the same,
 * shapes that did not change stay alive and only the others are made anew, else the whole page is
 * loaded.
 */
#include "document/tools/PageSnapshot.h"

#include "document/shapes/ShapeHost.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/tools/ShapeWalks.h"
#include "foundation/core/ILogger.h"

#include <cstring>

namespace {

/// Attributes only number the shapes, and say nothing of them.
bool SameContent(pugi::xml_node left, pugi::xml_node right) {
  if (std::strcmp(left.name(), right.name()) != 0 || std::strcmp(left.value(), right.value()) != 0)
    return false;
  for (left = left.first_child(), right = right.first_child(); left && right;
       left = left.next_sibling(), right = right.next_sibling())
    if (!SameContent(left, right)) return false;
  // Both must run out together, or a node with one more child at its end would pass as equal.
  return !left && !right;
}

bool SameNode(TXmlNode left, TXmlNode right) { return SameContent(left.Raw(), right.Raw()); }

}  // namespace

TPageSnapshot::TPageSnapshot(TdtpPage& page) {
  page.SaveToXml(FXml->Root());
  for (const TXmlNode child : FXml->Root()) {
    if (child.HasName("Shape"))
      FShapes.push_back(child);
    else if (child.HasName("PageGuides"))
      FGuidesNode = child;
    else if (!child.HasName("DocLeft") && !child.HasName("DocTop"))  // where the view has put it
      FPaper.push_back(child);
  }
  for (int i = 0; i < page.PageGuides().GetGuideCount(); ++i)
    FGuides.push_back(*page.PageGuides().GuideByIndex(i));
  // With equal counts, FShapes[i] is taken for the page's shape i, and RestoreShapes relies on
  // that pairing. Where they differ, Restore loads the whole page.
  FHasUnreadShapes = std::ssize(FShapes) != page.GetShapeCount();
}

bool TPageSnapshot::operator==(const TPageSnapshot& other) const {
  return std::ranges::equal(FShapes, other.FShapes, SameNode) &&
         std::ranges::equal(FPaper, other.FPaper, SameNode) && SameNode(FGuidesNode, other.FGuidesNode);
}

void TPageSnapshot::Restore(TdtpPage& page) const {
  const TPageSnapshot now(page);
  const TdtpNoRecording quiet(page.Document());
  if (FHasUnreadShapes || now.FHasUnreadShapes || !std::ranges::equal(FPaper, now.FPaper, SameNode)) {
    // The snapshot's XML carries the old DocLeft and DocTop, so the present place in the view is
    // kept and set again after loading.
    const float left = page.DocLeft(), top = page.DocTop();
    page.LoadFromXml(FXml->Root());
    page.AdjustLeftTop(left, top);
    page.Regenerate();
  } else {
    RestoreShapes(page, now);
    page.PageGuides().DeleteAllGuides();
    for (const TdtpGuide& guide : FGuides) page.PageGuides().AddGuideDirect(guide.StartPoint, guide.EndPoint);
    page.Refresh();
  }
  page.SetModified(true);
}

// Say the snapshot holds A, B, C and the page now B, C, D: A is made anew, B and C are reused, D
// is deleted. `now` must have been taken before any change, since its indexes match those of
// `spare`.
void TPageSnapshot::RestoreShapes(TdtpPage& page, const TPageSnapshot& now) const {
  std::vector<TdtpShape*> spare = ShapesOf(page);
  // Below `place` all is as it was; whatever is not needed rises to the top.
  int place = 0;
  for (const TXmlNode wanted : FShapes) {
    TdtpShape* shape = nullptr;
    for (size_t i = 0; i < spare.size() && !shape; ++i)
      if (spare[i] && SameNode(wanted, now.FShapes[i])) shape = std::exchange(spare[i], nullptr);
    if (!shape) {
      const QString className = wanted.Find("ClassName").Text();
      const TdtpShapeFactory create = RetrieveShapeClass(className);
      if (!create) {
        TDefaultLogger::GetInstance()->Warn("TPageSnapshot.Restore", "Unknown shape class: " + className);
        // `place` does not advance, so the next shape closes the gap.
        continue;
      }
      shape = &page.ShapeAddNew(create());
      shape->LoadFromXml(wanted);
      shape->DoAfterLoad();
      shape->Regenerate();
    }
    // The exchange brings the shape to its position and moves the one that stood there up to where
    // the shape came from.
    page.ShapeExchange(place++, page.ShapeIndexOf(shape));
  }
  while (page.GetShapeCount() > place) page.ShapeDelete(page.GetShapeCount() - 1);
}
