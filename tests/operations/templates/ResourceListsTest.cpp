#include "operations/templates/ResourceCatalogue.h"
#include "operations/templates/ResourceLists.h"
#include "operations/templates/TemplateThumbnails.h"
#include "platform/images/ImageInfo.h"
#include "shell/thumbnails/ExplorerList.h"
#include "support/OperationsFixture.h"

#include <QComboBox>

namespace {
class ResourceLists : public TOperationsFixture {
 protected:
  ResourceLists() { Open("ALB000020"); }

  static void SetResources(const QByteArray& kinds) {
    Variables::xmlResources->Load("<resources>" + kinds + "</resources>");
  }

  /// The captions of its tiles; "none" when the kind has no files.
  QString Fill(const QString& kind, const QString& category, const QString& subCategory = {}) {
    List.Clear();
    if (!CreativeEditorTools::GetResourcesItems(*Project, kind, category, subCategory, {}, "ALB000020",
                                                Page(0), List))
      return "none";
    QStringList captions;
    for (int i = 0; i < List.Count(); ++i) captions << List.Item(i).Caption;
    return captions.join(' ');
  }

  static QByteArray Layout(const QByteArray& attributes = "type='PHOTOBOOKPAGE'") {
    return "<template width='2130' height='3030' " + attributes +
           "><components><component type='BACKGROUND' name='BACKGROUND' "
           "filename='clRed'/></components></template>";
  }

  TExplorerList List;
};
}  // namespace

TEST_F(ResourceLists, FollowCategoriesAndSubCategories) {
  for (const char* name : {"a", "b", "c", "off"})
    WritePicture(QString("Test/%1.png").arg(name), {4, 4}, 0xFF000000);
  SaveImageFile(TBitmap32(4, 4), ProgramFolder() + "secret.png");
  SetResources(R"(<masks product=""/><cliparts path="Resources/Test/">
    <categories articleids="CRD000001"><category id="CRD" de="Karten"/></categories>
    <categories index="1">
      <category id="LST" type="list" de="Alle"/>
      <category id="ONE" type="item" de="Eins"><items>
        <item id="a"/><item id="off"/><item id="lost"/><item id="secret"/><item id="unknown"/><item id="a"/></items></category>
      <category id="SUB" type="sub" de="Mehr"><categories index="2">
        <category id="LST" type="list" de="Alle"/>
        <category id="B" type="item" de="Be"><items><item id="b"/></items></category>
        <category id="C" type="item" de="Ce"><items><item id="c"/><item id="a"/></items></category>
      </categories></category>
    </categories>
    <files><file id="a" filename="A.PNG" installed="1"/><file id="b" filename="b.png" installed="1"/>
      <file id="c" filename="c.png" installed="1"/><file id="off" filename="off.png" installed="0"/>
      <file id="lost" filename="lost.png" installed="1"/><file id="secret" filename="../../secret.png" installed="1"/>
    </files></cliparts>)");
  EXPECT_EQ(Fill("CLIPARTS", "ONE"), "A");
  EXPECT_EQ(Log.Count("File \"Resources/Test/lost.png\" does not exist"), 1);
  EXPECT_EQ(List.Item(0).FileName, ResourcesFolder() + "Test/a.png");
  EXPECT_EQ(List.RootFolder, ResourcesFolder() + "Test/");
  EXPECT_EQ(Fill("cliparts", "SUB", "C"), "c A");
  EXPECT_EQ(Fill("cliparts", "SUB", "LST"), "b c A");
  EXPECT_EQ(Fill("cliparts", "LST"), "A b c");
  EXPECT_EQ(Fill("cliparts", "OTHER"), "");
  EXPECT_EQ(Fill("masks", "LST"), "none");

  QComboBox box;
  QStringList ids = {"old"};
  CreativeEditorTools::GetResourcesCategories(ids, "cliparts", box, {}, "ALB000020");
  EXPECT_EQ(ids.join(' ') + ' ' + box.currentText(), "LST ONE SUB Eins");
  CreativeEditorTools::GetResourcesSubCategories(ids, "cliparts", "SUB", box, {}, "ALB000020");
  EXPECT_EQ(ids.join(' ') + ' ' + box.currentText(), "LST B C Ce");
  CreativeEditorTools::GetResourcesCategories(ids, "masks", box, {}, "ALB000020");
  EXPECT_EQ(ids.join(' ') + ' ' + box.currentText(), "LST <Alle>");
}

TEST_F(ResourceLists, AllAreAllWhereverTheirCategoryStands) {
  for (const char* name : {"a", "b"}) WritePicture(QString("Test/%1.png").arg(name), {4, 4}, 0xFF000000);
  SetResources(R"(<masks path="Resources/Test/"><categories>
      <category id="ONE" type="item"><items><item id="a"/></items></category>
      <category id="LST" type="list"/>
      <category id="TWO" type="item"><items><item id="b"/></items></category></categories>
    <files><file id="a" filename="a.png" installed="1"/><file id="b" filename="b.png" installed="1"/></files></masks>)");
  EXPECT_EQ(Fill("masks", "LST"), "a b");
}

TEST_F(ResourceLists, ADamagedTemplateCostsOnlyItsOwnTile) {
  for (const char* name : {"good", "packed", "odd"})
    WriteResource(QString("Test/%1.xml").arg(name), Layout());
  WriteResource("Test/damaged.xml", "<template");
  WriteResource("Test/Local/mine.xml", Layout("type='PHOTOBOOKCOVER' article='ALB000020' images='5'"));
  WriteResource("Test/Local/other.xml", Layout("type='PHOTOBOOKPAGE' article='ALB000021'"));
  WriteResource("Test/Local/torn.xml", "<");
  const QByteArray content = R"( product="" article="ALB000020" path="Resources\Test\"><categories>
      <category id="LST" type="list"/>
      <category id="ONE" type="item"><items><item id="damaged" type="PHOTOBOOKPAGE"/><item id="odd" type="LEAFLET"/>
        <item id="lost" type="PACKAGE"/><item id="set" type="package"/><item id="good" type="PHOTOBOOKPAGE"/></items></category>
      <category id="LOC" type="local"/></categories>
    <packages><package id="set"><item id="packed" type="PHOTOBOOKPAGE"/></package></packages>
    <files><file id="damaged" filename="damaged.xml" installed="1"/><file id="odd" filename="odd.xml" installed="1"/>
      <file id="good" filename="good.xml" installed="1" images="3"/><file id="packed" filename="packed.xml" installed="1"/>
    </files>)";
  SetResources("<templates product='' article='OTHER'/><templates" + content + "</templates><designs" +
               content + "</designs>");
  const QStringList pictures = ListFiles(InProject("Images"));
  const auto dataOf = [this](int index) {
    const auto data = List.Item(index).Data.value<TItemObj>();
    return QList({data.ImageCount, data.PageTag, static_cast<int>(List.Item(index).Tag)});
  };
  List.setObjectName("vrtTemplates");
  ASSERT_EQ(Fill("templates", "LST"), "packed good mine");
  EXPECT_EQ(Log.Lines().filter(QRegularExpression("^WARN CreativeEditorTools")).size(), 4);
  EXPECT_EQ(dataOf(1), QList({3, 111, 0}));
  EXPECT_EQ(dataOf(2), QList({5, 110, 0}));
  EXPECT_EQ(List.ThumbnailLimits(), QSize(350, 249));
  EXPECT_LT(LoadImageFile(List.Item(1).FileName).Pixel(100, 100).Green(), 10);
  EXPECT_EQ(ListFiles(InProject("Images")), pictures);

  ASSERT_EQ(Fill("designs", "LST"), "packed good");
  EXPECT_EQ(dataOf(1), QList({2, 111, 2}));
  // A list that has tiles is only filtered again.
  bool showsAll = true;
  List.SetFilter([&](const TThumbnailItem&) { return showsAll; });
  EXPECT_FALSE(List.CellRect(0).isEmpty());
  showsAll = false;
  EXPECT_TRUE(CreativeEditorTools::GetResourcesItems(*Project, "masks", {}, {}, {}, {}, Page(0), List));
  EXPECT_TRUE(List.CellRect(0).isEmpty());
}

TEST_F(ResourceLists, EachProductMayHaveItsOwn) {
  SetResources(R"(<masks path="Resources/Test/"><files><file filename="oval.png"/></files></masks>
                  <masks path="Resources/Test/" product="ALB"><files><file filename="star.png"/></files></masks>)");
  for (const char* name : {"oval.png", "star.png"})
    EXPECT_TRUE(CreativeEditorTools::GetResourceFileNode("masks", ResourcesFolder() + "Test/" + name))
        << name;
}

TEST_F(ResourceLists, OtherThumbnailsHaveTheirOwnSizes) {
  using namespace CreativeEditorTools;
  const auto sizeOf = [this](const QString& name) { return LoadImageFile(InProject(name)).Bounds().size(); };
  const QString page = WriteResource("Test/page.xml", Layout("type='PHOTOBOOKPAGE' sheet='1'"));
  GetResourcesThumbnail(*Project, page, InProject("sheet.jpg"), 0);
  EXPECT_EQ(sizeOf("sheet.jpg"), QSize(350, 498));
  GetResourcesThumbnailAdv(*Project, page, InProject("large.png"), 0);
  EXPECT_EQ(sizeOf("large.png"), QSize(500, 356));

  WritePicture("Cliparts/LAS/heart.png", {8, 8}, 0xFF000000);
  GetResourcesThumbnailLAS(
      *Project, WriteResource("Test/laser.xml", R"(<template type="COLLAGE" width="1000" height="500">
    <components><component name="CLIPART" filename="heart.png" width="500" height="500"/>
    <component name="MEMO" left="500" top="100" width="500" height="300" de="████"><text size="40"/></component>
    </components></template>)"),
      InProject("laser.jpg"));
  const TBitmap32 engraving = LoadImageFile(InProject("laser.jpg"));
  ASSERT_EQ(engraving.Bounds().size(), QSize(350, 175));
  EXPECT_EQ(QList({engraving.Pixel(80, 80).Red() < 20, engraving.Pixel(200, 60).Red() < 20,
                   engraving.Pixel(250, 160).Red() < 20}),
            QList({true, true, false}));
}
