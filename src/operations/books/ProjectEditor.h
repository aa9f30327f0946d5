#pragma once

#include "catalogue/model/Articles.h"
#include "foundation/core/LoggedObject.h"

class TdtpPage;

/// Brings the pages of a stored document in line with an article of the catalogue.
class TProjectEditor : public TLoggedInterfacedObject {
  LOGGED_CLASS(TProjectEditor)
 public:
  /// Places the article's pictures that belong on this page as locked photo boxes, and copies their files
  /// into the project. Raises EFileNotExists for a picture that the shop lacks; the boxes before it stay.
  void AddComponentsToDtpPage(TdtpPage& page, int pageCount, const TDefDesignArticle& article,
                              const QString& projectFilename) const;
  /// Gives the page the section's margins, and fits the strips that show them.
  void AdaptMarginSizesOfDtpPage(TdtpPage& page, const TDefArticleTemplateSection& section) const;
};
