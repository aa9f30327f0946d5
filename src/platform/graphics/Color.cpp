/*
 * Converts colours between palette, text, HTML and pixel forms. A TColor holds blue, green, red
 * from the high byte down, or a system colour's index under a top byte of 0xFF; a TColor32 holds
 * alpha, red, green, blue. Conversions to pixels, QColor and HTML first resolve system colours
 * through the current palette, so their result can change with the theme, whereas the text forms
 * keep the index. Reading text gives nothing where it does not fit.
 */
#include "platform/graphics/Color.h"

#include "platform/text/Numbers.h"

#include <QGuiApplication>
#include <QPalette>

#include <algorithm>
#include <iterator>

namespace {

// Values from here up name a system colour by their low byte.
constexpr quint32 SystemColors = 0xFF000000;

struct TNamedColor {
  const char* Name;
  quint32 Value;
};

// Plain colours have red in the lowest byte, so clRed is 0x0000FF. clNone and clDefault lie below
// SystemColors and therefore resolve by their low 24 bits, to white and black.
constexpr TNamedColor NamedColors[] = {
    {"clBlack", 0x000000},
    {"clMaroon", 0x000080},
    {"clGreen", 0x008000},
    {"clOlive", 0x008080},
    {"clNavy", 0x800000},
    {"clPurple", 0x800080},
    {"clTeal", 0x808000},
    {"clGray", 0x808080},
    {"clSilver", 0xC0C0C0},
    {"clRed", 0x0000FF},
    {"clLime", 0x00FF00},
    {"clYellow", 0x00FFFF},
    {"clBlue", 0xFF0000},
    {"clFuchsia", 0xFF00FF},
    {"clAqua", 0xFFFF00},
    {"clWhite", 0xFFFFFF},
    {"clMoneyGreen", 0xC0DCC0},
    {"clSkyBlue", 0xF0CAA6},
    {"clCream", 0xF0FBFF},
    {"clMedGray", 0xA4A0A0},
    {"clNone", 0x1FFFFFFF},
    {"clDefault", 0x20000000},
    {"clScrollBar", SystemColors | 0},
    {"clBackground", SystemColors | 1},
    {"clActiveCaption", SystemColors | 2},
    {"clInactiveCaption", SystemColors | 3},
    {"clMenu", SystemColors | 4},
    {"clWindow", SystemColors | 5},
    {"clWindowFrame", SystemColors | 6},
    {"clMenuText", SystemColors | 7},
    {"clWindowText", SystemColors | 8},
    {"clCaptionText", SystemColors | 9},
    {"clActiveBorder", SystemColors | 10},
    {"clInactiveBorder", SystemColors | 11},
    {"clAppWorkSpace", SystemColors | 12},
    {"clHighlight", SystemColors | 13},
    {"clHighlightText", SystemColors | 14},
    {"clBtnFace", SystemColors | 15},
    {"clBtnShadow", SystemColors | 16},
    {"clGrayText", SystemColors | 17},
    {"clBtnText", SystemColors | 18},
    {"clInactiveCaptionText", SystemColors | 19},
    {"clBtnHighlight", SystemColors | 20},
    {"cl3DDkShadow", SystemColors | 21},
    {"cl3DLight", SystemColors | 22},
    {"clInfoText", SystemColors | 23},
    {"clInfoBk", SystemColors | 24},
    {"clHotLight", SystemColors | 26},
    {"clGradientActiveCaption", SystemColors | 27},
    {"clGradientInactiveCaption", SystemColors | 28},
    {"clMenuHighlight", SystemColors | 29},
    {"clMenuBar", SystemColors | 30},
};

/// What plays each system colour's role in the palette, by the system's own index.
struct TPaletteRole {
  QPalette::ColorGroup Group;
  QPalette::ColorRole Role;
};

// The position is the index, so entries must not be moved or left out; 25 has no name above but
// keeps its place to hold the later ones in line.
constexpr TPaletteRole PaletteRoles[] = {
    {QPalette::Active, QPalette::Mid},              // scroll bar
    {QPalette::Active, QPalette::Dark},             // desktop
    {QPalette::Active, QPalette::Highlight},        // active caption
    {QPalette::Inactive, QPalette::Window},         // inactive caption
    {QPalette::Active, QPalette::Window},           // menu
    {QPalette::Active, QPalette::Base},             // window
    {QPalette::Active, QPalette::Shadow},           // window frame
    {QPalette::Active, QPalette::WindowText},       // menu text
    {QPalette::Active, QPalette::Text},             // window text
    {QPalette::Active, QPalette::HighlightedText},  // caption text
    {QPalette::Active, QPalette::Window},           // active border
    {QPalette::Inactive, QPalette::Window},         // inactive border
    {QPalette::Active, QPalette::Dark},             // application workspace
    {QPalette::Active, QPalette::Highlight},        // highlight
    {QPalette::Active, QPalette::HighlightedText},  // highlighted text
    {QPalette::Active, QPalette::Button},           // button face
    {QPalette::Active, QPalette::Dark},             // button shadow
    {QPalette::Disabled, QPalette::Text},           // grey text
    {QPalette::Active, QPalette::ButtonText},       // button text
    {QPalette::Inactive, QPalette::WindowText},     // inactive caption text
    {QPalette::Active, QPalette::Light},            // button highlight
    {QPalette::Active, QPalette::Shadow},           // dark shadow
    {QPalette::Active, QPalette::Midlight},         // light
    {QPalette::Active, QPalette::ToolTipText},      // hint text
    {QPalette::Active, QPalette::ToolTipBase},      // hint
    {QPalette::Active, QPalette::Button},           // not in use
    {QPalette::Active, QPalette::Link},             // hot light
    {QPalette::Active, QPalette::Highlight},        // gradient of the active caption
    {QPalette::Inactive, QPalette::Window},         // gradient of the inactive caption
    {QPalette::Active, QPalette::Highlight},        // chosen menu entry
    {QPalette::Active, QPalette::Window},           // menu bar
};

std::optional<quint32> SixHexDigits(const QString& text) {
  // The check comes first because toUInt alone would also take a sign or a 0x prefix. Short forms
  // such as F00 are refused.
  if (text.size() != 6 || !std::ranges::all_of(text, [](QChar c) {
        return (c >= u'0' && c <= u'9') || (c >= u'a' && c <= u'f') || (c >= u'A' && c <= u'F');
      }))
    return {};
  return text.toUInt(nullptr, 16);
}

// Its own inverse, so it serves both directions; green and the top byte stay. 0x00FF8000 becomes
// 0x000080FF.
constexpr quint32 SwapRedAndBlue(quint32 value) {
  return (value & 0xFF00FF00) | (value >> 16 & 0xFF) | (value & 0xFF) << 16;
}

}  // namespace

TColor ResolveColor(TColor color) {
  if (color.Value < SystemColors) return {color.Value & 0xFFFFFF};
  // clBtnFace, 0xFF00000F, gives index 15 and so the active Button role. Indices past the table
  // give a default TColor.
  const size_t index = color.Value & 0xFF;
  if (index >= std::size(PaletteRoles)) return {};
  const auto [group, role] = PaletteRoles[index];
  // Asked anew on each call, so a changed palette takes effect at once. Without an application a
  // default palette stands in.
  return FromQColor((qGuiApp ? QGuiApplication::palette() : QPalette()).color(group, role));
}

// The resolved colour has an empty top byte, into which alpha is merged. Alpha must lie from 0 to
// 255: 256 would be shifted out and leave 0.
TColor32 ToColor32(TColor color, int alpha) {
  return {SwapRedAndBlue(ResolveColor(color).Value) | static_cast<quint32>(alpha) << 24};
}

// Alpha is dropped, or an opaque pixel's 0xFF would turn the result into a system colour.
TColor ToColor(TColor32 color) { return {SwapRedAndBlue(color.Value) & 0xFFFFFF}; }

QColor ToQColor(TColor color) { return QColor::fromRgb(ToColor32(color).Value); }

TColor FromQColor(const QColor& color) { return ToColor({color.rgb()}); }

std::optional<TColor> TextToColor(const QString& text) {
  const QString wanted = text.trimmed();
  for (const auto& [name, value] : NamedColors)
    if (wanted.compare(QLatin1String(name), Qt::CaseInsensitive) == 0) return TColor{value};
  // Old files hold system colours also as negative numbers.
  const std::optional<qint64> number = TextToInteger(wanted);
  // The range takes in both signed and unsigned 32-bit spellings. The cast wraps negative ones:
  // -16777201 becomes 0xFF00000F, which is clBtnFace.
  if (!number || *number < std::numeric_limits<qint32>::min() ||
      *number > std::numeric_limits<quint32>::max())
    return {};
  return TColor{static_cast<quint32>(*number)};
}

// The whole value is compared, unresolved, so a system colour is written by its name and not as
// the shade it has at present.
QString ColorToText(TColor color) {
  for (const auto& [name, value] : NamedColors)
    if (value == color.Value) return QLatin1String(name);
  return ColorToHex(color.Value);
}

QString ColorToHex(quint32 value) {
  // Padded to eight digits: 0x1234 gives $00001234.
  return u'$' + QString::number(value, 16).toUpper().rightJustified(8, u'0');
}

std::optional<TColor> HtmlToColor(const QString& text) {
  const QString digits = text.trimmed();
  // One leading # is optional. HTML puts red first, so #FF8000 is read as 0xFF8000 and swapped to
  // 0x0080FF.
  const auto value = SixHexDigits(digits.startsWith(u'#') ? digits.mid(1) : digits);
  if (!value) return {};
  return TColor{SwapRedAndBlue(*value)};
}

QString ColorToHtml(TColor color) {
  // Alpha 0 keeps the top byte out of the digits. clNavy, 0x800000, swaps to 0x80 and is padded to
  // 000080; no # is written.
  return QString::number(ToColor32(color, 0).Value, 16).toUpper().rightJustified(6, u'0');
}
