#pragma once

#include "basket/model/BasketTypes.h"
#include "foundation/core/Types.h"
#include "ordering/transfer/ITransferView.h"

#include <vector>

class TBasket;
class TSettings;

/// The numbered steps of an order, however it travels: the seven that generate it are run here, the caller
/// adds its own.
class TOrderSteps {
 public:
  /// `damagedError` is the user error with which faulty pictures end the run.
  TOrderSteps(ITransferView& view, int stepCount, int damagedError)
      : FView(view), FStepCount(stepCount), FDamagedError(damagedError) {}

  /// "Schritt 8/8: ..."
  void BeginStep(const QString& name);

  /// Into the emptied workspace. Lists faulty pictures for the customer. Raises EDirectoryException, EAbort,
  /// the errors of the design service, and else a user error.
  std::vector<TOrderSplitGroupInfo> GenerateOrderFiles(const TBasket& basket, IAbortable& abortable,
                                                       const TSettings& settings);

  /// False when there is no workspace afterwards.
  static bool ClearTempDirectory(const TSettings& settings);

 private:
  ITransferView& FView;
  const int FStepCount, FDamagedError;
  int FCurrentStep = 0;
};
