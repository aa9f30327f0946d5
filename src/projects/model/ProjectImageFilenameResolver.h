#pragma once

#include "projects/model/Project.h"

/// Tells customers of a photo by the name that they know. The program has one, in
/// TContext<IProjectImageFilenameResolver>.
class IProjectImageFilenameResolver : public IBaseInterface {
 public:
  /// The customer's name of the photo behind a thumbnail of a designed project, or behind the file of a
  /// print; the file's own name when the project does not know it.
  virtual QString GetOriginalFileName(const TBaseProject& project, const QString& fileName) const = 0;
};

class TProjectImageFilenameResolver : public TLoggedInterfacedObject, public IProjectImageFilenameResolver {
  LOGGED_CLASS(TProjectImageFilenameResolver)
 public:
  QString GetOriginalFileName(const TBaseProject& project, const QString& fileName) const override;
};
