#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "foundation/config/PredefinedXmlHelper.h"
#include "projects/model/ImageCollection.h"

class IUIDetailedProgress;
class TSettings;

/// What a book is to look like.
struct TBookPlan {
  int MaxPageIndex = 0;              ///< of its document; 0 is the cover
  std::vector<int> EmptyPages = {};  ///< the indexes of the pages that are to be filled
  /// One list for each of these. A box names its photo by its place in `ProjectImages`.
  std::vector<QList<TLayoutBoxInfo>> BoxInfos = {};
  QList<TImageCollection::TImage> ProjectImages = {};
  TBgColorScheme ColorScheme = {};
};

/// Designs a stored book without the page editor: its number of pages, their backgrounds and their photos.
class TLegacyProjectEditor : public TLoggedInterfacedObject {
  LOGGED_CLASS(TLegacyProjectEditor)
 public:
  explicit TLegacyProjectEditor(const TSettings& settings) : FSettings(settings) {}

  /// Writes the project's file, and the page document into `documentStream` or, without one, into its own
  /// file. A stream that is not empty also brings the document to begin with. The book is Variables::Project
  /// afterwards. After an abort or a failure, which raises EFileException, its files are as they were.
  void ApplyPageLayouts(const TNonPrintProject& bookProject, QByteArray* documentStream,
                        const TBookPlan& plan, IUIDetailedProgress& progress) const;

 private:
  const TSettings& FSettings;
};
