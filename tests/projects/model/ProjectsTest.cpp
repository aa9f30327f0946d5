/*
 * Checks the project classes in memory, without reading files: how they take in articles and
 * images, copy through Assign, report changes and build their descriptions. The helpers in the
 * unnamed namespace produce images and articles with just the fields a test needs, and each test
 * builds its own projects, so the tests share no state. Descriptions depend on an order of calls:
 * texts are first resolved from a specification or product, and only then does the project join
 * them.
 */
#include "projects/model/NonPrintProject.h"
#include "projects/model/PagedArticle.h"
#include "projects/model/PrintProject.h"

#include <QRegularExpression>

namespace {

// Sets no id. The tests rely on the id following from the duplicate's file name, so IMG1.JPG is
// found as "IMG1".
std::unique_ptr<TProjectImage> Image(const QString& duplicate, const QString& original = {}) {
  auto image = std::make_unique<TProjectImage>();
  image->SetDuplicateFilename(duplicate);
  image->SetOriginalFilename(original);
  return image;
}

std::unique_ptr<TArticle> PrintArticle(const QString& id, const QString& fileId, int quantity) {
  auto print = std::make_unique<TPrintArticle>();
  print->SetId(id);
  print->SetFileId(fileId);
  print->SetQuantity(quantity);
  return print;
}

std::unique_ptr<TArticle> Article(const QString& id) {
  auto article = std::make_unique<TArticle>();
  article->SetId(id);
  return article;
}

// The cast to a reference throws std::bad_cast for an article that is not a print, so a wrong type
// fails the test instead of being left out of the list.
QStringList FileIds(const TBaseProject& project) {
  QStringList ids;
  for (const auto& article : project.GetArticles())
    ids << dynamic_cast<const TBasePrintArticle&>(*article).GetFileId();
  return ids;
}

}  // namespace

TEST(Project, IsNamedOnce) {
  TNonPrintProject project;
  project.SetProduct(prgPhotobook);
  project.EnsureProjectId();
  const QString id = project.GetProjectId();
  EXPECT_TRUE(QRegularExpression("^ALB_[0-9]{12}$").match(id).hasMatch()) << id.toStdString();
  // An id that already exists has to survive a change of product. A second EnsureProjectId that
  // built a new one would lose the ALB prefix.
  project.SetProduct(prgCalendar);
  project.EnsureProjectId();
  EXPECT_EQ(project.GetProjectId(), id);
}

TEST(Project, CopiesWhatIsAddedAndTellsItsChanges) {
  TNonPrintProject project;
  TPagedArticle article;
  article.SetId("ALB000001");
  project.AddArticle(article);
  project.AddArticle(article);
  // Renaming the local article after both calls shows that the project stored copies: both keep
  // ALB000001. The two adds also show that this kind of project accepts the same article id twice.
  article.SetId("ALB000002");
  EXPECT_EQ(project.GetArticle(0).GetId() + project.GetArticle(1).GetId(), "ALB000001ALB000001");
  // The copy must keep its derived type. Slicing it to TArticle would lose the additives used
  // below.
  EXPECT_TRUE(dynamic_cast<TPagedArticle*>(&project.GetArticle(0)));
  // Two articles have the indexes 0 and 1, so 2 is the first one out of range.
  EXPECT_THROW(project.GetArticle(2), ERangeCheckException);
  EXPECT_THROW(project.GetArticleById("ALB000002"), EProjectArticleNotFound);

  int changes = 0;
  const auto subscription = project.OnChange().Add([&](TEntity&) { ++changes; });
  // The change is made in an article, yet the handler is attached to the project, so articles have
  // to pass their changes up to the project that holds them.
  dynamic_cast<TPagedArticle&>(project.GetArticle(1)).AddOrSetAdditive("pages", "24");
  EXPECT_EQ(changes, 1);
  project.SetTitle("Oma");
  // Setting an equal title raises nothing. The count of 2 is one for the additive and one for the
  // first "Oma".
  project.SetTitle("Oma");
  EXPECT_EQ(changes, 2);

  TNonPrintProject copy;
  int copyChanges = 0;
  const auto copySubscription = copy.OnChange().Add([&](TEntity&) { ++copyChanges; });
  copy.Assign(project);
  // Assign brings over a title and two articles but notifies once, so a listener does not see the
  // steps in between.
  EXPECT_EQ(copyChanges, 1);
  EXPECT_EQ(copy.GetTitle(), "Oma");
  EXPECT_EQ(dynamic_cast<TPagedArticle&>(copy.GetArticle(1)).GetAdditive("pages"), "24");
  // The source must be of a fitting project type; a print project cannot be assigned to a designed
  // one.
  EXPECT_THROW(copy.Assign(TBasePrintProject()), std::bad_cast);
}

TEST(Project, FindsItsEditorInTheCatalogue) {
  const auto product = std::make_shared<TDefProduct>();
  product->SetModule("BOOK");
  TDefProductList catalogue;
  catalogue.Add(prgPhotobook, product);
  TNonPrintProject project;
  project.SetProduct(prgPhotobook);
  // Without a catalogue the call leaves the module unknown and does not throw. With a catalogue, a
  // product group that is not in it is an error, as the card shows below.
  project.ResolveModule(nullptr);
  EXPECT_EQ(project.GetModule(), prmUnknown);
  project.ResolveModule(&catalogue);
  EXPECT_EQ(project.GetModule(), prmBook);
  project.SetProduct(prgCard);
  EXPECT_THROW(project.ResolveModule(&catalogue), EKeyNotFoundException);
}

TEST(DesignedProject, HasEachImageOnce) {
  TNonPrintProject project;
  project.AddImage(*Image(R"(C:\P\Images\IMG1.JPG)", "first"));
  project.AddImage(*Image(R"(C:\P\Images\IMG2.JPG)"));
  // The extension is not part of the id, so this image replaces IMG1.JPG. It also moves to the
  // end: the order is now IMG2, IMG1, which is why index 1 gives "second".
  project.AddImage(*Image(R"(C:\P\Images\IMG1.PNG)", "second"));
  ASSERT_EQ(project.GetImageCount(), 2);
  EXPECT_EQ(project.GetImages(1).GetOriginalFilename(), "second");

  // Clears the flag first, so that the last check speaks only of the removals.
  project.ResetChange();
  // Ids are compared with their case, and an id that is not found is ignored without an error.
  project.RemoveImage("img1");
  EXPECT_EQ(project.GetImageCount(), 2);
  project.RemoveImage("IMG1");
  EXPECT_EQ(project.GetImageCount(), 1);
  // Taking an image out does not mark the project as changed, unlike editing an image, which the
  // next test checks.
  EXPECT_FALSE(project.GetChanged());
}

TEST(DesignedProject, MakesEntitiesOfStoredImages) {
  TStoredImages stored;
  // b.JPG and b.PNG share the id "b". The later one wins, so four stored entries become three
  // images.
  for (const char* name : {"b.JPG", "a.JPG", "b.PNG", "c.JPG"})
    stored.Add("Müller.jpg", (std::string(R"(C:\P\Images\)") + name).c_str(), "t", 30, 20);
  TNonPrintProject project, copy;
  project.SetImages(stored);
  // Copies before any image of the source has been asked for, so images handed over in stored form
  // must reach the copy too.
  copy.Assign(project);
  for (TNonPrintProject* each : {&project, &copy}) {
    EXPECT_EQ(each->GetImageCount(), 3);
    QStringList names;
    for (const auto& image : each->GetAllImages()) names << image->GetDuplicateFilename().mid(12);
    EXPECT_EQ(names.join(' '), "a.JPG b.PNG c.JPG");
    EXPECT_EQ(each->GetImages(0).GetOriginalFilename(), "Müller.jpg");
    EXPECT_EQ(each->GetImages(0).GetWidth() - each->GetImages(0).GetHeight(), 10);
    each->ResetChange();
    // The project's flag was just reset, so it can only be set again if the image tells its
    // project about the new width.
    each->GetImages(2).SetWidth(1);
    EXPECT_TRUE(each->GetChanged());
  }
  project.RemoveImage("a");
  // The copy already holds three images. Assign has to replace them, not add to them, which leaves
  // b.PNG and c.JPG. Index 1 is then c.JPG, with the width of 1 set in the loop.
  copy.Assign(project);
  EXPECT_EQ(copy.GetImageCount(), 2);
  EXPECT_EQ(copy.GetImages(1).GetWidth(), 1);
}

TEST(DesignedProject, CountsPagesInPairs) {
  // The photo book rows fit halving with ties going to the even number: 5 gives 2.5 and becomes 2,
  // while 7 gives 3.5 and becomes 4. Plain integer division would turn 7 into 3. The calendar row
  // is just one less than the page number.
  const struct {
    TProductGroup Group;
    int Number, Index;
  } cases[] = {{prgPhotobook, 4, 2}, {prgPhotobook, 5, 2}, {prgPhotobook, 7, 4}, {prgCalendar, 4, 3}};
  for (const auto& [group, number, index] : cases) {
    TNonPrintProject project;
    project.SetProduct(group);
    EXPECT_EQ(project.PageNumberToPageIndex(number), index) << number;
  }
}

TEST(PrintProject, KnowsItsPrintsByTheirFiles) {
  TPrintProject project, other;
  project.AddArticle(PrintArticle("PHO000001", "a", 1));
  project.AddArticle(PrintArticle("PHO000001", "b", 2));
  // The article id is new but file "a" is taken: prints are unique by file id, while the article
  // id may repeat, as the two lines above show.
  EXPECT_THROW(project.AddArticle(PrintArticle("PHO000002", "a", 1)), EKeyDuplicatedException);
  EXPECT_EQ(project.GetArticleByFileId("b").GetQuantity(), 2);

  other.AddArticle(PrintArticle("PHO000001", "b", 7));
  other.AddArticle(PrintArticle("PHO000001", "c", 1));
  // The target already has "b" with another quantity, and "c". Both must go before the source's
  // prints come in, or "b" would clash and "c" would stay behind.
  other.Assign(project);
  EXPECT_EQ(FileIds(other), QStringList({"a", "b"}));
  // For a print project the id meant here is the file id, not the article id.
  other.DeleteById("a");
  EXPECT_EQ(FileIds(other), QStringList({"b"}));
  EXPECT_THROW(other.DeleteById("a"), EKeyNotFoundException);
}

TEST(Projects, DescribeThemselvesForTheBasket) {
  TSpecProduct spec;
  spec.SetDescription("Gruppe");
  spec.AddSurface("MAT", "matt");
  for (const char* id : {"A", "B"}) {
    auto article = std::make_shared<TSpecArticle>();
    article->SetId(id);
    article->SetArticleDescription(QString("Text ") + id);
    spec.AddArticle(article);
  }
  // Both texts of each article have to be resolved before GetDescription is called, because the
  // project puts its own text together from them.
  const auto describe = [&](TBaseProject& project) {
    for (const auto& article : project.GetArticles()) {
      article->ResolveDescription(spec);
      article->ResolveGroupDescription(spec);
    }
    return project.GetDescription();
  };

  TNonPrintProject book;
  EXPECT_EQ(describe(book), "");
  book.AddArticle(Article("A"));
  EXPECT_EQ(describe(book), "Gruppe\rText A");

  TBasePrintProject posters;
  posters.AddArticle(PrintArticle("A", "a", 2));
  posters.AddArticle(PrintArticle("B", "b", 1));
  posters.AddArticle(PrintArticle("A", "c", 3));
  // Prints are grouped by article id, and their quantities are added up: A has 2 + 3 = 5. The
  // groups stand in the order in which their articles first appear.
  EXPECT_EQ(describe(posters), "Gruppe\r5x | Text A\r1x | Text B");

  TPrintProject photos;
  photos.SetSurface("MAT");
  photos.ResolveSurfaceDescription(spec);
  photos.AddArticle(PrintArticle("A", "a", 2));
  // This project type names the group and the surface instead of listing articles, so neither
  // "Text A" nor the quantity appears. The surface code has to be resolved to its text beforehand.
  EXPECT_EQ(describe(photos), "Gruppe | matt");
}

TEST(PhotoWall, NamesTheSizeOfEqualElements) {
  const auto product = std::make_shared<TDefProduct>();
  // A and B have the same sides turned round, while C is square. The first entry is spelled out as
  // a tuple so that the type of the braced ones can be deduced.
  for (const auto& [id, width, height] : {std::tuple("A", 200, 300), {"B", 300, 200}, {"C", 300, 300}}) {
    auto article = std::make_shared<TDefInternalArticle>();
    article->SetId(id);
    auto section = std::make_shared<TDefArticleBaseSection>();
    section->SetWidth(width);
    section->SetHeight(height);
    article->AddSection(section);
    product->AddArticle(article);
  }
  TPhotowallProject wall;
  wall.SetElementSize(esMaxi);
  EXPECT_THROW(wall.UpdateArticleList({}), EInvalidParamException);
  wall.UpdateArticleList({"A"});
  EXPECT_EQ(wall.GetDescription(), " Maxi | 1 Element");
  wall.UpdateArticleList({"A", "B"});
  // One element needs no comparison, but two different ids do. Their sizes come from the product,
  // so the description throws until SetDefProduct has been called.
  EXPECT_THROW(wall.GetDescription(), EInitializationMissing);
  wall.SetDefProduct(product);
  // 200 x 300 and 300 x 200 count as equal, so the size is still named.
  EXPECT_EQ(wall.GetDescription(), " Maxi | 2 Elemente");
  wall.UpdateArticleList({"A", "B", "C"});
  // C has a different size, so no single size fits the whole wall. Its name is dropped and only
  // the count remains.
  EXPECT_EQ(wall.GetDescription(), " | 3 Elemente");
}
