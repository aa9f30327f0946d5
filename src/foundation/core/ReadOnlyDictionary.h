#pragma once

#include "foundation/core/Exceptions.h"
#include "foundation/core/Types.h"
#include "platform/text/Format.h"

#include <map>

/// Values by their exact key, for those who may look but not change.
template <class T>
class IReadOnlyDictionary : public IBaseInterface {
 public:
  virtual bool HasItem(const QString& key) const = 0;
  virtual int ItemCount() const = 0;
  /// Raises EKeyNotFoundException.
  virtual T GetItem(const QString& key) const = 0;
};

template <class T>
class TReadOnlyDictionary : public IReadOnlyDictionary<T> {
 public:
  explicit TReadOnlyDictionary(std::map<QString, T> dictionary) : FDictionary(std::move(dictionary)) {}

  bool HasItem(const QString& key) const override { return FDictionary.contains(key); }
  int ItemCount() const override { return static_cast<int>(FDictionary.size()); }
  T GetItem(const QString& key) const override {
    const auto found = FDictionary.find(key);
    if (found == FDictionary.end())
      Raise(EKeyNotFoundException(Format("Key \"%s\" does not exist", {key}), TKeyName(key)));
    return found->second;
  }

 private:
  std::map<QString, T> FDictionary;
};

/// What "Connections.xml" says about one outside service: its address, user and the like.
using IApiConfig = IReadOnlyDictionary<QString>;
using TApiConfig = TReadOnlyDictionary<QString>;
