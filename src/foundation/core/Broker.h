#pragma once

#include "foundation/core/Entity.h"

#include <map>
#include <stdexcept>

/// A class of entities: `TEntityClass::Of<TProject>()`, or `TEntityClass::Of(entity)` for that of an object.
class TEntityClass {
 public:
  template <class T>
  static TEntityClass Of() {
    static_assert(std::is_base_of_v<TEntity, T>);
    return TEntityClass(TypeName<T>());
  }
  static TEntityClass Of(const TEntity& entity) { return TEntityClass(entity.ClassName()); }

  const QString& Name() const { return FName; }
  bool operator==(const TEntityClass& other) const = default;
  bool operator<(const TEntityClass& other) const { return FName < other.FName; }

 private:
  explicit TEntityClass(const QString& name) : FName(name) {}
  QString FName;
};

/// Loads, saves and deletes entities; what an id means is up to each broker.
class IBroker : public IBaseInterface {
 public:
  virtual std::unique_ptr<TEntity> GetObject(TEntityClass entityClass, const QString& id) = 0;
  virtual void SaveObject(TEntity& entity, const QString& id) = 0;
  virtual void DeleteObject(TEntity& entity, const QString& id) = 0;
};

class EBrokerNotFound : public std::runtime_error {
 public:
  EBrokerNotFound() : std::runtime_error("Broker nicht gefunden") {}
};

/// Says which broker serves which class; exactly that class, not those derived from it.
class IBrokerRegistry : public IBaseInterface {
 public:
  /// Replaces the one that the class had.
  virtual void RegisterBroker(TEntityClass entityClass, std::shared_ptr<IBroker> broker) = 0;
  /// Raises EBrokerNotFound.
  virtual std::shared_ptr<IBroker> GetBroker(TEntityClass entityClass) const = 0;
};

class TBrokerRegistry : public IBrokerRegistry {
 public:
  void RegisterBroker(TEntityClass entityClass, std::shared_ptr<IBroker> broker) override;
  std::shared_ptr<IBroker> GetBroker(TEntityClass entityClass) const override;

 private:
  std::map<TEntityClass, std::shared_ptr<IBroker>> FBrokers;
};

/// The program's one registry.
class TBrokerContext {
 public:
  static IBrokerRegistry& GetRegistry();
};

/// Passes each call on to the broker that is registered for the entity's class.
class TDefaultBroker : public IBroker {
 public:
  std::unique_ptr<TEntity> GetObject(TEntityClass entityClass, const QString& id) override;
  void SaveObject(TEntity& entity, const QString& id) override;
  void DeleteObject(TEntity& entity, const QString& id) override;

  template <class T>
  std::unique_ptr<T> Load(const QString& id) {
    auto object = GetObject(TEntityClass::Of<T>(), id);
    return std::unique_ptr<T>(&dynamic_cast<T&>(*object.release()));
  }
};
