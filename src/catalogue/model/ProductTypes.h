#pragma once

#include "catalogue/types/PageType.h"

/// The closed vocabularies of the catalogue. Catalogue, projects and the portal hold the words; everything
/// else uses these types. Kinds of pages are in PageType.h.

enum TProductGroup {
  prgDigitalPhotoBook,
  prgPhotobook,
  prgCanvas,
  prgPhoto,
  prgPhotoStd,
  prgPoster,
  prgPanoramaPoster,
  prgDecorPoster,
  prgDecorPosterPlus,
  prgGift,
  prgCalendar,
  prgAluDibond,
  prgAluDibondAcryl,
  prgProductDesigner,
  prgSticker,
  prgCard,
  prgSmartPhoneCase,
  prgPhotoWall,
  prgPhotoStandUpDisplay,
  prgBox,
  prgLaser,
  prgPremiumPoster,
  prgMagicPoster
};

namespace TProductGroupHelper {
/// The code of three letters, such as "ALB"; its case counts. Raises EConversionError.
TProductGroup Parse(const QString& code);
QString ToString(TProductGroup group);
}  // namespace TProductGroupHelper

TProductGroup StrToProductGroup(const QString& code);
QString ProjectGroupToStr(TProductGroup group);
inline QString KeyText(TProductGroup group) { return ProjectGroupToStr(group); }

/// The kinds of descriptions that an article has on the start screen.
enum TTileType { ttDefault, ttSmall };

namespace TTileTypeHelper {
TTileType Parse(const QString& text);  ///< ignoring case; ttDefault for an unknown word
QString ToString(TTileType type);
}  // namespace TTileTypeHelper

inline QString KeyText(TTileType type) { return TTileTypeHelper::ToString(type); }

/// What choosing an article opens.
enum TArticleAction { aaNone, aaBookAssistant, aaEditor, aaDesignSelection, aaLink, aaTessary, aaPool };

namespace TArticleActionHelper {
TArticleAction Parse(const QString& text);  ///< ignoring case; aaNone for an unknown word
}  // namespace TArticleActionHelper

/// The editor of a product.
enum TProjectModule { prmUnknown, prmBook, prmPrint, prmPhotowall, prmLaser };

/// The case of the word counts. False, with prmUnknown, for an unknown one; the empty text is prmUnknown by
/// right.
bool TryStrToProjectModule(const QString& text, TProjectModule& module);

namespace TProjectModuleHelper {
bool TryParse(const QString& text, TProjectModule& module);
}  // namespace TProjectModuleHelper
