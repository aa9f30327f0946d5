#pragma once

#include "operations/pool/ThumbnailCreationThread.h"

#include <deque>
#include <vector>

/// Writes the thumbnails of photos in the background, the oldest task first, on at most one worker for each
/// processor. Used in the user-interface thread, where its events come too.
class TThumbnailGenerator : public TLoggedInterfacedObject {
  LOGGED_CLASS(TThumbnailGenerator)
 public:
  using TSuccessNotification = std::function<void(const TThumbnailCreationTask&)>;
  using TFailNotification = std::function<void(const TThumbnailCreationTask&, bool isDiskFull)>;

  TThumbnailGenerator(TSuccessNotification onSuccess, TFailNotification onFail);
  /// Waits for the thumbnails that are being written, and tells their events.
  ~TThumbnailGenerator() override;

  /// The target becomes a PNG where its name says so, else a JPEG. Raises EFileNotExists for the source and
  /// EFileAlreadyExists for the target.
  void CreateThumbnailAsync(const QString& sourceFilename, const QString& targetFilename);
  /// Drops the tasks that wait; those that a worker has still report.
  void Abort() { FQueue.clear(); }
  bool IsBusy() const;

  TSuccessNotification OnSuccessCreatingThumbnail;
  TFailNotification OnFailedCreatingThumbnail;

 private:
  struct TWorker {
    std::shared_ptr<TThumbnailCreationThread> Thread;  ///< none before its first task, and after an error
    std::optional<TThumbnailCreationTask> Task;        ///< until it has been reported
  };
  void HandOver();
  std::shared_ptr<TThumbnailCreationThread> CreateNewThread(size_t index);
  void Settle(size_t index, TThumbnailOutcome outcome);

  std::vector<TWorker> FThreadPool;
  std::deque<TThumbnailCreationTask> FQueue;
  bool FDestructionRequested = false;
};
