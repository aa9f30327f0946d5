#include "layout/auto/Layouter.h"

#include "catalogue/types/LayoutExceptions.h"
#include "layout/auto/PageLayouter.h"
#include "layout/auto/PhotoFit.h"
#include "platform/graphics/ParallelRows.h"
#include "platform/text/Format.h"

namespace {
constexpr int SampleCount = 4;
/// A layout is worth a thread of its own, like a row of that many pixels.
constexpr qint64 WorkOfALayout = 1 << 24;
}  // namespace

void TBaseLayouter::CreatePageLayouts(const TDefVeririZadudeConfig& config, const TPageInfo& page,
                                      const QList<TInputImage>& images, TOptions options) try {
  FBoxInfos.clear();
  const QList<TLayoutType> types = DetermineLayoutTypes(config.LayoutTypes);
  // Where all types are shown, each has a place for a single box.
  if (options.BoxCount == 1 && !NeedsOnlyFirstLayout()) options.OnlyValidResult = false;

  const int count = static_cast<int>(types.size());
  std::vector<TChance> chances;
  for (int i = 0; i < count; ++i) chances.push_back(FChance.Split());
  std::vector<QList<TLayoutBoxInfo>> results(count);
  const auto compute = [&](int first, int end) {
    for (int i = first; i < end; ++i) {
      TOptions ofType = options;
      ofType.LayoutType = types[i];
      results[i] = TPageLayouter(config, chances[i]).CreatePageLayout(page, images, ofType);
      if (NeedsOnlyFirstLayout() && !results[i].isEmpty()) return;
    }
  };
  if (NeedsOnlyFirstLayout())
    compute(0, count);
  else
    ParallelRows(count, WorkOfALayout, compute);

  const auto keep = [this](const QList<TLayoutBoxInfo>& boxes) {
    if (!boxes.isEmpty()) FBoxInfos.push_back(boxes);
  };
  std::ranges::for_each(results, keep);
  for (int missing = MinimumCreatedLayoutCount() - GetBoxInfoCount(); missing > 0; --missing)
    keep(GetAdditionalInvalidLayout(config, types, page, images, options, FChance.Split()));
} catch (const std::exception& error) {
  LogExceptAction("CreatePageLayouts", error, eaWrapped);
  Raise(ELayoutCreationError("Error while creating page-layouts"));
}

QList<TLayoutType> TBookAssistantSamplePreviewLayouter::DetermineLayoutTypes(
    const QList<TLayoutType>& types) {
  QList<TLayoutType> picked;
  while (!types.isEmpty() && picked.size() < SampleCount) picked.append(FChance.Pick(types));
  return picked;
}

QList<TLayoutBoxInfo> GetAdditionalInvalidLayout(const TDefVeririZadudeConfig& config,
                                                 const QList<TLayoutType>& types, const TPageInfo& page,
                                                 const QList<TInputImage>& images, TOptions options,
                                                 TChance chance) {
  if (types.isEmpty())
    Raise(EInternalError(
        Format("At least %d page-layouts shall be created but no layout-type exists for page-kind %d",
               {qint64{1}, qint64{page.PageKind}})));
  options.OnlyValidResult = false;
  const auto layOut = [&](const TDefVeririZadudeConfig& used, TLayoutType type) {
    options.LayoutType = type;
    return TPageLayouter(used, chance.Split()).CreatePageLayout(page, images, options);
  };
  if (options.BoxCount != 1 || images.size() != 1) return layOut(config, chance.Pick(types));
  QList<TLayoutBoxInfo> best;
  double mostShown = -1;
  TDefVeririZadudeConfig single = config;
  for (const int columns : config.AllowedColumnCount)
    for (const TLayoutType type : types) {
      single.AllowedColumnCount = {columns};
      for (const TLayoutBoxInfo& box : layOut(single, type)) {
        const double shown =
            ShownShare(images[0], box.Bounds.Right - box.Bounds.Left, box.Bounds.Bottom - box.Bounds.Top);
        if (shown <= mostShown) continue;
        mostShown = shown;
        best = {box};
      }
    }
  return best;
}
