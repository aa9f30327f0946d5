#pragma once

#include "catalogue/types/PageType.h"
#include "foundation/core/ValueObject.h"

/// Sections: the runs of pages of one kind that an article is made of. Lengths are tenths of a millimetre.

struct TDefMargins {
  QString TypeName;  ///< the kind of margin, a word of the catalogue
  int Top = 0, Bottom = 0, Left = 0, Right = 0;

  static TDefMargins New(const QString& typeName) { return {.TypeName = typeName}; }
  bool IsEmpty() const { return Top == 0 && Bottom == 0 && Left == 0 && Right == 0; }
};

class TDefArticleBaseSection : public TValueObject {
  VALUE(TPageType, TypeName)
  VALUE(int, Width)
  VALUE(int, Height)
  VALUE(int, Dpi)
  VALUE(int, Quantity)  ///< of pages
};

/// A single photo, whose width may lie in a range; 0 leaves an end open.
class TDefArticleImageSection : public TDefArticleBaseSection {
  VALUE(int, WidthMax)
  VALUE(int, WidthMin)
};

/// Pages that begin with a template.
class TDefArticleTemplateSection : public TDefArticleBaseSection {
  VALUE(TDefMargins, Margin)
  VALUE(QString, Template)  ///< empty when none
};

class TDefArticleCoverSection : public TDefArticleTemplateSection {
  VALUE(bool, FixedSize)
  VALUE(int, Spine)
};

class TDefArticlePageSection : public TDefArticleTemplateSection {
  VALUE(QString, SheetTemplate)  ///< empty when none
};
