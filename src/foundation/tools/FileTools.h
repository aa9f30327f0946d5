#pragma once

#include "platform/files/Folders.h"

/// Single files for callers that want no exceptions. IFileToolsFactory makes the full services.
namespace FileTools {
inline TDateTime GetFileModifyDate(const QString& file) { return FileTime(file); }  ///< 0 without a file
inline qint64 GetFileSizeEx(const QString& file) { return FileSize(file); }         ///< -1 without a file
}  // namespace FileTools
