#include "editors/assistant/SampleTemplatePreviews.h"

#include "layout/auto/Layouter.h"
#include "layout/auto/PhotoFit.h"
#include "layout/auto/TemplatePreview.h"
#include "platform/images/ImageFile.h"
#include "platform/text/Format.h"

std::vector<TBitmap32> TSampleTemplatePreviews::GetTemplatePreviews(
    int boxesPerPage, const std::vector<TColor>& backgroundColors) {
  constexpr int SampleWidth = 600;  // sharp in a large window and on a fine screen
  try {
    TPageInfo page{.Width = FParams.PageWidth,
                   .Height = FParams.PageHeight,
                   .Margins = FParams.VeririZadudeConfig.Margins,
                   .Dpi = 300,
                   .PageKind = FParams.PageKind};
    const TBitmap32& photo = GetDefaultImage();
    if (boxesPerPage == 1) page.PageKind = PageKindForLonePhoto(page, {photo.Width(), photo.Height()});
    TBookAssistantSamplePreviewLayouter layouter(FChance.Split());
    layouter.CreatePageLayouts(FParams.VeririZadudeConfig, page, {},
                               {.BoxCount = boxesPerPage, .OnlyValidResult = true});
    std::vector<TBitmap32> pictures;
    for (int index = 0; index < layouter.GetBoxInfoCount(); ++index) {
      TAdditionalLayers layers;
      if (!backgroundColors.empty())
        layers.SetBackgroundLayer(TBitmap32(1, 1, ToColor32(FChance.Pick(backgroundColors))));
      TTemplatePreview preview(photo, layers, nullptr, page.Width, page.Height, SampleWidth);
      preview.SetBoxInfos(layouter.GetBoxInfos(index));
      pictures.push_back(preview.GetThumbnail());
    }
    return pictures;
  } catch (const std::exception& error) {
    LogExceptAction("GetTemplatePreviews", error, eaWrapped);
    Raise(ETemplatePreviewCreationError(
        Format("Error while creating template-previews with %d image-boxes", {boxesPerPage})));
  }
}

const TBitmap32& TSampleTemplatePreviews::GetDefaultImage() {
  const QString& file = FParams.DefaultImageFilename;
  try {
    if (FDefaultImage.Width() == 0) FDefaultImage = LoadImageFile(file, TJpegScale::Half);
    return FDefaultImage;
  } catch (const std::exception& error) {
    LogExceptAction("GetDefaultImage", error, eaWrapped);
    Raise(EFileException(Format("File \"%s\" could not be loaded to bitmap", {file}), TSource(file)));
  }
}
