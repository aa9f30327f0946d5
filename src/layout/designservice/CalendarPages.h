#pragma once

#include "catalogue/types/PageType.h"
#include "catalogue/types/PageTypeLayerTypes.h"
#include "layout/designservice/DesignService.h"

/// Which pictures the pages of a calendar get from the design service, and in which files they lie. Editor
/// and order both ask here, so that what is printed is what was shown.

/// Where a calendar begins and whose holidays it shows.
struct TCalendarSettings {
  int StartYear = -1, StartMonth = -1;
  QString CountryCode, RegionCode;

  bool IsSet() const;
  QString ForLog() const;
  bool operator==(const TCalendarSettings&) const = default;
};

/// What the layers of each page are rendered with. Month sheets count the months; any other page shows the
/// month that is current when it comes.
QList<TRenderParameters> RenderParametersOfPages(const QList<TPageType>& pages,
                                                 const TCalendarSettings& settings);

/// The design's pictures for a kind of page, from the bottom up.
QList<std::shared_ptr<const TDesignLayer>> PictureLayersOf(const TDesign& design, TPageType pageType);

/// "004_CALENDAR.png", in the project's "Images" and "Thumbnails".
QString LayerFileName(int pageIndex, TLayerType type);
