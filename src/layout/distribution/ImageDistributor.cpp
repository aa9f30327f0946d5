#include "layout/distribution/ImageDistributor.h"

#include "platform/text/Format.h"

#include <algorithm>

TDistribution TBaseImageDistributor::Distribute(int pageCount, TImageDataList images) {
  if (pageCount < 0)
    Raise(
        EInvalidParamException(Format("PageCount %d is not allowed", {pageCount}), TParamName("PageCount")));
  const int count = static_cast<int>(images.size());
  GetLogger()->Info(QualifiedName("Distribute", this),
                    Format("Start distributing %d images on %d pages", {count, pageCount}));
  for (int place = 0; place < count; ++place) images[static_cast<size_t>(place)].Place = place;
  try {
    return DoDistributeImages(pageCount, images);
  } catch (const EImageDistributionError& error) {
    LogExceptAction("Distribute", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("Distribute", error, eaWrapped);
    Raise(EImageDistributionError(
        Format("Error while creating distribution for %d images on %d pages", {count, pageCount})));
  }
}

void TBaseImageDistributor::SortByDate(TImageDataList& images) {
  std::ranges::sort(images, &TImageData::IsBefore);
}

TDistribution TLinearImageDistributor::DoDistributeImages(int pageCount, const TImageDataList& images) {
  TImageDataList sorted = images;
  SortByDate(sorted);
  TDistribution pages(static_cast<size_t>(pageCount));
  size_t next = 0;
  for (size_t page = 0; page < pages.size() && next < sorted.size(); ++page) {
    const size_t share = std::max<size_t>((sorted.size() - next) / (pages.size() - page), 1);
    for (size_t taken = 0; taken < share; ++taken) pages[page] << sorted[next++].Filename;
  }
  return pages;
}
