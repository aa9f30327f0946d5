#pragma once

#include <QString>

#include <functional>

/// Runs a conversion; whatever it raises is logged and goes on as EProjectConversionError.
void RunConversion(const QString& className, const QString& projectFilename,
                   const std::function<void()>& convert);
