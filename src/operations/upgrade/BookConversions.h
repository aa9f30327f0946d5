#pragma once

#include "platform/xml/Xml.h"

/// Books of products, articles and files that are no longer made.
namespace PortalTools {

/// An easy book ("EAS") becomes a photo book; its page document is saved. Raises for a kind of pages that
/// nobody knows.
void ConvertEAS(TXmlDocument& project, const QString& file);

/// The page count becomes an additive.
void ConvertDPB(TXmlDocument& project);
void ConvertALB(TXmlDocument& project);

/// Cover and paper were once articles of their own, and are additives since.
void ConvertALB_V_3_7_0(TXmlDocument& project);

/// While it lives, a project of such an article that the catalogue has lost names the successor, so that its
/// pages are measured by that.
class TCountsAsSuccessor {
 public:
  explicit TCountsAsSuccessor(TXmlDocument& project);
  ~TCountsAsSuccessor();
  TCountsAsSuccessor(const TCountsAsSuccessor&) = delete;
  TCountsAsSuccessor& operator=(const TCountsAsSuccessor&) = delete;

 private:
  TXmlDocument& FProject;
  QString FOwnArticle;  ///< empty where that counts
};

}  // namespace PortalTools
