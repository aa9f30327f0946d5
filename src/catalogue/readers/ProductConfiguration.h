#pragma once

#include "catalogue/readers/ProductsReaderRegistry.h"

/// The step of the start that makes the catalogue readable: registers the readers of its elements, and the
/// captions of pages.
class TProductConfiguration : public TLoggedObject {
  LOGGED_CLASS(TProductConfiguration)

 public:
  /// Raises EInitializationMissing when the program has no registry yet.
  TProductConfiguration();
  /// Raises EInitializationFailed.
  void Init();

 private:
  void RegisterNameResolvers();
  void RegisterSpecificationNodeReader();
  void RegisterMasterdataNodeReader();

  std::shared_ptr<IProductsReaderRegistry> FReaderReg;
};
