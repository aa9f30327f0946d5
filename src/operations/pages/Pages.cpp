#include "operations/pages/Pages.h"

#include "document/model/dtpDocument.h"
#include "foundation/core/Exceptions.h"
#include "operations/pages/DragDropHints.h"
#include "operations/pages/PagePreviews.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/templates/Furniture.h"
#include "operations/templates/Templates.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "products/lookups/CatalogueDocuments.h"

#include <cerrno>

namespace CreativeEditorTools {

namespace {

constexpr TColor PaperColor{0xFFFFFF}, GridColor{0xE6E6E6};
constexpr float GridSize = 2;

int InsertionIndex(const TXmlDocument& project, int pageCount, int index) {
  if (!project.Root().AttributeIs("product", "DPB")) return index;
  return std::min(std::max(index == pageCount ? index - 1 : index, 2), pageCount);
}

void TakeAsDefault(TdtpDocument& document, TdtpPage& page) {
  const TdtpDocumentSettings& settings = document.Settings();
  if (page.DocWidth() == settings.DefaultPageWidth && page.DocHeight() == settings.DefaultPageHeight) return;
  document.SetDefaultPageWidth(page.DocWidth());
  document.SetDefaultPageHeight(page.DocHeight());
  document.SetDefaultMarginLeft(page.GetMarginLeft());
  document.SetDefaultMarginRight(page.GetMarginRight());
  document.SetDefaultMarginTop(page.GetMarginTop());
  document.SetDefaultMarginBottom(page.GetMarginBottom());
  document.SetDefaultPageColor(PaperColor);
  document.SetDefaultGridColor(GridColor);
  document.SetDefaultGridSize(GridSize);
}

void MovePreview(const QString& from, const QString& to) {
  if (!MoveFileTo(from, to, true)) throw EFileError(from, "cannot be renamed", errno);
}

void LogRenamingError(const QString& method, const EFileError& error, const QString& folder) {
  TDefaultLogger::GetInstance()->Warn(
      "CreativeEditorTools." + method,
      Format("Error (%s) with message \"%s\" on renaming thumbnails from path \"%s\". GetLastError: %d",
             {ExceptionClassName(error), ExceptionMessage(error), folder, error.SystemError()}));
}

}  // namespace

int ProjectAddPage(const TXmlDocument& project, TdtpDocument& document, int index, TXmlNode section,
                   TXmlNode pagesItem) {
  const TPageType type = TPageTypeHelper::ParseFromString(section.AttributeOr("type"));
  if (index == -1) {
    index = document.PageAdd();
  } else {
    index = InsertionIndex(project, document.GetPageCount(), index);
    document.PageInsert(index);
  }
  TdtpPage& page = *document.GetPages(index);
  page.SetIsDefaultPage(false);
  page.SetPageColor(PaperColor);
  page.SetTag(TPageTypeHelper::ToPageTag(type));

  const bool isCover = IsCoverWithSpine(type);
  const float halves = isCover || IsInnerBookPage(type) || type == ptFoldingcard ? 2 : 1;
  page.DocResize(halves * MillimetresOf(section, "width") + (isCover ? MillimetresOf(section, "spine") : 0),
                 MillimetresOf(section, "height"));
  const bool hasOwnMargins =
      isCover && pagesItem.HasAttribute("margin_left") && pagesItem.HasAttribute("margin_right");
  page.SetMarginLeft(MillimetresOf(hasOwnMargins ? pagesItem : section, "margin_left"));
  page.SetMarginRight(MillimetresOf(hasOwnMargins ? pagesItem : section, "margin_right"));
  page.SetMarginTop(MillimetresOf(section, "margin_top"));
  page.SetMarginBottom(MillimetresOf(section, "margin_bottom"));
  page.SetGridColor(GridColor);
  page.SetGridSize(GridSize);
  document.SetCurrentPageIndex(index);
  if (IsInnerBookPage(type) || type == ptCalendarCoverSheet || type == ptCalendarMonthSheet ||
      type == ptCollage)
    TakeAsDefault(document, page);
  return index;
}

int ProjectAddPageAdv(const TXmlDocument& project, TdtpDocument& document, int index, int count,
                      const QString& projectFile, const std::function<void(int done)>& progress) {
  const auto log = TDefaultLogger::GetInstance();
  log->Info("ProjectAddPageAdv", Format("Add %d pages to project \"%s\"", {count, projectFile}));
  const TXmlNode article =
      RequiredArticle(project.Root().AttributeOr("product"), project.Root().AttributeOr("article"));
  index = InsertionIndex(project, document.GetPageCount(), index == -1 ? document.GetPageCount() : index);
  int first = 0;
  for (const TXmlNode section : project.Root().Child("sections")) {
    const TPageType type = TPageTypeHelper::ParseFromString(section.AttributeOr("type"));
    if (!IsInnerBookPage(type) || count < 1) continue;
    AddPagesRenameThumbnails(projectFile, index, document.GetPageCount(), count);
    first = ProjectAddPage(project, document, index, section);
    TdtpPage& page = *document.GetPages(first);
    AddScaleTemplate(project, page, TemplateFileOf(SectionOf(article, type)),
                     {.Pictures = TPictureStore(ChangeExtension(projectFile, ""))});
    RemoveAccessories(page);
    AddAccessories(project, projectFile, page, document.GetPageCount());
    AddDragDropHintToPage(&page, first, document.GetPageCount());
    SetVisibilityOfDragDropHintOfPage(page);
    for (int done = 2; done <= count; ++done) {
      document.PageCopy(first, first);
      log->Info("ProjectAddPageAdv", Format("Load page \"%d\" from xml", {first + 1}));
      if (progress) progress(done);
    }
    document.SetCurrentPageIndex(first);
  }
  SaveProjectFile(project, projectFile, "CreativeEditorTools.ProjectAddPageAdv");
  return first;
}

void AddPagesRenameThumbnails(const QString& projectFile, int index, int pageCount, int count) {
  const QString folder = PreviewsFolderOf(projectFile), module = "AddPagesRenameThumbnails";
  const auto log = TDefaultLogger::GetInstance();
  try {
    for (int number = pageCount; number > std::max(index, 0); --number)
      for (const char* extension : {".jpg", ".bmp"}) {
        const QString from = folder + PreviewFileName(number, extension);
        const QString to = folder + PreviewFileName(number + count, extension);
        if (!FileExists(from)) {
          log->Warn(module, Format("Preview file \"%s\" was not found", {from}));
          continue;
        }
        MovePreview(from, to);
        log->Info(module, Format("Rename preview file \"%s\" in \"%s\"", {from, to}));
      }
  } catch (const EFileError& error) {
    LogRenamingError(module, error, folder);
  }
}

void DeletePagesRenameThumbnails(const QString& previewsFolder, int count) {
  const auto file = [folder = WithTrailingSlash(previewsFolder)](int number, const char* extension) {
    return folder + PreviewFileName(number, extension);
  };
  try {
    for (int number = 1, next = 1; number <= count; ++number) {
      if (!FileExists(file(number, ".bmp"))) continue;
      if (number != next) {
        MovePreview(file(number, ".bmp"), file(next, ".bmp"));
        if (FileExists(file(number, ".jpg"))) MovePreview(file(number, ".jpg"), file(next, ".jpg"));
      }
      ++next;
    }
  } catch (const EFileError& error) {
    LogRenamingError("DeletePagesRenameThumbnails", error, previewsFolder);
  }
}

QString GetProjectPages(const TXmlDocument& project) {
  using CatalogueDocuments::Integer;
  const TXmlNode limits = AdditiveOf(CatalogueArticleOf(project), "PAGES"),
                 own = AdditiveOf(project.Root(), "PAGES");
  if (!limits || !own) return "00";
  const int pages = Integer(own, "value");
  return QString::number(pages < Integer(limits, "max")) + QString::number(Integer(limits, "min") < pages);
}

void SetShapesPositions(TdtpPage& page, float offset) {
  page.LoadPageAsNeeded();
  for (int i = 0; i < page.GetShapeCount(); ++i) {
    TdtpShape& shape = *page.GetShapes(i);
    if (shape.Anchors().testFlag(saRightLock) && shape.GetName() != "COVERTITLESLAVE")
      shape.SetDocLeft(shape.DocLeft() + offset);
    if (shape.GetName() == "COVERBACKGROUND") shape.DocResize(page.DocWidth(), page.DocHeight());
  }
}

}  // namespace CreativeEditorTools
