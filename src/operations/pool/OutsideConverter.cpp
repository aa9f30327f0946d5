/*
 * Passes a worker's request to the image program on to the user-interface thread, one at a time,
 * and hands back its result.
 */
#include "operations/pool/OutsideConverter.h"

#include "foundation/config/Settings.h"
#include "foundation/core/UserInterfaceThread.h"
#include "operations/pool/PhotoWorkers.h"
#include "shell/state/MainApp.h"

bool TOutsideConverter::ConvertToRgb(const QString& colorSpace, const QString& input, const QString& output,
                                     const std::stop_token& stop) {
  const std::lock_guard turn(FTurn);
  // Checked only after the wait for the turn, during which the import may have been stopped.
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
