#pragma once

#include <QPointF>
#include <QString>
#include <QStringList>

#include <memory>
#include <stdexcept>
#include <vector>

class EGlyphError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// One step of a contour: a straight line to `End`, or a quadratic curve that `Control` draws to itself.
struct TGlyphStep {
  bool IsCurve = false;
  QPointF Control, End;
};

struct TGlyphContour {
  QPointF Start;
  std::vector<TGlyphStep> Steps;  ///< the last one ends at the start
};

/// A character at an em of 1000 units. Y grows downwards from the base line, but for the origin, which is the
/// ink's left edge and its height above the base line.
struct TGlyphData {
  int AdvanceX = 0, AdvanceY = 0;
  int OriginX = 0, OriginY = 0;
  int BoxWidth = 0, BoxHeight = 0;
  std::vector<TGlyphContour> Contours;  ///< none for a blank
};

/// The outlines of one installed face. Documents name fonts of Windows; where such a font is missing, a face
/// of the same widths takes its place, and a bold or italic style that no face has is made from the plain
/// one. A source belongs to the thread that opened it.
class TGlyphSource {
 public:
  /// Raises EGlyphError when no font at all is installed.
  static std::shared_ptr<TGlyphSource> Open(const QString& family, bool bold = false, bool italic = false);
  /// Null where the family itself is not installed, whatever would stand in for it, or cannot be read.
  static std::shared_ptr<TGlyphSource> OpenInstalled(const QString& family, bool bold, bool italic);
  virtual ~TGlyphSource() = default;

  /// The family that was really found.
  virtual QString Family() const = 0;
  /// Above and below the base line, as Windows spaces lines of this font.
  virtual int Ascent() const = 0;
  virtual int Descent() const = 0;

  virtual bool Has(char32_t character) const = 0;
  /// A character that the face lacks comes from another face that has it, else it is the face's empty box.
  virtual TGlyphData Glyph(char32_t character) const = 0;
};

/// What a font list offers: every installed outline family, and the fonts of Windows that a face of the same
/// widths stands for. Sorted without regard to case.
QStringList FontFamilies();
