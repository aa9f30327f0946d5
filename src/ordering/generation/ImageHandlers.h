#pragma once

#include "ordering/generation/ImageHandler.h"
#include "ordering/generation/StepProgress.h"

/// The handlers of all pictures of an order. Several work at once in other threads, as many as the memory
/// allows. After a failure or a cancel those at work are finished, and no other begins.
class TOrderGenerationImageHandlers : public TLoggedInterfacedObject {
  LOGGED_CLASS(TOrderGenerationImageHandlers)
 public:
  void AddImageHandler(std::unique_ptr<TBaseOrderImageHandler> handler) {
    FHandlers.push_back(std::move(handler));
  }
  int GetImageHandlerCount() const { return static_cast<int>(FHandlers.size()); }
  const TBaseOrderImageHandler& GetImageHandler(int index) const;  ///< raises ERangeCheckException
  bool IsDestImageInHandlers(const QString& filename) const;       ///< in exactly that spelling

  /// The issues come in the order of the handlers.
  void Validate(TOrderIssues& orderIssues, TStepProgress& progress) const;
  /// Of handlers with one destination the last one counts. Leaves the list empty.
  void Execute(TStepProgress& progress);

 private:
  std::vector<std::unique_ptr<TBaseOrderImageHandler>> FHandlers;
};
