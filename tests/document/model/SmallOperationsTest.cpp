#include "DocumentFixture.h"
#include "document/drawn/dtpEffectClasses.h"
#include "document/drawn/dtpExposedMetafile.h"
#include "document/effects/dtpColorEffects.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/effects/dtpShadowEffects.h"
#include "document/photos/dtpBitmapShape.h"
#include "document/storage/dtpRasterFormats.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <QPainter>
#include <QtEndian>

namespace {

class SmallOperations : public DocumentTest {
 protected:
  TdtpBitmapShape& AddPicture(const QString& name) {
    TdtpImageFiler::SaveDib({8, 8, {0xFF0000FF}}, File(name));
    auto& shape = Add<TdtpBitmapShape>(Document, {});
    shape.SetStorage(rsExternal);
    shape.Image().LoadFromFile(File(name));
    shape.SetDocBounds(0, 0, 100, 100);
    return shape;
  }
  TdtpDocument Document;
};

TEST_F(SmallOperations, PastesShapesThatCannotBeSelected) {
  Document.SetUseClipboard(false);
  TdtpRectangleShape& field = Add(Document, {10, 10, 30, 30});
  field.SetSelected(true);
  field.SetAllowSelect(false);
  Document.Copy();
  Document.Paste(true, 50, 60);
  ASSERT_EQ(2, Document.GetShapeCount());
  EXPECT_EQ((TFloatRect{50, 60, 70, 80}), Document.GetShapes(1)->DocRect());
}

TEST_F(SmallOperations, SavesPicturesUnderTheNamesThatWereFoundAlsoOnUntouchedPages) {
  AddPicture("first.png");
  Document.SetCurrentPageIndex(Document.PageAdd());
  AddPicture("second.png");
  Document.SaveToFile(File());
  for (const QString name : {"first.png", "second.png"}) MoveFileTo(File(name), File(name + ".png"), true);

  TdtpDocument moved, saved;
  moved.OnLocateFilename = [](QString& name) { name += ".png"; };
  moved.LoadFromFile(File());
  moved.GetCurrentPage()->GetThumbnail24Bit(50);
  moved.SaveToFile(File());
  saved.LoadFromFile(File());
  for (int page = 0; page < 2; ++page)
    EXPECT_TRUE(FileExists(
        dynamic_cast<TdtpBitmapShape&>(*saved.GetLoadedPages(page)->GetShapes(0)).Image().GetFileName()))
        << page;
}

TEST_F(SmallOperations, EffectsAndMasksChangePlacesAndGo) {
  TdtpRectangleShape& field = Add(Document, {10, 10, 30, 30});
  auto& shadow = field.EffectAddClass<TdtpShadowEffect>();
  auto& masks = field.EffectAddClass<TdtpMaskEffect>();
  field.EffectExchange(0, 1);
  field.EffectExchange(0, 2);
  EXPECT_EQ(1, field.EffectRemove(&shadow));
  EXPECT_FALSE(field.HasEffect<TdtpShadowEffect>());
  EXPECT_TRUE(field.HasEffect<TdtpMaskEffect>());
  const TdtpMask& first = masks.MaskAddClass<TdtpFeatherMask>();
  masks.MaskAddClass<TdtpPolygonMask>();
  masks.MaskExchange(0, 1);
  for (const int index : {2, -1, 0}) masks.MaskDelete(index);
  EXPECT_EQ(1, masks.GetMaskCount());
  EXPECT_EQ(&first, masks.GetMasks(0));

  field.Constraints().MinWidth = 35;
  field.AdjustToConstraints();
  EXPECT_EQ((TFloatRect{10, 10, 45, 30}), field.DocRect());
}

TEST_F(SmallOperations, ATextThatIsEditedTakesAFontTagAndASelection) {
  auto& text = Add<TdtpPolygonMemo>(Document, {10, 10, 90, 30});
  text.SetText("Hi");
  text.SetAllowEdit(true);
  Document.DoEditStart(&text);
  text.SetSelStart(1);
  text.SetCaretIndex(9);
  EXPECT_EQ(std::pair(1, 2), std::pair(text.SelLength(), text.CaretIndex()));
  text.SetNewFont("Arial", 12, fsItalic, TColor::FromRgb(255, 0, 0));
  EXPECT_EQ(R"(Hi<$font name="Arial" size="12" bold="False" italic="True" underline="False" color="clRed"$>)",
            text.Text());
}

TEST_F(SmallOperations, PrintsThePageAsTheScreenHasIt) {
  Document.SetDefaultPageWidth(100);
  Document.SetDefaultPageHeight(50);
  AddPicture("blue.bmp");
  for (const auto& [isFitted, covered] :
       {std::pair(false, QRect(0, 0, 100, 50)), {true, {0, 50, 200, 100}}}) {
    QImage paper(200, 200, QImage::Format_RGB32);
    paper.fill(Qt::black);
    QPainter painter(&paper);
    Document.GetCurrentPage()->PrintScreen(painter, paper.rect(), isFitted, 1);
    for (const QPoint inside : {covered.topLeft(), covered.bottomRight()})
      EXPECT_EQ(0xFF0000FF, paper.pixel(inside));
    EXPECT_EQ(0xFF000000, paper.pixel(covered.bottomLeft() + QPoint(0, 1)));
  }
}

TEST_F(SmallOperations, TheHostMayDrawTheMarkOfAPoorPicture) {
  TdtpImageFiler::SaveDib({4, 4, {0xFFFF0000}}, File("mark"), ".png");
  Document.SetPictQuality(File("mark"));
  TdtpBitmapShape& picture = AddPicture("blue.png");
  const auto middle = [&] {
    return picture.ExportToBitmap(100, 100, TStretchFilter::Linear, TDeviceType::dtScreen)
        .Pixel(50, 50)
        .Value;
  };
  EXPECT_EQ(0xFFFF0000, middle());
  Document.OnDrawQualityIndicator = [](TdtpShape&, TCanvas&, QRect&, int quality) { return quality < 5; };
  EXPECT_EQ(0xFF0000FF, middle());
}

TEST_F(SmallOperations, AResourceMayBringItsOwnEncodingAndReplaceItsFile) {
  Document.SaveToFile(File());
  WriteFileSafely(File("note.txt"), "old");
  TdtpResource note;
  note.OnObjectFromStream = [](const QByteArray& bytes) { return std::make_shared<const QByteArray>(bytes); };
  note.OnObjectToStream = [](const auto& object) { return *static_cast<const QByteArray*>(object.get()); };
  note.SetPlaces(Document.Places());
  note.SetStorage(rsExternal);
  note.LoadFromFile(File("note.txt"));
  EXPECT_EQ("old", note.OnObjectToStream(note.GetObjectRef()));
  for (const bool mayReplace : {false, true}) {
    note.AllowExternalOverwrite = mayReplace;
    note.SetObjectRef(note.OnObjectFromStream("new"));
    EXPECT_EQ(mayReplace ? "new" : "old", ReadFile(File("note.txt")));
  }
}

TEST_F(SmallOperations, AContainerWithAutoSaveChangesItsFileAtOnce) {
  TnqStorage storage;
  storage.SetAutoSave(true);
  storage.SetFileName(File());
  storage.StreamWrite("kept", "1");
  storage.SetAutoSave(false);
  storage.StreamWrite("unsaved", "2");
  TnqStorage other;
  other.SetFileName(File());
  EXPECT_TRUE(other.StreamExists("kept"));
  EXPECT_FALSE(other.StreamExists("unsaved"));
}

TEST_F(SmallOperations, AnEffectTakesOverAnotherOne) {
  TdtpRectangleShape& field = Add(Document, {10, 10, 30, 30});
  field.EffectAddClass<TdtpSepiaEffect>();
  EXPECT_EQ(nullptr, field.EffectInsertClass<TdtpShadowEffect>(2));
  TdtpShadowEffect model, &shadow = *field.EffectInsertClass<TdtpShadowEffect>(0, false);
  model.SetDeltaX(20);
  shadow.Assign(model);
  EXPECT_EQ(0, shadow.GetIndex());
  EXPECT_TRUE(shadow.Enabled());
  EXPECT_GT(field.EffectiveCurbs().Right, 20);
}

TEST_F(SmallOperations, ThePlainEffectAndThePlainMaskAreNotPublished) {
  EXPECT_EQ(QStringList({"TdtpFeatherMask", "TdtpBitmapMask", "TdtpPolygonMask"}),
            MaskClasses().PublishedNames());
  EXPECT_NE(nullptr, EffectClasses().Retrieve("TdtpEffect"));
  EXPECT_FALSE(EffectClasses().PublishedNames().contains("TdtpEffect"));
}

TEST_F(SmallOperations, AMetafileGivesItsSizeToAShapeWithoutOne) {
  // 147.75 × 73.75 mm on a device of four pixels to the millimetre.
  QByteArray head(88, '\0');
  head.replace(40, 4, " EMF");
  for (const auto& [place, value] :
       {std::pair(32, 14775), {36, 7375}, {72, 1600}, {76, 1200}, {80, 400}, {84, 300}})
    qToLittleEndian<qint32>(value, head.data() + place);
  TdtpExposedMetafile drawing;
  drawing.Image().LoadFromStream(head.left(60), ".emf");
  EXPECT_EQ(0, drawing.DocWidth());
  drawing.Image().LoadFromStream(head, ".emf");
  EXPECT_NEAR(100.08, drawing.DocWidth(), 0.01);
  EXPECT_NEAR(49.95, drawing.DocHeight(), 0.01);
  drawing.DocResize(20, 10);
  drawing.Image().LoadFromStream(head, ".emf");
  EXPECT_EQ(20, drawing.DocWidth());
}

}  // namespace
