#include "operations/pages/PagePreviews.h"

#include "catalogue/model/MasterdataTools.h"
#include "document/model/dtpDocumentBrackets.h"
#include "document/photos/dtpBitmapShape.h"
#include "document/tools/HiddenHints.h"
#include "foundation/imaging/PhotoFile.h"
#include "operations/pages/ProductPicture.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/graphics/Draw.h"
#include "platform/images/Bmp.h"
#include "platform/images/ImageFile.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

#include <cmath>

namespace CreativeEditorTools {

namespace {

void SavePreview(const TBitmap32& picture, const QString& file) {
  CreateFolder(FolderOf(file));
  SaveImageFile(picture, file, {.Quality = BestQuality});
}

QSize StripPreviewSize(const TdtpPage& page) {
  constexpr double screenDpi = 96, longestSide = 1000;
  const auto pixels = [](float length) { return std::max(1.0, std::nearbyint(length / 25.4 * screenDpi)); };
  const double width = pixels(page.DocWidth()), height = pixels(page.DocHeight());
  const double longer = std::max({width, height, longestSide});
  return {static_cast<int>(std::ceil(width * longestSide / longer)),
          static_cast<int>(std::ceil(height * longestSide / longer))};
}

/// From the picture of a whole cover, which has no margins any more.
TBitmap32 FrontOfCover(const TBitmap32& picture, TdtpPage& cover) {
  const TFloatRect shown = cover.MarginRect();
  const TdtpShape* title = FindShapeByName("COVERTITLESLAVE", cover);
  // The spine's title is as high as the spine is thick, and the spine lies around the middle.
  const double left = (cover.DocWidth() + (title ? title->DocHeight() : 0)) / 2 - shown.Left;
  const QPoint corner(static_cast<int>(Round(left * picture.Width() / shown.Width())), 1);
  const QPoint beyond(picture.Width() - 1, picture.Height() - 1);
  if (beyond.x() <= corner.x() || beyond.y() <= corner.y()) return picture;
  TBitmap32 front(beyond.x() - corner.x(), beyond.y() - corner.y());
  DrawBitmap(front, -corner, picture, TDrawMode::Opaque);
  return front;
}

TColor FontColorOf(TXmlNode node) { return TextToColor(node.AttributeOr("fontcolor")).value_or(TColor()); }

bool IsEnabledDesignArticle(const QString& productId, const QString& articleId) {
  try {
    return TMasterdataTools(MainApp.GetContainer()->GetMasterdata())
        .GetDesignArticle(TProductGroupHelper::Parse(productId), articleId)
        ->GetEnabled();
  } catch (const EMasterdataToolsException&) {
    return false;
  }
}

}  // namespace

void GetPageJpg(TdtpPage& page, const TXmlDocument& project, const QString& fileName, int maxWidth,
                int maxHeight) {
  SavePreview(PaintProductPicture(page, project, {maxWidth, maxHeight}), fileName);
}

void GetPagePreviewOld(TdtpPage& page, const QString& fileName) {
  const QString module = "CreativeEditorTools.GetPagePreviewOld";
  const auto log = TDefaultLogger::GetInstance();
  log->Debug(module, Format("Start. Filename=\"%s\"", {fileName}));
  const THiddenHints hidden(page);
  const QSize size = StripPreviewSize(page);
  log->Debug(module, Format("DocWidthInPixel=\"%d\" DocHeightInPixel=\"%d\"", {size.width(), size.height()}));
  UpdatePhotoBoxes(page);
  TBitmap32 picture =
      page.ExportToBitmap(size.width(), size.height(), TStretchFilter::Lanczos, TDeviceType::dtScreen);
  UpdatePhotoBoxes(page);
  DrawPreviewFrame(picture, 1);
  CreateFolder(FolderOf(fileName));
  WriteFileSafely(fileName, EncodeBmp(picture, TBmpDepth::Bits32));
  log->Debug(module, "Finished");
}

QString PreviewsFolderOf(const QString& projectFile) {
  return ChangeExtension(projectFile, "") + "/Previews/";
}

QString PreviewFileName(int number, const QString& extension) {
  return Format("PREVIEW%.3d%s", {number, extension});
}

void MakePreviewImage(TdtpDocument& document, const QString& productId, const QString& projectsFolder,
                      const QString& projectName) {
  const QString projectFile = WithTrailingSlash(projectsFolder) + projectName + ".prj";
  TdtpPage* cover = document.GetLoadedPages(0);
  if (!cover || LacksPictures(*cover)) return;
  constexpr int Size = 150;
  const auto project = TXmlDocument::FromFile(projectFile);
  const QString file = PreviewsFolderOf(projectFile) + PreviewFileName(0);
  if (productId != "ALB" && productId != "DPB") return GetPageJpg(*cover, *project, file, Size, Size);
  SavePreview(FrontOfCover(PaintProductPicture(*cover, *project, {Size, Size}), *cover), file);
}

void CreatePagePreviews(const TXmlDocument& project, const QString& projectFile, TdtpDocument* document,
                        const std::function<void(int done, int total)>& progress) {
  if (!FileExists(projectFile)) return;
  const auto fileOf = [&](int index) { return PreviewsFolderOf(projectFile) + PreviewFileName(index + 1); };
  std::vector<int> missing;
  for (int index = 0; index <= CatalogueDocuments::Integer(project.Root(), "pages") / 2; ++index)
    if (!FileExists(fileOf(index))) missing.push_back(index);
  if (missing.empty()) return;

  std::optional<TdtpDocument> own;
  if (!document) {
    document = &own.emplace();
    document->LoadFromFile(ProjectPaths::DatFileOf(projectFile));
  }
  const TdtpPrinting unpainted(*document);
  int done = 0;
  for (const int index : missing) {
    if (progress) progress(++done, static_cast<int>(missing.size()));
    ProcessMessagesWithoutInput();
    TdtpPage* page = document->GetLoadedPages(index);
    if (!page) return;
    GetPagePreviewOld(*page, fileOf(index));
    if (page == document->GetCurrentPage()) continue;
    page->DropPictures();
    page->CacheDrop();
  }
}

TColor GetFontColor(const TXmlDocument* project) {
  if (!project) return {};
  const TXmlNode article = CatalogueArticleOf(*project);
  if (const TColor color = FontColorOf(article); color != TColor()) return color;
  const TXmlNode chosen = project->Root().Child("additives").Child("additive");
  if (!chosen) return {};
  return FontColorOf(CatalogueDocuments::ById(AdditiveOf(article, chosen.AttributeOr("id")), "item",
                                              chosen.AttributeOr("value")));
}

QString GetMonthSheetPageCaption(const QString& productId, const QString& articleId, int startYear,
                                 int startMonth, int sheetNumber) {
  if (startYear == -1 || startMonth == -1) return Format(_("%d. Monat"), {sheetNumber});
  if (!IsEnabledDesignArticle(productId, articleId)) return {};
  const int month = startMonth + sheetNumber - 1, years = std::max(month - 1, 0) / 12;
  return Format("%.2d.%.4d", {month - 12 * years, startYear + years});
}

}  // namespace CreativeEditorTools
