/*
 * Hands a worker's colour conversion to the user-interface thread, one at a time, and gives the
 * result back to the worker.
 */
#include "editors/common/pool/OutsideConverter.h"

#include "editors/common/pool/PhotoWorkers.h"
#include "foundation/app/MainApp.h"
#include "foundation/config/Settings.h"
#include "foundation/core/UserInterfaceThread.h"

bool TOutsideConverter::ConvertToRgb(const QString& colorSpace, const QString& input, const QString& output,
                                     const std::stop_token& stop) {
  const std::lock_guard turn(FTurn);
  // Checked only once the lock is held, since the import may have been stopped while this worker
  // waited for its turn.
  CheckNotStopped(stop);
  bool isConverted = false;
  SynchronizeEx([&] {
    if (!FTools)
      FTools = std::make_unique<TImageMagickTools>(
          FPrgDirectory,
          MainApp.HasContainer() ? MainApp.GetContainer()->GetSettings().GetImageProgram() : "");
    isConverted = FTools->ConvertToRgb(colorSpace, input, output);
  });
  return isConverted;
}
