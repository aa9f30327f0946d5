#pragma once

#include "editors/creative/preview/PageCaptions.h"
#include "editors/creative/preview/StripPictures.h"
#include "platform/xml/Xml.h"

class IDocumentLender;

/// What the preview shows of a project: finished pictures of its pages, its name and its price. Pages count
/// from 0.
class TPreviewedProject {
 public:
  struct TDescription {
    QString First, Second, Price;
  };

  /// Without a lender it mends and loads the stored document. A project that lacks one of its two files has
  /// no pages.
  TPreviewedProject(const QString& projectFile, IDocumentLender* lender);
  ~TPreviewedProject();

  int PageCount() const;
  const TPageCaptions& Captions() const { return FCaptions; }
  /// With the price of an order of so many copies.
  TDescription Description(int quantity) const;

  QSize StripPictureSize() const;
  QString StripCaption(int index) const;
  /// The stored one, however old it is; a missing one is painted and stored. A page with prompts is painted
  /// without them, for the stored pictures are those of the editor's strip.
  QImage StripPicture(int index) const;

  /// Makes the page the document's current one, and paints it into its file as large as fits.
  QImage Render(int index, QSize pixels);
  /// Of the page that was rendered last.
  bool QualityGood() const;

 private:
  bool IsPhotowall() const;
  TDescription DescribePhotowall(int quantity) const;

  const QString FProjectFile;
  const TStripPictures FPictures;
  std::shared_ptr<TXmlDocument> xmlProject;
  std::unique_ptr<TdtpDocument> FOwnDocument;
  TdtpDocument* FDocument = nullptr;
  TPageCaptions FCaptions;
  bool FRenewsProductPicture = false;
};
