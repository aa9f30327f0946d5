#pragma once

#include "foundation/core/Context.h"
#include "foundation/core/LoggedObject.h"

#include <functional>
#include <vector>

/// Reads the files that the updater replaces, once they have been checked: the catalogue and its prices, into
/// the data container. The program has one, in TContext<IXmlDelayedLoader>.
class IXmlDelayedLoader : public IBaseInterface {
 public:
  /// Raises EReadException for a file that is missing or wrong, else EInitializationFailed.
  virtual void ReadUpdatableFiles() = 0;
};

/// Stores services in the program's registry, and takes them out again at its end.
class TServiceSlots {
 public:
  TServiceSlots() = default;
  TServiceSlots(const TServiceSlots&) = delete;
  TServiceSlots& operator=(const TServiceSlots&) = delete;
  ~TServiceSlots() {
    for (const auto& clear : FClears) clear();
  }

  template <class I>
  void Store(std::shared_ptr<I> service) {
    TContext<I>::SetInstance(std::move(service));
    FClears.push_back([] { TContext<I>::SetInstance(nullptr); });
  }

 private:
  std::vector<void (*)()> FClears;
};

struct TStartStep {
  QString Name;
  std::function<void(TServiceSlots&)> Run;
};

/// Makes the program ready to work, step by step: a later one may use what the earlier ones have set up. The
/// steps come from the program's main room, which sees all others.
class TAppConfiguration : public TLoggedInterfacedObject, public IXmlDelayedLoader {
  LOGGED_CLASS(TAppConfiguration)
 public:
  explicit TAppConfiguration(std::vector<TStartStep> steps) : FSteps(std::move(steps)) {}

  /// Once; after a failure, which raises EInitializationFailed, the next call begins anew.
  void Init();
  /// Lets usage events reach their service. Without it they go nowhere, and the program runs all the same.
  void DelayedInit();
  void ReadUpdatableFiles() override;

 private:
  const std::vector<TStartStep> FSteps;
  TServiceSlots FSlots;
  bool FInitialized = false;
};
