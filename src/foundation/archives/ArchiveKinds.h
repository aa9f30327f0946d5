#pragma once

#include <QtGlobal>

#include <functional>

enum TCompressionLevel { clNone, clFastest, clNormal, clMax };

/// Whether an archive may grow beyond 4 GB. It always may: those extensions appear only where sizes need
/// them.
enum TZipMode64 { zmDisabled, zmAuto, zmAlways };

enum TArchiveOperation {
  poAdd,
  poMove,
  poDelete,
  poUpdate,
  poExtract,
  poTest,
  poRename,
  poChangeAttr,
  poChangeComment,
  poMakeSFX,
  poMerge
};

/// Told the percentage of the running operation; setting `cancel` stops it.
using TOverallProgressEvent = std::function<void(double percent, TArchiveOperation operation, bool& cancel)>;

/// Open mode: a new archive, in place of an old one of that name.
constexpr quint16 fmCreate = 0xFF00;
/// Search attribute: subfolders, too.
constexpr int faDirectory = 0x10;
