#pragma once

#include <QString>

#include <optional>

class QToolButton;
class TThumbnailList;

enum class TZoom { Out, In };

/// Gives a list of tiles one column more or less; the list tells ColumnsChanged, as it does for the wheel.
/// With `userError` the customer sees a failure as that error.
QToolButton* NewZoomButton(TThumbnailList& list, TZoom direction, const QString& name, const QString& hint,
                           std::optional<int> userError = {});
