#pragma once

#include "foundation/app/IApplicationController.h"

#include <memory>
#include <vector>

/// The builders of all modules, in the order in which the rooms have added them. `app/` hands them to the
/// application controller.
class IMvpRegistry : public IBaseInterface {
 public:
  virtual void Add(std::shared_ptr<IMvpBuilder> builder) = 0;
  virtual int GetCount() const = 0;
  /// Raise std::out_of_range for an index outside the list.
  virtual const std::shared_ptr<IMvpBuilder>& GetItems(int index) const = 0;
  virtual void SetItems(int index, std::shared_ptr<IMvpBuilder> value) = 0;
};

class TMvpRegistry : public IMvpRegistry {
 public:
  void Add(std::shared_ptr<IMvpBuilder> builder) override { FItems.push_back(std::move(builder)); }
  int GetCount() const override { return static_cast<int>(FItems.size()); }
  const std::shared_ptr<IMvpBuilder>& GetItems(int index) const override {
    return FItems.at(static_cast<size_t>(index));
  }
  void SetItems(int index, std::shared_ptr<IMvpBuilder> value) override {
    FItems.at(static_cast<size_t>(index)) = std::move(value);
  }

 private:
  std::vector<std::shared_ptr<IMvpBuilder>> FItems;
};
