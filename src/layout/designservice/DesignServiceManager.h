#pragma once

#include "document/graphics/dtpGraphics.h"
#include "layout/designservice/DesignGeometry.h"
#include "layout/designservice/DesignManagerErrors.h"
#include "layout/designservice/DesignServiceManagerData.h"
#include "layout/designservice/LayerPictures.h"

#include <optional>

class TdtpDocument;
class TdtpPage;

/// Where the manager tells how far it is. These may let windows repaint.
class IDesignServiceUI {
 public:
  virtual ~IDesignServiceUI() = default;
  virtual void IncrementProgressbar() = 0;
  virtual void SetProgressbarMax(int value) = 0;
  virtual void SetProgressbarPosition(int value) = 0;
};

/// The designs of one calendar: it fetches those that the shop offers for the article, and puts the chosen
/// one on the pages. Messages, undo and saving are the editor's.
///
/// Every call blocks. It raises ENetworkConnectionFailed, EServerError, EServiceUnavailable or one of
/// EDesignServiceManagerError's family.
class TDesignServiceManager : public TLoggedObject {
  LOGGED_CLASS(TDesignServiceManager)
 public:
  /// The progress and the proxy settings must outlive it. The project's folder holds "Images".
  TDesignServiceManager(IDesignServiceUI& creativeEditorUI, std::shared_ptr<const IApiConfig> apiConfig,
                        const TProxySettings& proxySettings, const QString& programFolder,
                        const QString& projectFolder, int minDpi);

  // The catalogue. ------------------------------------------------------------------------------------------
  const QString& GetForeign() const { return FForeign; }
  /// Fetches the article's designs with their teasers and, the first time, the holiday countries. After a
  /// failure the same key may be tried again.
  void SetForeign(const QString& value);
  TDesignServiceManagerData& GetData() { return FData; }
  TBitmap32 FetchScaledDesignPreview(int designId, int availableWidth, int availableHeight) const;

  // The pages. Both change all of them or, when they raise, none; and both adapt the configurations. --------
  /// The current design with the current settings; the photos are laid out anew.
  void ApplyDesign(TdtpDocument& document, TVeririZadudeConfigs& configs, const TPageInfos& pageInfos);
  /// Renews the design's pictures alone; photos and texts stay as they are.
  void RefreshCalendarDependantLayers(TdtpDocument& document, TVeririZadudeConfigs& configs,
                                      const TPageInfos& pageInfos);
  /// The pictures in the project's folder may be others than its pages mean: the program has ended between a
  /// change and the next saving. Applying or refreshing mends that.
  bool AreLayersInDoubt() const { return FLayersAreInDoubt; }
  /// For a caller who takes the pages back to what they were before this manager changed them once, and goes
  /// on with the manager that it had then.
  void PutPicturesBack(TDesignServiceManager& former);
  /// Clears away what was kept for a way back.
  void ProjectSaved() const;

  /// As it is where the design has no area for photos on such a page.
  TDefVeririZadudeConfig GetAdaptedVeririZadudeConfig(const TDefVeririZadudeConfig& config,
                                                      const TDesignServicePageInfo& pageInfo) const;
  /// In millimetres; nothing where the design has no place for a text, or the page has its text already.
  std::optional<TFloatRect> GetTextBoxPosition(TdtpPage& page, const TDesignServicePageInfo& pageInfo) const;

 private:
  enum class TLayerChoice { All, ToBeUpdated };
  struct TLayerRun;

  void LoadDesignsAndTeasers();
  TBitmap32 FetchTeaser(int designId);
  template <class TCall, class TWrap>
  auto Fetch(const QString& method, TCall call, TWrap wrap);

  void ApplyLayers(TLayerRun& run);
  void DownloadLayersForDocument(TLayerRun& run);
  void AdaptVeririZadudeConfigs(TLayerRun& run) const;
  void ApplyLayersToDocument(TLayerRun& run);
  void ApplyLayersToPage(TLayerRun& run, int pageIndex) const;
  void LogProgress(const QString& method, const QString& text) const;
  [[noreturn]] void HandleException(const QString& method, const std::exception& error) const;

  IDesignServiceUI& FCreativeEditorUI;
  const QString FPrgDirectory, FProjectDir;
  const int FMinDpi;
  TDesignService FDesignService;
  TDesignServiceModel FModel;
  TDesignServiceManagerData FData{FModel};
  QString FForeign;
  bool FLayersAreInDoubt;
  TLayerPictures FLastExchange{FProjectDir};
};
