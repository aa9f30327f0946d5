#include "UpgradeFixture.h"
#include "products/lookups/CatalogueDocuments.h"

namespace {

using Conversions = TUpgradeFixture;

TEST_F(Conversions, OldArticlesAndChoicesBecomeTodays) {
  const struct {
    const char *Attributes, *Children, *Article, *Additives;
  } cases[] = {
      {R"(product="ALB" article="ALB000001" pages="26")", "", "ALB000020", "PAGES=26 COVER=GLO SURFACE=MAT"},
      {R"(product="ALB" article="ALB000011" pages="30")",
       R"(<additives><Additive id="surface" value="X"/></additives>)", "ALB000024", "SURFACE=GLO PAGES=30"},
      {R"(product="DPB" article="DPB000001" pages="26")", "", "DPB000001", "PAGES=24"},
      {R"(product="EAS" article="EAS000002" pages="24")", "", "ALB000016", "PAGES=24"},
      {R"(product="GIF" article="GIF000020" color="RED" size="XL")", "", "GIF000020", "COLOR=RED SIZE=XL"},
      {R"(product="GIF" article="GIF000038" color="STARS")", "", "GIF000038", "EFFECT=STARS"},
      {R"(product="GIF" article="GIF000038")", "", "GIF000038", "EFFECT=SNOW"},
      {R"(product="alb" article="ALB000001")", "", "ALB000001", ""}};
  const QString file = ProjectsFolder + "Old.PRJ";
  CreateFolder(ProjectsFolder + "Old");
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Attributes);
    WriteFileSafely(file, "<project " + QByteArray(each.Attributes) + '>' + each.Children + "</project>");
    TdtpDocument document;
    for (int pages = Value(file, "pages").toInt() / 2; pages > 0; --pages) document.PageAdd();
    document.SaveToFile(ProjectPaths::DatFileOf(file));
    Upgrade();
    EXPECT_EQ(Value(file, "version"), "2");
    EXPECT_EQ(Value(file, "article"), each.Article);
    EXPECT_EQ(AdditivesOf(file), each.Additives);
  }
}

TEST_F(Conversions, AnEasyBookBecomesAPhotoBook) {
  OldProjects::AddArticle("ALB000015", "ALB000020");
  const QString file = OldProjects::Book();
  OldProjects::ChangePages(file, [](TdtpDocument& document) {
    document.SetStoreThumbnails(true);
    for (int index = 0; index < document.GetPageCount(); ++index) {
      document.GetLoadedPages(index)->SetTag(index == 0 ? 140 : 141);
      document.GetLoadedPages(index)->SetModified(true);
    }
  });
  OldProjects::ChangeFile(file, [](TXmlNode root) {
    root.SetAttribute("product", "EAS");
    root.SetAttribute("article", "EAS000001");
    root.SetAttribute("template", "EAS000001_Urlaub");
    for (TXmlNode section : root.Child("sections"))
      section.SetAttribute("type", section.AttributeOr("type").replace("PHOTO", "SIMPLE"));
  });
  EXPECT_EQ(Upgrade(), QStringList());
  EXPECT_EQ(TDefaultBroker().Load<TBaseProject>(file)->GetArticleId(), "ALB000015");
  EXPECT_EQ(Value(file, "template"), "ALB000013_Urlaub");
  EXPECT_EQ(Value(file, "sections/section/type"), "PHOTOBOOKCOVER");
  const auto document = OpenDocument(file);
  EXPECT_EQ(document->GetLoadedPages(0)->Tag(), 110);
  TdtpPage& page = *document->GetLoadedPages(12);
  EXPECT_EQ(page.Tag(), 111);
  const TBitmap32 small = *page.GetThumbnail();
  page.SetThumbnail({});
  EXPECT_EQ(LargestDifference(small, *page.GetThumbnail()), 0) << "the strip shows its photo";
}

TEST_F(Conversions, ACaseTakesTheSizeAndThePicturesOfItsSuccessor) {
  const QString file = OldProjects::Designed("GIF000002");  // 306 x 206 mm
  OldProjects::ChangeFile(file, [](TXmlNode root) {
    root.SetAttribute("product", "SCA");
    root.SetAttribute("article", "SCA000002");
  });
  Variables::xmlMasterdata->Root()
      .Child("products")
      .AppendCopy(TXmlDocument::FromBytes(R"(
      <product id="SCA" module="BOOK"><articles><article id="SCA000011">
        <sections><section type="COLLAGE" width="1530" height="2060" template="New.xml"/></sections>
      </article></articles></product>)")
                      ->Root());
  WriteFileSafely(ResourcesFolder() + "Articles/SCA000011_100002.png", QByteArray("new"));
  Upgrade();
  EXPECT_EQ(Value(file, "article"), "SCA000011");
  EXPECT_EQ(Value(file, "sections/section/width"), "1530");
  EXPECT_EQ(Value(file, "components/component/name"), "(none)");
  EXPECT_EQ(ReadFile(ProjectPaths::ProjectFolderOf(file) + "Images/SCA000002_100002.png"), "new");
  const auto document = OpenDocument(file);
  const auto& box = dynamic_cast<TdtpCropBitmap&>(Shape(*document, 0, "PAGE0"));
  EXPECT_EQ(document->PageWidth(), 153);
  EXPECT_EQ(box.DocLeft(), 78);
  EXPECT_EQ(box.CropRect(), TCropRect(0, 0, 450, 600));
}

TEST_F(Conversions, AGiftGetsTodaysComponents) {
  const QString file = OldProjects::Designed("GIF000002");
  CatalogueDocuments::DefArticle("GIF", "GIF000002")
      .Child("components")
      .FirstChild()
      .SetAttribute("name", "TODAY");
  Upgrade();
  EXPECT_EQ(Value(file, "components/component/name"), "TODAY");
  EXPECT_NO_THROW(Shape(*OpenDocument(file), 0, "TODAY"));
  EXPECT_ANY_THROW(Shape(*OpenDocument(file), 0, "VISUAL"));
}

TEST_F(Conversions, PrintsAreCutToThreeByTwoAndKeepTheirColours) {
  const QString file = OldProjects::Prints(), images = ProjectPaths::ProjectFolderOf(file) + "Images/";
  for (const auto& [name, size] :
       {std::pair("IMG1.JPG", QSize(400, 300)), {"IMG3.JPG", {100, 300}}, {"IMG2.JPG", {400, 300}}})
    WriteFileSafely(images + name, EncodeJpeg(PhotoLike(size.width(), size.height())));
  Upgrade();
  QStringList crops;
  OldProjects::ChangeFile(file, [&](TXmlNode root) {
    for (const TXmlNode section : root.Child("sections")) {
      crops << section.AttributeOr("quantity") + 'x';
      for (const auto& [name, value] : section.Child("crop").Attributes()) crops.last() += ' ' + value;
    }
    TXmlNode saturation = root.FindDeep("saturation");
    EXPECT_EQ(saturation.AttributeOr("value"), "0");
    saturation.SetAttribute("value", "0.5");  // as earlier conversions wrote it
  });
  EXPECT_EQ(crops, QStringList({"1x 0 17 400 283 32 0", "1x 0 75 100 225 32 0", "3x 0 0 400 300 FREE 0"}));
  EXPECT_EQ(TDefaultBroker().Load<TBaseProject>(file)->GetArticleCount(), 3);
}

}  // namespace
