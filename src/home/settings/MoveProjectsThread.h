#pragma once

#include "foundation/core/BaseThread.h"
#include "projects/files/ProjectsMove.h"

/// Moves the program's projects while its windows go on painting, and makes the target its projects folder.
/// It asks about conflicts.
class TMoveProjectsThread : public TBaseThread {
  LOGGED_CLASS(TMoveProjectsThread)
 public:
  /// `onProgress` is called twice for each project, by the user-interface thread.
  TMoveProjectsThread(const QString& targetDir, const QString& sourceDir, std::function<void()> onProgress);

  // Once it has ended.
  bool GetSuccess() const { return FSuccess; }
  bool HasLeftProjects() const { return FMove.HasLeftProjects(); }
  /// Some of them because files of theirs are still to come.
  bool HasLateProjects() const { return !FMove.LateIds().isEmpty(); }
  /// The titles of the projects that were left behind and lay in the basket.
  const QStringList& TakenOutOfBasket() const { return FTakenOutOfBasket; }

 protected:
  void Run() override { FSuccess = FMove.Run(); }

 private:
  TProjectsMove FMove;
  QStringList FTakenOutOfBasket;
  std::atomic<bool> FSuccess = false;
};
