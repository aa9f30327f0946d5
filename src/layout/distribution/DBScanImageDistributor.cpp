#include "layout/distribution/DBScanImageDistributor.h"

#include "layout/distribution/DBScan.h"
#include "platform/text/Numbers.h"

#include <QSet>

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
double KilometresBetween(const TGpsPoint& first, const TGpsPoint& second) {
  constexpr double EarthDiameter = 12742;
  const auto cosine = [](double degrees) { return std::cos(degrees * std::numbers::pi / 180); };
  const double haversine =
      (1 - cosine(second.Latitude - first.Latitude) +
       cosine(first.Latitude) * cosine(second.Latitude) * (1 - cosine(second.Longitude - first.Longitude))) /
      2;
  return EarthDiameter * std::asin(std::sqrt(std::min(haversine, 1.0)));
}

void AppendImages(TImageDataList& list, const TImageDataList& images) {
  list.insert(list.end(), images.begin(), images.end());
}
}  // namespace

float TDBScanImageDistributor::Distance(const TImageData& first, const TImageData& second, float timeInterval,
                                        bool withLocation) {
  constexpr double MillisecondsOfHour = 60 * 60 * 1000;
  const double hours = std::abs(first.RecordingDate - second.RecordingDate) * 24;
  // Most pairs are so far apart in time that no place makes neighbours of them.
  if (hours > 3 * timeInterval) return static_cast<float>(hours / timeInterval);
  const auto time =
      static_cast<float>(std::nearbyint(hours * MillisecondsOfHour) / MillisecondsOfHour / timeInterval);
  if (time >= 2 || !withLocation || !first.HasLocationInformation() || !second.HasLocationInformation())
    return time;
  return static_cast<float>((time + KilometresBetween(first.Location, second.Location)) / 2);
}

TDistribution TDBScanImageDistributor::DoDistributeImages(int pageCount, const TImageDataList& images) {
  const auto pages = static_cast<size_t>(pageCount);
  FDistribution.clear();
  FNoise.clear();
  if (pages == 0) return {};
  if (pages < images.size()) ExecuteMainClusterAlgorithm(pages, images);
  if (FDistribution.empty()) return TLinearImageDistributor().Distribute(pageCount, images);

  SortDistribution();
  AddNoiseToClusters();
  SortDistribution();
  while (FDistribution.size() > pages) CombineClusters();
  while (FDistribution.size() < pages) SplitClusters();

  TDistribution result;
  for (const TImageDataList& group : FDistribution) {
    QStringList& page = result.emplace_back();
    for (const TImageData& image : group) page << image.Filename;
  }
  return result;
}

void TDBScanImageDistributor::ExecuteMainClusterAlgorithm(size_t pageCount, const TImageDataList& images) {
  const size_t averageClusterSize = images.size() / pageCount;
  const int minClusterSize =
      std::max(static_cast<int>(Round(static_cast<double>(averageClusterSize) / 2)), 1);
  std::vector<TImageDataList> tooLarge = {images};
  for (float timeInterval = 24, locationInterval = 100;
       tooLarge.size() + FDistribution.size() < pageCount && timeInterval > 0.25F;
       timeInterval /= 2, locationInterval /= 2) {
    const auto distance = [=](const TImageData& first, const TImageData& second) {
      return Distance(first, second, timeInterval, locationInterval > 2);
    };
    for (const TImageDataList& group : std::exchange(tooLarge, {})) {
      TDBScanResult found = DBScan::Cluster(group, 1, minClusterSize + 1, distance);
      AppendImages(FNoise, found.Noise);
      for (TImageDataList& cluster : found.Clusters)
        (cluster.size() > averageClusterSize + 1 ? tooLarge : FDistribution).push_back(std::move(cluster));
    }
  }
  std::ranges::move(tooLarge, std::back_inserter(FDistribution));
}

void TDBScanImageDistributor::SortDistribution() {
  for (TImageDataList& group : FDistribution) SortByDate(group);
  std::ranges::sort(FDistribution, &TImageData::IsBefore,
                    [](const TImageDataList& group) -> const TImageData& { return group.front(); });
}

void TDBScanImageDistributor::AddNoiseToClusters() {
  QSet<QString> placed;
  for (const TImageData& image : FNoise) {
    if (placed.contains(image.Filename)) continue;
    placed << image.Filename;
    FDistribution[FindAppropriateClusterIndexForNoise(image)].push_back(image);
  }
}

size_t TDBScanImageDistributor::FindAppropriateClusterIndexForNoise(const TImageData& image) const {
  size_t next = FDistribution.size();
  while (next > 0 && !FDistribution[next - 1].front().IsBefore(image)) --next;
  if (next == 0) return 0;
  const TImageData& last = FDistribution[next - 1].back();
  if (image.IsBefore(last) || next == FDistribution.size()) return next - 1;
  const auto gapTo = [&](const TImageData& other) {
    return std::abs(other.RecordingDate - image.RecordingDate);
  };
  return gapTo(last) <= gapTo(FDistribution[next].front()) ? next - 1 : next;
}

size_t TDBScanImageDistributor::AnyPlaceOf(const std::vector<size_t>& values, size_t value) {
  std::vector<size_t> places;
  for (size_t place = 0; place < values.size(); ++place)
    if (values[place] == value) places.push_back(place);
  return places[std::uniform_int_distribution<size_t>(0, places.size() - 1)(FChance)];
}

/// The two neighbours that have the fewest photos between them.
void TDBScanImageDistributor::CombineClusters() {
  std::vector<size_t> sums;
  for (size_t index = 1; index < FDistribution.size(); ++index)
    sums.push_back(FDistribution[index - 1].size() + FDistribution[index].size());
  const auto first = FDistribution.begin() + static_cast<ptrdiff_t>(AnyPlaceOf(sums, std::ranges::min(sums)));
  AppendImages(*first, first[1]);
  FDistribution.erase(first + 1);
}

/// The largest one, in its middle.
void TDBScanImageDistributor::SplitClusters() {
  std::vector<size_t> sizes;
  for (const TImageDataList& group : FDistribution) sizes.push_back(group.size());
  const size_t index = AnyPlaceOf(sizes, std::ranges::max(sizes));
  TImageDataList& group = FDistribution[index];
  SortByDate(group);
  const auto gapBefore = [&](size_t place) {
    return std::abs(group[place].RecordingDate - group[place - 1].RecordingDate);
  };
  size_t cut = group.size() / 2;
  if (group.size() % 2 == 1 && group.size() >= 3 && !(gapBefore(cut) <= gapBefore(cut + 1))) ++cut;
  TImageDataList later(group.rbegin(), group.rend() - static_cast<ptrdiff_t>(cut));
  group.resize(cut);
  FDistribution.insert(FDistribution.begin() + static_cast<ptrdiff_t>(index) + 1, std::move(later));
}
