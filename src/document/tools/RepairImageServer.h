#pragma once

#include "foundation/core/LoggedObject.h"

/// Fetches shipped design images that an installation has lost.
class TRepairImageServer : public TLoggedObject {
  LOGGED_CLASS(TRepairImageServer)
 public:
  /// True when the target, a file in the folder "Temp", is a sound picture now; else it does not exist. Once
  /// the server could not be reached it is not asked again, so that a long document does not wait for each of
  /// its pages.
  bool LoadImageFromServer(const QString& projectsFolder, const QString& imageName,
                           const QString& targetFile);

 private:
  bool FIsSilent = false;
};
