#pragma once

#include "foundation/core/Exceptions.h"
#include "platform/graphics/Color.h"

#include <array>

/// Small kinds and records of the project model.

/// Sizes and shapes of the elements of a photo wall.
enum TElementSize { esMini, esMedium, esMaxi };
enum TElementAlignment { eaLandscape, eaPortrait, eaQuadratic };

namespace TElementSizeHelper {
QString ToString(TElementSize size);  ///< as customers read it
}

enum TTemplateOrientation { toLandscape, toPortrait };

/// Corrections of a print; 0 is none.
enum TImageEffect { ieBrightness, ieContrast, ieSaturation };
using TImageEffects = std::array<int, 3>;

/// Texts of a calendar's month that have a colour of their own.
enum TColoredCalendarElements {
  cceHeader,
  cceLegal,
  cceRegional,
  cceSaturday,
  cceSpecial,
  cceStandard,
  cceSunday
};
using TSpecialCalendarColors = std::array<TColor, 7>;

/// Whose holidays a German calendar shows. Files hold the number.
enum TGermanyState {
  gsAll,
  gsBadenWürttemberg,
  gsBayern,
  gsBerlin,
  gsBrandenburg,
  gsBremen,
  gsHamburg,
  gsHessen,
  gsMecklenburgVorpommern,
  gsNiedersachsen,
  gsNordrheinWestfalen,
  gsRheinlandPfalz,
  gsSaarland,
  gsSachsen,
  gsSachsenAnhalt,
  gsSchleswigHolstein,
  gsThüringen
};

/// What is printed of a photo, in its stored pixels.
struct TImageCrop {
  int Angle = 0, Bottom = 0, Left = 0, Right = 0, Top = 0;
  bool operator==(const TImageCrop&) const = default;
};

/// One print of a photo.
struct TBasePrintArticleData {
  QString Article;
  TImageCrop Crop;
  int Dpi = 0;
  bool Enhanced = false;
  QString FileId;  ///< names the photo's file in the project's folder; no two prints of a project share one
  int Height = 0;
  QString OriginalFilename;  ///< what the customer chose
  bool Quality = false;
  int Quantity = 0;
  int Width = 0;
  bool operator==(const TBasePrintArticleData&) const = default;
};

/// The frame into which the photo of a decor poster is set.
struct TDecorposterTemplate {
  int Height = 0;
  QString Id;
  int Left = 0;
  QString Name;
  TTemplateOrientation Orientation = toLandscape;
  int Top = 0;
  int Width = 0;
  bool operator==(const TDecorposterTemplate&) const = default;
};

class EProjectArticleNotFound : public ESystemException {
 public:
  EProjectArticleNotFound(const QString& projectId, const QString& articleId);
  const QString& ProjectId() const { return FProjectId; }
  const QString& ArticleId() const { return FArticleId; }
  QString GetMessageForCreateLog() const override;

 private:
  QString FProjectId, FArticleId;
};

EXCEPTION_CLASS(EWrongArticleType, ESourceException);
EXCEPTION_CLASS(EArticleNoSectionsFound, ESourceException);
EXCEPTION_CLASS(EWrongSectionType, ESourceException);
EXCEPTION_CLASS(ESectionNotFound, ESourceException);
