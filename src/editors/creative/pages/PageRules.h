#pragma once

#include "catalogue/types/PageType.h"
#include "editors/creative/pages/PagesDialog.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "platform/xml/Xml.h"

#include <vector>

/// Which pages of a product may be added, deleted and moved. Pages are those of the document, counted from 0;
/// only the limits count as the catalogue does.
class TPageRules {
 public:
  TPageRules(const TXmlDocument& project, int pageCount, int currentIndex, TPageType currentType);

  TPageLimits Limits;

  bool CanAdd() const;
  bool CanDelete() const;
  bool CanMoveLeft() const;
  bool CanMoveRight() const;

  /// How many pages of the document one interval is.
  int Step() const;
  /// The first and the last page that can leave the book or change its place.
  int FirstLoose() const { return IsSoftcover() ? 2 : 1; }
  int LastLoose() const { return FPageCount - (IsSoftcover() ? 2 : 1); }
  /// Whether the catalogue lists the numbers of pages one by one.
  bool HasItems() const { return bool(FPages.Child("item")); }
  /// One interval from the current page on, moved back as far as it takes to end within the book.
  std::vector<int> RunToDelete() const;
  /// Where the current page goes when it is dropped in the strip; -1 where it may not go, or is already.
  int DropIndex(TDropPlace place) const;

  /// Of the strip's last tile.
  QString TileCaption() const;
  bool IsSoftcover() const { return FProduct == "DPB"; }
  /// Calendars and cards.
  bool HasFixedPages() const { return FProduct == "CAL" || FProduct == "CRD"; }

 private:
  bool IsBook() const;
  bool IsLoose(int index) const { return index >= FirstLoose() && index <= LastLoose(); }

  const QString FProduct, FRights;
  const TXmlNode FArticle, FPages;
  const int FPageCount, FIndex;
  const TPageType FType;
};
