#include "layout/designservice/DesignServiceManager.h"

#include "document/model/dtpPage.h"
#include "document/tools/DtpExtractor.h"
#include "layout/designservice/LayerPictures.h"
#include "platform/files/Paths.h"
#include "platform/images/ImageFile.h"

TDesignServiceManager::TDesignServiceManager(IDesignServiceUI& creativeEditorUI,
                                             std::shared_ptr<const IApiConfig> apiConfig,
                                             const TProxySettings& proxySettings,
                                             const QString& programFolder, const QString& projectFolder,
                                             int minDpi)
    : FCreativeEditorUI(creativeEditorUI),
      FPrgDirectory(WithTrailingSlash(programFolder)),
      FProjectDir(WithTrailingSlash(projectFolder)),
      FMinDpi(minDpi),
      FDesignService(std::move(apiConfig), proxySettings),
      FLayersAreInDoubt(TLayerPictures(FProjectDir).AreSetAside()) {}

/// `wrap` makes the error that tells what was being fetched, from the class of the one that came.
template <class TCall, class TWrap>
auto TDesignServiceManager::Fetch(const QString& method, TCall call, TWrap wrap) {
  try {
    return call();
  } catch (const std::exception& error) {
    const bool isWrapped = dynamic_cast<const EDesignServiceError*>(&error) && !IsServiceDown(error);
    LogExceptAction(method, error, isWrapped ? eaWrapped : eaReRaised);
    if (!isWrapped) throw;
    Raise(wrap(ExceptionClassName(error)), TRaisedIn(QualifiedName(method, this)));
  }
}

void TDesignServiceManager::SetForeign(const QString& value) {
  if (value == FForeign) return;
  GetLogger()->Info(QualifiedName("SetForeign", this), Format("Setting foreign to \"%s\"", {value}));
  const QString old = std::exchange(FForeign, value);
  try {
    LoadDesignsAndTeasers();
    if (FModel.GetCalendarHolidayCountries()) return;
    FModel.SetCalendarHolidayCountries(Fetch(
        "FetchCalendarHolidayCountries", [this] { return FDesignService.GetCalendarHolidayCountries(); },
        [](const QString& name) {
          return EFetchCalendarHolidayCountriesError(
              Format("Downloading available calendar-holiday-countries failed with exception %s.", {name}));
        }));
  } catch (const std::exception& error) {
    FForeign = old;
    HandleException("DoOnForeignChanged", error);
  }
}

void TDesignServiceManager::LoadDesignsAndTeasers() {
  FModel.ClearDesignInfos();
  const auto designs = Fetch(
      "FetchDesigns", [this] { return FDesignService.GetDesignsForProduct(FForeign); },
      [this](const QString& name) {
        return EFetchDesignsForProductError(
            Format("Fetching designs for product failed with exception %s.", {name}), FForeign);
      });
  for (int index = 0; index < designs->GetCount(); ++index)
    FModel.AddDesignInfo({designs->GetItem(index), FetchTeaser(designs->GetItem(index)->GetId())});
}

/// Empty when the shop has no good one: for that, nobody is kept from his calendar.
TBitmap32 TDesignServiceManager::FetchTeaser(int designId) {
  try {
    return LoadImageBytes(FDesignService.GetTeaserForDesignById(designId, ftPng));
  } catch (const std::exception& error) {
    if (IsConnectionFailure(error) || dynamic_cast<const EServiceUnavailable*>(&error)) throw;
    LogExceptAction("FetchTeaser", error, eaRemoved, Format("Design %d has no teaser", {designId}), llWarn);
    return {};
  }
}

TBitmap32 TDesignServiceManager::FetchScaledDesignPreview(int designId, int availableWidth,
                                                          int availableHeight) const {
  try {
    GetLogger()->Debug(QualifiedName("FetchScaledDesignPreview", this),
                       Format("Fetching scaled design-preview for design with id %d", {designId}));
    return FModel.GetDesignInfoById(designId).FetchScaledPreview(availableWidth, availableHeight);
  } catch (const std::exception& error) {
    HandleException("FetchScaledDesignPreview", error);
  }
}

void TDesignServiceManager::ProjectSaved() const {
  if (!FLayersAreInDoubt) TLayerPictures(FProjectDir).ClearAway();
}

TDefVeririZadudeConfig TDesignServiceManager::GetAdaptedVeririZadudeConfig(
    const TDefVeririZadudeConfig& config, const TDesignServicePageInfo& pageInfo) const {
  const QString module = QualifiedName("GetAdaptedVeririZadudeConfig", this);
  try {
    const int id = FData.GetCurrentDesignId();
    const QString pageType = TPageTypeHelper::ToString(pageInfo.PageType);
    GetLogger()->Info(module, Format("Adapting layout-auto config for design with id %d", {id}));
    const TLayerType type = TLayerTypesHelper::GetVeririZadudeLayerType(GetAllowedLayers(pageInfo.PageType));
    if (type == ltUnknown) {
      GetLogger()->Warn(
          module, Format("No layout-auto layer found for page with type \"%s\". Returning unmodified config",
                         {pageType}));
      return config;
    }
    if (const auto layer = FindLayer(*FData.GetCurrentDesign(), type))
      return AdaptedToLayer(config, pageInfo, *layer);
    GetLogger()->Warn(module,
                      Format("Design with id %d does not contain layout-auto-layer for page with type "
                             "\"%s\". Returning unmodified config",
                             {id, pageType}));
    return config;
  } catch (const std::exception& error) {
    HandleException("GetAdaptedVeririZadudeConfig", error);
  }
}

std::optional<TFloatRect> TDesignServiceManager::GetTextBoxPosition(
    TdtpPage& page, const TDesignServicePageInfo& pageInfo) const {
  try {
    if (TDtpExtractor(page).GetShapeByName("MEMO")) return std::nullopt;
    const auto place = PlaceOfText(*FData.GetCurrentDesign(), pageInfo);
    if (!place) return std::nullopt;
    return TFloatRect{place->Left, place->Top, place->Left + place->Width, place->Top + place->Height};
  } catch (const std::exception& error) {
    HandleException("GetTextBoxPosition", error);
  }
}

void TDesignServiceManager::HandleException(const QString& method, const std::exception& error) const {
  const bool goesOn = IsConnectionFailure(error) || IsServiceDown(error) ||
                      dynamic_cast<const EDesignServiceManagerError*>(&error);
  LogExceptAction(method, error, goesOn ? eaReRaised : eaWrapped);
  if (goesOn) throw;
  const TRaisedIn place(QualifiedName(method, this));
  Raise(EDesignServiceManagerError(Format("Error %s with message \"%s\" occured. Raised from method %s",
                                          {ExceptionClassName(error), ExceptionMessage(error), place.Name})),
        place);
}
