#pragma once

#include "catalogue/types/Design.h"
#include "catalogue/types/PageType.h"
#include "catalogue/types/VeririZadudeConfig.h"
#include "document/shapes/ShapeAnchors.h"

#include <optional>

class TDefDesignArticle;

/// Where the layers of a design lie on the pages of an article. Layers count pixels at the page's resolution,
/// from the corner of the page with its bleed.

struct TDesignServicePageInfo {
  TPageType PageType = ptUnknown;
  int PageDpi = 0;
  int PageWidth = 0, PageHeight = 0;  ///< tenths of a millimetre
};

using TPageInfos = TDictionary<TPageType, TDesignServicePageInfo>;
using TVeririZadudeConfigs = TDictionary<TPageType, TDefVeririZadudeConfig>;

/// Of two sections of one kind the later holds.
TPageInfos GetPageInfos(const TDefDesignArticle& article);
TVeririZadudeConfigs GetVeririZadudeConfigs(const TDefDesignArticle& article);

/// The design's first layer of the kind; null without one.
std::shared_ptr<const TDesignLayer> FindLayer(const TDesign& design, TLayerType type);

/// In millimetres, as if the layer were not turned.
TShapePlace PlaceOfLayer(const TDesignLayer& layer, int dpi);

/// Where the first text of such a page goes; nothing where the design has no place for one.
std::optional<TShapePlace> PlaceOfText(const TDesign& design, const TDesignServicePageInfo& page);

/// The configuration with the layer as its area.
TDefVeririZadudeConfig AdaptedToLayer(TDefVeririZadudeConfig config, const TDesignServicePageInfo& page,
                                      const TDesignLayer& layer);

/// Raises EDesignServiceManagerError for a design that no page can take: two pictures of one kind would share
/// a file, and pictures and the area for photos need a size.
void CheckDesign(const TDesign& design);
