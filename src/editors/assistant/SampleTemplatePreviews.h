#pragma once

#include "catalogue/types/LayoutRecords.h"
#include "catalogue/types/VeririZadudeConfig.h"
#include "foundation/core/Exceptions.h"
#include "foundation/core/LoggedObject.h"
#include "layout/auto/Chance.h"
#include "platform/graphics/Bitmap32.h"
#include "platform/graphics/Color.h"

EXCEPTION_CLASS(ETemplatePreviewCreationError, ESystemException);

/// The inner pages of a book, as its sample layouts need to know them.
struct TLayoutGenerationParams {
  TDefVeririZadudeConfig VeririZadudeConfig;
  TPageKind PageKind = pkDefault;
  int PageWidth = 0, PageHeight = 0;
  QString DefaultImageFilename;
};

/// Pictures of how the pages of a book might look, with empty boxes. It serves one thread at a time, which
/// may be any.
class TSampleTemplatePreviews : public TLoggedObject {
  LOGGED_CLASS(TSampleTemplatePreviews)
 public:
  explicit TSampleTemplatePreviews(TLayoutGenerationParams params) : FParams(std::move(params)) {}

  /// One to four, each on one of the colours; on white without any. Raises ETemplatePreviewCreationError.
  std::vector<TBitmap32> GetTemplatePreviews(int boxesPerPage, const std::vector<TColor>& backgroundColors);

 private:
  const TBitmap32& GetDefaultImage();

  const TLayoutGenerationParams FParams;
  TBitmap32 FDefaultImage;
  TChance FChance;
};
