#include "ordering/generation/ImageFinders.h"

#include "document/tools/FullPhotoCrop.h"
#include "document/tools/ProjectPictures.h"
#include "foundation/tools/StringServices.h"
#include "ordering/generation/CropImageHandler.h"
#include "ordering/generation/OrderDocument.h"
#include "ordering/generation/PrintImageHandler.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "projects/model/PagedArticle.h"

namespace {

struct TImageSearch {
  const TProjectReference& Project;
  const TProjectPictures Pictures;
  QString ImagesFolder, DestFolder;
  TOrderGenerationImageHandlers& Handlers;
  TStepProgress& Progress;
};

int PageResolution(const TBaseProject& project, int pageIndex) {
  const auto* article =
      project.GetArticleCount() > 0 ? dynamic_cast<const TPagedArticle*>(&project.GetArticle(0)) : nullptr;
  int pages = 0;
  for (int i = 0; article && i < article->GetSectionCount(); ++i) {
    pages += article->GetSections(i)->GetQuantity();
    if (pages > pageIndex) return article->GetSections(i)->GetDpi();
  }
  return 300;
}

/// Each box of a photo wall is an article of its own, and is named after it.
void NoteWallElement(const TBaseProject& wall, TdtpCropBitmap& box) {
  for (const auto& article : wall.GetArticles())
    if (article->GetId() == box.GetName())
      return box.SetTagVariant(article->GetForeign() + ';' + QString::number(article->GetPrice()));
}

class TDtpImageFinder {
 public:
  explicit TDtpImageFinder(const TImageSearch& search) : FSearch(search) {}

  void CreateHandlers() {
    const QString file = FSearch.DestFolder + FSearch.Project.GetId() + ".dat";
    if (!FileExists(file))
      Raise(EFileNotExists(Format("Dat-file \"%s\" does not exist", {file}), TSource(file)));
    TOrderDocument document(file);
    FPageCount = document.PageCount();
    for (FPage = 0; FPage < FPageCount; ++FPage) {
      FSearch.Progress.Breathe();
      document.WorkOnPage(FPage, [this](TdtpPage& page) { ProcessPage(page); });
    }
    document.SaveCopy(file);
  }

 private:
  struct TKeptName {
    QString Photo;
    TBoxPrint Print;
    QString Name;
  };

  void ProcessPage(TdtpPage& page) {
    for (TdtpShape* shape : PrintedShapes(page))
      if (auto* box = dynamic_cast<TdtpCropBitmap*>(shape))
        ProcessCropBitmapShape(*box);
      else if (auto* picture = dynamic_cast<TdtpBitmapShape*>(shape))
        ProcessBitmapShape(*picture);
    page.SetModified(true);
  }

  void ProcessCropBitmapShape(TdtpCropBitmap& box) {
    const TBaseProject& project = *FSearch.Project.GetItem();
    const QString photo = FileNameOf(box.Image().GetFileName()),
                  source = PrintedPhotoOf(box, FSearch.ImagesFolder);
    if (project.GetProduct() == prgPhotoWall) NoteWallElement(project, box);

    TBoxPrint print = TBoxPrint::Of(box, PageResolution(project, FPage));
    if (box.TakePictureSize(print.WorkingCopy)) print.Crop = box.CropRect();  // it came back only now
    const QString name = NameInOrder(photo, print);
    box.Image().SetFileName(name);
    box.SetPlaceholderVisible(false);  // it came up because the photo was not read
    FSearch.Handlers.AddImageHandler(std::make_unique<TCropOrderImageHandler>(Param(source, name), print));

    if (const TdtpResource* mask = MaskPictureOf(box)) AddCopy(mask->GetFileName());
  }

  /// A QR code shows its small copy, and is printed from the large one.
  void ProcessBitmapShape(TdtpBitmapShape& picture) {
    const QString shown = picture.Image().GetFileName(), full = FSearch.ImagesFolder + FileNameOf(shown);
    AddCopy(FileExists(full) ? full : shown);
    if (const TdtpResource* mask = MaskPictureOf(picture)) AddCopy(mask->GetFileName());
  }

  /// Every crop of a JPEG needs a file of its own. Patterns stay recognisable by their name.
  QString NameInOrder(const QString& photo, const TBoxPrint& print) {
    if (!HasJpegExtension(photo)) return photo;
    const QString extension = ExtensionOf(photo);
    if (SameText(extension, u".JPG") && !photo.startsWith("PAT"))
      return "IMG" + TStringTools().GetUniqueTimestampString() + extension;

    QString name = photo;
    for (const TKeptName& kept : FKeptNames) {
      if (!SameText(kept.Photo, photo)) continue;
      if (kept.Print == print) return kept.Name;
      name.clear();
    }
    if (name.isEmpty())
      name = ChangeExtension(photo, "") + '_' + TStringTools().GetUniqueTimestampString() + extension;
    FKeptNames.push_back({photo, print, name});
    return name;
  }

  /// Nothing else on the computer is sent, whatever the page names.
  void AddCopy(const QString& picture) {
    const QString source =
        FSearch.Pictures.IsOfProgram(picture) ? picture : FSearch.Pictures.ConfinedPlace(picture);
    FSearch.Handlers.AddImageHandler(
        std::make_unique<TBaseOrderImageHandler>(Param(source, FileNameOf(source))));
  }

  TBaseImageHandlerParam Param(const QString& source, const QString& name) const {
    return {FSearch.Project, source, FSearch.DestFolder + name, FPage, FPageCount};
  }

  const TImageSearch& FSearch;
  int FPage = 0, FPageCount = 0;
  std::vector<TKeptName> FKeptNames;
};

void CreatePrintHandlers(const TImageSearch& search) {
  for (const auto& article : search.Project.GetItem()->GetArticles()) {
    const auto* print = dynamic_cast<const TPrintArticle*>(article.get());
    if (!print)
      Raise(EInvalidParamException("Article \"Article\" is not a PrintArticle", TParamName("Article")));
    TBaseImageHandlerParam param{search.Project, {}, {}};
    // A project may come from anywhere. An id that could lead out of the folders names no file, and fails.
    if (const QString& id = print->GetFileId(); IsPlainName(id)) {
      param.SourceFilename = search.ImagesFolder + id + ".JPG";
      param.DestFilename = search.DestFolder + id + (print->GetBaseData().Enhanced ? ".JPG" : ".OFF");
    }
    search.Handlers.AddImageHandler(std::make_unique<TPrintOrderImageHandler>(param, *print));
  }
}

}  // namespace

void CreateImageHandlers(const TProjectReference& project, const QString& projectFolder,
                         const QString& destFolder, TOrderGenerationImageHandlers& handlers,
                         TStepProgress& progress) try {
  const QString folder = projectFolder.chopped(1);
  const TImageSearch search{
      project, {FolderOf(folder), FileNameOf(folder)}, projectFolder + "Images/", destFolder, handlers,
      progress};
  if (HasPageDocument(*project.GetItem()))
    TDtpImageFinder(search).CreateHandlers();
  else
    CreatePrintHandlers(search);
} catch (const EAbort&) {
  throw;
} catch (const std::exception& error) {
  LogExceptAction("ImageFinders", "CreateImageHandlers", error, eaWrapped);
  Raise(EProcessingException("Error while trying to create image-handlers"));
}
