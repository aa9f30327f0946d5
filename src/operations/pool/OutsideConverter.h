#pragma once

#include "foundation/imaging/ImageMagickTools.h"

#include <mutex>
#include <stop_token>

/// Lets workers ask the outside image program. It has one work folder and lets messages run while it waits,
/// so they ask one at a time, and in the user-interface thread.
class TOutsideConverter {
 public:
  explicit TOutsideConverter(const QString& programFolder) : FPrgDirectory(programFolder) {}

  /// Raises EImportStopped when the import was stopped before it is this photo's turn.
  bool ConvertToRgb(const QString& colorSpace, const QString& input, const QString& output,
                    const std::stop_token& stop);

 private:
  QString FPrgDirectory;
  std::unique_ptr<TImageMagickTools> FTools;  ///< made when it is first needed
  std::mutex FTurn;
};
