/*
 * Creates projects for catalogue articles and checks what they leave in the project file, in the
 * page document and on disk. A test changes the catalogue or the customer's choice first, since
 * creation reads both. It then makes the project in one go with Open or NewProject, or with
 * BeginProject and a direct call of ProjectCreate where the arguments or the failure matter. The
 * results are read back through Project, the XML, and Document, its pages. Two tests at the end
 * deal with deleting instead: folders left without a project, and the current project itself.
 */
#include "catalogue/model/MasterdataTools.h"
#include "products/lookups/CatalogueDocuments.h"
#include "support/FullDisk.h"
#include "support/OperationsFixture.h"

#include <filesystem>

namespace {
class ProjectCreation : public TOperationsFixture {
 protected:
  // The node refers to the loaded catalogue, so an attribute set through it counts for every
  // project the test makes afterwards.
  static TXmlNode Book() { return CatalogueDocuments::DefArticle("ALB", "ALB000020"); }
  // Reads the project's own sections, not the catalogue's, so it needs an opened project and shows
  // the values creation has put there.
  TXmlNode Cover() const { return Project->Root().Child("sections").FirstChild(); }
  QString Pages() const {
    return CreativeEditorTools::AdditiveOf(Project->Root(), "PAGES").AttributeOr("value");
  }
};
}  // namespace

TEST_F(ProjectCreation, WritesTheFileOfABookWithTheCustomersChoice) {
  // Names and values pair up by position: surface gets GLO, and unknown gets 1 but must not add a
  // third additive to the two expected below.
  Reopen(NewProject("ALB000020", 2, "surface;unknown;", "GLO;1;"));
  QStringList head;
  // The values of created and description are left out, but both must be present and in their
  // place, as the joined text also fixes the order of the attributes.
  for (const auto& [name, value] : Project->Root().Attributes())
    head << (name == "created" || name == "description" ? name : name + '=' + value);
  EXPECT_EQ(head.join(' '),
            "saved=0 assemble=1 created description describable=1 editorframe=1 ieedited=2 ieunedited=1 "
            "ieoffmessage=1 product=ALB article=ALB000020 template= additive= version=3 quantity=1 pages=24");
  EXPECT_EQ(CreativeEditorTools::AdditiveOf(Project->Root(), "SURFACE").AttributeOr("value"), "GLO");
  EXPECT_EQ(Project->Root().Child("additives").ChildCount(), 2);
  EXPECT_EQ(Project->Root().Child("images").ChildCount(), 2);
  EXPECT_TRUE(FileNameOf(File).contains(QRegularExpression("^ALB_\\d{12}\\.prj$")));

  // One page for the cover and one for every two of the book's: 24 / 2 + 1 = 13.
  ASSERT_EQ(Document->GetPageCount(), 13);
  EXPECT_EQ(QList({Page(0).Tag(), Page(12).Tag()}), QList({110, 111}));
  EXPECT_FLOAT_EQ(Page(0).DocWidth(), 465.8F);
  EXPECT_FLOAT_EQ(Page(1).DocWidth(), 426);
  EXPECT_EQ(Names(1, true), "FOLDLINE MARGINLEFT MARGINRIGHT MARGINTOP MARGINBOTTOM DRAGDROPHINT");
  EXPECT_FALSE(TdtpCreateTemplate::IsActive());

  // Two names but only one value: the lists don't match, so the choice is dropped as a whole and
  // SURFACE becomes MAT, although GLO stands at its position.
  Reopen(NewProject("ALB000020", 0, "surface;pages", "GLO"));
  EXPECT_EQ(CreativeEditorTools::AdditiveOf(Project->Root(), "SURFACE").AttributeOr("value"), "MAT");
}

TEST_F(ProjectCreation, TheCoverIsAsThickAsTheBook) {
  Open("ALB000020");
  // Measured from the right edge of the spine, because a thicker spine moves everything on the
  // front; only the distance and the width can stay the same.
  const float photoFromSpine = Shape(0, "IMAGE").DocLeft() - Shape(0, "SPINERIGHT").DocLeft();
  const float photoWidth = Shape(0, "IMAGE").DocWidth();
  Open("ALB000020", 40);
  EXPECT_EQ(Document->GetPageCount(), 21);
  EXPECT_EQ(Cover().AttributeOr("spine"), "130");
  // The spine is kept in tenths of the page's unit: 469 - 13.0 leaves 456 for both covers, just as
  // 465.8 - 9.8 does with 24 pages.
  EXPECT_FLOAT_EQ(Page(0).DocWidth(), 469);
  EXPECT_NEAR(Shape(0, "COVERTITLESLAVE").DocHeight(), 13.2, 0.01);
  EXPECT_NEAR(Shape(0, "IMAGE").DocLeft() - Shape(0, "SPINERIGHT").DocLeft(), photoFromSpine, 0.01);
  EXPECT_NEAR(Shape(0, "IMAGE").DocWidth(), photoWidth, 0.01);
  EXPECT_FLOAT_EQ(Shape(0, "BACKGROUND").DocWidth(), 469);

  // Half of 25 goes to the even neighbour.
  Open("ALB000020", 25);
  // 25 / 2 is 12.5 and becomes 12, which with the cover makes 13; rounding up would give 14.
  EXPECT_EQ(Document->GetPageCount(), 13);
  // The catalogue knows no spine for so many.
  Open("ALB000020", 104);
  // An unknown page count is no failure: the cover has the same 98 as with 24 pages.
  EXPECT_EQ(Cover().AttributeOr("spine"), "98");
}

TEST_F(ProjectCreation, ACoverOfFixedSizeTakesWidthAndMarginsOfItsPageCount) {
  Book().Child("sections").FirstChild().SetAttribute("fixedsize", "1");
  // The sizes hang on the item for 40 pages, so they apply only if the project is opened with that
  // count.
  TXmlNode item = CatalogueDocuments::ById(CreativeEditorTools::AdditiveOf(Book(), "PAGES"), "item", "40");
  item.SetAttribute("coverwidth", "2300");
  item.SetAttribute("margin_left", "150");
  item.SetAttribute("margin_right", "160");
  Open("ALB000020", 40);
  // Twice 230 plus 9.8 makes 469.8. The 13 that 40 pages give a cover without fixedsize would lead
  // to 473.
  EXPECT_FLOAT_EQ(Page(0).DocWidth(), 469.8F);
  EXPECT_EQ(QList({Page(0).GetMarginLeft(), Page(0).GetMarginRight()}), QList({15.F, 16.F}));
  EXPECT_EQ(Cover().AttributeOr("width") + ' ' + Cover().AttributeOr("margin_right"), "2300 160");
}

TEST_F(ProjectCreation, ASoftcoverHasHalvesOnlyOnItsFirstAndLastPage) {
  const TXmlNode sections = CatalogueDocuments::DefArticle("DPB", "DPB000002").Child("sections");
  WriteTemplate("<component type='BACKGROUND' name='BACKGROUND' filename='clRed'/>");
  // Both attributes name the same file, so whole sheets and halves start from one BACKGROUND and
  // differ only by what creation makes of it.
  for (const char* name : {"template", "sheettemplate"})
    sections.ChildAt(1).SetAttribute(name, "Test\\template.xml");
  Open("DPB000002", 24);
  ASSERT_EQ(Document->GetPageCount(), 14);
  // The 24 pages are one half, eleven sheets and one half: 1 + 22 + 1. With the cover that makes
  // 14, where the first inner page has only a right side and the last only a left one.
  EXPECT_EQ(QStringList({Names(1), Names(2), Names(12), Names(13)}),
            QStringList({"BACKGROUNDRIGHT", "BACKGROUND", "BACKGROUND", "BACKGROUNDLEFT"}));
  EXPECT_TRUE(Names(1, true).contains("PRINTBOOKPAGEFIRST"));
  // Names are separated by blanks, so blanks + 1 is the number of shapes: the last page has
  // exactly one more than the sheet before it.
  EXPECT_EQ(Names(12, true).count(' ') + 1, Names(13, true).count(' '));
  // The file counts the halves as full sheets: 13 * 2 = 26.
  EXPECT_EQ(Project->Root().AttributeOr("pages"), "26");
}

TEST_F(ProjectCreation, TheAssistantGivesEveryPhotoAPage) {
  Book().Child("sections").ChildAt(1).SetAttribute("template", "Templates\\ALB\\ALB000020_P01.xml");
  // Too few photos still give 24 pages and too many stop at 100, while 28 is taken as it is. That
  // case comes last because the checks after the loop look at the project it leaves.
  for (const auto& [photos, pages] : {std::pair{3, "24"}, {120, "100"}, {28, "28"}}) {
    // Each round needs a project of its own, for ProjectCreate throws when the file is already
    // there.
    BeginProject("ALB000020");
    CreativeEditorTools::ProjectCreate(NewPhotos(photos), {}, true, {}, {});
    Reopen(Variables::Project.FileName);
    EXPECT_EQ(Pages(), pages);
  }
  EXPECT_EQ(FileNameOf(Shape<TdtpCropBitmap>(0, "IMAGE").Image().GetFileName()), "IMG1.JPG");
  EXPECT_EQ(FileNameOf(Shape<TdtpCropBitmap>(1, "IMAGE").Image().GetFileName()), "IMG3.JPG");
  // 28 pages make 28 / 2 + 1 = 15 in the document, so 14 is the last one and has its photo box
  // too.
  EXPECT_EQ(Names(14), "IMAGE");
}

TEST_F(ProjectCreation, AGivenTemplateGoesOntoThePagesOfItsKind) {
  const QString file =
      WriteTemplate("<component type='IMAGE' name='OWN' width='500' height='500'/>", "type='PHOTOBOOKPAGE'");
  BeginProject("ALB000020");
  CreativeEditorTools::ProjectCreate(NewPhotos(1), file, false, {}, {});
  Reopen(Variables::Project.FileName);
  EXPECT_EQ(Project->Root().AttributeOr("template"), "template");
  EXPECT_FALSE(Names(0).contains("OWN"));
  // The template is on the first and the last inner page, but the single photo is used up on page
  // 1.
  EXPECT_EQ(QList({Shape(1, "OWN").Tag(), Shape(12, "OWN").Tag()}), QList({1, -1}));
}

TEST_F(ProjectCreation, OnlyACalendarOfTheDesignServiceGetsItsSettings) {
  TXmlNode calendar = CatalogueDocuments::DefArticle("CAL", "CAL000001");
  Replace(calendar, "<designservice enabled='1'/>");
  Open("CAL000001");
  EXPECT_EQ(Project->Root().Child("calendar").AttributeOr("startmonth"), "-1");
  EXPECT_TRUE(Project->Root().Child("design").HasAttribute("name"));
  // The same article without the element; the missing calendar then shows as a node that converts
  // to false.
  calendar.Remove(calendar.Child("designservice"));
  Open("CAL000001");
  EXPECT_FALSE(Project->Root().Child("calendar"));
}

TEST_F(ProjectCreation, NeverTakesOverWhatIsThere) {
  BeginProject("ALB000020");
  // The first project has only been begun, yet its name counts as taken.
  const QString first = Variables::Project.GetName();
  Open("ALB000020");
  EXPECT_NE(Variables::Project.GetName(), first);
  const QByteArray before = ReadFile(ProjectPaths::DatFileOf(File));
  // Asks for other pages than the file has, so that even a partial overwrite would show in the
  // bytes compared next.
  EXPECT_THROW(CreativeEditorTools::ProjectCreate({}, {}, false, "pages", "40"), EFileAlreadyExists);
  EXPECT_EQ(ReadFile(ProjectPaths::DatFileOf(File)), before);
}

TEST_F(ProjectCreation, AFailureWritesNoProjectFileAndKeepsThePhotos) {
  BeginProject("ALB000020");
  const auto photos = NewPhotos(1);
  // Called three times for the same project. That works only because a failed run leaves no
  // project file; otherwise the later calls would throw EFileAlreadyExists instead of the expected
  // types.
  const auto create = [&] { CreativeEditorTools::ProjectCreate(photos, {}, false, {}, {}); };
  {
    // Kept in a block of its own so that the two failures after it come from the catalogue and not
    // from the disk.
    const TFullDisk full(2000);
    EXPECT_THROW(create(), std::exception);
  }
  Book().Child("sections").ChildAt(1).RemoveAttribute("type");
  EXPECT_THROW(create(), EUnexpectedCaselabel);
  Variables::Select.Article = "ALB999999";
  EXPECT_THROW(create(), EArticleNotFoundException);
  EXPECT_FALSE(FileExists(Variables::Project.FileName));
  EXPECT_TRUE(FileExists(photos[0].Duplicate));
  EXPECT_FALSE(TdtpCreateTemplate::IsActive());
}

TEST_F(ProjectCreation, DeletesFoldersOfProjectsThatWereNeverMadeAndNothingElse) {
  // Only the first case may go. The others each have one reason to stay: a .dat inside, a .prj
  // beside the folder, a foreign entry, a month 13 in the name, no such name at all, small letters
  // in the prefix, or a thirteenth digit.
  const struct {
    QString Name;
    QStringList Entries = {"Images", "Thumbnails"};
    bool Stays = true;
  } cases[] = {
      {.Name = "GIF_261224101500", .Stays = false},
      {.Name = "GIF_261224101502", .Entries = {"Images", "Thumbnails", "GIF_261224101502.dat"}},
      {.Name = "GIF_261224101503", .Entries = {"Images", "Thumbnails", "../GIF_261224101503.prj"}},
      {.Name = "GIF_261224101504", .Entries = {"Images", "Thumbnails", "Urlaub"}},
      {.Name = "GIF_261324101505"},
      {.Name = "Urlaub"},
      {.Name = "Gif_261224101506"},
      {.Name = "GIF_2612241015001"},
  };
  QStringList all, left;
  for (const auto& each : cases) {
    const QString folder = ProjectsFolder + each.Name + '/';
    CreateFolder(folder);
    // An entry with a dot becomes a file, any other a folder; "../" puts the file beside the
    // project's folder.
    for (const QString& entry : each.Entries)
      entry.contains('.') ? WriteFileSafely(folder + entry, "x") : void(CreateFolder(folder + entry));
    // Every folder holds a photo, so photos alone don't keep one from being deleted.
    WriteFileSafely(folder + "Images/IMG1.JPG", "x");
    // As after a copy that keeps the times of what it copies.
    for (const QString& place : {folder + "Images", folder + "Thumbnails", folder.chopped(1)})
      std::filesystem::last_write_time(place.toStdString(), {});
    all << each.Name;
    if (each.Stays) left << each.Name;
  }
  // Moves the present instead of the folders' age. The call with 29 days must come first, as the
  // one with 31 really deletes.
  const auto foldersAfter = [&](int days) {
    CreativeEditorTools::DeleteAbandonedFolders(ProjectsFolder, QDateTime::currentDateTime().addDays(days));
    QStringList found = ListFolders(ProjectsFolder);
    found.sort();
    return found;
  };
  all.sort();
  left.sort();
  EXPECT_EQ(foldersAfter(29), all) << "the rest of a project may still be on its way";
  EXPECT_EQ(foldersAfter(31), left);
}

TEST_F(ProjectCreation, DeletesOnlyAProjectWithAPlainName) {
  Open("CRD000003");
  const QString name = Variables::Project.GetName();
  // Put behind the projects folder, an empty name or a dot means that folder itself, and the third
  // leaves it by "..". Deleting by such a name could take every project along.
  for (const char* wrong : {"", ".", "../Projects"}) {
    Variables::Project.SetName(wrong);
    EXPECT_FALSE(CreativeEditorTools::ProjectPathDelete());
  }
  EXPECT_TRUE(FileExists(File));
  Variables::Project.SetName(name);
  EXPECT_TRUE(CreativeEditorTools::ProjectPathDelete());
  EXPECT_TRUE(ListEntries(ProjectsFolder).empty());
}
