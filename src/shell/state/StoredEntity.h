#pragma once

#include "foundation/core/Broker.h"

#include <functional>

/// An entity that the program keeps for its whole run, such as the settings: its broker loads it at the first
/// call and saves it at every change.
template <class T>
class TStoredEntity {
 public:
  /// `adjust` may change what was loaded, before anyone sees it and without saving it.
  explicit TStoredEntity(std::function<void(T&)> adjust = {}) : FAdjust(std::move(adjust)) {}
  /// What could not be saved at its change, because the disk was full for instance, gets another chance.
  ~TStoredEntity() {
    if (!FEntity || !FEntity->GetChanged()) return;
    try {
      Save(*FEntity);
    } catch (const std::exception& error) {
      TDefaultLogger::GetInstance()->Error("TStoredEntity.Destroy", FEntity->ClassName(), &error);
    }
  }

  /// When loading fails nothing is kept, and the next call tries again.
  T& Get() {
    if (!FEntity) {
      std::unique_ptr<T> entity = TDefaultBroker().Load<T>({});
      if (FAdjust) FAdjust(*entity);
      FEntity = std::move(entity);
      FOnChange = FEntity->OnChange().Add(Save);
    }
    return *FEntity;
  }

 private:
  static void Save(TEntity& entity) {
    const QString method = entity.ClassName().mid(1) + "Changed";
    TDefaultLogger::GetInstance()->Info("TAppDataContainer." + method, "Called " + method);
    TDefaultBroker().SaveObject(entity, {});
  }

  const std::function<void(T&)> FAdjust;
  std::unique_ptr<T> FEntity;
  TSubscription FOnChange;
};
