#pragma once

#include <QSize>
#include <QString>

#include <functional>

void LogContent(const QString& method, const QString& message);

/// Runs work that needs a picture file. When it raises, the customer is told that the picture cannot be used,
/// and the result is false.
bool TryWithPicture(const QString& method, const std::function<void()>& work);

/// The size of a picture that can be shown; any other raises.
QSize RequirePicture(const QString& file);
