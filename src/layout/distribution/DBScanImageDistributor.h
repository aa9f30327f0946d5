#pragma once

#include "layout/distribution/ImageDistributor.h"

#include <random>

/// Keeps photos together that were taken at about the same time and place, and then joins or splits these
/// groups until each page has one. Few or scattered photos are distributed as TLinearImageDistributor does.
class TDBScanImageDistributor : public TBaseImageDistributor {
  LOGGED_CLASS(TDBScanImageDistributor)
 public:
  /// Chance decides among groups of equal size.
  explicit TDBScanImageDistributor(quint32 seed) : FChance(seed) {}

  /// Hours divided by `timeInterval`; with the places, the mean of that and the kilometres.
  static float Distance(const TImageData& first, const TImageData& second, float timeInterval,
                        bool withLocation);

 protected:
  TDistribution DoDistributeImages(int pageCount, const TImageDataList& images) override;

 private:
  void ExecuteMainClusterAlgorithm(size_t pageCount, const TImageDataList& images);
  void SortDistribution();
  void AddNoiseToClusters();
  size_t FindAppropriateClusterIndexForNoise(const TImageData& image) const;
  void CombineClusters();
  void SplitClusters();
  /// One of the places at which `values` has that value.
  size_t AnyPlaceOf(const std::vector<size_t>& values, size_t value);

  std::vector<TImageDataList> FDistribution;
  TImageDataList FNoise;
  std::mt19937 FChance;
};
