#pragma once

#include "projects/readers/ProjectsReaderRegistry.h"

/// The step of the start that makes project files readable: registers the readers of their elements for both
/// versions, and the resolver of photo names. The catalogue's readers must be registered, too, for a project
/// holds its sections and components as the catalogue does.
class TProjectsConfiguration : public TLoggedObject {
  LOGGED_CLASS(TProjectsConfiguration)
 public:
  /// Raises EInitializationMissing when the program has no registry yet.
  TProjectsConfiguration();
  /// Raises EInitializationFailed.
  void Init();

 private:
  void RegisterCommonReaders(int version);

  std::shared_ptr<IProjectsReaderRegistry> FReaderReg;
};
