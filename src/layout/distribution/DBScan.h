#pragma once

#include "layout/distribution/ImageData.h"

#include <functional>

using TImageDistance = std::function<float(const TImageData&, const TImageData&)>;

/// Every photo is in exactly one cluster, or in the noise.
struct TDBScanResult {
  std::vector<TImageDataList> Clusters;
  TImageDataList Noise;
};

/// Finds the photos that lie close together. A photo that has been visited is nobody's neighbour any more, so
/// the result depends on the order of the list.
namespace DBScan {

/// Neighbours are closer than `maxDistance`; a photo needs `minClusterSize` - 1 of them to begin a cluster or
/// to carry it on.
TDBScanResult Cluster(const TImageDataList& images, float maxDistance, int minClusterSize,
                      const TImageDistance& distanceFunction);

}  // namespace DBScan
