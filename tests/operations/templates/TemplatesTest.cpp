#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpFrameEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "operations/shapes/FormatChange.h"
#include "operations/shapes/SpineTitle.h"
#include "operations/templates/Templates.h"
#include "products/lookups/CatalogueDocuments.h"
#include "support/OperationsFixture.h"

#include <QLineF>

namespace {
class Templates : public TOperationsFixture {
 protected:
  void Apply(int page, const QByteArray& components,
             const CreativeEditorTools::TTemplateOptions& options = {}) {
    CreativeEditorTools::GetClearPage(Page(page));
    CreativeEditorTools::AddScaleTemplate(*Project, Page(page), WriteTemplate(components), options);
  }
  static QByteArray Component(const QByteArray& type, const QByteArray& name, const QByteArray& rest = {},
                              const QByteArray& inside = {}) {
    return "<component type='" + type + "' name='" + name + "' select='1' " +
           (rest.contains("width") ? rest : rest + " left='300' top='300' width='600' height='400'") + '>' +
           inside + "</component>";
  }
  static TPageContent Photos(int count) {
    TPageContent content;
    for (const TNewProjectImage& photo : NewPhotos(count)) content.Images.push_back({photo.Thumbnail, 2});
    return content;
  }
  QString PhotoOf(int page, const QString& name) const {
    return FileNameOf(Shape<TdtpBitmapShape>(page, name).Image().GetFileName());
  }
};
}  // namespace

TEST_F(Templates, KeepTheirDistanceFromSpineAndEdgesOnAThinAndAThickBook) {
  const QByteArray cover =
      Component("IMAGE", "BACK", "reference='LEFTHALF' left='300' top='400' width='1000' height='800'") +
      Component("IMAGE", "FRONT", "reference='RIGHTHALF' left='250' top='400' width='1000' height='800'") +
      Component("IMAGE", "ACROSS", "reference='LEFTHALF' left='2200' top='400' width='1000' height='800'") +
      Component("IMAGE", "OUTERBACK", "reference='LEFTHALF' left='0' top='0' width='1000' height='800'") +
      Component("IMAGE", "WHOLEBACK", "reference='LEFTHALF' left='0' top='0' width='2280' height='3330'") +
      Component("IMAGE", "WHOLEFRONT", "reference='RIGHTHALF' left='0' top='0' width='2280' height='3330'") +
      Component("IMAGE", "WHOLE", "left='0' top='0' width='4658' height='3330'") +
      Component("IMAGE", "AUTO", "left='0' top='400' width='AUTO' height='100'") +
      Component("MEMO", "WORDS", "reference='RIGHTHALF'", "<text size='24'/>") +
      Component("TEXT", "COVERTITLESLAVE", "reference='MIDDLE' angle='900'", "<text size='48'/>");
  const std::tuple<int, QString, QString, QString, QString, QString, QString> cases[] = {
      {24, "263 40 100 80", "220 40 100 80", "0 0 100 80", "237.8 0 228 333", "465.8", "227.9 310 287 10"},
      {40, "266.2 40 100 80", "220 40 103.2 80", "0 0 100.7 80", "241 0 228 333", "469",
       "227.9 310 287 13.2"}};
  for (const auto& [pages, front, across, outerBack, wholeFront, width, title] : cases) {
    Open("ALB000020", pages);
    Apply(0, cover);
    EXPECT_EQ(PlaceOf(Shape(0, "BACK")), "30 40 100 80");
    EXPECT_EQ(PlaceOf(Shape(0, "FRONT")), front);
    EXPECT_EQ(PlaceOf(Shape(0, "ACROSS")), across);
    EXPECT_EQ(PlaceOf(Shape(0, "OUTERBACK")), outerBack);
    EXPECT_EQ(PlaceOf(Shape(0, "WHOLEBACK")), "0 0 228 333");
    EXPECT_EQ(PlaceOf(Shape(0, "WHOLEFRONT")), wholeFront);
    EXPECT_EQ(PlaceOf(Shape(0, "WHOLE")), "0 0 " + width + " 333");
    EXPECT_EQ(PlaceOf(Shape(0, "AUTO")), "0 40 " + width + " 10");
    EXPECT_EQ(PlaceOf(Shape(0, "COVERTITLESLAVE")), title);
    EXPECT_NEAR(Shape<TdtpPolygonText>(0, "WORDS").GetFontHeightPts(), 24, 0.01);
    EXPECT_EQ(Shape(0, "WORDS").DocWidth(), 60);
    EXPECT_NEAR(Shape<TdtpPolygonText>(0, "COVERTITLESLAVE").GetFontHeightPts(), 18, 0.01);
  }
}

TEST_F(Templates, TheTitleFitsTheThinnestBookWhereverTheShopListsIt) {
  Open("ALB000020");
  using namespace CreativeEditorTools;
  TXmlNode pages = AdditiveOf(CatalogueArticleOf(*Project), "PAGES");
  while (!pages.FirstChild().AttributeIs("id", "100")) {  // as sorted letter by letter
    pages.AppendCopy(pages.FirstChild());
    pages.Remove(pages.FirstChild());
  }
  Apply(0, Component("TEXT", "COVERTITLESLAVE", "reference='MIDDLE' angle='900'", "<text size='48'/>"));
  EXPECT_NEAR(Shape<TdtpPolygonText>(0, "COVERTITLESLAVE").GetFontHeightPts(), 18, 0.01);
}

TEST_F(Templates, WhatLiesAcrossTheSpineOfAKeptCoverFollowsItsThickness) {
  WritePicture("Cliparts/star.png", {40, 40}, 0x80000000);
  const QString kept = WriteTemplate(
      Component("IMAGE", "WHOLE", "reference='LEFTHALF' left='0' top='0' width='4810' height='3330'") +
          Component("IMAGE", "ON ITS SIDE",
                    "reference='LEFTHALF' left='0' top='3330' width='3330' height='4810' angle='900'") +
          Component(
              "BITMAP", "STAR",
              "reference='LEFTHALF' left='2205' top='400' width='400' height='400' filename='star.png'") +
          Component("TEXT", "COVERTITLESLAVE", "reference='MIDDLE' angle='900'", "<text size='14'/>"),
      "local='1' spine='250'");
  const std::tuple<int, QString, QString, QString, QString> cases[] = {
      {24, "0 0 465.8 333", "0 333 333 465.8", "212.9 40 40 40", "227.9 310 287 10"},
      {100, "0 0 481 333", "0 333 333 481", "220.5 40 40 40", "227.9 310 287 25.2"}};
  for (const auto& [pages, whole, onItsSide, star, title] : cases) {
    Open("ALB000020", pages);
    CreativeEditorTools::GetClearPage(Page(0));
    CreativeEditorTools::AddScaleTemplate(*Project, Page(0), kept);
    EXPECT_EQ(PlaceOf(Shape(0, "WHOLE")), whole);
    EXPECT_EQ(PlaceOf(Shape(0, "ON ITS SIDE")), onItsSide);
    EXPECT_EQ(PlaceOf(Shape(0, "STAR")), star);
    EXPECT_EQ(PlaceOf(Shape(0, "COVERTITLESLAVE")), title);
  }
}

TEST_F(Templates, OfAnotherFormatAreScaledToThePageThatSharesThem) {
  CatalogueDocuments::DefArticle("ALB", "ALB000021").SetAttribute("template", "ALB000020");
  Open("ALB000021");
  const QString file = WriteTemplate(
      Component("IMAGE", "WHOLE", "reference='LEFTHALF' left='0' top='0' width='4260' height='3030'") +
          Component("IMAGE", "INSIDE", "reference='LEFTHALF' left='30' top='30' width='4200' height='2970'"),
      "width='2130' height='3030'");
  CreativeEditorTools::GetClearPage(Page(1));
  CreativeEditorTools::AddScaleTemplate(*Project, Page(1), file);
  EXPECT_EQ(PlaceOf(Shape(1, "WHOLE")), "0 0 426 216");
  EXPECT_EQ(PlaceOf(Shape(1, "INSIDE")), "3 3 420 210");
}

TEST_F(Templates, GrowWithThePageButNotWithoutMeasures) {
  Open("ALB000020");
  const QByteArray layout = Component("IMAGE", "PHOTO") + Component("TEXT", "LINE", {}, "<text size='10'/>");
  Page(1).DocResize(846, 600);  // twice as much between the margins
  Apply(1, layout);
  EXPECT_EQ(PlaceOf(Shape(1, "PHOTO")), "57 57 120 80");
  EXPECT_NEAR(Shape<TdtpPolygonText>(1, "LINE").GetFontHeightPts(), 20, 0.01);
  Apply(1, layout, {.FitToPage = true});
  EXPECT_EQ(PlaceOf(Shape(1, "PHOTO")), "59.6 59.4 119.2 79.2");

  CreativeEditorTools::CatalogueArticleOf(*Project).Child("sections").Clear();
  Apply(1, layout);
  EXPECT_EQ(PlaceOf(Shape(1, "PHOTO")), "30 30 60 40");
  EXPECT_EQ(Log.Count("WARN CreativeEditorTools.ResizeTemplate"), 1);
}

TEST_F(Templates, DesignsForACoverHaveNoWordsOfTheirOwnOnItsSpine) {
  for (const QString article : {"ALB000019", "ALB000020", "ALB000021", "DPB000002"}) {
    Open(article);
    for (const char* design : {"_D01.xml", "_D02.xml", "_D03.xml"}) {
      CreativeEditorTools::GetClearPage(Page(0));
      CreativeEditorTools::AddScaleTemplate(
          *Project, Page(0), ResourcesFolder() + "Designs/" + article.left(3) + '/' + article + design,
          {.FitToPage = true});
      EXPECT_EQ(Shape(0, "COVERTITLEMASTER").Tag(), 1);
      EXPECT_EQ(Shape(0, "COVERTITLESLAVE").Tag(), -1);
      EXPECT_EQ(Shape<TdtpPolygonText>(0, "COVERTITLESLAVE").Text(), CreativeEditorTools::PlaceholderText);
    }
  }
}

TEST_F(Templates, CarryPhotosAndTextsFromOneToTheNext) {
  Open("ALB000020");
  TPageContent photos = Photos(3);
  const QByteArray text = "<text size='12' de='Vorgabe'/>";
  Apply(1,
        Component("IMAGE", "A") + Component("IMAGE", "B") + Component("MEMO", "ONE", "tag='1'", text) +
            Component("MEMO", "TWO", "tag='1' left='900' top='900' width='500'", text) +
            Component("TEXT", "EMPTY", {}, "<text/>"),
        {.Content = &photos});
  EXPECT_EQ(photos.ImageCounter, 2U);
  EXPECT_EQ(Shape<TdtpPolygonText>(1, "EMPTY").Text(), "< Ihr Text >");
  Shape<TdtpPolygonText>(1, "ONE").SetText("Am Meer\r\n2026");
  const QString placeOfSecond = PlaceOf(Shape(1, "TWO"));

  TPageContent content, elsewhere;
  CreativeEditorTools::GetAllResources(Page(1), content);
  CreativeEditorTools::GetAllResources(Page(1), elsewhere);
  const QByteArray next = Component("IMAGE", "X") + Component("BITMAP", "Y") + Component("IMAGE", "Z") +
                          Component("MEMO", "FIRST", {}, text);
  for (const auto& photo : content.Images)
    RemoveFile(photo.Thumbnail);  // they keep their places all the same
  Apply(1, next, {.Content = &content});
  EXPECT_EQ(Names(1, true).section(" FOLDLINE", 0, 0), "X Y Z FIRST TWO");
  EXPECT_EQ(QStringList({PhotoOf(1, "X"), PhotoOf(1, "Y"), PhotoOf(1, "Z").toUpper()}),
            QStringList({"IMG1.JPG", "IMG2.JPG", "DEFAULT.JPG"}));
  EXPECT_EQ(QList({Shape(1, "X").Tag(), Shape(1, "Y").Tag(), Shape(1, "Z").Tag(), Shape(1, "FIRST").Tag()}),
            QList({2, 2, -1, 1}));
  EXPECT_EQ(Shape<TdtpPolygonText>(1, "FIRST").Text(), "Am Meer\r\n2026");
  EXPECT_EQ(PlaceOf(Shape(1, "TWO")), placeOfSecond);
  Apply(2, next, {.Content = &elsewhere});
  EXPECT_EQ(Names(2), "X Y Z FIRST");
}

TEST_F(Templates, LeaveATextFromAGroupWhereItIsSeenAndWithinReach) {
  Open("ALB000020");
  Document->SetCurrentPageIndex(1);
  Apply(1, Component("MEMO", "WORDS", "tag='1' angle='100' left='900' top='700' width='500' height='200'",
                     "<text size='12' de='Am Meer'/>") +
               Component("MEMO", "FIELD", {}, "<text/>") + Component("IMAGE", "BOX"));
  auto& words = Shape<TdtpPolygonText>(1, "WORDS");
  for (TdtpShape* shape : {&Shape(1, "WORDS"), &Shape(1, "FIELD"), &Shape(1, "BOX")})
    shape->SetSelected(true);
  for (const float angle : {20.F, 15.F}) {
    Document->Group();
    Document->GetSelection(0)->DocRotate(angle);
  }
  const QPointF corner = words.ShapeToDoc({0, 0}), middle = words.ShapeToDoc({25, 10});

  const auto replaceBy = [this](const QByteArray& layout) {
    TPageContent content;
    CreativeEditorTools::GetAllResources(Page(1), content);
    EXPECT_TRUE(content.Images.empty()) << "an empty box takes no photo's place";
    Apply(1, layout, {.Content = &content});
  };
  for (int time = 0; time < 2; ++time) {
    replaceBy(Component("IMAGE", "PHOTO"));
    ASSERT_EQ(Names(1), "PHOTO WORDS");
    const TdtpShape& kept = Shape(1, "WORDS");
    EXPECT_TRUE(kept.AllowSelect());
    EXPECT_NEAR(QLineF(kept.ShapeToDoc({0, 0}), corner).length(), 0, 0.01);
    EXPECT_NEAR(QLineF(kept.ShapeToDoc({25, 10}), middle).length(), 0, 0.01);
  }
  replaceBy(Component("MEMO", "NEXT", {}, "<text/>"));
  EXPECT_EQ(Names(1), "NEXT");
  EXPECT_EQ(Shape<TdtpPolygonText>(1, "NEXT").Text(), "Am Meer");
}

TEST_F(Templates, KeepTheTextsOfACoverOnTheirSide) {
  const auto field = [](const char* type, const char* name, const char* place) {
    return Component(type, name, QByteArray(place) + " height='200'", "<text size='12'/>");
  };
  const QByteArray back = field("MEMO", "BACK", "reference='LEFTHALF' left='600' top='900' width='800'"),
                   across = field("MEMO", "ACROSS", "left='1345' top='300' width='2000'"),
                   spine = field("TEXT", "COVERTITLESLAVE", "reference='MIDDLE' angle='900' width='0'"),
                   front = field("MEMO", "FRONT", "reference='RIGHTHALF' left='600' top='900' width='800'");
  Open("ALB000020", 40);
  for (const char* written : {"BACK", "ACROSS", "COVERTITLESLAVE", "FRONT"}) {
    SCOPED_TRACE(written);
    Apply(0, back + across + spine + front);
    Shape<TdtpPolygonText>(0, written).SetText("Paul 2024");
    Shape(0, written).SetTag(1);
    const QString place = PlaceOf(Shape(0, written));
    for (const QByteArray& next : {front + spine + across + back, QByteArray(), front + spine}) {
      TPageContent content;
      CreativeEditorTools::GetAllResources(Page(0), content);
      Apply(0, next, {.Content = &content});
      for (const QString& name : Names(0).split(' '))
        EXPECT_EQ(Shape<TdtpPolygonText>(0, name).Text(), name == written ? "Paul 2024" : "< Ihr Text >");
      EXPECT_EQ(PlaceOf(Shape(0, written)), place);
    }
  }
}

TEST_F(Templates, KeepTheWordsOfSeveralLinesApartOnTheSpine) {
  const QByteArray spine =
      Component("TEXT", "COVERTITLESLAVE", "reference='MIDDLE' angle='900' width='0'", "<text size='12'/>");
  Open("ALB000020", 40);
  Apply(0, Component("MEMO", "TITLE", {}, "<text size='12'/>"));
  Shape<TdtpPolygonText>(0, "TITLE").SetText("Urlaub am Meer\r\n2024");
  Shape(0, "TITLE").SetTag(1);
  TPageContent content;
  CreativeEditorTools::GetAllResources(Page(0), content);
  content.Texts.at(0).Side = TPageContent::TSide::Spine;
  Apply(0, spine, {.Content = &content});
  EXPECT_EQ(Shape<TdtpPolygonText>(0, "COVERTITLESLAVE").Text(), "Urlaub am Meer 2024");
}

TEST_F(Templates, KeepAllLinesOfTheCustomersTextOnThePage) {
  Open("ALB000020");
  const TFloatRect margins = Page(1).MarginRect();
  const std::tuple<const char*, int, QByteArray, std::optional<float>> cases[] = {
      {"one line", 1, "height='100'", 285},
      {"more than there is room for", 3, "height='100'", std::nullopt},
      {"more than a page", 60, "height='100'", margins.Top},
      {"meant to reach over the margin", 3, "height='160'", 285},
      {"turned", 3, "height='100' angle='50'", 285}};
  for (const auto& [name, lines, place, top] : cases) {
    SCOPED_TRACE(name);
    const QByteArray caption =
        Component("MEMO", "CAPTION", "left='30' top='2850' width='600' " + place, "<text size='19'/>");
    Apply(1, caption);
    Shape<TdtpPolygonText>(1, "CAPTION").SetText(QStringList(lines, "Am Meer").join("\r\n"));
    Shape(1, "CAPTION").SetTag(1);
    QStringList places;
    for (int time = 0; time < 2; ++time) {
      TPageContent content;
      CreativeEditorTools::GetAllResources(Page(1), content);
      Apply(1, caption, {.Content = &content});
      places << PlaceOf(Shape(1, "CAPTION"));
    }
    EXPECT_EQ(places[0], places[1]);
    TdtpShape& text = Shape(1, "CAPTION");
    EXPECT_EQ(text.DocLeft(), 3);
    EXPECT_NEAR(text.DocTop(), top.value_or(margins.Bottom - text.DocHeight()), 0.5);
    EXPECT_TRUE(top || text.DocBottom() < margins.Bottom);
    TFormatChange{.FormerRoom = margins}.ScaleText(text);
    EXPECT_NEAR(text.DocTop(), 285, 0.5) << "where another format has room for it";
  }
}

TEST_F(Templates, GiveABoxItsCropPermissionsAndEffects) {
  Open("CRD000003");
  TPageContent photos = Photos(1);
  WritePicture("Masks/own.png", {8, 8}, 0xFFFFFFFF);
  std::vector<int> progress;
  Apply(
      0,
      Component("IMAGE", "",
                "width='400' height='400' angle='150' anchor='RIGHT;TOP' move='1' edit='2' opacity='200'",
                "<effects><mask filename='own.png'/><frame width='2' color='clRed'/><shadow/><sepia "
                "depth='20'/></effects>") +
          Component("IMAGE", "PLAIN", {}, "<effects><mask filename='..\\..\\x.png'/></effects>"),
      {.Content = &photos, .Progress = [&](int done, int total) { progress.push_back(10 * done + total); }});
  auto& box = Shape<TdtpCropBitmap>(0, "IMAGE");
  EXPECT_EQ(box.CropRect(), (TCropRect{150, 0, 750, 600}));
  EXPECT_EQ(box.DocAngle(), 15);
  EXPECT_EQ(box.Anchors(), saRightLock | saTopLock);
  EXPECT_EQ(QList({box.AllowMove(), box.AllowEdit(), box.AllowDelete()}), QList({true, false, false}));
  EXPECT_EQ(QList({box.MasterAlpha(), Shape(0, "PLAIN").MasterAlpha()}), QList({200, 0}));
  EXPECT_EQ(QList({box.GetEffectCount(), Shape<TdtpCropBitmap>(0, "PLAIN").GetEffectCount()}), QList({6, 3}));
  EXPECT_TRUE(box.EffectByClass<TdtpSepiaEffect>()->Enabled());
  EXPECT_EQ(box.EffectByClass<TdtpFrameEffect>()->FrameColor(), TColor{0xFF});
  auto& mask = dynamic_cast<TdtpBitmapMask&>(*box.EffectByClass<TdtpMaskEffect>()->GetMasks(0));
  EXPECT_EQ(mask.Image().GetFileName(), InProject("Thumbnails/own.png")) << "the shop may withdraw its own";
  EXPECT_EQ(progress, (std::vector{12, 22}));
}

TEST_F(Templates, BringTheirPicturesIntoTheProjectWithoutReplacingOthers) {
  Open("CRD000003");
  const QByteArray layout = Component("IMAGE", "PHOTO", "filename='own.jpg'") +
                            Component("IMAGE", "BACKGROUND", "filename='ground.jpg'") +
                            Component("CLIPART", "STAR", "filename='star.png' tag='7'");
  WritePicture("Test/own.jpg", {1200, 800}, 0xFFFF0000);
  const QString ground = WritePicture("Test/ground.jpg", {1200, 800}, 0xFF00FF00);
  WritePicture("Cliparts/star.png", {30, 90}, 0x80000000);
  Apply(0, layout);
  EXPECT_EQ(Shape<TdtpCropBitmap>(0, "PHOTO").Image().GetPictureSize(), QSize(180, 120));
  EXPECT_EQ(Shape<TdtpCropBitmap>(0, "BACKGROUND").Image().GetFileName(), InProject("Thumbnails/ground.jpg"));
  for (const char* copy : {"Images/ground.jpg", "Thumbnails/ground.jpg"})
    EXPECT_EQ(ReadFile(InProject(copy)), ReadFile(ground));
  EXPECT_EQ(PlaceOf(Shape(0, "STAR")), "30 30 60 40");
  EXPECT_EQ(Shape(0, "STAR").Tag(), 7);

  Apply(1, Component("IMAGE", "PHOTO", "filename='own.jpg' width='1200' height='800'"));
  EXPECT_EQ(Shape<TdtpCropBitmap>(1, "PHOTO").Image().GetPictureSize(), QSize(180, 120))
      << "crops count these";
  WritePicture("Test/own.jpg", {1200, 800}, 0xFF0000FF);
  Apply(1, layout);
  EXPECT_EQ(PhotoOf(1, "PHOTO"), "own-2.jpg");
  EXPECT_GT(LoadImageFile(InProject("Images/own.jpg")).Pixel(5, 5).Red(), 250);
}

TEST_F(Templates, SkipWhatCannotBeReadOrLeadsOutOfTheResources) {
  Open("CRD000003");
  SaveImageFile(TBitmap32(4, 4), ProgramFolder() + "secret.png");
  Apply(0, Component("IMAGE", "WORD", "width='wide'") + Component("IMAGE", "HUGE", "width='1e39'") +
               Component("IMAGE", "NAN", "width='nan'") + Component("MEMO", "MUTE") +
               Component("OTHER", "OTHER") + Component("BITMAP", "SECRET", "filename='..\\..\\secret.png'") +
               Component("BACKGROUND", "BACKGROUND", "filename='missing.jpg'") +
               Component("IMAGE", "EMPTY", "filename='missing.jpg' width='100'"));
  EXPECT_EQ(Names(0), "EMPTY");
  EXPECT_EQ(PlaceOf(Shape(0, "EMPTY")), "0 0 10 0");

  CreativeEditorTools::AddScaleTemplate(*Project, Page(0), ResourcesFolder() + "missing.xml");
  EXPECT_EQ(Log.Count("Template \""), 1) << "the log names it";
  const QString damaged =
      WriteResource("Test/damaged.xml", "<template><components>" + Component("IMAGE", "NEW"));
  EXPECT_THROW(CreativeEditorTools::AddScaleTemplate(*Project, Page(0), damaged), EXmlSyntaxError);
  EXPECT_EQ(Names(0), "EMPTY");
}

TEST_F(Templates, AFileMayHoldAPackageOrOneForEachKindOfPage) {
  Open("CRD000001");
  const auto apply = [this](const QByteArray& content) {
    for (const int page : {0, 1, 2}) CreativeEditorTools::GetClearPage(Page(page));
    CreativeEditorTools::AddScaleTemplate(*Project, Page(1), WriteResource("Test/many.xml", content));
    return Names(0) + '|' + Names(1) + '|' + Names(2);
  };
  EXPECT_EQ(apply("<template type='PACKAGE'><components index='LAST'>" + Component("IMAGE", "BACK") +
                  "</components><components index='FIRST'>" + Component("IMAGE", "FRONT") +
                  "</components></template>"),
            "FRONT||BACK");
  EXPECT_EQ(apply("<templates><template type='CANVAS'><components>" + Component("IMAGE", "CANVAS") +
                  "</components></template><template type='CARDINSIDESHEET'><components>" +
                  Component("IMAGE", "INSIDE") + "</components></template></templates>"),
            "|INSIDE|");
}

TEST_F(Templates, ASoftcoversFirstPageTakesThemOnItsRightHalf) {
  Open("DPB000002");
  for (const int page : {1, 2}) Apply(page, Component("IMAGE", "PHOTO", "reference='LEFTHALF'"));
  EXPECT_NEAR(Shape(1, "PHOTO").DocLeft() - Shape(2, "PHOTO").DocLeft(), Page(1).DocWidth() / 2, 0.01);
}

TEST_F(Templates, TheAssistantPassesOverALostPhoto) {
  Open("ALB000020");
  TPageContent photos = Photos(4);
  RemoveFile(photos.Images[0].Thumbnail);
  for (const int page : {1, 2, 3}) CreativeEditorTools::AddAssistent(Page(page), photos);
  EXPECT_EQ(Names(1) + '|' + Names(2) + '|' + Names(3), "IMAGE|IMAGE IMAGE|");
  EXPECT_EQ(PhotoOf(1, "IMAGE"), "IMG2.JPG");
  EXPECT_NEAR(Page(2).GetShapes(0)->DocHeight(), 272.7, 0.01);
  EXPECT_NEAR(Page(2).GetShapes(1)->DocLeft(), 213 + 10.65, 0.01);
}

TEST(SpineTitle, TakesTheLargestOfferedSizeThatFits) {
  const std::tuple<QByteArray, float, float> cases[] = {{"maxfontsize='127'", 48, 36},
                                                        {"maxfontsize='90'", 30, 24},
                                                        {"maxfontsize='90'", 25, 25},
                                                        {"maxfontsize='10'", 12, 6},
                                                        {"", 300, 300}};
  for (const auto& [limit, size, expected] : cases)
    EXPECT_EQ(
        CreativeEditorTools::LimitedFontSize(size, TXmlDocument::FromBytes("<item " + limit + "/>")->Root()),
        expected);
}
