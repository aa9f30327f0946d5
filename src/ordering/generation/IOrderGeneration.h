#pragma once

#include "basket/model/BasketTypes.h"
#include "ordering/generation/OrderIssues.h"
#include "shell/state/IUIServices.h"

#include <vector>

/// Turns the priced basket into one folder for each sub-order (OrderFolders.h). One object serves one run of
/// the steps, in the order in which they stand here; the caller stops when a step has left issues.
///
/// A step that fails raises EOrderGenerationError, one that was cancelled EAbort. Progress is told, and the
/// abort flag read, in the caller's thread alone; while other threads work, the position is set again and
/// again, so that a sink which lets its window breathe at every call keeps it alive.
class IOrderGeneration : public IBaseInterface {
 public:
  /// The only one that may change a customer's document: crops that do not fit their photo.
  virtual void RepairInvalidDtpDocuments(TOrderIssues& orderIssues, IUIProgress& progress) = 0;
  virtual void PrepareDtpDocumentsForProduction(IUIProgress& progress) = 0;
  /// Loads the pictures for printing; raises the errors of IDesignServiceImageGetter, too.
  virtual void LoadHighResolutionLayerImages(IUIProgress& progress) = 0;
  virtual void CheckOrderImages(TOrderIssues& orderIssues, IUIProgress& progress) = 0;
  virtual std::vector<TOrderSplitGroupInfo> CreateOrders(IUIProgress& progress) = 0;
  virtual void CopyProjectFiles(IUIProgress& progress) = 0;
  virtual void CreateOrderImages(IUIProgress& progress) = 0;
};
