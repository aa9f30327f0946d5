#include "document/text/dtpFontManager.h"

#include "document/shapes/dtpBytes.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr quint16 Version = 256;

/// Coordinates are stored in 16.16 fixed point.
double ReadCoordinate(TByteReader& reader) { return reader.Integer() / 65536.0; }
void WriteCoordinate(TByteWriter& writer, double value) {
  // The clamp keeps the product within 32 bits: 32767 * 65536 is 2147418112. A value of 1.5 is
  // stored as 98304.
  writer.Integer(static_cast<qint32>(std::nearbyint(std::clamp(value, -32767.0, 32767.0) * 65536)));
}

/// In thousandths of the font's height.
int ReadMeasure(TByteReader& reader) {
  constexpr int largest = 32767;
  const int value = reader.Integer();
  // The bound also keeps sums such as ascent plus descent far from overflowing.
  if (value < -largest || value > largest) throw EDamagedBytes("Font file is corrupt or incorrect");
  return value;
}

TPolygon ReadPolygon(TByteReader& reader) {
  // A contour takes at least the 4 bytes of its own count, and a point takes 8, two integers.
  TPolygon polygon(static_cast<size_t>(reader.Count(4)));
  for (TContour& contour : polygon) {
    contour.resize(static_cast<size_t>(reader.Count(8)));
    for (QPointF& point : contour) {
      const double x = ReadCoordinate(reader);
      point = {x, ReadCoordinate(reader)};
    }
  }
  return polygon;
}

void WritePolygon(TByteWriter& writer, const TPolygon& polygon) {
  writer.Integer(static_cast<qint32>(polygon.size()));
  for (const TContour& contour : polygon) {
    writer.Integer(static_cast<qint32>(contour.size()));
    for (const QPointF point : contour) {
      WriteCoordinate(writer, point.x());
      WriteCoordinate(writer, point.y());
    }
  }
}

std::shared_ptr<TdtpFont> ReadFont(TByteReader& reader) {
  const QString name = reader.Text();
  const TFontStyles style(reader.Byte());
  const int ascent = ReadMeasure(reader), descent = ReadMeasure(reader);
  reader.Integer();  // how many texts used it then
  auto font = std::make_shared<TdtpFont>(name, style, ascent, descent);
  // The character, six measures and the outline flag, 27 bytes; an outline comes on top. When a
  // character occurs twice, the later glyph stays.
  constexpr int glyphSize = 2 + 6 * 4 + 1;
  for (int left = reader.Count(glyphSize); left > 0; --left) {
    const QChar character = reader.Word();
    TdtpGlyph glyph;
    for (int* value : {&glyph.IncX, &glyph.IncY, &glyph.BlackBoxLeft, &glyph.BlackBoxTop,
                       &glyph.BlackBoxWidth, &glyph.BlackBoxHeight})
      *value = ReadMeasure(reader);
    if (reader.Byte() != 0) glyph.Polygon = ReadPolygon(reader);
    font->AddGlyph(character, std::move(glyph));
  }
  return font;
}

void WriteFont(TByteWriter& writer, const TdtpFont& font, qint32 users) {
  writer.Text(font.Name());
  writer.Byte(static_cast<quint8>(font.Style()));
  writer.Integer(font.Ascent());
  writer.Integer(font.Descent());
  writer.Integer(users);
  writer.Integer(static_cast<qint32>(font.Glyphs().size()));
  for (const auto& [character, glyph] : font.Glyphs()) {
    writer.Word(character);
    for (const int value : {glyph.IncX, glyph.IncY, glyph.BlackBoxLeft, glyph.BlackBoxTop,
                            glyph.BlackBoxWidth, glyph.BlackBoxHeight})
      writer.Integer(value);
    // Blanks end with this flag, without even a count of contours.
    writer.Byte(glyph.Polygon.empty() ? 0 : 1);
    if (!glyph.Polygon.empty()) WritePolygon(writer, glyph.Polygon);
  }
}

}  // namespace

std::shared_ptr<TdtpFont> TdtpFontManager::FontByNameAndStyle(const QString& name, TFontStyles style) {
  if (name.isEmpty()) return nullptr;
  for (TEntry& entry : FFonts) {
    // Name and style must match exactly, and the first match wins.
    if (entry.Font->Name() != name || entry.Font->Style() != style) continue;
    // Not before: most documents are opened without a look at their texts.
    if (std::exchange(entry.MayHoldStandIns, false)) entry.Font->ReplaceStandIns();
    return entry.Font;
  }
  // The font is made before the list grows, so a raised error leaves the list unchanged.
  return FFonts.emplace_back(std::make_shared<TdtpFont>(name, style), false).Font;
}

void TdtpFontManager::LoadFromStream(const QByteArray& bytes) {
  TByteReader reader(bytes);
  // Nine bytes are the least there can be: 3 for the mark, 2 for the version, 4 for the count.
  if (reader.Left() < 9 || reader.Raw(3) != "FNT") throw EDamagedBytes("Font file is corrupt or incorrect");
  if (reader.Word() != Version) throw EDamagedBytes("Font file has unknown version");
  // Fonts gather here first and join the list only when the last one was read without an error.
  std::vector<TEntry> loaded;
  constexpr int fontSize = 4 + 1 + 4 * 4;
  for (int left = reader.Count(fontSize); left > 0; --left) loaded.emplace_back(ReadFont(reader), true);
  FFonts.insert(FFonts.end(), loaded.begin(), loaded.end());
}

QByteArray TdtpFontManager::SaveToStream(bool allTextsKnown) {
  std::erase_if(FFonts, [&](const TEntry& entry) {
    // A count of 1 means that only this list holds the font. Unused fonts from the system always
    // go; loaded ones go only when all texts are known. They leave the list itself, not just the
    // saved bytes.
    return entry.Font.use_count() == 1 && (allTextsKnown || !entry.IsLoaded);
  });
  TByteWriter writer;
  writer.Raw("FNT");
  writer.Word(Version);
  writer.Integer(static_cast<qint32>(FFonts.size()));
  // The list's own hold is not a user, hence one less.
  for (const TEntry& entry : FFonts)
    WriteFont(writer, *entry.Font, static_cast<qint32>(entry.Font.use_count() - 1));
  return writer.Result();
}

TdtpFontManager& SystemFonts() {
  // Made at a thread's first call and destroyed when the thread ends, so the reference must not
  // outlive it.
  thread_local TdtpFontManager fonts;
  return fonts;
}
