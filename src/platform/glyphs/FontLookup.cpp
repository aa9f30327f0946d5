#include "platform/glyphs/FontLookup.h"

#include "platform/glyphs/GlyphSource.h"

#include <fontconfig/fontconfig.h>

#include <QFile>
#include <QtEndian>

#include <algorithm>
#include <memory>

namespace {

/// Which installed face stands for a font of Windows, and the line metrics of the font itself: those decide
/// where the lines of a stored text lie.
struct TStandIn {
  const char* Windows;
  const char* Installed;
  // FindFont copies both unchanged into the result, zeros included.
  int Ascent, Descent;
};
// The order counts where a font has several rows: for Georgia, Gelasio is tried before DejaVu
// Serif Condensed.
constexpr TStandIn StandIns[] = {
    {"Arial", "Liberation Sans", 1854, 434},
    {"Arial Narrow", "Liberation Sans Narrow", 0, 0},
    {"Calibri", "Carlito", 1950, 550},
    {"Cambria", "Caladea", 1946, 455},
    {"Comic Sans MS", "Comic Neue", 2257, 597},
    {"Courier New", "Liberation Mono", 1705, 615},
    {"Georgia", "Gelasio", 1878, 449},
    {"Georgia", "DejaVu Serif Condensed", 1878, 449},
    {"Helvetica", "Liberation Sans", 1854, 434},
    {"MS Sans Serif", "Liberation Sans", 0, 0},
    {"Segoe UI", "Liberation Sans", 2210, 514},
    {"Tahoma", "DejaVu Sans Condensed", 2049, 423},
    {"Times New Roman", "Liberation Serif", 1825, 443},
    {"Trebuchet MS", "Liberation Sans", 1923, 455},
    {"Verdana", "DejaVu Sans", 2059, 430},
};

struct TFree {
  void operator()(FcPattern* value) const { FcPatternDestroy(value); }
  void operator()(FcFontSet* value) const { FcFontSetDestroy(value); }
  void operator()(FcObjectSet* value) const { FcObjectSetDestroy(value); }
  void operator()(FcCharSet* value) const { FcCharSetDestroy(value); }
};
template <class T>
using TOwned = std::unique_ptr<T, TFree>;

bool Same(const QString& left, const QString& right) { return left.compare(right, Qt::CaseInsensitive) == 0; }

// A face may carry several family names; an index past the last gives an empty string, which ends
// the loop in HasFamily.
QString FamilyName(const FcPattern* font, int index) {
  FcChar8* name = nullptr;
  if (FcPatternGetString(font, FC_FAMILY, index, &name) != FcResultMatch) return {};
  return QString::fromUtf8(reinterpret_cast<const char*>(name));
}

bool HasFamily(const FcPattern* font, const QString& family) {
  for (int i = 0;; ++i) {
    const QString name = FamilyName(font, i);
    if (name.isEmpty()) return false;
    if (Same(name, family)) return true;
  }
}

// A failed lookup leaves the value untouched, so the caller's default comes back.
int Number(const FcPattern* font, const char* object, int missing) {
  int value = missing;
  FcPatternGetInteger(font, object, 0, &value);
  return value;
}

/// The system's rules may have marked a face as bold or slanted that a drawing program is to make so.
bool IsSynthetic(const FcPattern* font, const char* object) {
  // A value other than a plain false counts as synthetic, so a slanting matrix does too; an absent
  // one does not.
  FcValue value;
  return FcPatternGet(font, object, 0, &value) == FcResultMatch && !(value.type == FcTypeBool && !value.u.b);
}

TOwned<FcPattern> Pattern(const QString& family, bool bold, bool italic) {
  TOwned<FcPattern> pattern(FcPatternCreate());
  // Fontconfig copies the string, so the temporary bytes may die with the statement.
  FcPatternAddString(pattern.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(family.toUtf8().constData()));
  FcPatternAddInteger(pattern.get(), FC_WEIGHT, bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
  FcPatternAddInteger(pattern.get(), FC_SLANT, italic ? FC_SLANT_ITALIC : FC_SLANT_ROMAN);
  FcPatternAddBool(pattern.get(), FC_OUTLINE, FcTrue);
  FcPatternAddBool(pattern.get(), FC_SCALABLE, FcTrue);
  return pattern;
}

std::optional<TFontFile> Describe(const FcPattern* font, bool bold, bool italic) {
  FcChar8* path = nullptr;
  if (!font || FcPatternGetString(font, FC_FILE, 0, &path) != FcResultMatch) return {};
  TFontFile file;
  file.Path = reinterpret_cast<const char*>(path);
  file.Index = Number(font, FC_INDEX, 0);
  file.Family = FamilyName(font, 0);
  // Asked for bold, a face of regular weight (80) is below demibold (180) and lacks it; a demibold
  // one passes as bold.
  file.LacksBold = bold && (Number(font, FC_WEIGHT, FC_WEIGHT_REGULAR) < FC_WEIGHT_DEMIBOLD ||
                            IsSynthetic(font, FC_EMBOLDEN));
  file.LacksItalic =
      italic && (Number(font, FC_SLANT, FC_SLANT_ROMAN) == FC_SLANT_ROMAN || IsSynthetic(font, FC_MATRIX));
  return file;
}

/// Bitmaps and coloured pictures have no outlines that a text could be made of.
bool HasOutlines(const FcPattern* font) {
  // A pattern without the outline entry counts as having none, so lists made for this test must
  // ask for both entries.
  FcBool outlined = FcFalse, coloured = FcFalse;
  FcPatternGetBool(font, FC_OUTLINE, 0, &outlined);
  FcPatternGetBool(font, FC_COLOR, 0, &coloured);
  return outlined && !coloured;
}

/// The first face with outlines that suits, the most similar first, as the system's own rules order them.
template <class TSuits>
std::optional<TFontFile> FindStandIn(const QString& family, bool bold, bool italic, TSuits suits) {
  const TOwned<FcPattern> wanted = Pattern(family, bold, italic);
  // The system's rules add their replacement families here, which FindInstalledFont deliberately
  // leaves out.
  FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());
  FcResult result;
  // The FcFalse keeps faces that add no new characters in the list; trimmed, it could lack the
  // very face that suits.
  const TOwned<FcFontSet> fonts(FcFontSort(nullptr, wanted.get(), FcFalse, nullptr, &result));
  for (int i = 0; fonts && i < fonts->nfont; ++i)
    if (HasOutlines(fonts->fonts[i]) && suits(fonts->fonts[i]))
      return Describe(fonts->fonts[i], bold, italic);
  return {};
}

bool IsTrueType(const FcPattern* font) {
  FcChar8* format = nullptr;
  return FcPatternGetString(font, FC_FONTFORMAT, 0, &format) == FcResultMatch &&
         qstrcmp(reinterpret_cast<const char*>(format), "TrueType") == 0;
}

/// Some fonts of signs have an ordinary table of characters; only the class that their maker gave them tells.
/// It is read from its place in the file, for opening hundreds of faces would hold the window.
bool IsOfSymbolicClass(const FcPattern* font) {
  // The file begins with 12 bytes that hold the number of tables at offset 4. Then follow entries
  // of 16 bytes, with the name first and the table's position at offset 8, all big-endian. With 17
  // tables, 272 bytes are read. A file that ends too early gives false.
  constexpr int entrySize = 16, classAt = 30, symbolic = 12;
  FcChar8* path = nullptr;
  if (FcPatternGetString(font, FC_FILE, 0, &path) != FcResultMatch) return false;
  QFile file(QFile::decodeName(reinterpret_cast<const char*>(path)));
  if (!file.open(QIODevice::ReadOnly)) return false;
  const QByteArray head = file.read(12);
  if (head.size() < 12) return false;
  const QByteArray tables = file.read(entrySize * qFromBigEndian<quint16>(head.constData() + 4));
  for (qsizetype at = 0; at + entrySize <= tables.size(); at += entrySize)
    if (tables.sliced(at, 4) == "OS/2")
      return file.seek(qint64{qFromBigEndian<quint32>(tables.constData() + at + 8)} + classAt) &&
             file.read(1) == QByteArray(1, symbolic);
  return false;
}

}  // namespace

std::optional<TFontFile> FindInstalledFont(const QString& family, bool bold, bool italic) {
  const TOwned<FcPattern> wanted = Pattern(family, bold, italic);
  FcDefaultSubstitute(wanted.get());
  FcResult result;
  const TOwned<FcPattern> font(FcFontMatch(nullptr, wanted.get(), &result));
  // FcFontMatch returns the nearest face even when the family is not installed, so the name has to
  // be compared.
  if (!font || !HasFamily(font.get(), family) || !HasOutlines(font.get())) return {};
  auto file = Describe(font.get(), bold, italic);
  // The face may list another of its names first; the caller gets back the one it asked for.
  if (file) file->Family = family;
  return file;
}

std::optional<TFontFile> FindFont(const QString& family, bool bold, bool italic) {
  if (auto file = FindInstalledFont(family, bold, italic)) return file;
  for (const TStandIn& standIn : StandIns) {
    if (!Same(family, QString::fromLatin1(standIn.Windows))) continue;
    // The result bears the installed name: without Arial it says "Liberation Sans", with the line
    // metrics 1854 and 434 of Arial.
    if (auto file = FindInstalledFont(QString::fromLatin1(standIn.Installed), bold, italic)) {
      file->Ascent = standIn.Ascent;
      file->Descent = standIn.Descent;
      return file;
    }
  }
  // TrueType faces go first even if another format is more similar; the second search takes
  // whatever has outlines.
  if (auto file = FindStandIn(family, bold, italic, IsTrueType)) return file;
  return FindStandIn(family, bold, italic, [](const FcPattern*) { return true; });
}

bool IsFontOfSigns(const QString& family) {
  const TOwned<FcPattern> wanted(FcPatternCreate());
  FcPatternAddString(wanted.get(), FC_FAMILY, reinterpret_cast<const FcChar8*>(family.toUtf8().constData()));
  const TOwned<FcObjectSet> objects(FcObjectSetBuild(FC_FILE, FC_SYMBOL, nullptr));
  const TOwned<FcFontSet> fonts(FcFontList(nullptr, wanted.get(), objects.get()));
  // One face of signs is enough for the family, and an unknown family gives false. The file is
  // opened only when the flag has not already decided.
  return fonts && std::any_of(fonts->fonts, fonts->fonts + fonts->nfont, [](const FcPattern* font) {
           FcBool hasTableOfSigns = FcFalse;
           FcPatternGetBool(font, FC_SYMBOL, 0, &hasTableOfSigns);
           return hasTableOfSigns || IsOfSymbolicClass(font);
         });
}

std::optional<TFontFile> FindFontWith(char32_t character, const QString& family, bool bold, bool italic) {
  return FindStandIn(family, bold, italic, [character](const FcPattern* font) {
    // The set belongs to the pattern and must not be freed here.
    FcCharSet* characters = nullptr;
    return FcPatternGetCharSet(font, FC_CHARSET, 0, &characters) == FcResultMatch &&
           FcCharSetHasChar(characters, character);
  });
}

QStringList FontFamilies() {
  const TOwned<FcPattern> all(FcPatternCreate());
  // The listed patterns hold just the entries named here, and HasOutlines needs the last two.
  const TOwned<FcObjectSet> objects(FcObjectSetBuild(FC_FAMILY, FC_OUTLINE, FC_COLOR, nullptr));
  const TOwned<FcFontSet> fonts(FcFontList(nullptr, all.get(), objects.get()));
  QStringList families;
  for (int i = 0; fonts && i < fonts->nfont; ++i)
    if (HasOutlines(fonts->fonts[i])) families += FamilyName(fonts->fonts[i], 0);
  for (const TStandIn& standIn : StandIns)
    if (families.contains(QString::fromLatin1(standIn.Installed)))
      families += QString::fromLatin1(standIn.Windows);
  families.removeAll(QString());
  // Spellings that differ only in case must end up side by side for std::unique. The second
  // comparison fixes which one stays: of "Arial" and "arial" the first.
  std::ranges::sort(families, [](const QString& left, const QString& right) {
    const int order = left.compare(right, Qt::CaseInsensitive);
    return order != 0 ? order < 0 : left < right;
  });
  families.erase(std::unique(families.begin(), families.end(), Same), families.end());
  return families;
}
