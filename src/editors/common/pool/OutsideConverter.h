#pragma once

#include "foundation/imaging/ImageMagickTools.h"

#include <mutex>
#include <stop_token>

/// Lets workers ask the outside image program. It has one work folder and lets messages run while it waits,
/// so they ask one at a time, and in the user-interface thread.
class TOutsideConverter {
 public:
  /// Without tools it makes those of the program folder when they are first needed.
  explicit TOutsideConverter(const QString& programFolder, std::shared_ptr<IImageMagickTools> tools = nullptr)
      : FPrgDirectory(programFolder), FTools(std::move(tools)) {}

  /// Raises EImportStopped when the import was stopped before it is this photo's turn.
  bool ConvertToRgb(const QString& colorSpace, const QString& input, const QString& output,
                    const std::stop_token& stop);

 private:
  QString FPrgDirectory;
  std::shared_ptr<IImageMagickTools> FTools;
  std::mutex FTurn;
};
