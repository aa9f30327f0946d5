#include "operations/books/LegacyProjectEditor.h"

#include "document/model/dtpDocument.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/dtpTextBaseShape.h"
#include "document/tools/DtpExtractor.h"
#include "document/tools/LayoutBoxPlace.h"
#include "foundation/config/Settings.h"
#include "operations/books/BookPages.h"
#include "operations/pages/DragDropHints.h"
#include "operations/pages/PagePreviews.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/templates/BackgroundPictures.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/images/ImageInfo.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/BookGeometry.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"
#include "shell/state/IUIServices.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QBuffer>

#include <numeric>

namespace {
struct TBgColorInfo {
  QString Filename;  ///< empty for white, which needs no background
  TColor Color;
};

TCropRect CentredCropOf(const QString& photo, const TLayoutBoxInfo& box) {
  if (!FileExists(photo))
    Raise(EFileNotExists(Format("File \"%s\" does not exist", {photo}), TSource(photo)));
  const TImageFileInfo size = ReadImageInfo(photo);
  if (size.Width <= 0 || size.Height <= 0)
    Raise(EFileException(Format("Image in file \"%s\" has invalid size. Width: %d|Height: %d",
                                {photo, size.Width, size.Height}),
                         TSource(photo)));
  const int width = box.Bounds.Right - box.Bounds.Left, height = box.Bounds.Bottom - box.Bounds.Top;
  if (width <= 0 || height <= 0)
    Raise(EProcessingException(
        Format("Box with id %d has invalid size. Width: %d|Height: %d", {box.InputImageId, width, height})));
  const auto scale = static_cast<float>(std::min(1.0 * size.Height / height, 1.0 * size.Width / width));
  const auto cropWidth = static_cast<int>(Round(double{scale} * width)),
             cropHeight = static_cast<int>(Round(double{scale} * height));
  const int left = (size.Width - cropWidth) / 2, top = (size.Height - cropHeight) / 2;
  return {left, top, left + cropWidth, top + cropHeight};
}

/// The work on the pages of one loaded book.
class TBookFiller {
 public:
  TBookFiller(TXmlDocument& project, TdtpDocument& document, const TBookPlan& plan)
      : FProject(project),
        FDocument(document),
        FPlan(plan),
        FLowResDpi(CreativeEditorTools::GetLowResDpi(project)),
        FIsSoftcover(project.Root().AttributeIs("product", "DPB")) {}

  void UpdatePageCount() {
    const QString file = Variables::Project.FileName;
    const int count = FDocument.GetPageCount(), missing = FPlan.MaxPageIndex + 1 - count;
    // They will show other pages, and are painted anew where they are missed.
    for (int number = 1; number <= count; ++number)
      for (const char* extension : {".jpg", ".bmp"})
        RemoveFile(CreativeEditorTools::PreviewsFolderOf(file) +
                   CreativeEditorTools::PreviewFileName(number, extension));
    TBookPages book(FProject, file, FDocument);
    if (missing > 0) book.Insert(count, missing);
    if (missing < 0 && book.HasBookCover()) {
      std::vector<int> doomed(static_cast<size_t>(-missing));
      std::iota(doomed.begin(), doomed.end(), count + missing - (FIsSoftcover ? 2 : 1));
      book.Delete(doomed);
      LimitSpineTitle();
    }
    CreativeEditorTools::AddDragDropHint(FDocument);
  }

  void MakeBackgrounds(TProjectRewrite& rewrite) {
    std::vector<TColor> colors = FPlan.ColorScheme.BgColors;
    colors.insert(colors.begin(), FPlan.ColorScheme.CoverBgColor);
    const TPictureStore store;
    for (const TColor color : colors) {
      FBackgrounds.push_back({{}, color});
      if (color == TColor::FromRgb(255, 255, 255)) continue;
      const QString file = FBackgrounds.back().Filename = CreativeEditorTools::AddColorPicture(color, store);
      rewrite.AddNewFile(file);
      rewrite.AddNewFile(store.ImageFile(FileNameOf(file)));
    }
  }

  void FillPage(int index, const QList<TLayoutBoxInfo>& boxes) {
    if (index < 0 || index >= FDocument.GetPageCount())
      Raise(EProcessingException(Format("Page with index %d does not exist", {index})));
    FDocument.SetCurrentPageIndex(index);
    TdtpPage& page = *FDocument.GetLoadedPages(index);
    ClearPage(page);
    InsertBackground(page, index);
    if (index == 0) ColorCoverTexts(page);
    for (auto box = boxes.rbegin(); box != boxes.rend(); ++box)
      page.ShapeInsert(TDtpExtractor(page).GetBackPosition(), NewBox(*box));
    CreativeEditorTools::SetVisibilityOfDragDropHintOfPage(page);
    page.Changed();
  }

 private:
  void LimitSpineTitle() {
    using namespace CreativeEditorTools;
    TdtpPage& cover = *FDocument.GetLoadedPages(0);
    auto* title = dynamic_cast<TdtpTextBaseShape*>(TDtpExtractor(cover).GetShapeByName("COVERTITLESLAVE"));
    const QString product = FProject.Root().AttributeOr("product");
    const TXmlNode item = GetPagesItem(product, FProject.Root().AttributeOr("article"),
                                       PortalTools::GetCataloguePageCount(product, FDocument.GetPageCount()));
    const double limit = MillimetresOf(item, "maxfontsize") * 72 / 25.4;
    if (!title || limit < 1 || title->GetFontHeightPts() <= limit) return;
    title->SetFontHeightPts(static_cast<float>(Trunc(limit)));
    FitSpineTitle(cover);
  }

  static void ClearPage(TdtpPage& page) {
    for (int index = page.GetShapeCount() - 1; index >= 0; --index) {
      TdtpShape& shape = *page.GetShapes(index);
      if (shape.Tag() >= FurnitureTag || shape.GetName() == "COVERTITLEMASTER" ||
          shape.GetName() == "COVERTITLESLAVE")
        continue;
      shape.SetAllowDelete(true);
      page.ShapeDelete(index);
    }
  }

  void InsertBackground(TdtpPage& page, int index) const {
    const int innerColors = static_cast<int>(FBackgrounds.size()) - 1;
    if (index > 0 && innerColors == 0) return;
    const TBgColorInfo& background =
        FBackgrounds[static_cast<size_t>(index == 0 ? 0 : (index - 1) % innerColors + 1)];
    if (background.Filename.isEmpty()) return;
    // Of a softcover's first and last double page only one half is printed.
    const bool isRight = FIsSoftcover && index == 1;
    const bool isLeft = FIsSoftcover && index > 1 && index + 1 == FDocument.GetPageCount();
    const float width = isLeft || isRight ? page.DocWidth() / 2 : page.DocWidth();
    auto box = CreativeEditorTools::NewPhotoBox(FLowResDpi, {isRight ? width : 0, 0, width, page.DocHeight()},
                                                0, background.Filename);
    box->SetName(isRight ? "BACKGROUNDRIGHT" : isLeft ? "BACKGROUNDLEFT" : "BACKGROUND");
    box->SetTag(PlainPictureTag);
    box->SetHint(ColorToText(background.Color));
    box->SetShowHint(false);
    box->SetAllowResize(false);
    box->SetAllowMove(false);
    box->SetAllowRotate(false);
    page.ShapeInsert(0, std::move(box));
  }

  void ColorCoverTexts(TdtpPage& cover) const {
    for (int index = 0; index < cover.GetShapeCount(); ++index)
      if (auto* text = dynamic_cast<TdtpTextBaseShape*>(cover.GetShapes(index)))
        text->SetFontColor(FPlan.ColorScheme.CoverFontColor);
  }

  std::unique_ptr<TdtpCropBitmap> NewBox(const TLayoutBoxInfo& info) const {
    using namespace CreativeEditorTools;
    const auto image = FPlan.ProjectImages.value(info.InputImageId);
    const QString photo = image ? image->GetThumbnailFilename() : PlaceholderPictureFile();
    // Without its small copy, the photo gets its crop when that is back.
    const TCropRect crop = image && !HasContent(photo) ? TCropRect() : CentredCropOf(photo, info);
    auto box = NewPhotoBox(FLowResDpi, PlaceOfLayoutBox(info.Bounds, info.Angle),
                           static_cast<float>(info.Angle), photo);
    box->SetName("IMAGE");
    box->SetTag(info.InputImageId == -1 ? PlaceholderTag : ContentTag);
    box->SetCropRect(crop);
    return box;
  }

  TXmlDocument& FProject;
  TdtpDocument& FDocument;
  const TBookPlan& FPlan;
  const int FLowResDpi;
  const bool FIsSoftcover;
  std::vector<TBgColorInfo> FBackgrounds;  ///< the cover's, then those of the inner pages
};

void LoadBookDocument(TdtpDocument& document, const QString& datFile, QByteArray* stream) {
  if (!stream || stream->isEmpty()) return document.LoadFromFile(datFile);
  QBuffer buffer(stream);
  buffer.open(QIODevice::ReadOnly);
  document.LoadFromStream(buffer);
}

QByteArray BytesOfDocument(TdtpDocument& document) {
  QBuffer buffer;
  buffer.open(QIODevice::WriteOnly);
  document.SaveToStream(buffer);
  return buffer.data();
}
}  // namespace

void TLegacyProjectEditor::ApplyPageLayouts(const TNonPrintProject& bookProject, QByteArray* documentStream,
                                            const TBookPlan& plan, IUIDetailedProgress& progress) const {
  using Variables::Project;
  Project.SetName(bookProject.GetProjectId());
  Project.SetPatch(FSettings.GetProjectsPath());
  const QString projectFile = Project.FileName = Project.GetPatch() + Project.GetName() + ".prj";
  const QString datFile = ProjectPaths::DatFileOf(projectFile);
  try {
    TProjectRewrite rewrite(projectFile);
    progress.SetHint(_("Projekt erstellen ..."));
    const TdtpCreateTemplate readsNoPictures;
    const auto project = TXmlDocument::FromFile(projectFile);
    TdtpDocument document;
    LoadBookDocument(document, datFile, documentStream);
    document.SetUndoEnabled(false);
    TBookFiller filler(*project, document, plan);
    filler.UpdatePageCount();
    filler.MakeBackgrounds(rewrite);
    progress.SetHint(_("Seiten erstellen ..."));
    for (size_t i = 0; i < plan.BoxInfos.size() && !progress.GetAborted(); ++i) {
      progress.SetPosition(std::min(2 * static_cast<int>(i) + 2, progress.GetMax()));
      filler.FillPage(plan.EmptyPages.at(i), plan.BoxInfos[i]);
    }
    if (progress.GetAborted()) return;

    document.SetCurrentPageIndex(0);
    const QByteArray book = documentStream ? BytesOfDocument(document) : QByteArray();
    if (!documentStream) document.SaveToFile(datFile);
    CreativeEditorTools::SaveProjectFile(*project, projectFile, QualifiedName("ApplyPageLayouts", this));
    if (documentStream) *documentStream = book;
    rewrite.Commit();
  } catch (const EFileException& error) {
    LogExceptAction("ApplyPageLayouts", error, eaReRaised);
    throw;
  } catch (const std::exception& error) {
    LogExceptAction("ApplyPageLayouts", error, eaWrapped);
    const auto* fileError = dynamic_cast<const EFileError*>(&error);
    const QString file = fileError && fileError->File() == projectFile ? projectFile : datFile;
    Raise(EFileException(Format("File \"%s\" could not be saved", {file}), TSource(file)));
  }
}
