#pragma once

#include "operations/pool/PhotoWorkers.h"
#include "operations/pool/ProjectFiles.h"

#include <atomic>
#include <deque>

class IUIDetailedProgress;

/// One import into a project's own pool: takes several photos at once through the steps of its files, and
/// leaves nothing on the disk of those that are refused or stopped.
class TAddImagesJob {
 public:
  /// Gets each complete photo, in the order of the files.
  using TEnter = std::function<void(const std::shared_ptr<TProjectImage>&)>;
  TAddImagesJob(TProjectFiles& projectFiles, bool imageRotate, TFileErrors& errors, TEnter enter)
      : FProjectFiles(projectFiles), FImageRotate(imageRotate), FErrors(errors), FEnter(std::move(enter)) {}

  /// What nobody expected ends it with EFileSystemException, once the complete photos have entered.
  void Run(const QStringList& files, IUIDetailedProgress& progress);
  bool IsDiskFull() const { return FIsDiskFull; }

 private:
  /// Belongs to its worker until it is settled.
  struct TPhoto {
    std::shared_ptr<TProjectImage> Image;
    TFileErrors Errors = {};
    bool IsComplete = false, IsSettled = false;
  };
  void Begin(const QString& file);
  void Import(TPhoto& photo, const std::stop_token& stop);
  void Finish(const TPhoto& photo);
  void Attempt(const QString& file, const std::function<void()>& step);

  TProjectFiles& FProjectFiles;
  const bool FImageRotate;
  TFileErrors& FErrors;
  const TEnter FEnter;
  std::deque<TPhoto> FPhotos;  ///< begun and not finished
  std::atomic<bool> FIsCopying = false;
  bool FIsDiskFull = false;
  std::exception_ptr FFailure;
  QString FFailedFile;
  TPhotoWorkers FWorkers;  ///< last, for they still report while they end
};
