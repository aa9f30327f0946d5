/*
 * Brings a photobook without additives up to the current catalogue, either in place or by
 * splitting it into several projects. ConvertPhotobookProject first checks that the catalogue has
 * what every resulting volume needs, and only then shows messages or writes files. Both ways meet
 * in ConvertVolume, which sets the additives and converts the cover for one page count. SplitBook
 * builds each part from the untouched book and removes the book last, so a failure on the way can
 * be undone by deleting the parts.
 */
#include "operations/upgrade/PhotobookConversion.h"

#include "document/photos/dtpCropBitmap.h"
#include "document/tools/DtpTools.h"
#include "operations/pages/PagePreviews.h"
#include "operations/pages/ProjectCreation.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/upgrade/BookConversions.h"
#include "operations/upgrade/IUpgradeDisplay.h"
#include "operations/upgrade/PhotobookCover.h"
#include "operations/upgrade/UpgradeTools.h"
#include "platform/files/Flush.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "platform/text/Numbers.h"
#include "products/lookups/ArticleDescriptions.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/LateFiles.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/Translation.h"
#include "shell/state/Variables.h"

#include <QScopeGuard>

#include <cerrno>

namespace {
constexpr char PhotobookRoutine[] = "ConvertPhotobookProject";

// The reason is taken from errno before building the message or the exception can change it, so
// the failed call has to be the last one that sets it.
void RequireSplitStep(bool isDone, const QString& file) {
  if (const int reason = errno; !isDone) throw EFileError(file, qt_error_string(reason), reason);
}

/// By position: what the project lacks is not added.
void UpdatePhotobookProjectComponents(TXmlNode offered, TXmlDocument& project) {
  // Both lists are walked in step, the first offered component onto the first own one and so on.
  // Attributes that the catalogue does not name keep their values.
  TXmlNode own = project.Root().FindOrAppend("components").FirstChild();
  for (const TXmlNode component : offered) {
    for (const auto& [name, value] : component.Attributes()) own.SetAttribute(name, value);
    own = own.Next();
  }
}

void ShowBookSplitMessage(const TXmlDocument& project, int partCount, int pages, IUpgradeDisplay& display) {
  using namespace UpgradeTools;
  QString message = Format(
      _("Ihr %s mit dem\r\nProjektnamen \"%s\"\r\numfasst mehr als 100 Seiten (%d Seiten).\r\n\r\nDas "
        "Fotobuch wird "
        "automatisch in %d gleich große\r\nTeile aufgeteilt. Ihre neuen Fotobücher werden "
        "als\r\nTeilprojekte unter "
        "\"Meine Projekte\" abgespeichert.\r\n\r\nTeil 1 überschreibt das bestehende Projekt.\r\n\r\n"),
      {PortalTools::GetDescription(ProductOf(project), ArticleOf(project)),
       project.Root().AttributeOr("description"), pages, partCount});
  if (partCount == 2) {
    message +=
        _("Der zweite Teil Ihres Fotobuchs erhält den gleichen \r\nProjektnamen mit dem Zusatz \"Teil 2\".");
  } else {
    message +=
        _("Die weiteren Teile Ihres Fotobuchs erhalten den \r\ngleichen Projektnamen mit dem Zusatz \r\n");
    // With four parts this adds "Teil 2", "Teil 3" and "Teil 4", parted by commas and closed by a
    // full stop.
    for (int part = 2; part <= partCount; ++part)
      message += Format(_("\"Teil %d\""), {part}) + (part < partCount ? ", " : ".");
  }
  display.ShowWarning(message);
}

// For "DPB" the item is looked up with two pages fewer, 24 for a book of 26. The PAGES additive
// and the "pages" attribute keep the full count.
TXmlNode ItemForPrintedPages(const TXmlDocument& project, int pages) {
  const QString product = UpgradeTools::ProductOf(project);
  return CreativeEditorTools::GetPagesItem(product, UpgradeTools::ArticleOf(project),
                                           product == "DPB" ? pages - 2 : pages);
}

/// What has to be known of the pages before anything is promised.
struct TOldBook {
  int PrintedPages = 0;
  bool HasCoverSections = false;
};

TOldBook LookAtBook(const TXmlDocument& project, const QString& file) {
  const UpgradeTools::TStoredPages pages(file);
  TdtpPage* cover = pages.Document.GetLoadedPages(0);
  // Without a cover the defaults stand, and HasCoverSections being false makes the caller give up.
  if (!cover) return {};
  // Page 0 is the cover and each further page holds two printed ones: 14 pages in the document are
  // 2 * 14 - 2 = 26 printed pages.
  return {2 * pages.Document.GetPageCount() - 2,
          PortalTools::CoverSectionOf(project.Root(), *cover) &&
              PortalTools::CoverSectionOf(CreativeEditorTools::CatalogueArticleOf(project), *cover)};
}

void ConvertVolume(TXmlDocument& project, const QString& file, TdtpDocument& document, int pages) {
  // PAGES gets the real count here and is left out of the loop below, which would otherwise bring
  // in the catalogue's default for it.
  UpgradeTools::AddAdditive(project, "PAGES", QString::number(pages));
  for (const TXmlNode offered : CreativeEditorTools::CatalogueArticleOf(project).Child("additives"))
    if (offered.HasName("additive") && !offered.AttributeIs("id", "PAGES"))
      UpgradeTools::AddAdditive(project, offered.AttributeOr("id"), offered.AttributeOr("default"));
  PortalTools::ConvertPhotobookCover(project, file, document, ItemForPrintedPages(project, pages));
}

void ConvertWholeBook(TXmlDocument& project, const QString& file, int pages) {
  using namespace CreativeEditorTools;
  UpgradeTools::TStoredPages stored(file);
  ConvertVolume(project, file, stored.Document, pages);
  // The preview is removed only after saving, so an exception from the conversion or from Save
  // leaves it in place.
  stored.Save();
  for (const char* extension : {".jpg", ".bmp"})
    RemoveFile(PreviewsFolderOf(file) + PreviewFileName(1, extension));
}

/// Photos that are away now would come back to a book that is no more.
void RequirePhotosOfBook(const TXmlDocument& project, const QString& file) {
  // A project that lists no images needs no folder and passes.
  const QString images = ProjectPaths::ProjectFolderOf(file) + "Images";
  if (project.Root().Child("images").FirstChild() && !FolderExists(images))
    throw EFileError(images, "is away", ENOENT);
}

/// Names of photos that may still come to the book's folder.
QStringList LatePhotosOf(const TXmlDocument& project, const QString& bookFolder, ISplitProgress& progress) {
  // A name can get into the list twice, once as an empty file and once through its entry. That
  // does no harm, as the list is only searched and tested for being empty.
  QStringList late = EmptyFilesIn(bookFolder + "Images/");
  const TXmlNode images = project.Root().Child("images");
  for (int done = 0, count = images.ChildCount(); const TXmlNode image : images) {
    const QString photo = image.AttributeOr("duplicate");
    if (IsLatePhoto(bookFolder + "Images/", photo)) late << FileNameOf(photo);
    progress.ShowFile(++done, count);
  }
  return late;
}

/// A late one is left out whole: beside a small copy of its own, a part would not look for it any more.
void CopyPhotosOfBook(const QString& bookFolder, const QString& partFolder, const QStringList& late,
                      ISplitProgress& progress) {
  // The names from both folders are gathered before the first copy, so that the progress has its
  // total from the start.
  QStringList names;
  for (const QString folder : {"Images/", "Thumbnails/"}) {
    // A folder that is not there is skipped, but one that exists and cannot be read stops the
    // split, because its photos would be missing from the parts.
    RequireSplitStep(UpgradeTools::CanReadFolder(bookFolder + folder) || !FolderExists(bookFolder + folder),
                     bookFolder + folder);
    for (const QString& name : ListFiles(bookFolder + folder))
      if (!late.contains(name, Qt::CaseInsensitive)) names << folder + name;
  }
  for (int done = 0; const QString& name : names) {
    RequireSplitStep(CopyFileTo(bookFolder + name, partFolder + name, false), partFolder + name);
    // The result is not read here. SplitBook checks the one of FlushTree before it writes the
    // part's project file.
    BeginFlush(partFolder + name);
    progress.ShowFile(++done, static_cast<int>(names.size()));
  }
}

/// Late ones lie where they will come. There the next start finds them, or whoever opens the part.
void ListPhotosOfPart(TXmlDocument& part, const QString& bookFolder, const QString& partFolder,
                      const QStringList& late) {
  for (TXmlNode image : part.Root().Child("images")) {
    const QString name = FileNameOf(image.AttributeOr("duplicate"));
    const bool isLate = late.contains(name);
    // An entry whose photo is neither late nor copied keeps the paths it had in the book.
    if (!isLate && !FileExists(partFolder + "Images/" + name)) continue;
    const QString& folder = isLate ? bookFolder : partFolder;
    image.SetAttribute("duplicate", folder + "Images/" + name);
    image.SetAttribute("thumbnail", folder + "Thumbnails/" + FileNameOf(image.AttributeOr("thumbnail")));
  }
}

// Boxes with late photos are pointed at the thumbnail in the book's folder, since CopyPhotosOfBook
// has left these out of the part.
void ShowLatePhotosFrom(const QString& bookFolder, const QStringList& late, TdtpDocument& document) {
  for (int index = 0; index < document.GetPageCount(); ++index) {
    TdtpPage& page = *document.GetLoadedPages(index);
    CreativeEditorTools::ForEachPhotoBox(page, [&](TdtpCropBitmap& box) {
      const QString name = FileNameOf(box.Image().GetFileName());
      if (!late.contains(name, Qt::CaseInsensitive)) return;
      box.Image().SetFileName(bookFolder + "Thumbnails/" + name);
      page.SetModified(true);
    });
  }
}

/// The cover, and the double pages from `first` on.
void WritePagesOfPart(TXmlDocument& part, const QString& partFile, const QString& bookFile, int first,
                      int pages, const QStringList& late) {
  // Each part loads the whole book again and throws away what is not its own. The book's page file
  // is not written, so the next part finds all pages there.
  UpgradeTools::TStoredPages book(bookFile);
  TdtpDocument& document = book.Document;
  // Going backwards keeps the indices still to be tested valid after a deletion, and stopping
  // above 0 keeps the cover. With `first` 14 and 26 pages, the double pages 14 to 26 stay.
  for (int index = document.GetPageCount() - 1; index > 0; --index)
    if (index < first || index >= first + pages / 2) document.PageDelete(index);
  // The count is taken after the deletions, so these are the first and last double pages of the
  // part, which may have been inner ones in the book.
  for (const int outer : {1, document.GetPageCount() - 1})
    UpgradeTools::RenewAccessories(part, partFile, document, outer);
  // The part's own page count goes in, so its cover gets the spine for its own thickness and not
  // for the book's.
  ConvertVolume(part, partFile, document, pages);
  ShowLatePhotosFrom(ProjectPaths::ProjectFolderOf(bookFile), late, document);
  document.SaveToFile(ProjectPaths::DatFileOf(partFile));
}

/// The file goes first: without it a folder is no project.
bool DeleteBookFiles(const QString& file) {
  // False means that the project file is still there. A folder that stays behind is only logged,
  // and the book still counts as deleted.
  if (!RemoveFile(file)) return false;
  if (!RemoveChildFolder(FolderOf(file), ProjectPaths::IdOf(file)))
    UpgradeTools::LogWarning(PhotobookRoutine,
                             "Folder cannot be deleted:" + ProjectPaths::ProjectFolderOf(file));
  return true;
}

QStringList SplitBook(const TXmlDocument& project, const QString& file, const std::vector<int>& counts,
                      ISplitProgress& progress) {
  const QString bookFolder = ProjectPaths::ProjectFolderOf(file);
  const QStringList late = LatePhotosOf(project, bookFolder, progress);
  QStringList parts;
  // Until it is dismissed, any exception deletes every part listed so far, including the one in
  // work.
  auto undo = qScopeGuard([&] {
    for (const QString& part : parts) DeleteBookFiles(part);
  });
  // Double pages are counted from 1, because 0 is the cover, which every part gets.
  for (int first = 1; const int pages : counts) {
    RequireSplitStep(CreativeEditorTools::ProjectPathCreate(), FolderOf(file));
    // ProjectPathCreate leaves the new path in this global variable, so it is copied before
    // anything else can change it.
    const QString partFile = Variables::Project.FileName,
                  partFolder = ProjectPaths::ProjectFolderOf(partFile);
    // Listed before the first photo is copied, so that the undo also finds a part that is half
    // done.
    parts << partFile;
    progress.ShowPart(static_cast<int>(parts.size()));
    CopyPhotosOfBook(bookFolder, partFolder, late, progress);

    // A fresh copy for each part keeps the description and paths of one part out of the next and
    // leaves `project` unchanged.
    const auto part = TXmlDocument::FromBytes(project.ToBytes());
    part->Root().SetAttribute("pages", QString::number(pages));
    part->Root().SetAttribute(
        "description", project.Root().AttributeOr("description") + Format(_(" Teil %d"), {parts.size()}));
    ListPhotosOfPart(*part, bookFolder, partFolder, late);
    WritePagesOfPart(*part, partFile, file, first, pages, late);
    // Reads every page again, and points it at the part's own photos.
    DtpTools::GetRebuildProject(FolderOf(partFile), ProjectPaths::IdOf(partFile));
    // The folder must be on disk before the project file is written. Otherwise a power cut could
    // leave a project file whose photos or pages are missing.
    RequireSplitStep(FlushTree(partFolder), partFolder);
    part->SaveToFile(partFile);
    // Read back only to see that it can be: the document is dropped, and an exception here undoes
    // the split.
    TXmlDocument::FromFile(partFile);
    RequireSplitStep(FlushToDisk(FolderOf(partFile)), partFile);
    // A part of 66 pages takes 33 double pages, so the next one starts at 34.
    first += pages / 2;
  }
  // The book goes only once all parts are written. With late photos only its project file is
  // removed, as the parts refer to its folder. If the file cannot be removed, the book stays and
  // the parts are undone.
  RequireSplitStep(late.isEmpty() ? DeleteBookFiles(file) : RemoveFile(file), file);
  undo.dismiss();
  return parts;
}
}  // namespace

std::vector<int> PortalTools::GetSplitBookPageCounts(int pages, int mostPages) {
  if (mostPages <= 0) {
    UpgradeTools::LogWarning("GetSplitBookPageCounts", "Max page count is 0.");
    return {};
  }
  const auto roundedUp = [](int count, int divisor) { return (count + divisor - 1) / divisor; };
  const int partCount = roundedUp(pages, mostPages);
  std::vector<int> counts;
  for (int part = 0; part < partCount; ++part) {
    // Counted in sheets of two pages, so that a volume is not cut within a sheet. For 130 pages
    // and at most 100 there are two parts of 65 / 2, rounded up to 33 sheets: the first gets 66
    // pages, and the second the remaining 64.
    const int sheets = roundedUp(roundedUp(pages, 2), partCount);
    counts.push_back(sheets * (part + 1) < Round(pages / 2.0) ? 2 * sheets : pages - part * 2 * sheets);
  }
  return counts;
}

QStringList PortalTools::ConvertPhotobookProject(TXmlDocument& project, const QString& file,
                                                 IUpgradeDisplay& display) {
  using namespace UpgradeTools;
  const TCountsAsSuccessor measured(project);
  const QString product = ProductOf(project), articleId = ArticleOf(project),
                datFile = ProjectPaths::DatFileOf(file);
  const TXmlNode article = CatalogueDocuments::DefArticle(product, articleId);
  const TXmlNode offeredPages = CreativeEditorTools::AdditiveOf(article, "PAGES");
  // A project that has "additives" already is not converted again. All these tests come before the
  // first change to the project.
  if ((product != "ALB" && product != "DPB") || project.Root().Find("additives") || !offeredPages ||
      !FileExists(datFile))
    return {};
  Variables::Select.Product = product;
  LogInfo(PhotobookRoutine, "PrjFilename:" + file + "|DatFilename:" + datFile);
  // This changes the project in memory before it is certain that the book can be converted, so an
  // empty result further down does not mean an untouched document.
  UpdatePhotobookProjectComponents(article.Child("components"), project);

  const TOldBook book = LookAtBook(project, file);
  const auto canConvert = [&](int pages) {
    return book.HasCoverSections && ItemForPrintedPages(project, pages);
  };
  const bool maySplit = articleId == "ALB000015" || articleId == "ALB000016";
  // The document's own count decides: were the file's too low, the last pages would be in no part.
  if (const int most = CatalogueDocuments::Integer(offeredPages, "max");
      maySplit && book.PrintedPages > most) {
    const std::vector<int> counts = GetSplitBookPageCounts(book.PrintedPages, most);
    // Every part is checked before the message and before the first file, so one count without a
    // catalogue item stops the whole split.
    if (!std::ranges::all_of(counts, canConvert)) return {};
    RequirePhotosOfBook(project, file);
    const int partCount = static_cast<int>(counts.size());
    ShowBookSplitMessage(project, partCount, book.PrintedPages, display);
    return counts.empty() ? QStringList() : SplitBook(project, file, counts, *display.BeginSplit(partCount));
  }

  // A book that is not split goes by the count in its project file, not by that of its pages.
  const int pages = CatalogueDocuments::Integer(project.Root(), "pages");
  if (!canConvert(pages)) return {};
  ConvertWholeBook(project, file, pages);
  if (!maySplit && GetArticleMessages(product, articleId, "spineadjustmentconvert"))
    display.ShowSpineAdjustment();
  // The page document is saved by now, but nothing here saves `project`; its changes are still
  // only in memory.
  return {file};
}
