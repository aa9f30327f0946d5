#pragma once

#include "foundation/core/LoggedObject.h"
#include "layout/auto/RectSearch.h"

#include <stop_token>

/// Computes where the given boxes go on one page, or on one half of a double page. It tries several grids and
/// orders of the photos, and lowers its demands only in the last attempt.
class TVeririZadude : public TLoggedObject {
  LOGGED_CLASS(TVeririZadude)
 public:
  /// Configuration and chance must outlive it. Once `stop` is asked for, no further attempt begins.
  TVeririZadude(const TDefVeririZadudeConfig& config, TChance& chance, std::stop_token stop = {})
      : FConfig(config), FChance(chance), FStop(std::move(stop)) {}

  /// The boxes bring their photos' ids, and get their places in page units, in another order; `fixed` gets
  /// what a companion page is to share. With false both are as they were. Never raises.
  bool CreatePageLayout(QList<TLayoutBoxInfo>& boxes, const TPageInfo& page, const QList<TInputImage>& images,
                        const TOptions& options, TFixedOptions& fixed, int splitPercent);

 private:
  /// In page units; empty when it fails.
  QList<TLayoutBoxInfo> FillGrid(const TPageRaster& raster, const TPageLayoutTypeBase& type,
                                 std::span<const TInputImage> photos, TFitDemand demand);

  const TDefVeririZadudeConfig& FConfig;
  TChance& FChance;
  const std::stop_token FStop;
};
