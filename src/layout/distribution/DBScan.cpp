#include "layout/distribution/DBScan.h"

#include "foundation/core/Exceptions.h"

#include <algorithm>

TDBScanResult DBScan::Cluster(const TImageDataList& images, float maxDistance, int minClusterSize,
                              const TImageDistance& distanceFunction) {
  if (!distanceFunction) Raise(EParamNotAssignedException("DistanceFunction"), TRaisedIn("DBScan.Cluster"));
  const float reach = std::max(maxDistance, 0.0F);
  const int wanted = std::max(minClusterSize, 1) - 1;
  enum TState : char { Untouched, Queued, Visited };
  std::vector<TState> states(images.size(), Untouched);

  // Queues the photo's neighbours, if it has enough of them.
  const auto visit = [&](size_t photo, size_t firstUnvisited, std::vector<size_t>& queue) {
    states[photo] = Visited;
    const size_t before = queue.size();
    int found = 0;
    for (size_t other = firstUnvisited; other < images.size(); ++other) {
      // Those that wait already matter only for the count.
      if (states[other] == Visited || (states[other] == Queued && found >= wanted)) continue;
      if (distanceFunction(images[other], images[photo]) >= reach) continue;
      ++found;
      if (states[other] == Untouched) queue.push_back(other);
    }
    if (found < wanted) queue.resize(before);
    for (size_t place = before; place < queue.size(); ++place) states[queue[place]] = Queued;
    return found >= wanted;
  };

  TDBScanResult result;
  for (size_t first = 0; first < images.size(); ++first) {
    if (states[first] == Visited) continue;
    std::vector<size_t> members = {first};
    if (!visit(first, first + 1, members)) {
      result.Noise.push_back(images[first]);
      continue;
    }
    for (size_t next = 1; next < members.size(); ++next) visit(members[next], first + 1, members);
    TImageDataList& cluster = result.Clusters.emplace_back();
    for (const size_t member : members) cluster.push_back(images[member]);
  }
  return result;
}
