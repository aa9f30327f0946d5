#pragma once

#include <QString>

#include <initializer_list>
#include <variant>

/// One value for a placeholder of Format.
using TFormatValue = std::variant<QString, qint64, double>;

/// Whose decimal separator a "%.2f" gets: files and services always have the point, people their own.
enum class TNumberStyle { Invariant, User };

/// Fills a pattern with %s, %d, %u, %x, %f, %g, %P, widths and precisions ("%12s", "%-5d", "%.4d", "%.2f"),
/// indexed forms ("%3:d", the next one takes value 4) and "%%". Patterns come from translations, so a
/// placeholder without a fitting value never crashes: it stays in the text as it stands.
QString Format(const QString& pattern, std::initializer_list<TFormatValue> values,
               TNumberStyle style = TNumberStyle::Invariant);
