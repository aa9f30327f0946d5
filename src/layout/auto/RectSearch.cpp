#include "layout/auto/RectSearch.h"

#include <QVarLengthArray>

#include <algorithm>
#include <numeric>

namespace {

/// A rectangle in two.
struct TCut {
  TBounds First, Second;
};

TCut CutAt(const TBounds& r, bool dividesWidth, int size) {
  if (dividesWidth)
    return {{r.Left, r.Top, r.Left + size, r.Bottom}, {r.Left + size, r.Top, r.Right, r.Bottom}};
  return {{r.Left, r.Top, r.Right, r.Top + size}, {r.Left, r.Top + size, r.Right, r.Bottom}};
}

/// Those of the width, then those of the height. From four cells on no part is narrower than two.
QVarLengthArray<TCut, 32> ShuffledCuts(const TBounds& cells, TChance& chance) {
  QVarLengthArray<TCut, 32> cuts;
  for (const bool dividesWidth : {true, false}) {
    const int side = dividesWidth ? cells.Right - cells.Left : cells.Bottom - cells.Top;
    const int least = side < 4 ? 1 : 2;
    const qsizetype before = cuts.size();
    for (int size = least; size <= side - least; ++size) cuts.append(CutAt(cells, dividesWidth, size));
    std::span ofSide(cuts.data() + before, cuts.data() + cuts.size());
    chance.Shuffle(ofSide);
  }
  return cuts;
}

quint64 RectKey(const TBounds& r) {
  return quint64{quint16(r.Left)} << 48 | quint64{quint16(r.Top)} << 32 | quint64{quint16(r.Right)} << 16 |
         quint16(r.Bottom);
}

size_t RunKey(std::span<const int> run) {
  return static_cast<size_t>(run.front() * TRectSearch::MostPhotos + run.back());
}

bool IsInCorner(const TBounds& cells) { return cells.Left == 0 && cells.Top == 0; }

}  // namespace

TRectSearch::TRectSearch(const TPageRaster& raster, const TPageLayoutTypeBase& type, int intersectPercent,
                         TFitDemand demand, TChance& chance, std::span<const TInputImage> photos)
    : FRaster(raster),
      FType(type),
      FIntersectPercent(intersectPercent),
      FDemand(demand),
      FChance(chance),
      FPhotos(photos) {}

bool TRectSearch::Search(const TBounds& cells) {
  std::array<int, MostPhotos> all;
  std::iota(all.begin(), all.end(), 0);
  return HasSize(cells) && Place(std::span(all).first(FPhotos.size()), cells, FOrder.data());
}

bool TRectSearch::Place(TRun run, const TBounds& cells, int* order) {
  if (run.size() <= 2) std::ranges::copy(run, order);
  if (run.size() == 1) return PlaceOne(run[0], cells);
  if (HasFailed(run, cells)) return false;
  if (run.size() == 2   ? PlaceTwo(run[0], run[1], cells)
      : run.size() == 3 ? PlaceThree(run, cells, order)
                        : PlaceMany(run, cells, order))
    return true;
  // Where a box is narrowed at random, the next try may succeed.
  if (run.size() == 2 || !FType.IsEverNotRectangular() || !IsInCorner(cells))
    FFailed[RectKey(cells)].set(RunKey(run));
  return false;
}

bool TRectSearch::HasFailed(TRun run, const TBounds& cells) const {
  const auto found = FFailed.find(RectKey(cells));
  return found != FFailed.end() && found->second[RunKey(run)];
}

bool TRectSearch::PlaceMany(TRun run, const TBounds& cells, int* order) {
  // The more photos, the more evenly they are shared.
  const size_t least = run.size() <= 4 ? 1 : run.size() <= 6 ? 2 : 3;
  QVarLengthArray<size_t, MostPhotos> counts;
  for (size_t count = least; count <= run.size() - least; ++count) counts.append(count);
  FChance.Shuffle(counts);
  const auto cuts = ShuffledCuts(cells, FChance);
  for (const size_t count : counts)
    for (const TCut& cut : cuts) {
      const TRun first = run.first(count), second = run.subspan(count);
      // Both must succeed, so the shorter run, which fails sooner, is asked first.
      const auto placeFirst = [&] { return Place(first, cut.First, order); };
      const auto placeSecond = [&] { return Place(second, cut.Second, order + count); };
      if (first.size() < second.size() ? placeFirst() && placeSecond() : placeSecond() && placeFirst())
        return true;
    }
  return false;
}

bool TRectSearch::PlaceThree(TRun run, const TBounds& cells, int* order) {
  for (size_t turn = 0; turn < 3; ++turn)
    if (PlaceMany(std::array{run[turn], run[(turn + 1) % 3], run[(turn + 2) % 3]}, cells, order)) return true;
  return false;
}

bool TRectSearch::PlaceTwo(int first, int second, const TBounds& cells) {
  struct TSplitInfo {
    TCut Cut;
    TPhotoFit PhotoFit;
  };
  QVarLengthArray<TSplitInfo, 32> splits;
  for (const TCut& cut : ShuffledCuts(cells, FChance))
    if (TPhotoFit fit; Score(first, cut.First, fit) && Score(second, cut.Second, fit))
      splits.append({cut, fit});
  if (splits.isEmpty()) return false;
  const TPhotoFit best = std::ranges::max_element(splits, [](const TSplitInfo& a, const TSplitInfo& b) {
                           return a.PhotoFit.Compare(b.PhotoFit) < 0;
                         })->PhotoFit;
  if (!Accepts(best)) return false;
  // Any that is nearly as good will do, for variety.
  splits.removeIf([&](const TSplitInfo& split) {
    return split.PhotoFit.GetValidFittingRate() < best.GetValidFittingRate() - 0.001 ||
           split.PhotoFit.GetAspectRatioMeasureMean() - best.GetAspectRatioMeasureMean() >=
               1.0 / (2 * best.GetPhotoCount());
  });
  const TCut cut = FChance.Pick(splits).Cut;
  FCells[first] = cut.First;
  FCells[second] = cut.Second;
  return true;
}

bool TRectSearch::PlaceOne(int photo, TBounds cells) {
  const int width = cells.Right - cells.Left;
  if (IsInCorner(cells) && width >= 3 && width < FRaster.Grid().Right && FType.GetNotRectangular(FChance) &&
      FChance.Next() > 0.3 && FChance.Next() > 0.5)
    ++cells.Left, --cells.Right;
  FCells[photo] = cells;
  TPhotoFit fit;
  return Score(photo, cells, fit) && Accepts(fit);
}

/// False for a box of which the gaps leave nothing.
bool TRectSearch::Score(int photo, const TBounds& cells, TPhotoFit& fit) const {
  const TBounds box = FRaster.ToPageUnits(cells);
  if (!HasSize(box)) return false;
  fit.AddPhoto(TPhotoFit::GetInfo(FPhotos[photo], box, FRaster.Data(), FIntersectPercent));
  return true;
}

bool TRectSearch::Accepts(const TPhotoFit& fit) const {
  return FDemand == TFitDemand::Any || fit.IsValid(FDemand == TFitDemand::WeaklyValid);
}

QList<TBounds> GetSplittedRectanlges(const TBounds& source, int splitCount, TChance& chance) {
  if (splitCount <= 0) return {source};
  const int width = source.Right - source.Left, height = source.Bottom - source.Top;
  const int side = std::max(width, height);
  const TCut cut = CutAt(source, height < width, side / 2 + (side % 2 == 1 && chance.Next() <= 0.5));
  const QList<TBounds> first = GetSplittedRectanlges(cut.First, splitCount - 1, chance);
  return first + GetSplittedRectanlges(cut.Second, splitCount - 1, chance);
}
