#pragma once

#include "document/model/dtpPage.h"
#include "platform/xml/Xml.h"

/// All that a page was at one moment: its paper, its guides and its shapes.
class TPageSnapshot {
 public:
  explicit TPageSnapshot(TdtpPage& page);

  bool operator==(const TPageSnapshot& other) const;
  /// The element "Page", as the page has written it.
  TXmlNode Xml() const { return FXml->Root(); }
  /// Makes the page so again. Shapes that are as they were stay the same objects, with their decoded photos.
  void Restore(TdtpPage& page) const;

 private:
  void RestoreShapes(TdtpPage& page, const TPageSnapshot& now) const;

  std::shared_ptr<TXmlDocument> FXml = TXmlDocument::Create("Page");
  std::vector<TXmlNode> FPaper, FShapes;
  TXmlNode FGuidesNode;
  std::vector<TdtpGuide> FGuides;
  /// The page holds shapes of unknown classes, which only the page itself can put back.
  bool FHasUnreadShapes = false;
};
