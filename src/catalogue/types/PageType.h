#pragma once

#include <QString>

/// The kind of a page, or of a section of an article.
enum TPageType {
  ptUnknown,
  ptPrintbookCover,
  ptPrintbookPage,
  ptPhotobookCover,
  ptPhotobookPage,
  ptCalendarCoverSheet,
  ptCalendarMonthSheet,
  ptCanvas,
  ptCollage,
  ptCardFrontSheet,
  ptCardInsideSheet,
  ptCardBackSheet,
  ptImage,
  ptPhotowall,
  ptPrintbookSheet,
  ptFoldingcard,
  ptSimplebookCover,
  ptSimplebookpage,
  ptPhotobookFirstPage,
  ptPhotobookLastPage
};

/// A kind has a name, which catalogue and projects hold, and a tag, which page documents store at their
/// pages. What cannot be parsed raises EConversionError.
namespace TPageTypeHelper {
QString ToString(TPageType type);
int ToPageTag(TPageType type);
TPageType ParseFromString(const QString& name);  ///< ignoring case
TPageType ParseFromPageTag(int tag);
int ConvertStringToTag(const QString& name);
QString ConvertTagToString(int tag);
}  // namespace TPageTypeHelper

inline QString KeyText(TPageType type) { return TPageTypeHelper::ToString(type); }
