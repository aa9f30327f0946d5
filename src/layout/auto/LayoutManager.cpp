#include "layout/auto/LayoutManager.h"

#include "catalogue/types/LayoutExceptions.h"
#include "document/tools/DtpExtractor.h"
#include "layout/auto/PhotoFit.h"
#include "layout/auto/TemplatePreviewLayers.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"

#include <algorithm>

TLayoutManager::TLayoutManager(const TBitmap32& defaultImage, ILayoutUI& ui, TLayoutModel& model)
    : FDefaultImage(ReducedForLayoutPreviews(defaultImage)), FLayoutUI(ui), FLayoutModel(model) {
  FAdditionalLayers.OnChange = [this] { DoOnAdditionalLayerChange(); };
}

void TLayoutManager::CreatePreviewsAllLayers(TdtpPage& page, const TDefVeririZadudeConfig& config,
                                             const TOptions& options, int dpi, int spineWidth,
                                             const TDesign* design) {
  // The other threads are at work while the layers are painted; their results come later.
  CreatePreviewsOnlyBoxesLayer(page, config, options, dpi, spineWidth);
  const TTemplatePreviewLayers layers(page, design);
  TBitmap32 background = layers.GetLayerBitmap(pltBackground),
            foreground = layers.GetLayerBitmap(pltForeground);
  FAdditionalLayers.BeginUpdate();
  FAdditionalLayers.SetBackgroundLayer(std::move(background));
  FAdditionalLayers.SetForegroundLayer(std::move(foreground));
  FAdditionalLayers.EndUpdate();
}

void TLayoutManager::CreatePreviewsOnlyBoxesLayer(TdtpPage& page, const TDefVeririZadudeConfig& config,
                                                  const TOptions& options, int dpi, int spineWidth) {
  Clear();
  TDtpExtractor reader(page);
  FPageInfo = reader.GetPageInfo();
  FPageInfo.SpineWidth = spineWidth;
  FPageInfo.Dpi = dpi;
  reader.FillResolver(FImageResolver);
  try {
    FLayoutCoordinator.emplace(TLayoutCoordinator::TReceiver{
        [this](const QList<TLayoutBoxInfo>& boxes) { LayoutBoxFinished(boxes); },
        [this] { FLayoutUI.LayoutCreationFinished(); }});
    FLayoutCoordinator->GenerateLayout(config, PagesFor(page, config, options), FImageResolver, options);
  } catch (const std::exception& error) {
    LogExceptAction("CreatePreviewsOnlyBoxesLayer", error, eaWrapped);
    Raise(ELayoutGenerationException(
        Format("Error in layout creation (%d x %d )", {qint64{FPageInfo.Width}, qint64{FPageInfo.Height}})));
  }
}

QList<TPageInfo> TLayoutManager::PagesFor(TdtpPage& page, const TDefVeririZadudeConfig& config,
                                          const TOptions& options) const {
  const bool hasFold =
      FPageInfo.PageKind == pkDefault && config.SplitPercent > 0 && config.SplitPercent < 1000;
  if (!hasFold || options.BoxCount != 1 || FImageResolver.GetInputImageArray().size() != 1)
    return {FPageInfo};
  constexpr float rounding = 1;
  const TdtpShape* photo = TDtpExtractor(page).GetShapeByName("IMAGE");
  const float middle = page.DocWidth() / 2;
  TPageInfo half = FPageInfo;
  half.PageKind = photo && photo->DocLeft() < middle - rounding ? pkLeft : pkRight;
  if (photo && photo->DocWidth() > 1.1F * middle) return {FPageInfo, half};
  return {half, FPageInfo};
}

void TLayoutManager::Clear() {
  FLayoutCoordinator.reset();
  FLayoutModel.ClearLayouts();
  FTemplatePreviews.clear();
  FImageResolver.ClearAll();
}

void TLayoutManager::RefreshBackgroundLayer(TdtpPage& page, const TDesign* design) {
  FAdditionalLayers.SetBackgroundLayer(TTemplatePreviewLayers(page, design).GetLayerBitmap(pltBackground));
}

void TLayoutManager::RefreshForegroundLayer(TdtpPage& page, const TDesign* design) {
  FAdditionalLayers.SetForegroundLayer(TTemplatePreviewLayers(page, design).GetLayerBitmap(pltForeground));
}

void TLayoutManager::UpdateImageInfos(TdtpPage& page) { TDtpExtractor(page).UpdateResolver(FImageResolver); }

TBoxLayout TLayoutManager::GetBoxLayout(int index) const {
  return TLayoutBoxInfosHelper::GetBoxLayout(FTemplatePreviews.at(index).GetBoxInfos(), FImageResolver);
}

int TLayoutManager::GentlestLayout() const {
  const QList<TInputImage> photos = FImageResolver.GetInputImageArray();
  // The knife takes a few millimetres, which nobody misses of a photo that fills its page. A wider edge is
  // folded over.
  constexpr int widestCut = 50;  // tenths of a millimetre
  const auto folded = [](int margin) { return margin > widestCut ? margin : 0; };
  const TMargins& edge = FPageInfo.Margins;
  const TBounds seen{folded(edge.Left), folded(edge.Top), FPageInfo.Width - folded(edge.Right),
                     FPageInfo.Height - folded(edge.Bottom)};
  TGentlestLayout gentlest(photos, seen);
  int chosen = 0;
  for (int index = 0; const TTemplatePreview& preview : FTemplatePreviews) {
    const QList<TLayoutBoxInfo>& boxes = preview.GetBoxInfos();
    if (std::ranges::none_of(boxes, &TLayoutBoxInfo::Angle) && gentlest.Offer(boxes)) chosen = index;
    ++index;
  }
  return chosen;
}

bool TLayoutManager::KnowsPhotosOf(TdtpPage& page) const {
  QStringList known;
  for (const int id : FImageResolver.GetImageInfoKeys())
    known.append(FileNameOf(FImageResolver.GetImageInfo(id).FileName));
  return std::ranges::all_of(TDtpExtractor(page).GetPhotoFiles(), [&](const QString& file) {
    return known.contains(FileNameOf(file), Qt::CaseInsensitive);
  });
}

void TLayoutManager::LayoutBoxFinished(const QList<TLayoutBoxInfo>& boxes) {
  const TBoxLayout layout = TLayoutBoxInfosHelper::GetBoxLayout(boxes, FImageResolver);
  if (FLayoutModel.ContainsLayout(layout)) return;
  TTemplatePreview preview(FDefaultImage, FAdditionalLayers, &FImageResolver, FPageInfo.Width,
                           FPageInfo.Height);
  preview.SetBoxInfos(boxes);
  FLayoutModel.AddLayout(preview.GetThumbnail(), layout);
  FTemplatePreviews.push_back(std::move(preview));
  FLayoutUI.RefreshVeririZadudePreviewItems();
}

void TLayoutManager::DoOnAdditionalLayerChange() {
  for (int index = 0; TTemplatePreview & preview : FTemplatePreviews) {
    preview.Invalidate();
    FLayoutModel.ChangeBitmap(preview.GetThumbnail(), index++);
  }
  FLayoutUI.InvalidatePreviews();
}
