#pragma once

#include "document/model/dtpPage.h"

/// Where a shape is to stand on its page, across, down or both: Qt::AlignLeft | Qt::AlignVCenter.
///
/// Moves each selected shape that may be moved. On the double pages of books it stays on its half, unless
/// `wholeSheet` is set.
void AlignToPage(TdtpPage& page, Qt::Alignment where, bool wholeSheet);
