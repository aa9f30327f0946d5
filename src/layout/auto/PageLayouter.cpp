#include "layout/auto/PageLayouter.h"

#include "catalogue/types/LayoutExceptions.h"
#include "layout/auto/VeririZadude.h"

namespace {
/// More boxes than this are shared between the halves by their widths, not by chance.
constexpr int MostBoxesSplitByChance = 16;
}  // namespace

QList<TLayoutBoxInfo> TPageLayouter::CreatePageLayout(const TPageInfo& page, const QList<TInputImage>& images,
                                                      const TOptions& options) try {
  if (page.PageKind == pkUnknown) Raise(EPageLayouterException("Cannot create page with unknown page-kind"));
  return LayOut(CreateBoxList(images, options), page, images, options);
} catch (const EPageLayouterException& error) {
  LogExceptAction("CreatePageLayout", error, eaReRaised);
  throw;
} catch (const std::exception& error) {
  LogExceptAction("CreatePageLayout", error, eaWrapped);
  Raise(EPageLayouterException("Error while creating page-layout"));
}

QList<TLayoutBoxInfo> TPageLayouter::CreateBoxList(QList<TInputImage> images, const TOptions& options) try {
  const int count = options.BoxCount == -1 ? 1 + FChance.Below(std::max(options.BoxCountMax, 1))
                                           : std::max(options.BoxCount, 0);
  if (count < images.size()) FChance.Shuffle(images);
  QList<TLayoutBoxInfo> boxes(count);
  for (int i = 0; i < count && i < images.size(); ++i) boxes[i].InputImageId = images[i].Id;
  return boxes;
} catch (const std::exception& error) {
  LogExceptAction("CreateBoxList", error, eaWrapped);
  Raise(EPageLayouterException("Error while preparing page-layout creation"));
}

QList<TLayoutBoxInfo> TPageLayouter::LayOut(QList<TLayoutBoxInfo> boxes, const TPageInfo& page,
                                            const QList<TInputImage>& images, const TOptions& options) {
  TVeririZadude computation(FVeririZadudeConfig, FChance, FStop);
  const int split = FVeririZadudeConfig.SplitPercent, count = static_cast<int>(boxes.size());
  if (page.PageKind == pkLeft || page.PageKind == pkRight || split == 0 || split == 1000) {
    TFixedOptions fixed;
    if (computation.CreatePageLayout(boxes, page, images, options, fixed, split)) return boxes;
    return {};
  }

  TPageInfo leftPage = page, rightPage = page;
  leftPage.PageKind = pkLeft;
  rightPage.PageKind = pkRight;
  for (int attemptsLeft = 3 * count; attemptsLeft >= 0 && count > 0 && !FStop.stop_requested();
       --attemptsLeft) {
    FChance.Shuffle(boxes);
    TFixedOptions fixed;
    if (page.PageKind == pkDefault && count == 1) {
      if (computation.CreatePageLayout(boxes, page, images, options, fixed, 0)) return boxes;
      continue;
    }
    TOptions strict = options;
    strict.OnlyValidResult = attemptsLeft > 0 || options.OnlyValidResult;
    const int leftCount =
        count > MostBoxesSplitByChance ? count * split / 1000 : 1 + FChance.Below(count - 1);
    QList<TLayoutBoxInfo> left = boxes.mid(0, leftCount), right = boxes.mid(leftCount);
    if (computation.CreatePageLayout(left, leftPage, images, strict, fixed, split) &&
        computation.CreatePageLayout(right, rightPage, images, strict, fixed, split))
      return right + left;
  }
  return {};
}
