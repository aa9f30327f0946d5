/*
 * Holds the state of one document page on top of TdtpShape: its paper, its look and its change
 * flags. Content is read late, so getters such as Look go through LoadPageAsNeeded first, while
 * the const ShownLook and AdjustToGrid take what is already there. A default page shows the look
 * and background of the document; on SetIsDefaultPage(false) these are copied into the page, and
 * from then on its own FLook counts. SetDocument sets FOwner, without which the page falls back to
 * its own values.
 */
#include "document/model/dtpPage.h"

#include "document/model/dtpDocument.h"
#include "document/shapes/dtpShapeClasses.h"
#include "platform/text/Format.h"

#include <cmath>

TdtpPage::TdtpPage() {
  FBackgroundImage.OnObjectChanged = [this] {
    Refresh();
    Changed();
  };
  FBackgroundImage.OnAfterLoadFromFile = [this] {
    // By now the picture is loaded, so TakeLookOfDocument finds the page's own background filled
    // and does not replace it.
    SetIsDefaultPage(false);
    Changed();
  };
  FDocWidth = 210;
  FDocHeight = 297;
  SetCurbSizes(0, 0, 1, 1);  // room for the shadow
}

TdtpPage::~TdtpPage() = default;

void RegisterPageClass() { RegisterShapeClass<TdtpPage>("TdtpPage"); }

void TdtpPage::SetDocument(ShapeHost* value) {
  // A host of another kind gives null here, and the page then behaves as one without a document.
  FOwner = dynamic_cast<TdtpDocument*>(value);
  TdtpShape::SetDocument(value);
  FBackgroundImage.SetPlaces(value ? value->Places() : nullptr);
  if (FOwner) FPageGuides.SetGuideColor(FOwner->GuideColor());
}

int TdtpPage::GetPageIndex() const { return FOwner ? FOwner->PageIndexOf(this) : -1; }

QString TdtpPage::GetName() const {
  return FName.isEmpty() ? Format("Page %d", {qint64{GetPageIndex() + 1}}) : FName;
}

void TdtpPage::LoadPageAsNeeded() {
  // A failed page is not Done either, so each call tries to read it again.
  if (FReading != TReading::Done && FOwner) FOwner->LoadPageFromXml(GetPageIndex());
}

bool TdtpPage::GetIsDefaultPage() {
  LoadPageAsNeeded();
  return FIsDefaultPage;
}

const TdtpPageLook& TdtpPage::Look() {
  LoadPageAsNeeded();
  return ShownLook();
}

const TdtpPageLook& TdtpPage::ShownLook() const {
  return FIsDefaultPage && FOwner ? FOwner->Settings().DefaultLook : FLook;
}

TdtpBitmapResource::TBitmapRef TdtpPage::GetBackgroundBitmap() {
  return GetIsDefaultPage() && FOwner ? FOwner->DefaultBackgroundImage().GetBitmap()
                                      : FBackgroundImage.GetBitmap();
}

TdtpHelperMethodType TdtpPage::GetHelperMethod() const { return FOwner ? FOwner->HelperMethod() : hmNone; }

bool TdtpPage::GetShowMargins() const { return FOwner && FOwner->Settings().ShowMargins; }

TdtpViewStyleType TdtpPage::GetViewStyle() const { return FOwner ? FOwner->Settings().ViewStyle : vsNormal; }

void TdtpPage::SetIsDefaultPage(bool value) {
  // The getter reads the page first, so the comparison is with its real flag. Without a document
  // there is no look to share, and nothing changes.
  if (!FOwner || GetIsDefaultPage() == value) return;
  FIsDefaultPage = value;
  // This way skips Repaint and Changed; SetOwn and the background's load handler call Changed
  // themselves afterwards.
  if (!value) return TakeLookOfDocument();
  DocResize(FOwner->Settings().DefaultPageWidth, FOwner->Settings().DefaultPageHeight);
  FOwner->Repaint();
  Changed();
}

void TdtpPage::TakeLookOfDocument() {
  // Overwrites the whole look, so SetOwn must store its new value only after this.
  FLook = FOwner->Settings().DefaultLook;
  TdtpBitmapResource& background = FOwner->DefaultBackgroundImage();
  if (FBackgroundImage.IsEmpty() && !background.IsEmpty()) FBackgroundImage.Assign(background);
}

void TdtpPage::SetShowBackgroundImage(bool value) {
  if (FShowBackgroundImage == value) return;
  FShowBackgroundImage = value;
  if (FOwner) FOwner->Repaint();
}

TFloatRect TdtpPage::MarginRect() {
  // Look comes before the size is used, because reading the page may change that size. With a
  // width of 210 and a right margin of 10, Right is 200.
  const TdtpPageLook& look = Look();
  return {look.MarginLeft, look.MarginTop, FDocWidth - look.MarginRight, FDocHeight - look.MarginBottom};
}

void TdtpPage::SetDocSize(float width, float height) {
  TdtpShape::SetDocSize(width, height);
  FPageGuides.UpdateAllGuides(height, width);
}

void TdtpPage::SetDocBoundsAndAngle(float left, float top, float width, float height, float angle) {
  TdtpShape::SetDocBoundsAndAngle(left, top, width, height, angle);
  // Only the page on view may resize the view, and not while printing moves or turns it.
  if (FOwner && FOwner->GetCurrentPage() == this && !FOwner->IsPrinting()) FOwner->AdjustSizeToPage();
}

TFloatPoint TdtpPage::AdjustToGrid(TFloatPoint point) const {
  const float grid = ShownLook().GridSize;
  // Also keeps the division below from a grid of 0. With a grid of 5, 12.4 goes to 10 and 13 to
  // 15.
  if (!(grid > 0)) return point;
  return {std::nearbyint(point.X / grid) * grid, std::nearbyint(point.Y / grid) * grid};
}

void TdtpPage::SetModified(bool value) {
  // False leaves both flags alone; they are cleared through their own setters, since saving and
  // thumbnails catch up at different times.
  if (value) FIsThumbnailModified = FPageModified = true;
  TdtpShape::SetModified(value);
}

void TdtpPage::AddArchiveResourceNames(QStringList& names) const {
  TdtpShape::AddArchiveResourceNames(names);
  FBackgroundImage.AddArchiveResourceNames(names);
}
