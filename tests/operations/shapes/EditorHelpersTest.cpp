#include "document/drawn/dtpGroupShape.h"
#include "operations/shapes/EditorDialogs.h"
#include "operations/shapes/PictureNames.h"
#include "operations/shapes/PictureStore.h"
#include "operations/templates/PageContent.h"
#include "platform/images/Png.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "support/OperationsFixture.h"
#include "support/Shots.h"

#include <QCheckBox>

namespace {
class EditorHelpers : public TOperationsFixture {
 protected:
  EditorHelpers() {
    Reopen(NewProject("ALB000020", 2));
    Document->SetCurrentPageIndex(1);
  }
};
}  // namespace

TEST_F(EditorHelpers, NoPictureNameComesTwiceAndPhotosKeepTheirOriginalOne) {
  using namespace CreativeEditorTools;
  QSet<QString> stamps;
  for (int i = 0; i < 200; ++i)
    stamps << GetBitmapFileName(i % 2 ? ".JPG" : ".PNG", false).mid(3, 17)
           << GetQrCodeFileName("", false).mid(6);
  EXPECT_EQ(stamps.size(), 400);
  EXPECT_EQ(FolderOf(GetBitmapFileName(".JPG", true)), InProject("Images/"));
  EXPECT_EQ(GetImageBaseName("C:\\Meine_Fotos\\IMG2024_3.jpg"), "IMG2024");
  EXPECT_EQ(GetImageFileName(*Project, InProject("Thumbnails/IMG2_7.JPG")), "Foto 2.jpg");
  EXPECT_EQ(GetImageFileName(*Project, InProject("Thumbnails/IMG3.JPG")), "");
}

TEST_F(EditorHelpers, APngGetsAResolutionOnlyWhereItHasNone) {
  const QByteArray stated = EncodePng(TBitmap32(2, 2), 72);
  const QString with = WriteResource("with.png", stated),
                without = WriteResource("without.png", EncodePng(TBitmap32(2, 2)));
  for (const QString& file : {with, without, without + "x"}) CreativeEditorTools::CorrectPngImage(file);
  EXPECT_EQ(ReadFile(with), stated);
  EXPECT_TRUE(PngHasResolution(ReadFile(without)));
  EXPECT_EQ(Log.Count("WARN CreativeEditorTools.CorrectPngImage"), 2);
}

TEST_F(EditorHelpers, AClipartNeverTakesThePlaceOfAPhoto) {
  const TPictureStore store;
  const QString clipart = WriteResource("img1.jpg", "clipart");
  const QString copy = store.AddToThumbnails(clipart);
  EXPECT_EQ(copy, InProject("Thumbnails/img1-2.jpg"));
  EXPECT_EQ(store.AddToThumbnails(clipart), copy);
  EXPECT_FALSE(FileExists(store.ImageFile("img1-2.jpg")));
  EXPECT_EQ(store.Add("img1.jpg", "another"), InProject("Thumbnails/img1-3.jpg"));
}

TEST_F(EditorHelpers, ACopyThatIsStillEmptyIsWrittenAnew) {
  const TPictureStore store;
  const QString shown = store.Add("heart.png", "a heart");
  WriteFileSafely(shown, QByteArray());
  EXPECT_EQ(store.Add("heart.png", "a heart"), shown);
  EXPECT_EQ(ReadFile(shown), "a heart");
}

TEST_F(EditorHelpers, CopiesOfXmlHaveNoTexts) {
  const auto source = TXmlDocument::FromBytes("<a z='1' b='2'>text<c d='3'><e/>more</c></a>");
  const auto copy = TXmlDocument::Create("copy");
  CreativeEditorTools::CopyXmlNode(source->Root(), copy->Root(), true);
  CreativeEditorTools::CopyXmlNode(source->Root(), copy->Root(), false);
  EXPECT_TRUE(copy->ToBytes(TXmlLayout::Compact)
                  .contains(R"(<copy><a z="1" b="2"><c d="3"><e/></c></a><c d="3"><e/></c></copy>)"));
}

TEST_F(EditorHelpers, TheSelectionTellsWhatCommandsMayDo) {
  using namespace CreativeEditorTools;
  auto& code = AddShape<TdtpBitmapShape>(1, "QRCODE");
  code.SetAllowRotate(false);
  auto& ground = AddShape<TdtpCropBitmap>(1, "BACKGROUNDLEFT");
  ground.SetAllowMove(false);
  auto& text = AddShape<TdtpPolygonMemo>(1, "qrcode");
  text.SetAllowRotate(false);
  EXPECT_EQ(FindShapeByName("QRCODE", Page(1)), &text);
  const auto kinds = [this] {
    return QList({IsBackgroundSelected(Page(1)), IsBitmapSelected(Page(1)), IsCropBitmapSelected(Page(1)),
                  IsTextFieldSelected(Page(1))});
  };
  SelectAll(*Document);
  EXPECT_EQ(Document->GetSelectionCount(), 3);
  EXPECT_EQ(kinds(), QList({true, true, true, true}));
  EXPECT_EQ(IsNotAllowCopySelected(Page(1)), 1);
  EXPECT_EQ(kinds(), QList({false, true, false, false}));
  UnselectAll(*Document);
  EXPECT_FALSE(Document->HasSelection());
}

TEST_F(EditorHelpers, PhotosAreFoundInGroupsAndOnAllPagesAndClearingKeepsTheDesign) {
  using namespace CreativeEditorTools;
  const QString photo = InProject("Thumbnails/IMG1.JPG");
  AddShape<TdtpCropBitmap>(7, "IMAGE").Image().LoadFromFile(photo);
  AddShape<TdtpCropBitmap>(1, "BACKGROUND").Image().LoadFromFile(photo);
  AddShape<TdtpGroupShape>(1, "GROUP")
      .ShapeAddNew(std::make_unique<TdtpCropBitmap>())
      .Image()
      .LoadFromFile(photo);
  AddShape<TdtpCropBitmap>(1, "IMAGE", -1).SetAllowDelete(false);
  AddShape<TdtpBitmapShape>(1, "DESIGNBACKGROUND");
  AddShape<TdtpBitmapShape>(1, "CUTMARK", 10099);
  Document->SaveToFile(ProjectPaths::DatFileOf(File));
  Reopen(File);
  EXPECT_EQ(IsFileUsedInDocument(*Document, "C:\\elsewhere\\img1.jpg"), 3);
  EXPECT_EQ(IsFileUsedInDocument(*Document, "IMG2.JPG"), 0);
  EXPECT_FALSE(Document->Modified());

  TPageContent content;
  GetAllResources(Page(1), content);
  EXPECT_EQ(content.Images.size(), 1U);
  GetClearPage(Page(1));
  EXPECT_EQ(Names(1, true),
            "FOLDLINE MARGINLEFT MARGINRIGHT MARGINTOP MARGINBOTTOM DRAGDROPHINT DESIGNBACKGROUND");
}

TEST_F(EditorHelpers, TheSpellCheckChangesATextOnlyWhenItIsConfirmed) {
  struct TWindow : ISpellCheckWindow {
    std::optional<QString> Correct(const QString& text) override {
      Shown = text;
      return Answer;
    }
    QString Shown;
    std::optional<QString> Answer;
  } window;
  auto& memo = AddShape<TdtpPolygonMemo>(1, "MEMO", 0);
  memo.SetText("Am\r\nMehr");
  memo.SetSelected(true);
  const std::tuple<std::optional<QString>, QString, int> cases[] = {{std::nullopt, "Am\r\nMehr", 0},
                                                                    {u"Am\tMeer\U0001F600"_qs, "Am Meer", 1},
                                                                    {"Am\nMeer\n", "Am\r\nMeer", 1},
                                                                    {" \n", "< Ihr Text >", -1}};
  for (const auto& [answer, text, tag] : cases) {
    window.Answer = answer;
    CreativeEditorFunctions::TextCorrection(Document.get(), window);
    EXPECT_EQ(memo.Text(), text);
    EXPECT_EQ(memo.Tag(), tag);
  }
  EXPECT_EQ(window.Shown, "Am\nMeer");
  EXPECT_TRUE(Messages->Shown.isEmpty());
  CreativeEditorFunctions::TextCorrection(Document.get(), window);
  EXPECT_TRUE(Messages->Shown.value(0).startsWith("Die Rechtschreibprüfung steht"));

  memo.SetSelected(false);
  auto& line = AddShape<TdtpPolygonText>(1, "TEXT", 0);
  line.SetText("Am Mehr");
  line.SetSelected(true);
  window.Answer = "Am\nMeer\n";
  CreativeEditorFunctions::TextCorrection(Document.get(), window);
  EXPECT_EQ(line.Text(), "Am Meer");
}

TEST_F(EditorHelpers, TheNoteOnEnhancementStaysAwayOnceItIsTicked) {
  Project->Root().SetAttribute("description", "not saved");
  for (const bool ticks : {false, true}) {
    WhenShown<TfrmViewerHtmlMessage>([ticks](TfrmViewerHtmlMessage& form) {
      SaveShot(form, "enhancement-off");
      EXPECT_TRUE(form.rect().contains(form.btnClose->geometry() | form.chbDisable->geometry()));
      form.chbDisable->setChecked(ticks);
      form.btnClose->click();
    });
    CreativeEditorTools::ShowImageEnhancementMessage(*Project);
    for (const auto& project : {Project, TXmlDocument::FromFile(File)})
      EXPECT_EQ(project->Root().AttributeOr("ieoffmessage"), ticks ? "0" : "1");
  }
  CreativeEditorTools::ShowImageEnhancementMessage(*Project);
  EXPECT_FALSE(ReadFile(File).contains("not saved"));
}
