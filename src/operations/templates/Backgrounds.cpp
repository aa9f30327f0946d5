#include "operations/templates/Backgrounds.h"

#include "document/model/dtpDocument.h"
#include "document/shapes/ShapeTags.h"
#include "document/tools/DtpExtractor.h"
#include "foundation/imaging/ImageTools.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/BackgroundPictures.h"
#include "platform/files/Paths.h"

namespace CreativeEditorTools {

namespace {

constexpr int TileDpi = 150;

QString MakeBackgroundPicture(const TBackground& background, QSizeF size, const TPictureStore& store) {
  if (background.Kind == "COLORS") return AddColorPicture(background.Color, store);
  if (background.Kind == "TILE") return AddTiledPicture(background.File, size, TileDpi, store);
  if (background.Kind == "GRADIENT")
    return AddGradientPicture(ChangeExtension(background.File, ".xml"), size, store);
  const int side = background.Kind == "CROP" ? 2000 : 1024;
  return store.Add(background.File, [side](const QString& picture, const QString& preview) {
    ImageTools::GetThumbnailFastFromJPG(picture, preview, side, side);
  });
}

TCardPictures MakeCardPictures(const TBackground& background, QSizeF size, const TPictureStore& store) {
  if (background.Kind == "COLORS") return AddCardColorPictures(background.Color, store);
  if (background.Kind == "TILE") return AddCardTiledPictures(background.File, size, TileDpi, store);
  if (background.Kind == "GRADIENT")
    return AddCardGradientPictures(ChangeExtension(background.File, ".xml"), size, store);
  return AddCardPictures(background.File, size, {}, store);
}

void ShowBackground(TdtpPage& page, const TBackground& background, const QString& picture, int lowResDpi) {
  page.ShapeDelete(GetShapeByName(background.Name, page));
  auto box = NewBackgroundBox(page, background, picture, lowResDpi);
  box->SetTag(ContentTag);
  const int whole = GetShapeByName("BACKGROUND", page);
  const bool isHalf = background.Name != "BACKGROUND";
  page.ShapeInsert(isHalf && whole >= 0 ? whole + 1 : TDtpExtractor(page).GetBackPosition(), std::move(box));
}

}  // namespace

TShapePlace BackgroundPlace(const TdtpPage& page, const QString& name) {
  const float width = name == "BACKGROUND" ? page.DocWidth() : page.DocWidth() / 2;
  return {name == "BACKGROUNDRIGHT" ? width : 0, 0, width, page.DocHeight()};
}

std::unique_ptr<TdtpCropBitmap> NewBackgroundBox(const TdtpPage& page, const TBackground& background,
                                                 const QString& picture, int lowResDpi) {
  auto box = NewPhotoBox(lowResDpi, BackgroundPlace(page, background.Name), 0, picture);
  box->SetName(background.Name);
  box->SetMasterAlpha(background.Opacity);
  // Templates of the customer name the background by its hint.
  box->SetHint(background.Kind == "COLORS" ? ColorToText(background.Color) : FileNameOf(background.File));
  box->SetShowHint(false);
  box->SetAllowResize(false);
  box->SetAllowMove(false);
  box->SetAllowRotate(false);
  return box;
}

void AddBackgroundToPage(const TXmlDocument& project, TdtpPage& page, TBackground background, int pageIndex,
                         const TPictureStore& store) {
  static const QStringList kinds = {"COLORS", "STRETCH", "CROP", "TILE", "GRADIENT"};
  static const QStringList names = {"BACKGROUNDLEFT", "BACKGROUNDRIGHT", "BACKGROUND"};
  TdtpDocument& document = DocumentOf(page);
  // Of a softcover's first and last double page only one half is printed.
  if (PageTypeOf(page) == ptPrintbookPage) {
    const int index = page.GetPageIndex();
    if (index > 0 && index == document.GetPageCount() - 1) background.Name = "BACKGROUNDLEFT";
    if (pageIndex == 1) background.Name = "BACKGROUNDRIGHT";
  }
  if (!kinds.contains(background.Kind) || !names.contains(background.Name)) return;
  const int lowResDpi = GetLowResDpi(project);
  const bool isWhole = background.Name == "BACKGROUND";

  if (isWhole && IsOutsideOfFoldedCard(page)) {
    TdtpPage &front = *document.GetLoadedPages(0), &back = *document.GetLoadedPages(2);
    const TCardPictures pictures = MakeCardPictures(background, {front.DocWidth(), front.DocHeight()}, store);
    ShowBackground(front, background, pictures.Front, lowResDpi);
    ShowBackground(back, background, pictures.Back, lowResDpi);
    RefreshThumbnail(front);
    RefreshThumbnail(back);
    return;
  }
  const TShapePlace place = BackgroundPlace(page, background.Name);
  const QString picture = MakeBackgroundPicture(background, {place.Width, place.Height}, store);
  if (isWhole)
    for (const QString& name : names) page.ShapeDelete(GetShapeByName(name, page));
  ShowBackground(page, background, picture, lowResDpi);
}

bool IsOutsideOfFoldedCard(TdtpPage& page) {
  const TPageType type = PageTypeOf(page);
  return (type == ptCardFrontSheet || type == ptCardBackSheet) && DocumentOf(page).GetPageCount() == 3;
}

}  // namespace CreativeEditorTools
