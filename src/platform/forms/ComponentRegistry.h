#pragma once

#include <QHash>
#include <QPointer>
#include <QString>

#include <stdexcept>
#include <vector>

/// A second component of that name was added to an owner.
class EDuplicateName : public std::runtime_error {
 public:
  explicit EDuplicateName(const QString& name);
};

/// The components that an owner knows by name, without regard to case and whatever control they stand in.
/// An owner holds one registry; a component that dies leaves it by itself.
class TComponentRegistry {
 public:
  /// Adds a component and sets its object name. Components without a name may be many. Raises EDuplicateName.
  void Add(QObject& component, const QString& name);
  QObject* Find(const QString& name) const;
  template <class T>
  T* Find(const QString& name) const {
    return qobject_cast<T*>(Find(name));
  }
  /// Frees the names of the component and of all that lie in it at once, though the widgets die later.
  void Remove(const QObject& component);
  /// In the order in which they were added.
  std::vector<QObject*> All() const;

 private:
  struct TEntry {
    qint64 Order = 0;
    QPointer<QObject> Component;
  };
  QHash<QString, TEntry> FEntries;
  qint64 FAdded = 0;
};
