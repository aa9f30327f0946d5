#pragma once

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

#include <memory>

/// Holds one instance of each program-wide service, by its interface. The start-up fills it and the end of
/// the program empties it, in the user-interface thread; between them any thread may ask.
template <class I>
class TContext {
 public:
  /// Null empties the slot.
  static void SetInstance(std::shared_ptr<I> value) { FInstance = std::move(value); }
  static bool GetInitialized() { return FInstance != nullptr; }
  /// Raises EInitializationMissing when nothing was stored.
  static const std::shared_ptr<I>& GetInstance() {
    if (!FInstance)
      Raise(EInitializationMissing(
                Format("Instance of type %s has not yet been initialized", {TypeName<I>()}), TSource("")),
            TRaisedIn(Format("TContext<%s>.GetInstance", {TypeName<I>()})));
    return FInstance;
  }

 private:
  static inline std::shared_ptr<I> FInstance;
};
