#pragma once

#include "layout/auto/LayoutCoordinator.h"
#include "layout/auto/LayoutModel.h"
#include "layout/auto/TemplatePreview.h"

class TDesign;
class TdtpPage;

/// Who shows the suggestions.
class ILayoutUI {
 public:
  virtual ~ILayoutUI() = default;
  /// One more stands at the end of the model.
  virtual void RefreshVeririZadudePreviewItems() = 0;
  /// The suggestions have other pictures.
  virtual void InvalidatePreviews() = 0;
  /// No more are going to come.
  virtual void LayoutCreationFinished() = 0;
};

/// Keeps the editor's suggestions for one page: has them computed in the background, gives each its picture
/// and puts it into the model. A new job ends the one before. For the user-interface thread; it looks at a
/// page only during a call. Designs may be null.
class TLayoutManager : public TLoggedObject {
  LOGGED_CLASS(TLayoutManager)
 public:
  /// Window and model must outlive it.
  TLayoutManager(const TBitmap32& defaultImage, ILayoutUI& ui, TLayoutModel& model);

  /// Creating previews, of all layers or of the boxes alone, empties the model first. Raises
  /// ELayoutGenerationException, and what the page's reader does.
  void CreatePreviewsAllLayers(TdtpPage& page, const TDefVeririZadudeConfig& config, const TOptions& options,
                               int dpi, int spineWidth, const TDesign* design);
  void CreatePreviewsOnlyBoxesLayer(TdtpPage& page, const TDefVeririZadudeConfig& config,
                                    const TOptions& options, int dpi, int spineWidth);
  /// Ends the job and empties the model.
  void Clear();

  void RefreshBackgroundLayer(TdtpPage& page, const TDesign* design);
  void RefreshForegroundLayer(TdtpPage& page, const TDesign* design);

  /// Takes over which of the page's photos are enhanced now.
  void UpdateImageInfos(TdtpPage& page);
  /// The model's suggestion with those settings, in place of the ones that it was made with.
  TBoxLayout GetBoxLayout(int index) const;
  /// The first that shows enough of all photos, or else the one that cuts off least. The tilted ones are left
  /// to the customer's taste.
  int GentlestLayout() const;
  /// False when the page shows a photo that the suggestions know nothing of.
  bool KnowsPhotosOf(TdtpPage& page) const;

 private:
  /// For a lone photo the page on which it lies comes first, for the next one is to lie beside it. If it is
  /// clearly wider than that, both pages come first.
  QList<TPageInfo> PagesFor(TdtpPage& page, const TDefVeririZadudeConfig& config,
                            const TOptions& options) const;
  void LayoutBoxFinished(const QList<TLayoutBoxInfo>& boxes);
  void DoOnAdditionalLayerChange();

  const TBitmap32 FDefaultImage;
  ILayoutUI& FLayoutUI;
  TLayoutModel& FLayoutModel;
  TImageFilenameResolver FImageResolver;
  TAdditionalLayers FAdditionalLayers;
  std::vector<TTemplatePreview> FTemplatePreviews;  ///< in the model's order
  TPageInfo FPageInfo;
  std::optional<TLayoutCoordinator> FLayoutCoordinator;
};
