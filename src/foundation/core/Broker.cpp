/*
 * Forwards loading, saving and deleting of an entity to the broker registered for its class,
 * through one registry shared by the whole program.
 */
#include "foundation/core/Broker.h"

void TBrokerRegistry::RegisterBroker(TEntityClass entityClass, std::shared_ptr<IBroker> broker) {
  FBrokers.insert_or_assign(entityClass, std::move(broker));
}

std::shared_ptr<IBroker> TBrokerRegistry::GetBroker(TEntityClass entityClass) const {
  const auto found = FBrokers.find(entityClass);
  if (found == FBrokers.end()) throw EBrokerNotFound();
  return found->second;
}

IBrokerRegistry& TBrokerContext::GetRegistry() {
  // Built on the first call, so brokers can already register while other static objects are being
  // set up.
  static TBrokerRegistry registry;
  return registry;
}

std::unique_ptr<TEntity> TDefaultBroker::GetObject(TEntityClass entityClass, const QString& id) {
  return TBrokerContext::GetRegistry().GetBroker(entityClass)->GetObject(entityClass, id);
}

void TDefaultBroker::SaveObject(TEntity& entity, const QString& id) {
  // A class without an entry of its own ends in EBrokerNotFound, even if its base has one.
  TBrokerContext::GetRegistry().GetBroker(TEntityClass::Of(entity))->SaveObject(entity, id);
}

void TDefaultBroker::DeleteObject(TEntity& entity, const QString& id) {
  TBrokerContext::GetRegistry().GetBroker(TEntityClass::Of(entity))->DeleteObject(entity, id);
}
