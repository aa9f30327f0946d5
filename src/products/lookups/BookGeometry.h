#pragma once

#include "platform/xml/Xml.h"

/// How thick a book of so many pages is, and how wide its cover. For the user-interface thread.
namespace PortalTools {

/// The number of pages under which the catalogue knows a book whose document has so many double pages, the
/// cover included. Spines and widths of covers are looked up with it.
///
/// GetPrice and GetDescription want `2 * documentPages - 2` for every product and see to the rest themselves.
int GetCataloguePageCount(const QString& productId, int documentPages);

/// By how many pages a book grows and shrinks.
int GetPageInterval(const QString& productId, const QString& articleId);

/// In millimetres; 0 when the catalogue does not know that number of pages.
float GetArticleSpine(const QString& productId, const QString& articleId, int pageCount);

/// The rest are tenths of a millimetre, for a kind of pages such as "PHOTOBOOKCOVER". 0 when it is not there.
int GetDefaultSpine(const QString& productId, const QString& articleId, const QString& sectionType);
int GetDefaultCoverWidth(TXmlNode article, const QString& sectionType);
int GetArticleCoverWidth(const QString& productId, const QString& articleId, int pageCount,
                         const QString& sectionType);

}  // namespace PortalTools
