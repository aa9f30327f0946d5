#pragma once

#include "foundation/core/LoggedObject.h"
#include "operations/pool/FileErrors.h"

class IUIServices;

/// Names the files that failed in a window; their reasons are for the log.
class TShowFileErrors : public TLoggedInterfacedObject {
  LOGGED_CLASS(TShowFileErrors)
 public:
  /// Shows nothing without any.
  void ShowErrors(const TFileErrors& errors) const;

 protected:
  virtual QString GetFileText(const TFileErrors& errors) const;
  virtual QString FormattedText(int count, const QString& fileText) const = 0;
};

/// For photos that cannot be opened.
class TShowFileOpenErrors : public TShowFileErrors {
  LOGGED_CLASS(TShowFileOpenErrors)
 protected:
  QString FormattedText(int count, const QString& fileText) const override;
};

/// Names the photos that could not be read.
void ShowUnreadablePhotos(const QStringList& names);
/// In place of any list: those photos are not at fault.
void ShowDiskFullWarning(IUIServices& uiServices);
