#pragma once

#include "foundation/core/Exceptions.h"
#include "shell/state/IUIServices.h"

EXCEPTION_CLASS(EDesignServiceImageGetterError, ESystemException);
EXCEPTION_CLASS(EDesignServiceImageGetterNetworkConnectionFailed, EDesignServiceImageGetterError);

/// The shop has withdrawn the design since the calendar was made. Trying again would not help.
class EDesignNotOffered : public EDesignServiceImageGetterError {
 public:
  EDesignNotOffered(const QString& message, const QString& projectTitle)
      : EDesignServiceImageGetterError(message), ProjectTitle(projectTitle) {}
  QString ProjectTitle;
};

/// A calendar that is built on a design is edited with small pictures of the design's layers. This fetches
/// those that are printed, into the project's own folder.
class IDesignServiceImageGetter : public IBaseInterface {
 public:
  /// Does nothing for any other project. Raises the errors above, and EAbort.
  virtual void LoadHighResLayerImages(const QString& projectFile, const QString& foreign,
                                      IAbortable& abortable, IUIProgress& progress) = 0;
};
