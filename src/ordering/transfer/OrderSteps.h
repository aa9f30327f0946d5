#pragma once

#include "basket/model/BasketTypes.h"
#include "foundation/core/Types.h"
#include "ordering/transfer/ITransferView.h"

#include <functional>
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

  using TFinish = std::function<void(const std::vector<TOrderSplitGroupInfo>&)>;
  /// Into the emptied workspace. Lists faulty pictures for the customer. Raises EBasketChanged,
  /// EDirectoryException, EAbort, the errors of the design service, EArchiveValidationError, and else a user
  /// error. `finish` gets the sub-orders as a last step of the generation, and fails as the others do.
  std::vector<TOrderSplitGroupInfo> GenerateOrderFiles(const TBasket& basket, IAbortable& abortable,
                                                       const TSettings& settings, const TFinish& finish = {});

  /// False when there is no workspace afterwards.
  static bool ClearTempDirectory(const TSettings& settings);

 private:
  ITransferView& FView;
  const int FStepCount, FDamagedError;
  int FCurrentStep = 0;
};
