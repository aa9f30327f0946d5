#pragma once

#include "layout/auto/PageRaster.h"
#include "layout/auto/PhotoFit.h"

#include <array>
#include <bitset>
#include <span>
#include <unordered_map>

/// What a box must be for its photo.
enum class TFitDemand { Valid, WeaklyValid, Any };

/// Cuts a rectangle of cells in two, and the parts again, until each of a few photos has a box that suits it.
/// It tries all ways, in random order. One search serves one rectangle.
class TRectSearch {
 public:
  /// More would take too long.
  static constexpr int MostPhotos = 10;

  TRectSearch(const TPageRaster& raster, const TPageLayoutTypeBase& type, int intersectPercent,
              TFitDemand demand, TChance& chance, std::span<const TInputImage> photos);

  bool Search(const TBounds& cells);
  /// After a success: the photos' indexes in the order of their boxes, and each one's cells.
  std::span<const int> Order() const { return std::span(FOrder).first(FPhotos.size()); }
  const TBounds& CellsOf(int photo) const { return FCells[photo]; }

 private:
  using TRun = std::span<const int>;  ///< indexes of photos

  /// Each writes the order of its run's boxes from `order` on.
  bool Place(TRun run, const TBounds& cells, int* order);
  bool PlaceMany(TRun run, const TBounds& cells, int* order);
  bool PlaceThree(TRun run, const TBounds& cells, int* order);
  bool PlaceTwo(int first, int second, const TBounds& cells);
  bool PlaceOne(int photo, TBounds cells);
  bool Score(int photo, const TBounds& cells, TPhotoFit& fit) const;
  bool Accepts(const TPhotoFit& fit) const;
  bool HasFailed(TRun run, const TBounds& cells) const;

  const TPageRaster& FRaster;
  const TPageLayoutTypeBase& FType;
  const int FIntersectPercent;
  const TFitDemand FDemand;
  TChance& FChance;
  const std::span<const TInputImage> FPhotos;
  std::array<int, MostPhotos> FOrder{};
  std::array<TBounds, MostPhotos> FCells;
  /// For each rectangle the runs that have no place in it, by their first and last photo.
  std::unordered_map<quint64, std::bitset<MostPhotos * MostPhotos>> FFailed;
};

/// Halves a rectangle across its longer side, `splitCount` times over.
QList<TBounds> GetSplittedRectanlges(const TBounds& source, int splitCount, TChance& chance);
