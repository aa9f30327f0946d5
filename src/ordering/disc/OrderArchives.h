#pragma once

#include "foundation/core/Types.h"
#include "ordering/transfer/ITransferView.h"

/// Turns the folder of each sub-order into a checked ZIP archive beside it, and deletes the folder. Another
/// thread does the work, while the view's progress is set again and again. Raises EAbort,
/// EArchiveValidationError, ECompressionError and EDirectoryException.
void GenerateArchives(const QString& workspace, const QStringList& identifiers, ITransferView& view,
                      const IAbortable& abortRequest);

/// Of the archives and the order files, in bytes.
qint64 GetNeededSpace(const QString& workspace, const QStringList& identifiers);
