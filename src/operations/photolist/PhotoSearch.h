#pragma once

#include "operations/photolist/PhotoFacts.h"

#include <QHash>
#include <QStringList>

#include <functional>
#include <memory>
#include <optional>

class TBaseThread;

/// The customer's file, and a project's copy of what lay there.
using TPhotoAndCopy = std::pair<QString, QString>;

/// Asks the disk on a thread of its own, so that a slow folder freezes nothing. The answer comes in the
/// user-interface thread; never when another question was asked meanwhile, or the search has been destroyed.
class TPhotoSearch {
 public:
  TPhotoSearch() = default;
  ~TPhotoSearch() { Drop(); }
  TPhotoSearch(const TPhotoSearch&) = delete;
  TPhotoSearch& operator=(const TPhotoSearch&) = delete;

  /// The paths of the folder's files that fit the masks ("*.jpg;*.png"), but not the hidden ones; nothing
  /// when the folder cannot be read.
  void FindFiles(const QString& folder, const QString& masks,
                 std::function<void(const std::optional<QStringList>&)> found);
  void ReadFacts(const QStringList& files, std::function<void(const QHash<QString, TPhotoFacts>&)> read);
  /// Tells of each copy whether it still is that of its photo.
  void CompareCopies(const QList<TPhotoAndCopy>& pairs,
                     std::function<void(const QHash<TPhotoAndCopy, bool>&)> compared);

  bool IsRunning() const { return FThread != nullptr; }
  void Drop();

 private:
  /// Runs on the thread, and gives what is to be done with its result.
  using TQuestion = std::function<std::function<void()>(const TBaseThread&)>;
  void Ask(TQuestion question);

  std::shared_ptr<TBaseThread> FThread;
};
