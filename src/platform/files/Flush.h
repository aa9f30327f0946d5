#pragma once

#include <QString>

/// For copies whose original is about to go: they must be on the disk, not only on their way there. False
/// leaves the reason in errno.

/// A file's content, or a folder's names.
bool FlushToDisk(const QString& path);
/// With all that lies below it; links are not followed.
bool FlushTree(const QString& folder);
/// Lets the disk begin while other work goes on, so that the flush has little to wait for. It promises
/// nothing.
void BeginFlush(const QString& file);
