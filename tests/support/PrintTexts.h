#pragma once

#include <QString>

#include <ostream>

/// Failed comparisons show texts as texts. Every test has this through the shared precompiled header.
inline void PrintTo(const QString& text, std::ostream* out) { *out << '"' << text.toStdString() << '"'; }
inline void PrintTo(const QByteArray& bytes, std::ostream* out) { *out << '"' << bytes.toStdString() << '"'; }
