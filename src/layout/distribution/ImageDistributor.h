#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"
#include "layout/distribution/ImageData.h"

#include <QStringList>

EXCEPTION_CLASS(EImageDistributionError, ESystemException);

/// For each page the file names of its photos, in the order in which they are to be laid out.
using TDistribution = std::vector<QStringList>;

/// Decides which photos share a page.
class TBaseImageDistributor : public TLoggedInterfacedObject {
  LOGGED_CLASS(TBaseImageDistributor)
 public:
  /// The photos come in the order of their import. Raises EInvalidParamException for a negative count, else
  /// EImageDistributionError.
  TDistribution Distribute(int pageCount, TImageDataList images);

 protected:
  virtual TDistribution DoDistributeImages(int pageCount, const TImageDataList& images) = 0;
  static void SortByDate(TImageDataList& images);
};

/// Runs of nearly equal length, in the order of taking. Pages for which no photo is left stay empty.
class TLinearImageDistributor : public TBaseImageDistributor {
  LOGGED_CLASS(TLinearImageDistributor)
 protected:
  TDistribution DoDistributeImages(int pageCount, const TImageDataList& images) override;
};
