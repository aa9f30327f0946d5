/*
 * Checks the helpers around the projects: the stored words for repair states, the image collection
 * with its lookups and rules for duplicates, the creator of default projects, the page converter
 * and the resolver of original file names. Each test builds its own collection, catalogue or
 * project in memory and reads the outcome through the public getters. SharedImage provides the
 * images, with paths that follow from the wanted id.
 */
#include "projects/model/DefaultProjectCreator.h"
#include "projects/model/ImageCollection.h"
#include "projects/model/PagedArticle.h"
#include "projects/model/PhotobookPageCountConverter.h"
#include "projects/model/PrintProject.h"
#include "projects/model/ProjectImageFilenameResolver.h"
#include "projects/model/RepairState.h"

namespace {

// "IMG1" gives the files IMG1.JPG and IMG1_T.JPG. The id itself is not set, since it is expected
// to follow from these names.
std::shared_ptr<TProjectImage> SharedImage(const QString& id, const QString& original) {
  auto image = std::make_shared<TProjectImage>();
  image->SetDuplicateFilename(R"(C:\P\Images\)" + id + ".JPG");
  image->SetThumbnailFilename(R"(C:\P\Thumbnails\)" + id + "_T.JPG");
  image->SetOriginalFilename(original);
  return image;
}

}  // namespace

TEST(RepairState, IsStoredAsAWord) {
  using namespace TProjectRepairStateHelper;
  const struct {
    QString Text;
    TProjectRepairState State;
  } cases[] = {{"BackupImported", prsBackupImported},
               {"allbackupsdamaged", prsAllBackupsDamaged},
               {"", prsOk},
               {"x", prsOk}};
  // Parsing ignores case, and an empty or unknown text counts as prsOk instead of raising an
  // error.
  for (const auto& [text, state] : cases) EXPECT_EQ(Parse(text), state) << text.toStdString();
  // prsOk is written as an empty text, so the joined result is just the other word, in lower case.
  EXPECT_EQ(ToString(prsOk) + ToString(prsBackupImported), "backupimported");
  EXPECT_EQ(ToUserMessageString(prsOk), "");
  EXPECT_TRUE(ToUserMessageString(prsBackupImported).contains("wiederhergestellt"));
}

TEST(ImageCollection, FindsImagesByIdAndFiles) {
  TImageCollection images;
  const auto image = SharedImage("IMG1", R"(D:\Anna\See.jpg)");
  images.Add(image);
  images.AddCopy(*SharedImage("IMG2", R"(D:\Anna\Berg.jpg)"));
  // The same object was added above, so its id is taken. A plain Add refuses this instead of
  // replacing the image.
  EXPECT_THROW(images.Add(image), EKeyDuplicatedException);
  EXPECT_THROW(images.Add(nullptr), EParamNotAssignedException);
  // Compares pointers: Add keeps the object it was given.
  EXPECT_EQ(images.GetById("IMG1"), image);
  // Ids are matched with their case, while the three file names below are matched without it.
  EXPECT_EQ(images.GetById("img1"), nullptr);
  EXPECT_EQ(images.GetByOriginalName(R"(d:\anna\SEE.JPG)"), image);
  EXPECT_EQ(images.GetByDuplicate(R"(c:\p\images\img1.jpg)"), image);
  EXPECT_EQ(images.GetByThumbnail(R"(c:\p\thumbnails\img1_t.jpg)"), image);

  EXPECT_FALSE(images.Delete("IMG9"));
  EXPECT_TRUE(images.DeleteByOriginalName(R"(D:\Anna\Berg.jpg)"));
  EXPECT_EQ(images.GetAll(), QList<TImageCollection::TImage>({image}));
  images.Remove(image);
  EXPECT_TRUE(images.GetAll().isEmpty());
  // Removing an image only ends the collection's share in it; the caller's pointer still leads to
  // an intact image.
  EXPECT_EQ(image->GetOriginalFilename(), R"(D:\Anna\See.jpg)");
}

TEST(ImageCollection, TreatsTakenIdsAsTold) {
  const auto incoming = std::make_shared<TImageCollection>();
  // IMG2 comes before the clashing IMG1 on purpose. With dupError the collection must still hold
  // one image afterwards, so a clash found late may not leave IMG2 behind.
  incoming->Add(SharedImage("IMG2", "new"));
  incoming->Add(SharedImage("IMG1", "new1"));
  // Ignore keeps the present IMG1 and adds IMG2, accept puts the new IMG1 in place of the old one,
  // and error adds nothing.
  const struct {
    TDuplicates Rule;
    QString First;
    int Count;
  } cases[] = {{dupIgnore, "old", 2}, {dupAccept, "new1", 2}, {dupError, "old", 1}};
  for (const auto& [rule, first, count] : cases) {
    TImageCollection images;
    images.Add(SharedImage("IMG1", "old"));
    if (rule == dupError)
      EXPECT_THROW(images.AddCopiesFrom(incoming, rule), EKeyDuplicatedException);
    else
      images.AddCopiesFrom(incoming, rule);
    EXPECT_EQ(images.GetAll().size(), count);
    EXPECT_EQ(images.GetById("IMG1")->GetOriginalFilename(), first);
    // The lookup by original name must be kept in step with the one by id, also after an image was
    // replaced.
    EXPECT_EQ(images.GetByOriginalName(first), images.GetById("IMG1"));
  }
}

TEST(DefaultProject, TakesWhatTheCatalogueGives) {
  auto article = std::make_shared<TDefDesignArticle>();
  article->SetId("ALB000001");
  article->SetDescribable(true);
  for (const char* id : {"PAGES", "COVER"}) {
    auto additive = std::make_shared<TDefMiscAdditive>();
    additive->SetId(id);
    // Both additives have the same default, but only PAGES gets a choice below. The expected
    // "26default" shows that a choice wins and that the other additive falls back to its default.
    // They are read back in lower case, so case does not matter.
    additive->SetDefaultValue("default");
    article->AddAdditive(additive);
  }
  article->AddSection(std::make_shared<TDefArticleCoverSection>());
  article->AddComponent(std::make_shared<TDefArticleComponent>());
  const auto product = std::make_shared<TDefProduct>();
  product->AddArticle(article);
  // A second article of another type makes the creator pick by id from a mixed list.
  product->AddArticle(std::make_shared<TDefPrintArticle>());
  const auto catalogue = std::make_shared<TDefProductList>();
  catalogue->Add(prgPhotobook, product);

  TDictionary<QString, QString> choice;
  choice.Add("PAGES", "26");
  const TDefaultProjectCreator creator(catalogue);
  const auto project = creator.CreateDefaultNonPrintProject(prgPhotobook, "ALB000001", &choice);
  EXPECT_EQ(project->GetVersion(), 3);
  EXPECT_TRUE(project->GetDescribable() && !project->GetSaved());
  EXPECT_EQ(project->GetTitle().size(), 19);
  const auto& paged = dynamic_cast<const TPagedArticle&>(project->GetArticle(0));
  EXPECT_EQ(paged.GetAdditive("pages") + paged.GetAdditive("cover"), "26default");
  EXPECT_EQ(paged.GetSectionCount() + paged.GetComponentCount(), 2);

  // A group that the catalogue does not have and an empty article id end in the same exception.
  EXPECT_THROW(creator.CreateDefaultNonPrintProject(prgCard, "CRD000001"), EInvalidReferenceData);
  EXPECT_THROW(creator.CreateDefaultNonPrintProject(prgPhotobook, ""), EInvalidReferenceData);
  EXPECT_THROW(TDefaultProjectCreator(nullptr), EParamNotAssignedException);
}

TEST(PhotobookPages, AreCountedByTheKindOfBook) {
  const TPhotobookPageCountConverter converter;
  // A photo book halves the number, and 3.5 becomes 4. A digital one ends up one higher: 4 / 2 + 1
  // = 3, and 5 shares that index.
  const struct {
    TProductGroup Group;
    int Number, Index;
  } toIndex[] = {
      {prgPhotobook, 6, 3}, {prgPhotobook, 7, 4}, {prgDigitalPhotoBook, 4, 3}, {prgDigitalPhotoBook, 5, 3}};
  for (const auto& [group, number, index] : toIndex)
    EXPECT_EQ(converter.PageNumberToPageIndex(number, group), index) << number;
  // The way back gives the even number of the pair: 3 * 2 = 6 for a photo book and (3 - 1) * 2 = 4
  // for a digital one.
  EXPECT_EQ(converter.PageIndexToPageNumber(3, prgPhotobook), 6);
  EXPECT_EQ(converter.PageIndexToPageNumber(3, prgDigitalPhotoBook), 4);
  EXPECT_THROW(converter.PageNumberToPageIndex(1, prgCard), EInvalidParamException);
}

TEST(ImageFilenameResolver, GivesTheNameThatTheCustomerKnows) {
  TNonPrintProject book;
  book.AddImage(*SharedImage("IMG1", R"(D:\Anna\See.jpg)"));
  TBasePrintProject prints;
  TBasePrintArticle print;
  // Prints carry the file id and the original name in the article, while the book above holds them
  // in its images. The resolver has to serve both.
  print.SetFileId("IMG1");
  print.SetOriginalFilename(R"(D:\Anna\Berg.jpg)");
  prints.AddArticle(print);
  const TProjectImageFilenameResolver resolver;
  // Folder, extension, case and the thumbnail ending are disregarded in the search, so img1_t.jpg
  // leads to IMG1. The answer is the bare name without its folder.
  EXPECT_EQ(resolver.GetOriginalFileName(book, R"(C:\X\img1_t.jpg)"), "See.jpg");
  // If nothing matches, the name that was passed in comes back without its folder but otherwise
  // unaltered, including the thumbnail ending.
  EXPECT_EQ(resolver.GetOriginalFileName(book, R"(C:\X\IMG2_T.jpg)"), "IMG2_T.jpg");
  EXPECT_EQ(resolver.GetOriginalFileName(prints, "/tmp/img1.JPG"), "Berg.jpg");
  EXPECT_EQ(resolver.GetOriginalFileName(prints, "/tmp/img2.JPG"), "img2.JPG");
  // A plain article has no file id to compare. The resolver raises an error when it meets one
  // instead of passing over it.
  prints.AddArticle(TArticle());
  EXPECT_THROW(resolver.GetOriginalFileName(prints, "img2.JPG"), EInternalError);
}
