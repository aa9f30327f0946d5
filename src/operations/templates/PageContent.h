#pragma once

#include "operations/shapes/ShapeTags.h"
#include "platform/xml/Xml.h"

#include <vector>

class TdtpPage;

/// Photos and texts on their way into the empty boxes of a template, in order. The counters say how many have
/// found their place; they run on over all pages that are filled from it.
struct TPageContent {
  struct TPhoto {
    QString Thumbnail;
    int Tag = CreativeEditorTools::ContentTag;
  };
  struct TText {
    int PageIndex;
    std::shared_ptr<TXmlDocument> Shape;  ///< its root is the shape as documents store it
  };
  std::vector<TPhoto> Images = {};
  std::vector<TText> Texts = {};
  size_t ImageCounter = 0, TextCounter = 0;

  /// Null when all are used.
  const TPhoto* NextImage() const { return ImageCounter < Images.size() ? &Images[ImageCounter] : nullptr; }
  const TText* NextText() const { return TextCounter < Texts.size() ? &Texts[TextCounter] : nullptr; }
};

namespace CreativeEditorTools {

/// Appends the customer's photos and texts of the page; no backgrounds and no placeholders.
void GetAllResources(TdtpPage& page, TPageContent& content);
/// Deletes all but furniture and the layers of a design; cut marks go too.
void GetClearPage(TdtpPage& page);

}  // namespace CreativeEditorTools
