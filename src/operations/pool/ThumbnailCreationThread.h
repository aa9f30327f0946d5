#pragma once

#include "foundation/core/BaseThread.h"
#include "foundation/core/Exceptions.h"

#include <optional>

EXCEPTION_CLASS(EThreadNotReadyError, ESystemException);
EXCEPTION_CLASS(EThumbCreationFailed, ESourceException);

struct TThumbnailCreationTask {
  QString SourceFilename, TargetFilename;
};

enum class TThumbnailOutcome { Created, Failed, DiskFull, Cancelled };

/// A worker of the thumbnail generator: it sleeps until it is handed a task, and reports each one once.
class TThumbnailCreationThread : public TBaseThread {
  LOGGED_CLASS(TThumbnailCreationThread)
 public:
  /// Called in the user-interface thread.
  using TReport = std::function<void(TThumbnailOutcome)>;
  explicit TThumbnailCreationThread(TReport report) : FReport(std::move(report)) {}

  /// Raises EThreadNotReadyError before the last task has been done.
  void CreateThumbnail(const TThumbnailCreationTask& task);
  /// A task that has not been begun is reported as cancelled.
  void Terminate() override;

 protected:
  void Run() override;

 private:
  TThumbnailOutcome CreateThumbnailInternal(const TThumbnailCreationTask& task);
  void DoCreateThumbnail(const TThumbnailCreationTask& task);

  const TReport FReport;
  std::mutex FTaskMutex;
  std::condition_variable FTaskArrived;
  std::optional<TThumbnailCreationTask> FTask;
};
