#pragma once

#include "document/shapes/ShapeTags.h"
#include "document/text/dtpMemoShapes.h"

#include <memory>
#include <optional>
#include <vector>

class TdtpPage;

/// Photos and texts on their way into the empty boxes of a template, in order; they run on over all pages
/// that are filled from it.
struct TPageContent {
  /// Of a book's cover; any other page is one whole, and so is a line across both sides.
  enum class TSide { Whole, Back, Spine, Front };
  struct TPhoto {
    QString Thumbnail;
    int Tag = ContentTag;
    bool IsOnLeft = true;
  };
  struct TText {
    int PageIndex;
    TSide Side;
    std::unique_ptr<TdtpPolygonMemo> Memo;  ///< as it is seen on the page
  };
  std::vector<TPhoto> Images = {};
  std::vector<TText> Texts = {};  ///< that have not found their place
  size_t ImageCounter = 0;        ///< how many photos have

  /// Null when all are used.
  const TPhoto* NextImage() const { return ImageCounter < Images.size() ? &Images[ImageCounter] : nullptr; }
  /// The next one of that side; nothing when there is none.
  std::optional<TText> TakeText(TSide side);
};

namespace CreativeEditorTools {

/// Where a text, or the field for one, is seen on the page.
TPageContent::TSide SideOf(const TdtpShape& text, TdtpPage& page);
/// Of a double page in a book, by its middle. What has that on the fold counts as left, and so does all on
/// other pages.
bool IsOnLeft(const TdtpShape& shape, TdtpPage& page);
/// Appends the customer's photos and texts of the page, also those in groups; no backgrounds and no
/// placeholders.
void GetAllResources(TdtpPage& page, TPageContent& content);
/// Deletes all but furniture and the layers of a design; cut marks go too.
void GetClearPage(TdtpPage& page);

}  // namespace CreativeEditorTools
