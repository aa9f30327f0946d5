/*
 * Makes projects from the sample shop's articles, checks their pages and draws them onto contact
 * sheets for people to look at. NewProject yields a file that is opened twice, as XML and as a
 * page document, because the drawing functions need both. DrawAll lays an article's templates and
 * designs one after another on pages it clears first. Pictures with too few pixels are reported by
 * name, and tests that draw whole articles end by searching the log, so a warning from any earlier
 * step fails them too.
 */
#include "document/photos/dtpCropBitmap.h"
#include "operations/pages/DragDropHints.h"
#include "operations/pages/ProductPicture.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "operations/templates/Backgrounds.h"
#include "operations/templates/ResourceCatalogue.h"
#include "operations/templates/Templates.h"
#include "products/lookups/InstalledResources.h"
#include "support/NewProjectFixture.h"

#include <QPainter>

namespace {

/// Pages side by side with their names, in build/shots/, for people to look at.
class TContactSheet {
 public:
  void Add(const QString& caption, const TBitmap32& picture) {
    // The deep copy gives the cell its own pixels, so the bitmap may be gone by the time Save
    // runs; the overload for pages passes a temporary.
    FCells.emplace_back(caption, picture.AsImage().copy());
  }

  /// As the editor shows it: with fold, margins and hints.
  void Add(const QString& caption, TdtpPage& page) {
    // Fits the page into the cell without distorting it: 400 by 200 becomes 380 by 190.
    const QSize size =
        QSizeF(page.DocWidth(), page.DocHeight()).scaled(Picture, Qt::KeepAspectRatio).toSize();
    Add(caption,
        page.ExportToBitmap(size.width(), size.height(), TStretchFilter::Linear, TDeviceType::dtScreen));
  }

  void Save(const QString& name) const {
    constexpr int columns = 5;
    // Leaves 8 pixels at the left, right and bottom of the picture and 26 above it for the
    // caption.
    const QSize cell = Picture + QSize(16, 34);
    const int count = static_cast<int>(FCells.size());
    // Rounds the rows up: 11 pictures need (11 + 4) / 5 = 3. Without any picture the image has no
    // height, and saving it fails the test.
    QImage sheet(columns * cell.width(), (count + columns - 1) / columns * cell.height(),
                 QImage::Format_RGB32);
    sheet.fill(0x606468);
    QPainter painter(&sheet);
    painter.setPen(Qt::white);
    for (int i = 0; const auto& [caption, picture] : FCells) {
      // Fills row by row: picture 7 goes to column 2 of row 1, both counted from 0.
      const QPoint corner(i % columns * cell.width() + 8, i / columns * cell.height() + 26);
      painter.drawText(corner - QPoint(0, 6), caption);
      painter.drawImage(corner, picture);
      ++i;
    }
    // The path is relative, so the sheets land below the directory the tests are run from.
    QDir().mkpath("build/shots");
    EXPECT_TRUE(sheet.save("build/shots/" + name + ".jpg", nullptr, 90));
  }

  static constexpr QSize Picture{380, 290};

 private:
  std::vector<std::pair<QString, QImage>> FCells;
};

class SampleProjects : public TNewProjectFixture {
 protected:
  /// Each of the article's templates and designs on a page of its kind, filled with photos.
  void DrawAll(const QString& article) {
    using namespace CreativeEditorTools;
    const QString file = NewProject(article);
    const auto project = TXmlDocument::FromFile(file);
    const auto document = OpenDocument(file);
    TContactSheet sheet;
    TPageContent photos;
    for (const QString& name : ListFiles("examples", "*.jpg")) photos.Images.push_back({"examples/" + name});
    // Read only after NewProject, which selects the article whose template key is wanted here.
    const QString key = Variables::Select.Template;
    for (const char* kind : {"templates", "designs"}) {
      const TXmlNode resource = GetResourceNode(Variables::xmlResources->Root(), kind, {}, key);
      // An article need not have both kinds.
      if (!resource) continue;
      for (const TResourceEntry& entry : ReadResourceEntries(resource, key, "LST", {})) {
        std::vector<TdtpPage*> pages = {PageFor(*document, entry.PageTypeName)};
        // Leaves DrawAll at once, without saving the sheet; the calling test goes on with its next
        // statement.
        ASSERT_TRUE(pages[0]) << entry.File.toStdString();
        // A package also fills the last page, so that one is cleared and drawn along with the
        // first.
        if (TTemplateFile(entry.File).IsPackage())
          pages.push_back(document->GetLoadedPages(document->GetPageCount() - 1));
        // Entries of the same type share a page, and what the one before left there would hide
        // that a template draws nothing.
        for (TdtpPage* page : pages) GetClearPage(*page);
        // Lets every template start with the first photo, however many the one before has used.
        photos.ImageCounter = 0;
        // The comparison goes through QString because two char pointers would be compared by
        // address.
        AddScaleTemplate(*project, *pages[0], entry.File,
                         {.Content = &photos, .FitToPage = kind == QString("designs")});
        EXPECT_FALSE(IsPageFreeOfShapes(*pages[0])) << entry.File.toStdString();
        EXPECT_EQ(CoarseArtwork(*pages[0]), "") << entry.File.toStdString();
        for (TdtpPage* page : pages) sheet.Add(FileNameOf(entry.File), *page);
      }
    }
    sheet.Save("templates-" + article);
  }

  // Returns the first page whose tag fits the type, or null if there is none. PRINTBOOKSHEET is
  // always page 1, and the search for PRINTBOOKPAGE begins at 2 so that page 1 can't be taken for
  // one.
  static TdtpPage* PageFor(TdtpDocument& document, const QString& typeName) {
    if (typeName == "PRINTBOOKSHEET") return document.GetLoadedPages(1);
    for (int i = typeName == "PRINTBOOKPAGE" ? 2 : 0; i < document.GetPageCount(); ++i)
      if (document.GetLoadedPages(i)->Tag() == TPageTypeHelper::ConvertStringToTag(typeName))
        return document.GetPages(i);
    return nullptr;
  }

  /// The shop's own pictures on the page that have too few pixels.
  static QString CoarseArtwork(TdtpPage& page) {
    // Photo boxes, backgrounds and the hint are left out; whatever else is too coarse belongs to
    // the shop.
    const QStringList others = {"IMAGE", "BACKGROUND", "BACKGROUNDLEFT", "BACKGROUNDRIGHT", "DRAGDROPHINT"};
    QStringList names;
    for (int i = 0; i < page.GetShapeCount(); ++i)
      if (TdtpShape& shape = *page.GetShapes(i); !others.contains(shape.GetName()) && !shape.QualityIsGood())
        names << shape.GetName();
    // Joined so that a failed comparison with "" tells which shapes are at fault.
    return names.join(' ');
  }

  QStringList Complaints() const { return Log.Lines().filter(QRegularExpression("^(WARN|ERROR|FATAL)")); }
};

}  // namespace

TEST_F(SampleProjects, EveryArticleGivesAProjectWithAllItsPictures) {
  using namespace CreativeEditorTools;
  TContactSheet sheet;
  for (const QString& article : DesignedArticles()) {
    SCOPED_TRACE(article.toStdString());
    const QString file = NewProject(article);
    EXPECT_EQ(TDefaultBroker().Load<TBaseProject>(file)->GetArticleId(), article);
    const auto project = TXmlDocument::FromFile(file);
    const auto document = OpenDocument(file);
    const int count = document->GetPageCount();
    // The cover doesn't count and every other page counts twice: 13 give 24.
    EXPECT_EQ(project->Root().AttributeOr("pages").toInt(), 2 * count - 2);
    for (int i = 0; i < count; ++i) {
      TdtpPage& page = *document->GetLoadedPages(i);
      EXPECT_TRUE(FindShapeByName("DRAGDROPHINT", page));
      // Works both ways: photobook pages start out empty, and pages of any other type must not.
      EXPECT_EQ(IsPageFreeOfShapes(page), PageTypeOf(page) == ptPhotobookPage) << i;
      ForEachPhotoBox(page,
                      [](TdtpCropBitmap& box) { EXPECT_TRUE(!box.IsEmpty() && box.CropRect().IsSet()); });
      EXPECT_EQ(CoarseArtwork(page), "") << i;
      // Has to come before the page is drawn, as the sheet shows the hints too.
      SetVisibilityOfDragDropHintOfPage(page);
      // Shows the first two pages, and the last one unless the article is an ALB or CAL.
      if (i < 2 || (i == count - 1 && !article.startsWith("ALB") && !article.startsWith("CAL")))
        sheet.Add(article + ' ' + QString::number(i), page);
    }
    sheet.Add(article + " Vorschau",
              PaintProductPicture(*document->GetLoadedPages(0), *project, TContactSheet::Picture));
  }
  sheet.Save("new-projects");
  EXPECT_EQ(Complaints(), QStringList());
}

TEST_F(SampleProjects, AllSamplesCountAsInstalled) {
  PortalTools::CheckInstalledResources();
  // Looks into the file on disk, so the check must have written its findings there.
  EXPECT_FALSE(ReadFile(ResourcesFolder() + "Resources.xml").contains("installed=\"0\""));
}

TEST_F(SampleProjects, ScenesAreFineEnoughForTheLargestPages) {
  using namespace CreativeEditorTools;
  for (const char* article : {"ALB000020", "CAL000002", "LIN000003", "LIN000006", "PRP000005", "PRP000006"}) {
    const QString file = NewProject(article);
    const auto document = OpenDocument(file);
    TdtpPage& page = *document->GetLoadedPages(0);
    AddBackgroundToPage(*TXmlDocument::FromFile(file), page,
                        {.File = ResourcesFolder() + "Backgrounds/strand.jpg", .Kind = "CROP"}, 0);
    // The same picture is stretched over each page, so its quality depends on the page's size
    // alone.
    EXPECT_TRUE(FindShapeByName("BACKGROUND", page)->QualityIsGood()) << article;
  }
}

TEST_F(SampleProjects, TheTemplatesAndDesignsOfABookAndACardAreDrawnWithPhotos) {
  // Two articles stand for all in the ordinary run; the disabled test below goes through the rest.
  DrawAll("DPB000002");
  DrawAll("CRD000001");
  EXPECT_EQ(Complaints(), QStringList());
}

// Takes half a minute, for it makes every background in full: run it with --gtest_also_run_disabled_tests
// when the sample shop's templates have changed.
TEST_F(SampleProjects, DISABLED_EveryTemplateAndDesignIsDrawnWithPhotos) {
  for (const QString& article : DesignedArticles()) DrawAll(article);
  EXPECT_EQ(Complaints(), QStringList());
}
