#pragma once

#include "foundation/core/LoggedObject.h"
#include "ordering/generation/IDesignServiceImageGetter.h"

class TProxySettings;

class EProjectLoadError : public EDesignServiceImageGetterError {
 public:
  EProjectLoadError(const QString& message, const QString& projectFilename);
  const QString& ProjectFilename() const { return FProjectFilename; }

 private:
  QString FProjectFilename;
};

/// Asks the service of the entry "DESIGN" for one layer after the other, each up to five times. A layer
/// replaces the one in "Images" only when it is a whole picture; the editor's, in "Thumbnails", stays.
class TDesignServiceImageGetter : public TLoggedInterfacedObject, public IDesignServiceImageGetter {
  LOGGED_CLASS(TDesignServiceImageGetter)
 public:
  /// The proxy settings must outlive it.
  explicit TDesignServiceImageGetter(const TProxySettings& proxySettings) : FProxySettings(proxySettings) {}

  void LoadHighResLayerImages(const QString& projectFile, const QString& foreign, IAbortable& abortable,
                              IUIProgress& progress) override;

 private:
  const TProxySettings& FProxySettings;
};
