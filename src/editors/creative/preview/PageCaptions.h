#pragma once

#include "catalogue/types/PageType.h"
#include "editors/creative/context/IDesignCatalogue.h"

#include <QString>

#include <optional>
#include <utility>

/// What the pages of a product are called.
struct TPageCaptions {
  QString Product, Article;
  int PageCount = 0;
  TCalendarStart Start;
  bool HasCoverSheet = true;  ///< else a calendar's first sheet is its first month

  /// Under a page's picture in a strip, by the kind of the document's first page. Empty for kinds without.
  QString OfNewItem(TPageType firstPage, int index) const;
  /// The caption by the page's own kind, after pages have changed their places; nothing where the caption
  /// stays.
  std::optional<QString> Renewed(TPageType page, int index) const;
  /// Under the halves of a book's page in the preview; both empty for other products.
  std::pair<QString, QString> OfHalves(int index) const;
};
