#include "operations/templates/PageContent.h"

#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpPage.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/storage/dtpDefaults.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"

#include <algorithm>

std::optional<TPageContent::TText> TPageContent::TakeText(TSide side) {
  const auto next = std::ranges::find(Texts, side, &TText::Side);
  if (next == Texts.end()) return {};
  TText taken = std::move(*next);
  Texts.erase(next);
  return taken;
}

namespace CreativeEditorTools {

namespace {

std::unique_ptr<TdtpPolygonMemo> CopyOf(TdtpShape& text, const TdtpPage& page) {
  const auto stored = CreateXmlForDtp("item");
  text.SaveToXml(stored->Root());
  auto memo = std::make_unique<TdtpPolygonMemo>();
  memo->LoadFromXml(stored->Root());
  if (text.Parent() == &page) return memo;
  // One from a group counts in the group's millimetres, and cannot be selected.
  const auto [corner, angle] = CornerOnPage(text, page);
  const auto [left, top] = dtpPoint(corner);
  memo->SetDocBoundsAndAngle(left, top, text.DocWidth(), text.DocHeight(), static_cast<float>(angle));
  memo->SetAllowSelect(true);
  return memo;
}

void CollectContent(TdtpShape& shape, TdtpPage& page, TPageContent& content) {
  if (dynamic_cast<TdtpGroupShape*>(&shape)) {
    for (int i = 0; i < shape.GetShapeCount(); ++i) CollectContent(*shape.GetShapes(i), page, content);
  } else if (shape.Tag() == PlaceholderTag) {
    return;
  } else if (auto* box = dynamic_cast<TdtpCropBitmap*>(&shape)) {
    if (box->GetName().startsWith("BACKGROUND")) return;
    const auto [corner, angle] = CornerOnPage(shape, page);
    const auto [left, top] = dtpPoint(corner);
    TdtpShape seen;
    seen.SetDocBoundsAndAngle(left, top, shape.DocWidth(), shape.DocHeight(), static_cast<float>(angle));
    content.Images.push_back({box->Image().GetFileName(), box->Tag(), IsOnLeft(seen, page)});
  } else if (dynamic_cast<TdtpPolygonText*>(&shape)) {
    auto memo = CopyOf(shape, page);
    const TPageContent::TSide side = SideOf(*memo, page);
    content.Texts.push_back({page.GetPageIndex(), side, std::move(memo)});
  }
}

}  // namespace

TPageContent::TSide SideOf(const TdtpShape& text, TdtpPage& page) {
  using enum TPageContent::TSide;
  if (!IsCoverWithSpine(PageTypeOf(page))) return Whole;
  if (text.GetName() == "COVERTITLESLAVE") return Spine;
  const TFloatRect seen = text.RealRect();
  const float middle = (seen.Left + seen.Right) / 2;
  const TdtpShape *left = FindShapeByName("SPINELEFT", page), *right = FindShapeByName("SPINERIGHT", page);
  if (left && right && middle > left->DocLeft() && middle < right->DocRight())
    return seen.Width() < std::max(seen.Height(), right->DocRight() - left->DocLeft()) ? Spine : Whole;
  return middle < page.DocWidth() / 2 ? Back : Front;
}

bool IsOnLeft(const TdtpShape& shape, TdtpPage& page) {
  const TFloatRect seen = shape.RealRect();
  return !IsInnerBookPage(PageTypeOf(page)) || seen.Left + seen.Right < page.DocWidth() + 1;
}

void GetAllResources(TdtpPage& page, TPageContent& content) {
  page.LoadPageAsNeeded();
  for (int i = 0; i < page.GetShapeCount(); ++i)
    if (TdtpShape& shape = *page.GetShapes(i); shape.AllowSelect()) CollectContent(shape, page, content);
}

void GetClearPage(TdtpPage& page) {
  page.LoadPageAsNeeded();
  for (int i = page.GetShapeCount() - 1; i >= 0; --i) {
    TdtpShape* shape = page.GetShapes(i);
    if (!shape || shape->GetName().contains("DESIGN")) continue;
    if (shape->Tag() >= FurnitureTag && shape->GetName() != "CUTMARK") continue;
    shape->SetAllowDelete(true);
    page.ShapeDelete(i);
  }
}

}  // namespace CreativeEditorTools
