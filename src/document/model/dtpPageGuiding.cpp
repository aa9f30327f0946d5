// How the mouse moves a page's guides, and pulls new ones out of the rulers.

#include "document/model/dtpDocument.h"
#include "document/model/dtpPage.h"

#include <cstdlib>

namespace {
/// A guide let go so near to where it was pulled out was not meant.
constexpr int ShortestPull = 5;
}  // namespace

void TdtpPage::DeleteAllGuides() {
  FPageGuides.DeleteAllGuides();
  SetModified(true);
}

bool TdtpPage::StartGuideMove(TFloatPoint point) {
  // Called before the search, so listeners hear of it even where no guide is found.
  if (FOwner && FOwner->OnGuideStart) FOwner->OnGuideStart(this);
  FSelectedGuideIndex = FPageGuides.GuideByPoint(point);
  FSelectedGuideIsMoving = FSelectedGuideIndex >= 0;
  return FSelectedGuideIsMoving;
}

void TdtpPage::MoveSelectedGuide(TFloatPoint point) {
  const TdtpGuide* guide = FPageGuides.GuideByIndex(FSelectedGuideIndex);
  if (!guide) return;
  // Only the coordinate across the guide follows the mouse. Both ends are rewritten over the full
  // page, which keeps the direction and gives a newly pulled guide its length.
  if (guide->IsHorizontal())
    FPageGuides.UpdateGuideByIndex(FSelectedGuideIndex, {0, point.Y}, {FDocWidth, point.Y});
  else
    FPageGuides.UpdateGuideByIndex(FSelectedGuideIndex, {point.X, 0}, {point.X, FDocHeight});
  if (FOwner) FOwner->GuidesMoved();
}

void TdtpPage::FinishGuideMove(TFloatPoint point) {
  FSelectedGuideIsMoving = false;
  const TdtpGuide* guide = FPageGuides.GuideByIndex(FSelectedGuideIndex);
  if (!guide) return;
  // Only decides whether the guide stays; its place is that of the last MoveSelectedGuide. The
  // page's edges still count as on the page.
  const bool isOnPage =
      guide->IsHorizontal() ? point.Y >= 0 && point.Y <= FDocHeight : point.X >= 0 && point.X <= FDocWidth;
  if (!isOnPage) FPageGuides.DeleteGuideByIndex(FSelectedGuideIndex);
  // Cleared in both cases, since after a deletion the index could mean the next guide.
  FSelectedGuideIndex = -1;
  SetModified(true);
  if (!FOwner) return;
  if (FOwner->OnGuideEnd) FOwner->OnGuideEnd(this);
  FOwner->GuidesMoved();
}

void TdtpPage::RulerOnEvent(bool isTopRuler, TRulerMouse event, QPoint pos) {
  const TFloatPoint point = dtpPoint(ScreenToShape(pos));
  if (event == TRulerMouse::Down) {
    if (FOwner && FOwner->OnGuideStart) FOwner->OnGuideStart(this);
    FSelectedGuideIndex = FPageGuides.AddGuide(isTopRuler);
    FSelectedGuideIsMoving = true;
    FGuideStartPos = pos;
  }
  // A press comes through here too, so the new guide is stretched over the page at once.
  if (event != TRulerMouse::Up) return MoveSelectedGuide(point);
  const QPoint way = pos - FGuideStartPos;
  const bool isMeant = std::abs(way.x()) >= ShortestPull || std::abs(way.y()) >= ShortestPull;
  // The point (-1, -1) is off the page for both directions, so FinishGuideMove deletes the guide.
  // A pull of (3, 4) pixels ends that way, one of (5, 0) does not.
  FinishGuideMove(isMeant ? point : TFloatPoint{-1, -1});
}
