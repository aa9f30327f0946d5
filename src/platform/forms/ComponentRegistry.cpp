#include "platform/forms/ComponentRegistry.h"

#include <algorithm>

namespace {
bool LiesIn(const QObject* component, const QObject& parent) {
  while (component && component != &parent) component = component->parent();
  return component;
}
}  // namespace

EDuplicateName::EDuplicateName(const QString& name)
    : std::runtime_error("A component named " + name.toStdString() + " already exists") {}

void TComponentRegistry::Add(QObject& component, const QString& name) {
  if (!name.isEmpty() && Find(name)) throw EDuplicateName(name);
  component.setObjectName(name);
  // A blank cannot begin a name, so the nameless stay apart from the named.
  const QString key = name.isEmpty() ? QChar(' ') + QString::number(FAdded) : name.toLower();
  FEntries.insert(key, {FAdded++, &component});
}

QObject* TComponentRegistry::Find(const QString& name) const {
  return FEntries.value(name.toLower()).Component;
}

void TComponentRegistry::Remove(const QObject& component) {
  FEntries.removeIf([&](const auto& entry) {
    return !entry.value().Component || LiesIn(entry.value().Component, component);
  });
}

std::vector<QObject*> TComponentRegistry::All() const {
  std::vector<TEntry> entries(FEntries.begin(), FEntries.end());
  std::sort(entries.begin(), entries.end(),
            [](const TEntry& left, const TEntry& right) { return left.Order < right.Order; });
  std::vector<QObject*> components;
  for (const auto& entry : entries)
    if (entry.Component) components.push_back(entry.Component);
  return components;
}
