#pragma once

#include <QColor>
#include <QString>

#include <compare>
#include <optional>

/// A window colour, $00BBGGRR. Values above $00FFFFFF stand for system colours.
struct TColor {
  quint32 Value = 0;
  static constexpr TColor FromRgb(int red, int green, int blue) {
    return {static_cast<quint32>(red) | static_cast<quint32>(green) << 8 | static_cast<quint32>(blue) << 16};
  }
  constexpr auto operator<=>(const TColor&) const = default;
};

/// A pixel, AARRGGBB, alpha not premultiplied.
struct TColor32 {
  quint32 Value = 0;
  static constexpr TColor32 FromArgb(int alpha, int red, int green, int blue) {
    return {static_cast<quint32>(alpha) << 24 | static_cast<quint32>(red) << 16 |
            static_cast<quint32>(green) << 8 | static_cast<quint32>(blue)};
  }
  constexpr int Alpha() const { return static_cast<int>(Value >> 24); }
  constexpr int Red() const { return static_cast<int>(Value >> 16 & 255); }
  constexpr int Green() const { return static_cast<int>(Value >> 8 & 255); }
  constexpr int Blue() const { return static_cast<int>(Value & 255); }
  constexpr auto operator<=>(const TColor32&) const = default;
};

/// The colour that is shown: system colours become those of the program's palette.
TColor ResolveColor(TColor color);
TColor32 ToColor32(TColor color, int alpha = 255);
TColor ToColor(TColor32 color);
QColor ToQColor(TColor color);
TColor FromQColor(const QColor& color);

/// "clWhite" and its like in any case, decimal, or "$" with hex digits ($00BBGGRR).
std::optional<TColor> TextToColor(const QString& text);
/// The name where there is one, else "$" and eight digits.
QString ColorToText(TColor color);
/// "$" and eight digits, as documents store both kinds.
QString ColorToHex(quint32 value);
/// "RRGGBB", with or without "#", as web pages and some project files write it.
std::optional<TColor> HtmlToColor(const QString& text);
QString ColorToHtml(TColor color);
