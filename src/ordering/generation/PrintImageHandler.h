#pragma once

#include "foundation/imaging/ImageEnTools.h"
#include "ordering/generation/ImageHandler.h"
#include "projects/model/PrintArticle.h"

/// A photo print or poster: turned, cut, corrected, and reduced to what its size needs.
class TPrintOrderImageHandler : public TBaseOrderImageHandler {
  LOGGED_CLASS(TPrintOrderImageHandler)
 public:
  TPrintOrderImageHandler(const TBaseImageHandlerParam& param, const TPrintArticle& article);

  bool Validate() const override;
  TOrderIssue Failure() const override;
  /// Raises EInvalidCrop when nothing of the crop lies in the photo.
  void Execute() const override;

 private:
  QSize PrintSize(QSize cropped) const;

  const TBasePrintArticleData FPrint;
  const TImageCorrection FCorrection;
};
