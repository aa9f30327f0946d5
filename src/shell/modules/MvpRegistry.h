#pragma once

#include "shell/state/IApplicationController.h"

#include <memory>
#include <vector>

/// The builders of all modules, in the order in which the rooms have added them. `app/` hands them to the
/// application controller.
class TMvpRegistry {
 public:
  void Add(std::shared_ptr<IMvpBuilder> builder) { FItems.push_back(std::move(builder)); }
  int GetCount() const { return static_cast<int>(FItems.size()); }
  /// Raise std::out_of_range for an index outside the list.
  const std::shared_ptr<IMvpBuilder>& GetItems(int index) const {
    return FItems.at(static_cast<size_t>(index));
  }
  void SetItems(int index, std::shared_ptr<IMvpBuilder> value) {
    FItems.at(static_cast<size_t>(index)) = std::move(value);
  }

 private:
  std::vector<std::shared_ptr<IMvpBuilder>> FItems;
};
