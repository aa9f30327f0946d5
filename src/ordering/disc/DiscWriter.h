#pragma once

#include "foundation/core/Exceptions.h"

#include <functional>
#include <vector>

/// The two programs that make a disc, and what their words mean. Each call blocks until its program has gone.
/// The writer never asks before it writes over a rewritable medium: only the program's own question guards
/// it.

EXCEPTION_CLASS(EDiscProgramError, ESystemException);

struct TDiscDrive {
  QString Address, Vendor = {}, Product = {};
};

struct TDiscMedium {
  bool IsBlank = false;
  qint64 FreeSectors = 0;
};

enum TWriteAction {
  waValidatingMedia,
  waFormattingMedia,
  waPreparing,
  waWritingData,
  waFinalization,
  waCompleted,
  waVerifying  ///< only where a check of the written disc is asked for
};

/// The times are seconds. The total is 0 as long as nobody can tell it.
struct TWriteProgress {
  TWriteAction Action = waPreparing;
  int TotalTime = 0, ElapsedTime = 0;
};

class TDiscWriter {
 public:
  /// Called while a program runs, so that the window lives; true asks to end the program.
  using TShallEnd = std::function<bool()>;

  QString ImageBuilder = "genisoimage", Writer = "xorriso";

  /// The drives that the user may use. The log says why there is none.
  std::vector<TDiscDrive> FindDrives() const;
  /// Raises EDiscProgramError when there is none that can be read.
  TDiscMedium AskMedium(const TDiscDrive& drive, const TShallEnd& shallEnd) const;
  /// The folder's content becomes the root. Raises EDiscProgramError, also when it was ended.
  void MakeImage(const QString& image, const QString& label, const QString& folder,
                 const TShallEnd& shallEnd) const;
  /// As one closed session, over whatever the medium holds. Raises EDiscProgramError, also when it was ended.
  void WriteImage(const TDiscDrive& drive, const QString& image,
                  const std::function<bool(const TWriteProgress&)>& shallEnd) const;
  void Eject(const TDiscDrive& drive, const TShallEnd& shallEnd) const;
};
