#pragma once

#include <QStringList>

#include <algorithm>
#include <memory>
#include <vector>

/// The classes of one kind that documents name: shapes, effects, masks, resources. It is filled before the
/// first document is opened, and only read afterwards. The first registration of a name stays.
template <class TBase>
class TdtpClassRegistry {
 public:
  using TFactory = std::unique_ptr<TBase> (*)();

  template <class T>
  static std::unique_ptr<TBase> Make() {
    return std::make_unique<T>();
  }

  /// A class that is not published may stand in documents, but is nothing to offer to people.
  void Register(const QString& name, TFactory create, bool isPublished = true) {
    if (!Retrieve(name)) FHolders.push_back({name, create, isPublished});
  }
  /// Exact name; null when there is none.
  TFactory Retrieve(const QString& name) const {
    const auto found = std::ranges::find(FHolders, name, &THolder::ClassName);
    return found == FHolders.end() ? nullptr : found->Create;
  }
  QStringList PublishedNames() const {
    QStringList names;
    for (const THolder& holder : FHolders)
      if (holder.IsPublished) names += holder.ClassName;
    return names;
  }

 private:
  struct THolder {
    QString ClassName;
    TFactory Create;
    bool IsPublished;
  };
  std::vector<THolder> FHolders;
};
