#include "document/drawn/dtpOutlinedShapes.h"
#include "operations/pages/DragDropHints.h"
#include "operations/pages/PagePreviews.h"
#include "operations/pages/Pages.h"
#include "operations/templates/Furniture.h"
#include "support/OperationsFixture.h"

namespace {
class Pages : public TOperationsFixture {
 protected:
  void WritePreview(int number, const char* extension) const {
    CreateFolder(InProject("Previews"));
    WriteFileSafely(InProject("Previews/" + CreativeEditorTools::PreviewFileName(number, extension)),
                    QByteArray::number(number));
  }
  /// "number now=number before"
  QString Previews(const char* mask) const {
    QStringList found;
    for (const QString& name : ListFiles(InProject("Previews"), mask))
      found << QString::number(name.mid(7, 3).toInt()) + '=' + ReadFile(InProject("Previews/" + name));
    return found.join(' ');
  }

  /// New furniture of these components alone.
  void Furnish(int page, const QByteArray& components) {
    Replace(Project->Root(), "<components>" + components + "</components>");
    CreativeEditorTools::RemoveAccessories(Page(page));
    CreativeEditorTools::AddAccessories(*Project, File, Page(page), Document->GetPageCount());
  }
};
}  // namespace

TEST_F(Pages, NewOnesOfASoftcoverStayBehindItsFirstPage) {
  Open("DPB000002", 24);
  Page(2).SetName("old");
  for (const int number : {0, 1, 2, 3, 14}) WritePreview(number, ".jpg");
  Project->Root().SetAttribute("description", "changed");
  EXPECT_EQ(CreativeEditorTools::ProjectAddPageAdv(*Project, *Document, 0, 3, File), 2);
  ASSERT_EQ(Document->GetPageCount(), 17);
  EXPECT_EQ(Page(0).Tag(), 170);
  EXPECT_EQ(Page(5).GetName(), "old");
  for (const int page : {2, 3, 4}) {
    EXPECT_EQ(Names(page, true), Names(5, true));
    EXPECT_EQ(PlaceOf(Shape(page, "IMAGE")), PlaceOf(Shape(5, "IMAGE")));
  }
  EXPECT_EQ(Previews("*.jpg"), "0=0 1=1 2=2 6=3 17=14");
  EXPECT_TRUE(ReadFile(File).contains("changed"));
  EXPECT_EQ(CreativeEditorTools::ProjectAddPageAdv(*Project, *Document, 17, 1, File), 16);

  Document->SaveToFile(ProjectPaths::DatFileOf(File));
  Reopen(File);
  EXPECT_EQ(Page(5).GetName(), "old");
  EXPECT_FALSE(Shape<TdtpCropBitmap>(3, "IMAGE").IsEmpty());
}

TEST_F(Pages, AnEmptyNewOneShowsTheHintAndACardGetsNone) {
  Open("ALB000020");
  EXPECT_EQ(CreativeEditorTools::ProjectAddPageAdv(*Project, *Document, 13, 2, File), 13);
  EXPECT_TRUE(Shape(14, "DRAGDROPHINT").Visible());
  Open("CRD000001");
  EXPECT_EQ(CreativeEditorTools::ProjectAddPageAdv(*Project, *Document, 1, 2, File), 0);
  EXPECT_EQ(Document->GetPageCount(), 3);
}

TEST_F(Pages, GapsAmongThePreviewsAreClosed) {
  Open("CRD000003");
  for (const int number : {1, 2, 4, 7}) WritePreview(number, ".bmp");
  for (const int number : {4, 6}) WritePreview(number, ".jpg");
  CreativeEditorTools::DeletePagesRenameThumbnails(InProject("Previews"), 7);
  EXPECT_EQ(Previews("*.bmp"), "1=1 2=2 3=4 4=7");
  EXPECT_EQ(Previews("*.jpg"), "3=4 6=6");
}

TEST_F(Pages, TheCatalogueLimitsTheirNumber) {
  Open("ALB000020");
  for (const auto& [count, expected] : {std::pair{"24", "10"}, {"50", "11"}, {"100", "01"}}) {
    CreativeEditorTools::AdditiveOf(Project->Root(), "PAGES").SetAttribute("value", count);
    EXPECT_EQ(CreativeEditorTools::GetProjectPages(*Project), expected);
  }
  Open("CRD000003");
  EXPECT_EQ(CreativeEditorTools::GetProjectPages(*Project), "00");
}

TEST_F(Pages, OnlyWhatIsLockedToTheRightFollowsTheSpine) {
  Open("ALB000020");
  AddShape<TdtpRectangleShape>(1, "LOCKED").SetAnchors(saRightLock);
  AddShape<TdtpRectangleShape>(1, "COVERTITLESLAVE").SetAnchors(saRightLock);
  AddShape<TdtpRectangleShape>(1, "COVERBACKGROUND");
  CreativeEditorTools::SetShapesPositions(Page(1), 4);
  EXPECT_EQ(Shape(1, "LOCKED").DocLeft(), 4);
  EXPECT_EQ(Shape(1, "COVERTITLESLAVE").DocLeft(), 0);
  EXPECT_EQ(PlaceOf(Shape(1, "COVERBACKGROUND")), "0 0 426 303");
}

TEST_F(Pages, FurnitureStandsWhereItsReferenceSays) {
  Open("ALB000020", 40);  // 469 x 333 mm, the spine 3.2 mm wider than the catalogue's
  TXmlNode cover = Project->Root().Child("sections").FirstChild();
  cover.SetAttribute("margin_left", "190");
  cover.SetAttribute("margin_right", "200");
  const std::pair<QByteArray, QString> cases[] = {{"NONE", "3 5 40 20"},
                                                  {"TOPLEFT", "0 0 40 20"},
                                                  {"TOPRIGHT", "429 0 40 20"},
                                                  {"BOTTOMLEFT", "4 308 40 20"},
                                                  {"BOTTOMRIGHT", "424 308 40 20"},
                                                  {"BOTTOMMIDDLE", "189.9 308 40 20"},
                                                  {"LEFT", "0 0 40 333"},
                                                  {"RIGHT", "429 0 40 333"},
                                                  {"TOP", "0 0 469 20"},
                                                  {"BOTTOM", "0 313 469 20"},
                                                  {"BOTTOMTURVY", "0 313 469 20"},
                                                  {"BOTTOMTOPSY", "0 333 469 20"},
                                                  {"MIDDLE", "214.5 0 40 333"},
                                                  {"LEFTMIDDLE", "97.3 156.5 40 20"},
                                                  {"RIGHTMIDDLE", "331.8 156.5 40 20"},
                                                  {"ELSEWHERE", "331.8 156.5 40 20"}};
  WritePicture("Test/mark.png", {30, 30}, 0xFF000000);
  QByteArray components;
  for (const auto& [reference, place] : cases)
    components +=
        "<component owner='PHOTOBOOKCOVER' index='ALL' type='BITMAP' image='Test\\mark.png' x='30' y='50' "
        "width='400' height='200' name='" +
        reference + "' reference='" + reference + "'/>";
  Furnish(0, components);
  for (const auto& [reference, place] : cases)
    EXPECT_EQ(PlaceOf(Shape(0, reference)), place) << reference.constData();
  EXPECT_EQ(PlaceOf(Shape(0, "SPINELEFT")), "227.9 0 0.2 333");
  EXPECT_EQ(PlaceOf(Shape(0, "MARGINTOP")), "18 0 433 18");
  EXPECT_EQ(ListFiles(InProject("Images"), "mark*"), QStringList("mark.png"));
}

TEST_F(Pages, FurnitureGoesToThePagesThatItsIndexNames) {
  Open("ALB000020");
  QByteArray components;
  for (const QByteArray index : {"ALL", "FIRST", "FIRSTPAGE", "LAST", "LASTPAGE"})
    components += "<component owner='PHOTOBOOKPAGE' type='HINT' reference='TOP' height='50' index='" + index +
                  "' name='" + index + "'><text de='Hinweis' size='10' untderline='1'/></component>";
  for (const auto& [page, expected] :
       {std::pair{0, ""}, {1, " ALL FIRSTPAGE"}, {5, " ALL"}, {12, " ALL LAST LASTPAGE"}}) {
    Furnish(page, components);
    EXPECT_EQ(Names(page, true).section("MARGINBOTTOM", 1), expected);
  }
  const auto& hint = Shape<TdtpMemoShape>(5, "ALL");
  EXPECT_EQ(hint.Text(), "Hinweis");
  EXPECT_EQ(hint.FontStyle(), fsUnderline);
  EXPECT_EQ(hint.DocWidth(), 426);
  EXPECT_FALSE(hint.AllowSelect());
}

TEST_F(Pages, PicturesOfFurnitureFollowTheAdditivesAndStayInsideTheResources) {
  Open("ALB000020");
  WritePicture("Test/MAT.png", {60, 20}, 0xFF000000);
  const QString preview = WritePicture("Test/preview.png", {20, 20}, 0xFF000000);
  SaveImageFile(TBitmap32(4, 4), ProgramFolder() + "secret.png");
  const QByteArray head = "<component owner='PHOTOBOOKCOVER' index='FIRST' width='100' height='100' ";
  Furnish(
      0, head +
             "type='IMAGE' name='VISUALBACK' image='Test\\{SURFACE}.png' previewimage='Test\\preview.png'/>" +
             head + "type='IMAGE' name='OUTSIDE' image='..\\secret.png' printable='1'/>" + head +
             "type='TEXT' name='SPINETEXT' reference='SPINE' angle='90'/>");
  EXPECT_TRUE(Names(0, true).startsWith("BACKGROUND VISUALBACK IMAGE"));
  auto& visual = Shape<TdtpCropBitmap>(0, "VISUALBACK");
  EXPECT_EQ(visual.Image().GetFileName(), InProject("Thumbnails/MAT.png"));
  EXPECT_EQ(visual.CropRect(), (TCropRect{20, 0, 40, 20}));
  EXPECT_EQ(visual.Hint(), preview);
  EXPECT_EQ(QList({visual.Tag(), Shape(0, "OUTSIDE").Tag()}), QList({10001, 10099}));
  EXPECT_TRUE(Shape<TdtpCropBitmap>(0, "OUTSIDE").IsEmpty());
  EXPECT_FALSE(FileExists(InProject("Images/secret.png")));
  EXPECT_EQ(Log.Count("Could not copy file"), 1);
  EXPECT_EQ(PlaceOf(Shape(0, "SPINETEXT")), "0 0 333 8.2");
}

TEST_F(Pages, TheHintStandsWherePhotosBelong) {
  const auto area = [this](int page) {
    const TSingleRect rect =
        CreativeEditorTools::GetDragDropTargetRect(Page(page), page, Document->GetPageCount());
    return QRectF(rect.Left, rect.Top, rect.Width, rect.Height);
  };
  Open("DPB000002");
  const float width = Page(1).DocWidth(), room = width * 0.03F;
  EXPECT_NEAR(area(0).left(), Shape(0, "SPINERIGHT").DocRight() + Page(0).DocWidth() * 0.03, 0.01);
  EXPECT_NEAR(area(1).left(), width / 2 + room, 0.01);
  EXPECT_NEAR(area(2).left(), Page(2).GetMarginLeft() + room, 0.01);
  EXPECT_NEAR(area(Document->GetPageCount() - 1).right(), width / 2 - room, 0.01);
  const TdtpShape& hint = Shape(1, "DRAGDROPHINT");
  EXPECT_NEAR((hint.DocLeft() + hint.DocRight()) / 2, area(1).center().x(), 0.01);
  EXPECT_TRUE(hint.DocWidth() <= width / 5 + 0.01 || hint.DocHeight() <= Page(1).DocHeight() / 5 + 0.01);
  CreativeEditorTools::AddDragDropHint(*Document);
  EXPECT_EQ(Names(1, true).count("DRAGDROPHINT"), 1);
}

TEST_F(Pages, TheHintShowsUntilTheCustomerPlacesSomething) {
  Open("ALB000020");
  for (const auto& [name, isShown] :
       {std::pair{"COVERTITLEMASTER", true}, {"DESIGNBACKGROUND", true}, {"IMAGE", false}}) {
    AddShape<TdtpRectangleShape>(1, name, 9999);
    CreativeEditorTools::SetVisibilityOfDragDropHintOfPage(Page(1));
    EXPECT_EQ(Shape(1, "DRAGDROPHINT").Visible(), isShown) << name;
  }
  RemoveFile(ResourcesFolder() + "KeyAccount/DRAGDROPHINT_EDITOR.png");
  Open("ALB000020");
  EXPECT_FALSE(Names(1, true).contains("DRAGDROPHINT"));
  EXPECT_EQ(Log.Count("AddDragDropHint: File"), 1);
}
