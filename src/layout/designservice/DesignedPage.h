#pragma once

#include "layout/designservice/DesignGeometry.h"

#include <functional>
#include <vector>

class TdtpPage;
class TdtpShape;
class TLayoutApplier;

/// Where a sheet shows the days of its month, in its millimetres; nothing on one without days.
std::optional<TFloatRect> DaysOf(const TdtpPage& page);
/// Whether the shape was put on some of them, by its middle; of a text, by that of its words. What is larger
/// than all of them was not.
bool LiesOnDays(const TdtpShape& shape, const TFloatRect& days);

/// The shapes of one sheet of a calendar, as a design wants them: its pictures locked and in its order, the
/// photos in its area and at its level, and what else the customer has put there in front.
class TDesignedPage {
 public:
  TDesignedPage(TdtpPage& page, const TDesign& design);

  void RemoveLayers(const TLayerTypes& types);
  /// On top of the customer's shapes.
  void AddBitmapShapeLayer(const TDesignLayer& layer, const QString& file, int pageDpi, int minDpi);
  /// Photos that lie side by side fill the design's area as they are arranged. All others are laid out anew,
  /// with all that the customer has done to them. Where no layout is found, their boxes keep their places; so
  /// do those on days, unless this design has its days elsewhere.
  void ApplyVeririZadudeLayer(TLayerType type, const TDefVeririZadudeConfig& config, int pageDpi,
                              const TLayoutApplier& applier, int minDpi);
  /// Into the middle of the area for photos.
  void AdaptDragDropHintShapePosition(const TDefVeririZadudeConfig& config);

  /// After new pictures: photos and texts of the design go back above the layer before theirs.
  void AdaptPageLayersOrder();
  /// The customer's texts, cliparts and groups to the front, backgrounds below the photos.
  void AdaptNonDesignShapesOrder();

 private:
  using TShapes = std::vector<TdtpShape*>;
  TShapes ShapesWhere(const std::function<bool(const TdtpShape&)>& test) const;
  TShapes ShapesOfLayer(TLayerType type) const;
  int GetShapeIndexOfLayer(TLayerType type) const;
  /// Has the photos fill the design's area as they are arranged. False, and nothing is done, where one lay on
  /// days, they do not lie side by side, or would be cut much.
  bool KeepArrangement(const TDefVeririZadudeConfig& config) const;
  bool StaysOnDays(const TdtpShape& shape, int pageDpi) const;
  /// The shapes end together and in their order, directly below what stood at the index.
  void UpdatePageShapeOrder(const TShapes& shapes, int target);

  TdtpPage& FPage;
  const TDesign& FDesign;
  const TLayerTypes FAllowed;
  const std::optional<TFloatRect> FFormerDays;  ///< before this design's came
};
