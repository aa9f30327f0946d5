/*
 * Checks how photos are spread over the pages of a book by the time and place of their taking.
 * Small helpers make photo lists from hours or from seeded random numbers, and write a
 * distribution as text such as "[0 1][2]", so whole results can be compared at once. Both the
 * linear and the clustering distributor are held to fixed expectations, while the clustering
 * beneath is compared with a slower, plain version written out here. The limits for photos per
 * page are checked at the end.
 */
#include "layout/distribution/DBScan.h"
#include "layout/distribution/DBScanImageDistributor.h"
#include "layout/distribution/ImagesPerPageCalculator.h"

#include <gtest/gtest.h>

#include <QSet>

#include <algorithm>

namespace {

/// Named by the hour of their taking.
TImageDataList TakenAt(const std::vector<double>& hours) {
  // Recording dates count in days, so hour 12 becomes 45000.5. The file name is the hour itself,
  // which lets expected pages be written as hours.
  TImageDataList images;
  for (const double hour : hours) images.push_back({QString::number(hour), 45000 + hour / 24});
  return images;
}

// An empty page appears as "[]", whereas a distribution without pages gives an empty string.
std::string Pages(const TDistribution& distribution) {
  QString text;
  for (const QStringList& page : distribution) text += '[' + page.join(' ') + ']';
  return text.toStdString();
}

// The same seed gives the same photos within a run. Multiplying two random shares crowds the times
// towards the start of the twelve days, so there are dense and sparse stretches. Every fifth photo
// has no location.
TImageDataList Scattered(int count, unsigned seed) {
  std::mt19937 chance(seed);
  std::uniform_real_distribution<double> share;
  TImageDataList images;
  for (int i = 0; i < count; ++i)
    images.push_back(
        {QString::number(i), 45000 + 12 * share(chance) * share(chance),
         i % 5 == 0 ? TGpsPoint() : TGpsPoint{11 + share(chance) / 20, 47 + share(chance) / 20}});
  return images;
}

TEST(Distribution, LinearRunsGiveTheRemainderToTheLastPages) {
  TLinearImageDistributor linear;
  // Ten photos on three pages make three each, and the one left over goes to the last page. The
  // input runs backwards, so this also shows the sorting by time.
  EXPECT_EQ(Pages(linear.Distribute(3, TakenAt({9, 8, 7, 6, 5, 4, 3, 2, 1, 0}))), "[0 1 2][3 4 5][6 7 8 9]");
  EXPECT_EQ(Pages(linear.Distribute(5, TakenAt({3, 1, 2}))), "[1][2][3][][]");
  EXPECT_EQ(Pages(linear.Distribute(2, {})), "[][]");
  EXPECT_THROW(linear.Distribute(-1, {}), EInvalidParamException);
}

// With strays, 90 is 38 hours from the group ending at 52 but 110 from the one starting at 200, so
// it joins the first. If there are only strays, the result is that of a linear run. Of groups with
// 4, 3, 3 and 4 photos the middle two are joined, as 6 is the smallest sum. When a group is cut,
// the second half comes out reversed; cutting that half again first puts it back in order.
TEST(Distribution, PagesFollowTheOccasions) {
  const struct {
    const char* Name;
    int PageCount;
    std::vector<double> Hours;
    const char* Expected;
  } cases[] = {
      {"no pages", 0, {1, 2}, ""},
      {"fewer photos than pages", 4, {3, 1, 2}, "[1][2][3][]"},
      {"one page", 1, {300, 1, 100}, "[1 100 300]"},
      {"two days", 2, {101, 0, 100, 1, 2, 102, 103}, "[0 1 2][100 101 102 103]"},
      {"strays go to the nearer group",
       2,
       {0, 50, 51, 52, 90, 160, 200, 201, 202, 300},
       "[0 50 51 52 90][160 200 201 202 300]"},
      {"nothing but strays", 2, {0, 100, 200, 300, 400}, "[0 100][200 300 400]"},
      {"the smallest neighbours are joined",
       3,
       {0, 1, 2, 3, 100, 101, 102, 200, 201, 202, 300, 301, 302, 303},
       "[0 1 2 3][100 101 102 200 201 202][300 301 302 303]"},
      {"an odd group is cut at the smaller gap", 2, {0, 0.01, 0.02, 0.1, 0.11}, "[0 0.01][0.11 0.1 0.02]"},
      {"also when that comes later", 2, {0, 0.01, 0.09, 0.1, 0.11}, "[0 0.01 0.09][0.11 0.1]"},
      {"a reversed group is sorted before it is cut",
       4,
       {0, 0.01, 0.02, 0.03, 0.04, 0.05, 0.06, 0.07},
       "[0 0.01][0.03 0.02][0.04 0.05][0.07 0.06]"}};
  TDBScanImageDistributor distributor(1);
  for (const auto& [name, pageCount, hours, expected] : cases)
    EXPECT_EQ(Pages(distributor.Distribute(pageCount, TakenAt(hours))), expected) << name;
}

TEST(Distribution, PhotosOfOneTimeKeepTheOrderOfTheirImport) {
  for (const int pageCount : {3, 8, 30}) {
    TImageDataList album;
    for (int i = 0; i < 60; ++i) album.push_back({QString::number(i), i < 50 ? 45000.0 : 45001.0});
    // Runs on across all pages, so a photo that is lost, doubled or on too early a page upsets the
    // sequence.
    int next = 0;
    for (QStringList page : TDBScanImageDistributor(3).Distribute(pageCount, album)) {
      // Within a page the later half may come first.
      std::ranges::sort(page, {}, [](const QString& name) { return name.toInt(); });
      for (const QString& name : page) EXPECT_EQ(name, QString::number(next++));
    }
  }
}

TEST(Distribution, KilometresCountUnscaled) {
  const TImageData morning{"a", 45000, {11, 47}}, evening{"b", 45000.5, {11, 47}},
      elsewhere{"c", 45000.5, {11, 47.1}}, nowhere{"d", 45000.5};
  const auto distance = &TDBScanImageDistributor::Distance;
  // Twelve hours on a scale of 24 give 0.5, and the mean with zero kilometres is 0.25. On a scale
  // of 6 they give 2, and the mean reaches 1, the bound at which photos no longer count as
  // neighbours in the plain algorithm below.
  EXPECT_FLOAT_EQ(distance(morning, evening, 24, true), 0.25);
  EXPECT_GE(distance(morning, evening, 6, true), 1);
  // A tenth of a degree of latitude is about 11.12 kilometres, which enter the mean as they are.
  EXPECT_NEAR(distance(morning, elsewhere, 24, true), (0.5 + 11.12) / 2, 0.01);
  EXPECT_FLOAT_EQ(distance(morning, elsewhere, 24, false), 0.5);
  // If one photo has no location, time alone counts and is not halved.
  EXPECT_FLOAT_EQ(distance(morning, nowhere, 24, true), 0.5);
}

TEST(Distribution, EveryPhotoLiesOnExactlyOnePage) {
  const TImageDataList atOnce(300, {"", 45000});
  for (TImageDataList images : {Scattered(61, 1), Scattered(2000, 2), atOnce})
    for (const int pageCount : {1, 12, 60}) {
      // Distinct names are needed to find duplicates below; in the list of equal times they all
      // start empty.
      for (int i = 0; TImageData & image : images) image.Filename = QString::number(i++);
      // A location that is no number and a date far from all others must not cost a photo its
      // page.
      images[0].Location = {std::nan(""), 1e300};
      images[1].RecordingDate = 0;
      const TDistribution pages = TDBScanImageDistributor(7).Distribute(pageCount, images);
      QStringList all;
      for (const QStringList& page : pages) all += page;
      EXPECT_EQ(std::ssize(pages), pageCount);
      // This can be demanded because the smallest list has 61 photos for at most 60 pages.
      EXPECT_TRUE(std::ranges::none_of(pages, &QStringList::isEmpty));
      EXPECT_EQ(all.size(), std::ssize(images));
      EXPECT_EQ(all.removeDuplicates(), 0);
    }
}

/// As the textbook has it: every neighbourhood is taken whole, and a photo may wait more than once.
TDistribution PlainClusters(const TImageDataList& images, size_t wanted, const TImageDistance& distance) {
  std::vector<bool> visited(images.size());
  // Marks the photo before looking for neighbours, so the result leaves out the photo itself and
  // all those visited earlier.
  const auto visit = [&](size_t photo) {
    visited[photo] = true;
    std::vector<size_t> near;
    for (size_t i = 0; i < images.size(); ++i)
      if (!visited[i] && distance(images[i], images[photo]) < 1) near.push_back(i);
    return near;
  };
  TDistribution clusters;
  for (size_t photo = 0; photo < images.size(); ++photo) {
    if (visited[photo]) continue;
    std::vector<size_t> seeds = visit(photo);
    // The photo stays marked as visited, so no later cluster can take it in.
    if (seeds.size() < wanted) continue;
    clusters.push_back({images[photo].Filename});
    // The list grows inside the loop, so it is walked by index; an insertion could invalidate
    // iterators.
    for (size_t next = 0; next < seeds.size(); ++next) {
      if (visited[seeds[next]]) continue;
      clusters.back() << images[seeds[next]].Filename;
      // A photo that was reached belongs to the cluster in either case, but only one with enough
      // neighbours passes its own on.
      if (const auto more = visit(seeds[next]); more.size() >= wanted)
        seeds.insert(seeds.end(), more.begin(), more.end());
    }
  }
  return clusters;
}

TEST(Distribution, ClustersAreThoseOfThePlainAlgorithm) {
  for (unsigned seed = 1; seed <= 12; ++seed) {
    const TImageDataList images = Scattered(200, seed);
    const auto distance = [seed](const TImageData& first, const TImageData& second) {
      return TDBScanImageDistributor::Distance(first, second, 24.0F / static_cast<float>(seed), true);
    };
    // The seed also varies the time scale and the required number. That number is one higher than
    // the one given to the plain version, whose count leaves out the photo itself.
    const TDBScanResult result = DBScan::Cluster(images, 1, static_cast<int>(seed % 6) + 1, distance);
    TDistribution found;
    size_t count = result.Noise.size();
    for (const TImageDataList& cluster : result.Clusters) {
      found.emplace_back();
      for (const TImageData& image : cluster) found.back() << image.Filename;
      count += cluster.size();
    }
    EXPECT_EQ(Pages(found), Pages(PlainClusters(images, seed % 6, distance)));
    // Noise and clusters together must account for all photos.
    EXPECT_EQ(count, images.size());
  }
}

TEST(Distribution, TheAverageKeepsTheBookWithinItsPages) {
  const TImagesPerPageCalculator calculator;
  // The most pages give the lower limit and the fewest the upper: 100 / 50 is 2, and 100 / 12
  // gives 8. Five photos on ten or more pages still give 1, and only an empty list gives 0.
  EXPECT_EQ(calculator.GetConstraints(100, {12, 50}), (TMinMaxConstraint{2, 8}));
  EXPECT_EQ(calculator.GetConstraints(0, {2, 10}), (TMinMaxConstraint{0, 0}));
  EXPECT_EQ(calculator.GetConstraints(5, {10, 20}), (TMinMaxConstraint{1, 1}));
  EXPECT_EQ(calculator.GetConstraints(25, {12, 12}), (TMinMaxConstraint{2, 2}));
  EXPECT_THROW(calculator.GetConstraints(5, {1, 20}), EInvalidParamException);
  EXPECT_THROW(calculator.GetConstraints(5, {9, 8}), EInvalidParamException);
  EXPECT_THROW(calculator.GetConstraints(-1, {2, 8}), EInvalidParamException);
}

}  // namespace
