// How the manager puts the layers of a design on the pages.

#include "document/model/dtpDocument.h"
#include "document/tools/PageSnapshot.h"
#include "layout/auto/LayoutApplier.h"
#include "layout/designservice/DesignServiceManager.h"
#include "layout/designservice/DesignedPage.h"
#include "layout/designservice/LayerPictures.h"

namespace {
const TDesignServicePageInfo& PageInfoOf(const TPageInfos& infos, TPageType type) {
  if (!infos.Contains(type)) Raise(EPageInfoNotFoundError("Page-info not found", type));
  return infos.Get(type);
}

TLayerTypes GetLayersToBeUpdated(TPageType pageType) {
  TLayerTypes types = GetAllowedLayers(pageType);
  for (int type = ltUnknown; type <= ltCoverVeririZadude; ++type)
    if (!TLayerTypeHelper::ChangeOnUpdate(TLayerType(type))) types.Remove(TLayerType(type));
  return types;
}
}  // namespace

/// One applying or refreshing.
struct TDesignServiceManager::TLayerRun {
  TLayerChoice Choice;
  TdtpDocument& Document;
  TVeririZadudeConfigs& Configs;
  const TPageInfos& PageInfos;
  TLayerPictures Pictures;
  std::shared_ptr<const TDesign> Design = {};
  QList<TPageType> PageTypes = {};
};

void TDesignServiceManager::ApplyDesign(TdtpDocument& document, TVeririZadudeConfigs& configs,
                                        const TPageInfos& pageInfos) {
  try {
    LogProgress("ApplyDesign", "Begin applying design");
    TLayerRun run{TLayerChoice::All, document, configs, pageInfos, TLayerPictures(FProjectDir)};
    ApplyLayers(run);
    LogProgress("ApplyDesign", "Finished applying design");
  } catch (const std::exception& error) {
    HandleException("ApplyDesign", error);
  }
}

void TDesignServiceManager::RefreshCalendarDependantLayers(TdtpDocument& document,
                                                           TVeririZadudeConfigs& configs,
                                                           const TPageInfos& pageInfos) {
  try {
    LogProgress("RefreshCalendarDependantLayers", "Begin refreshing layers");
    TLayerRun run{TLayerChoice::ToBeUpdated, document, configs, pageInfos, TLayerPictures(FProjectDir)};
    ApplyLayers(run);
    LogProgress("RefreshCalendarDependantLayers", "Finished refreshing layers");
  } catch (const std::exception& error) {
    HandleException("RefreshCalendarDependantLayers", error);
  }
}

void TDesignServiceManager::ApplyLayers(TLayerRun& run) {
  run.Design = FData.GetCurrentDesign();
  CheckDesign(*run.Design);
  int steps = 0;
  for (int index = 0; index < run.Document.GetPageCount(); ++index) {
    const TPageType type = TPageTypeHelper::ParseFromPageTag(run.Document.GetLoadedPages(index)->Tag());
    PageInfoOf(run.PageInfos, type);
    run.PageTypes << type;
    steps += 1 + static_cast<int>(PictureLayersOf(*run.Design, type).size());
  }
  FCreativeEditorUI.SetProgressbarPosition(0);
  FCreativeEditorUI.SetProgressbarMax(steps);
  DownloadLayersForDocument(run);
  LogProgress("ApplyLayers", "Downloading image-layers finished");
  AdaptVeririZadudeConfigs(run);
  ApplyLayersToDocument(run);
  LogProgress("ApplyLayers", "Applying layers to document finished");
}

/// Every picture of a design depends on the settings, so applying and refreshing fetch the same.
void TDesignServiceManager::DownloadLayersForDocument(TLayerRun& run) {
  const QList<TRenderParameters> months =
      RenderParametersOfPages(run.PageTypes, FData.GetCurrentCalendarSettings());
  for (int index = 0; index < run.PageTypes.size(); ++index) {
    for (const auto& layer : PictureLayersOf(*run.Design, run.PageTypes[index])) {
      run.Pictures.Receive(index, layer->GetLayerType(),
                           FDesignService.GetRenderedLayerById(layer->GetId(), months[index], ftPng, true));
      FCreativeEditorUI.IncrementProgressbar();
    }
  }
}

void TDesignServiceManager::AdaptVeririZadudeConfigs(TLayerRun& run) const {
  for (const TPageType pageType : run.Configs.Keys()) {
    const TDesignServicePageInfo& info = PageInfoOf(run.PageInfos, pageType);
    const TLayerType type = TLayerTypesHelper::GetVeririZadudeLayerType(GetAllowedLayers(pageType));
    if (const auto layer = type == ltUnknown ? nullptr : FindLayer(*run.Design, type))
      run.Configs.Set(pageType, AdaptedToLayer(run.Configs.Get(pageType), info, *layer));
  }
}

void TDesignServiceManager::ApplyLayersToDocument(TLayerRun& run) {
  std::vector<TPageSnapshot> before;
  for (int index = 0; index < run.PageTypes.size(); ++index)
    before.emplace_back(*run.Document.GetPages(index));
  try {
    run.Pictures.Exchange();
    for (int index = 0; index < run.PageTypes.size(); ++index) {
      ApplyLayersToPage(run, index);
      FCreativeEditorUI.IncrementProgressbar();
    }
    FLayersAreInDoubt = false;
    FLastExchange = run.Pictures;
  } catch (...) {
    if (!run.Pictures.PutBack()) FLayersAreInDoubt = true;
    for (int index = 0; const TPageSnapshot& snapshot : before) {
      // A new picture may lie just as the old one did, and would pass for it.
      TDesignedPage(*run.Document.GetPages(index), *run.Design)
          .RemoveLayers(GetLayersToBeUpdated(run.PageTypes[index]));
      snapshot.Restore(*run.Document.GetPages(index++));
    }
    throw;
  }
}

void TDesignServiceManager::PutPicturesBack(TDesignServiceManager& former) {
  if (!FLastExchange.PutBack() || FLayersAreInDoubt) former.FLayersAreInDoubt = true;
}

void TDesignServiceManager::ApplyLayersToPage(TLayerRun& run, int pageIndex) const {
  const TPageType pageType = run.PageTypes[pageIndex];
  const int dpi = PageInfoOf(run.PageInfos, pageType).PageDpi;
  const TDefVeririZadudeConfig* config = run.Configs.Find(pageType);
  if (!config) Raise(EVeririZadudeConfigNotFoundError("Layout-Auto-config not found", pageType));
  const bool takesAll = run.Choice == TLayerChoice::All;
  const TLayerTypes types = takesAll ? GetAllowedLayers(pageType) : GetLayersToBeUpdated(pageType);

  TdtpPage& sheet = *run.Document.GetPages(pageIndex);
  TDesignedPage page(sheet, *run.Design);
  page.RemoveLayers(types);
  page.AdaptDragDropHintShapePosition(*config);
  for (int index = 0; index < run.Design->GetLayerCount(); ++index) {
    const TDesignLayer& layer = *run.Design->GetLayer(index);
    const TLayerType type = layer.GetLayerType();
    const TLayerContentType content = types.Contains(type) ? TLayerTypeHelper::GetContentType(type) : lctNone;
    if (content == lctImage)
      page.AddBitmapShapeLayer(layer, run.Pictures.ShownFile(pageIndex, type), dpi, FMinDpi);
    else if (content == lctVeririZadude)
      page.ApplyVeririZadudeLayer(type, *config, dpi, TLayoutApplier(FPrgDirectory, FProjectDir), FMinDpi);
  }
  if (!takesAll) page.AdaptPageLayersOrder();
  page.AdaptNonDesignShapesOrder();
  sheet.DropPictures();
}

void TDesignServiceManager::LogProgress(const QString& method, const QString& text) const {
  GetLogger()->Info(QualifiedName(method, this),
                    Format("%s. DesignId: %d | %s",
                           {text, FData.GetCurrentDesignId(), FData.GetCurrentCalendarSettings().ForLog()}));
}
