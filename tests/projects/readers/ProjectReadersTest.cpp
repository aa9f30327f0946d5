/*
 * Reads sample project files through the registered readers and checks the resulting projects,
 * articles, sections and images. A test puts a sample into the fixture's projects folder, loads it
 * from there and casts the outcome to the type it expects. For faults and optional parts, ErrorOf
 * alters one text of a sample before loading, so the difference between accepted and refused input
 * comes down to that text.
 */
#include "projects/model/CalendarArticle.h"
#include "projects/model/NonPrintProject.h"
#include "projects/model/PrintProject.h"
#include "support/ProjectFixture.h"

namespace {

class ProjectReaders : public TProjectFixture {
 protected:
  /// Reads a sample in which one text was replaced; gives the message of what was raised, or "".
  QString ErrorOf(const QString& sample, const QByteArray& text, const QByteArray& replacement) {
    const QByteArray content = ReadFile("tests/projects/samples/" + sample + ".prj");
    // Guards against a sample that has been edited: if the text were gone, the replacement would
    // do nothing and the case would test the unaltered file.
    EXPECT_TRUE(content.contains(text)) << text.toStdString();
    try {
      // The content is const and replace works in place, hence the copy. It replaces each
      // occurrence of the text, not just the first.
      Load(AddProject(sample, QByteArray(content).replace(text, replacement)));
      return {};
    } catch (const EReadException& error) {
      // Only read errors become a message. Another kind of exception leaves this method and fails
      // the test.
      return error.Message();
    }
  }
};

// Casting to a reference throws std::bad_cast if the reader created another article type, so the
// type is checked along with the values.
template <class T>
const T& ArticleAs(const TBaseProject& project, int index = 0) {
  return dynamic_cast<const T&>(project.GetArticle(index));
}

}  // namespace

// The sum keeps the two versions apart; registering another reader means raising the matching
// number here.
TEST_F(ProjectReaders, RegisterAllReadersOfBothVersions) { EXPECT_EQ(Registry->Count(), 19 + 15); }

TEST_F(ProjectReaders, ReadPhotoBook) {
  const auto project = Load<TNonPrintProject>(AddSample("Photobook", "ALB_240315143005"));
  EXPECT_EQ(project->GetProjectId(), "ALB_240315143005");
  EXPECT_EQ(project->GetProduct(), prgPhotobook);
  EXPECT_EQ(project->GetVersion(), 3);
  EXPECT_TRUE(project->GetSaved() && project->GetDescribable() && !project->GetEditorFrameVisible());
  EXPECT_EQ(project->GetTitle(), "Südtirol & zurück");
  EXPECT_EQ(project->GetOrderDate(), "20.03.2024");
  EXPECT_EQ(FormatDateTime("yyyy-mm-dd hh:nn:ss", project->GetCreationDate()), "2024-03-15 14:30:05");
  EXPECT_EQ(project->GetImgEnhEdited(), osAsk);
  EXPECT_TRUE(project->GetImgEnhUnedited() && project->GetImgEnhOffMessage());

  ASSERT_EQ(project->GetImageCount(), 2);
  const TProjectImage& image = project->GetImages(1);
  EXPECT_EQ(image.GetId(), "IMG0002");
  EXPECT_EQ(image.GetOriginalFilename(), R"(C:\Users\Anna\Pictures\Urlaub IMG0002.JPG)");
  // One difference covers both values and would turn negative if width and height were swapped.
  EXPECT_EQ(image.GetWidth() - image.GetHeight(), 1000);

  ASSERT_EQ(project->GetArticleCount(), 1);
  const auto& article = ArticleAs<TPagedArticle>(*project);
  EXPECT_EQ(article.GetId(), "ALB000001");
  EXPECT_EQ(article.GetGroup(), prgPhotobook);
  // The keys come back in lower case and in a kept order that is not alphabetical, while the
  // lookup in the next line ignores case.
  EXPECT_EQ(article.GetAdditivesKeysOrdered(), QList<QString>({"pages", "surface", "cover"}));
  EXPECT_EQ(article.GetAdditive("Surface"), "MAT");
  ASSERT_EQ(article.GetSectionCount(), 2);
  EXPECT_EQ(dynamic_cast<const TDefArticleCoverSection&>(*article.GetSections(0)).GetSpine(), 60);
  EXPECT_EQ(article.GetSections(1)->GetQuantity(), 12);
  ASSERT_EQ(article.GetComponentCount(), 2);
  EXPECT_EQ(article.GetComponents(0)->GetName(), "LOGO");
  // The order 7, 3 must be kept; a container sorted by key would give 3, 7.
  EXPECT_EQ(article.GetCrosssellingsKeysOrdered(), QList<int>({7, 3}));
  EXPECT_EQ(article.GetCrossselling(7).GetArticle().GetGroup(), prgCalendar);
  EXPECT_EQ(article.GetCrossselling(7).GetQuantity(), 2);
  // Joined, the two titles may hold nothing but this one word, so a missing title has to read as
  // empty.
  EXPECT_EQ(article.GetCrossselling(7).GetTitle() + article.GetCrossselling(3).GetTitle(), "Wandkalender");
}

TEST_F(ProjectReaders, ReadOtherDesignedProjects) {
  const auto book = Load<TNonPrintProject>(AddSample("DigitalPhotobook"));
  EXPECT_EQ(book->GetProduct(), prgDigitalPhotoBook);
  // Order date, title and template are all empty here, which one joined text can check at once.
  EXPECT_EQ(book->GetOrderDate() + book->GetTitle() + book->GetTemplate(), "");
  EXPECT_EQ(book->GetImageCount(), 0);

  const auto card = Load<TNonPrintProject>(AddSample("Card"));
  EXPECT_EQ(ArticleAs<TPagedArticle>(*card).GetSections(2)->GetTypeName(), ptCardBackSheet);
}

TEST_F(ProjectReaders, ReadCalendarsOfBothVersions) {
  const auto today = Load(AddSample("Calendar"));
  const auto& calendar = ArticleAs<TCalendarArticleV3>(*today);
  EXPECT_EQ(calendar.GetDesignName() + calendar.GetHolidayCountry() + calendar.GetHolidayRegion(),
            "WieseDEBY");
  // Year and month in one number: 2025 * 100 + 3 = 202503.
  EXPECT_EQ(calendar.GetStartYear() * 100 + calendar.GetStartMonth(), 202503);
  EXPECT_EQ(calendar.GetAdditive("SURFACE"), "GLO");
  EXPECT_EQ(calendar.GetSectionCount(), 2);
  // The start date is dereferenced, so it must be present for a calendar. It is the first day of
  // the start month.
  EXPECT_EQ(FormatDateTime("dd.mm.yyyy", *today->GetCalendarStartDate()), "01.03.2025");

  const auto older = Load(AddSample("CalendarV2"));
  // Version 2 calendars become a class of their own, with holidays and single months, and not the
  // V3 article used above.
  const auto& old = ArticleAs<TCalendarArticle>(*older);
  EXPECT_EQ(older->GetVersion(), 2);
  EXPECT_EQ(FormatDateTime("dd.mm.yyyy", *older->GetCalendarStartDate()), "01.11.2024");
  // The sample stores the state as the number 16 together with the country DE.
  EXPECT_EQ(old.GetHoliday().GetState(), gsThüringen);
  EXPECT_EQ(old.GetMonthsKeys(), QList<int>({1, 2}));
  EXPECT_EQ(old.GetMonth(1).GetMonthFill().GetOpacity(), 150);
  EXPECT_EQ(old.GetMonth(2).GetMonthFill().GetOpacity(), 90);
  // The sample writes this colour as 00FF00, and 0x00FF00 is 65280.
  EXPECT_EQ(old.GetMonth(1).GetMonthFontColors(cceSaturday).Value, 65280u);
  EXPECT_EQ(old.GetMonth(1).GetMonthFontColors(cceLegal).Value, 0x332211u);
  EXPECT_FALSE(old.GetMonth(1).GetMonthOutline().GetActive());
}

TEST_F(ProjectReaders, ReadPrints) {
  const auto prints = Load<TPrintProject>(AddSample("Prints"));
  EXPECT_EQ(prints->GetSurface() + prints->GetAspectratio(), "MAT2TO3");
  EXPECT_TRUE(prints->GetEnhanced());
  ASSERT_EQ(prints->GetArticleCount(), 2);
  const auto& print = ArticleAs<TPrintArticle>(*prints);
  EXPECT_EQ(print.GetGroup(), prgPhoto);
  // Compares the whole record at once. The values stand in the order of the struct's fields, so a
  // change of that order has to be followed here.
  EXPECT_EQ(print.GetBaseData(), (TBasePrintArticleData{"PHO000001",
                                                        {0, 1980, 10, 2990, 20},
                                                        300,
                                                        true,
                                                        "IMG0001",
                                                        2000,
                                                        R"(C:\Users\Anna\Pictures\IMG0001 am Meer.JPG)",
                                                        true,
                                                        7,
                                                        3000}));
  // A negative product requires that exactly one of the two effects is negative, so a lost sign is
  // noticed.
  EXPECT_EQ(print.GetEffects(ieBrightness) * print.GetEffects(ieContrast), -15);
  EXPECT_EQ(prints->GetArticleByFileId("IMG0002").GetQuantity(), 5);

  const auto poster = Load<TBasePrintProject>(AddSample("Decorposter"));
  // The class name pins down the exact type, which a pointer to the base class alone does not.
  EXPECT_EQ(poster->ClassName(), "TBasePrintProject");
  const TDecorposterTemplate& frame = ArticleAs<TDecorposterArticle>(*poster).GetTemplate();
  EXPECT_EQ(frame, (TDecorposterTemplate{600, "F1", -5, "Rahmen", toLandscape, 3, 900}));
}

TEST_F(ProjectReaders, ReadPhotoWall) {
  const auto wall = Load<TPhotowallProject>(AddSample("Photowall"));
  EXPECT_EQ(wall->GetTitle(), "Flur");
  EXPECT_EQ(wall->GetImageCount(), 1);
  // A wall brings its images but no articles from the file.
  EXPECT_EQ(wall->GetArticleCount(), 0);
  EXPECT_EQ(wall->GetWidth() - wall->GetHeight(), 30);
  // Columns as tens and rows as ones: 3 * 10 + 2 = 32, so swapped values would give 23.
  EXPECT_EQ(wall->GetColCount() * 10 + wall->GetRowCount(), 32u);
  EXPECT_EQ(wall->GetElementAlignment(), eaQuadratic);
  EXPECT_EQ(wall->GetElementSize(), esMedium);
}

TEST_F(ProjectReaders, AcceptWhatMayBeMissing) {
  // Each case must load without an error. Some drop an optional attribute, one puts a form feed
  // before the root element. Others mark a limit that the next test checks from the other side:
  // state 42 passes with the country AT but not with DE, and a height of 0 passes while -1 does
  // not.
  const struct {
    const char *Sample, *Text, *Replacement;
  } cases[] = {
      {"Photobook", " ieedited=\"2\"", ""},
      {"Photobook", " saved=\"1\"", ""},
      {"Photobook", "product=\"ALB\" article=\"ALB", "product=\"CRD\" article=\"CRD"},
      {"Photobook", "<project ", "\f<project "},
      {"Prints", " angle=\"0\"", ""},
      {"CalendarV2", "holidaycountry=\"DE\" specialactive=\"0\" holidaystate=\"16\"",
       "holidaycountry=\"AT\" specialactive=\"0\" holidaystate=\"42\""},
      {"Photowall", "heightcm=\"90\"", "heightcm=\"0\""},
  };
  for (const auto& [sample, text, replacement] : cases)
    EXPECT_EQ(ErrorOf(sample, text, replacement), "") << text;

  // An empty list of sections is valid and gives a project without articles. The made-up aspect
  // ratio and surface are taken as they are.
  const QByteArray empty =
      "<project version=\"3\" product=\"PHO\" article=\"PHO000001\" enhance=\"0\" "
      "aspectratio=\"A\" surface=\"B\"><sections/></project>";
  EXPECT_EQ(Load(AddProject("Empty", empty))->GetArticleCount(), 0);
}

TEST_F(ProjectReaders, SayWhatIsWrong) {
  // Messages are compared word for word, down to the double blank in "Argument  out of bounds".
  // Many are wrapped with the node being read, others arrive bare. An unknown version and a
  // missing one give the same text. Enumeration words such as "landscape" and "medium" are matched
  // with their case, and colours may not begin with "#". One literal uses the delimiter "-"
  // because its text contains a bracket followed by a quote, which would otherwise end it.
  const struct {
    const char *Sample, *Text, *Replacement, *Message;
  } cases[] = {
      {"Photobook", "version=\"3\"", "version=\"4\"",
       R"(Error "key not found in dictionary" while reading Node "project")"},
      {"Photobook", "<project version=\"3\"", "<project",
       R"(Error "key not found in dictionary" while reading Node "project")"},
      {"Photobook", "product=\"ALB\"", "product=\"\"",
       R"(Error "Attribute is empty" while reading Node "project")"},
      {"Photobook", "ieedited=\"2\"", "ieedited=\"3\"",
       R"(Error "No TOptionStatus found for ImgEnhEdited="3"" while reading Node "project")"},
      {"Photobook", "height=\"3000\"", "height=\"-1\"", "Attribute height has negative value"},
      {"Photobook", "created=\"15.03.2024", "created=\"2024-03-15",
       R"(Error "Attribute is not valid datetime value" while reading Node "project")"},
      {"Photobook", "<section type=\"PHOTOBOOKPAGE\"", "<part type=\"PHOTOBOOKPAGE\"",
       R"(Element with Name "section" expected but "part" found)"},
      {"Calendar", "<design name=\"Wiese\"/>", "", "Node is not assigned"},
      {"CalendarV2", "holidaystate=\"16\"", "holidaystate=\"42\"",
       R"-(Error "Argument  out of bounds (holidaystate=42)" while reading Node "holiday")-"},
      {"CalendarV2", "saturday=\"00FF00\"", "saturday=\"#00FF00\"",
       R"(Value "#00FF00" in Attribute saturday in Node fontcolor could not be parsed as color value)"},
      {"Prints", "<saturation value=\"0\"/>", "", "Node is not assigned"},
      {"Prints", "left=\"10\"", "left=\"-10\"", "Attribute left have negative value"},
      {"Prints", "file=\"IMG0002\"", "file=\"IMG0001\"",
       R"(Error "duplicated key in dictionary" while reading Node "project")"},
      {"Decorposter", "templateposition=\"landscape\"", "templateposition=\"Landscape\"",
       R"(Error "No template-orientation found for "Landscape"" while reading Node "section")"},
      {"Photowall", "heightcm=\"90\"", "heightcm=\"-1\"",
       R"(Value for attribute "heightcm" must not be negative)"},
      {"Photowall", "elementsize=\"medium\"", "elementsize=\"Medium\"",
       R"(Error "No TElementSize found for size="Medium"" while reading Node "project")"},
  };
  for (const auto& [sample, text, replacement, message] : cases)
    EXPECT_EQ(ErrorOf(sample, text, replacement), message) << text;
  // A file that is not there has its own exception, while cut off or empty content counts as a
  // read error.
  EXPECT_THROW(Load(ProjectsFolder + "None.prj"), EFileNotExists);
  EXPECT_THROW(Load(AddProject("Cut", "<project version=\"3\"><sect")), EReadException);
  EXPECT_THROW(Load(AddProject("Zero", "")), EReadException);
}

TEST_F(ProjectReaders, KeepTheLaterOfTwoImagesWithOneId) {
  const QByteArray content = ReadFile("tests/projects/samples/Photobook.prj");
  // Only the path of the duplicate is altered, since the original's name has no "Images\" before
  // it. The second image now has the id IMG0001 despite its other folder and extension, and so
  // clashes with the first.
  const auto project = Load<TNonPrintProject>(
      AddProject("Twice", QByteArray(content).replace("Images\\IMG0002.JPG", "Other\\IMG0001.PNG")));
  ASSERT_EQ(project->GetImageCount(), 1);
  // The original name still ends in IMG0002.JPG, which shows that the later entry took the place
  // of the earlier one.
  EXPECT_TRUE(project->GetImages(0).GetOriginalFilename().endsWith("IMG0002.JPG"));
}
