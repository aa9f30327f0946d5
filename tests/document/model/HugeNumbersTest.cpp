#include "DocumentFixture.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/effects/dtpMasks.h"
#include "document/model/dtpPageStreams.h"
#include "document/storage/dtpRasterFormats.h"
#include "document/storage/dtpXmlBitmaps.h"

#include <sys/resource.h>

#include <QPainter>

namespace {

QString Elements(const QString& values) {
  QString xml;
  for (const QString& value : values.split(' ', Qt::SkipEmptyParts))
    xml += QString("<%1>%2</%1>").arg(value.section('=', 0, 0), value.section('=', 1));
  return xml;
}
/// Of a name that stands twice the first counts, so `values` go before the usual place and size.
QString Shape(const QString& className, const QString& values, const QString& inner = {}) {
  return "<Shape>" +
         Elements("ClassName=" + className + ' ' + values +
                  " DocLeft=10 DocTop=10 DocWidth=50 DocHeight=50") +
         inner + "</Shape>";
}
QString Effect(const QString& className, const QString& values, const QString& inner = {}) {
  return "<Effect>" + Elements("ClassName=" + className + " Enabled=true " + values) + inner + "</Effect>";
}
const QString BluePicture = "<Image>" + Elements("FileName=BLUE Storage=External") + "</Image>";
const QString FrameEffect = Effect("TdtpFrameEffect", "FrameWidth=2");

qint64 PeakMegabytes() {
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  return usage.ru_maxrss / 1024;
}

class DamagedPage : public DocumentTest {
 protected:
  void Load(const QString& content, const QString& thumbnailWidth = "100") {
    TdtpImageFiler::SaveDib({60, 40, {0xFF0000FF}}, File("blue.png"));
    TdtpDocument empty;
    empty.SetStoreThumbnails(false);
    empty.SaveToFile(File());
    TnqStorage archive;
    archive.LoadFromFile(File());
    const auto header = TXmlDocument::FromBytes(archive.StreamRead(HeaderStream));
    header->Root().FindDeep("ThumbnailWidth").SetText(thumbnailWidth);
    archive.StreamWrite(HeaderStream, header->ToBytes());
    const QString page = "<Page>" + content +
                         Elements("IsDefaultPage=false PageWidth=210 PageHeight=210 PageColor=$00FFFFFF") +
                         "</Page>";
    archive.StreamWrite(PageStream(0), QString(page).replace("BLUE", File("blue.png")).toUtf8());
    archive.SaveToFile(File());
    Document.OnLoadError = [this](TdtpShape&, const QString&) { IsDamaged = true; };
    Document.OnPictureMissing = [this](TdtpShape&, const QString& file) { Missing << file; };
    Document.LoadFromFile(File());
  }
  QImage Print() {
    QImage paper(360, 360, QImage::Format_RGB32);
    paper.fill(Qt::white);
    QPainter painter(&paper);
    Document.GetCurrentPage()->Print(painter, paper.rect(), {});
    return paper;
  }

  TdtpDocument Document;
  bool IsDamaged = false;
  QStringList Missing;
};

struct THugeCase {
  const char* Name;
  QString Content;
  bool IsDamage = false;
  bool IsBlueInTheMiddle = false;
};
void PrintTo(const THugeCase& test, std::ostream* out) { *out << test.Name; }
class HugeNumbers : public DamagedPage, public testing::WithParamInterface<THugeCase> {};

TEST_P(HugeNumbers, CostLittle) {
  const qint64 before = PeakMegabytes();
  Load(GetParam().Content);
  const QImage paper = Print();
  Document.GetCurrentPage()->UpdateThumbnail();
  EXPECT_EQ(GetParam().IsDamage, IsDamaged);
  EXPECT_EQ(GetParam().IsBlueInTheMiddle, paper.pixel(180, 180) == 0xFF0000FF);
  EXPECT_LT(PeakMegabytes() - before, 500);
}

const THugeCase HugeCases[] = {
    {"TurnedRectangle",
     Shape("TdtpRectangleShape",
           "DocWidth=20000 DocHeight=20000 DocAngle=1 UseFill=true FillAlpha=255 FillColor=$00FF0000"),
     false, true},
    {"LongPicture", Shape("TdtpBitmapShape", "DocWidth=1000000 DocHeight=60", BluePicture), true},
    {"LargePicture", Shape("TdtpBitmapShape", "DocWidth=20000 DocHeight=20000", BluePicture), false, true},
    {"EndlessStipple", Shape("TdtpRectangleShape", "DocHeight=1e9 UseStipple=true"), true},
    {"Curbs", Shape("TdtpRectangleShape", "CurbLeft=1e9 DocAngle=1"), true},
    {"LargeCurbs", Shape("TdtpRectangleShape", "CurbLeft=50000 CurbTop=50000", FrameEffect)},
    {"Feather",
     Shape("TdtpRectangleShape", "",
           Effect("TdtpMaskEffect", "",
                  "<Mask>" + Elements("ClassName=TdtpFeatherMask Enabled=true Feather=1e9") + "</Mask>"))},
    {"CurvedText", Shape("TdtpCurvedText", "FontName=Arial FontHeight=1e9 Text=Sommer"), true},
    {"LargeCurvedText",
     Shape("TdtpCurvedText", "FontName=Arial FontHeight=90000 DocTop=9000 Text=" + QString(300, 'S'))},
    {"WidePhotoBox", Shape("TdtpCropBitmap", "DocWidth=2147483647", BluePicture + FrameEffect), true},
    {"Crop",
     Shape("TdtpCropBitmap",
           "DocWidth=200 DocHeight=200 CropRectLeft=-2147483648 CropRectRight=60 CropRectBottom=40",
           BluePicture),
     false, true},
    {"FlatPage", Elements("PageHeight=0.05") + Shape("TdtpRectangleShape", "DocTop=0", FrameEffect)},
};
INSTANTIATE_TEST_SUITE_P(, HugeNumbers, testing::ValuesIn(HugeCases), testing::PrintToStringParamName());

TEST_F(DamagedPage, KeepsAShadowDarkHoweverStrongItIs) {
  Load(Shape("TdtpRectangleShape", "UseFill=true FillAlpha=255",
             Effect("TdtpShadowEffect", "Intensity=1e9 Blur=3 DeltaX=70 DeltaY=70")));
  EXPECT_EQ(0xFF000000, Print().pixel(180, 180));
}

TEST_F(DamagedPage, HasAThumbnailOfTheUsualSizeForOneThatCannotBe) {
  Load({}, "2000000000");
  EXPECT_EQ(TdtpDocumentSettings().ThumbnailWidth, Document.Settings().ThumbnailWidth);
}

TEST_F(DamagedPage, HasAnEmptyThumbnailWhereNothingFitsIntoItsFrame) {
  Load(Shape("TdtpBitmapShape", "DocLeft=0 DocTop=0 DocWidth=210 DocHeight=210", BluePicture), "1");
  const TBitmap32* thumbnail = Document.GetCurrentPage()->GetThumbnail();
  ASSERT_EQ(thumbnail->Width(), 1);
  for (const quint32 pixel : thumbnail->Pixels()) ASSERT_EQ(pixel, ToColor32(Document.Color()).Value);
}

TEST_F(DamagedPage, IsRefusedWhenItIsFarLargerThanAnyProduct) {
  EXPECT_THROW((Load(Elements("PageWidth=1e9")), Print()), std::runtime_error);
}

TEST_F(DamagedPage, IsRefusedWhenItsGroupsHaveNoEnd) {
  const QString group = "<Shape><ClassName>TdtpGroupShape</ClassName>";
  EXPECT_THROW((Load(group.repeated(10'000) + QString("</Shape>").repeated(10'000)), Print()),
               std::runtime_error);
}

TEST_F(DamagedPage, IsRefusedWhenItsBackgroundStatesAnyNumberOfBytes) {
  const auto page = TXmlDocument::Create("Page");
  XmlWriteZQMStream(page->Root(), "BackgroundImage", "some bytes");
  page->Root().FindDeep("SourceSize").SetText("9223372036854775807");
  EXPECT_THROW(XmlReadZQMStream(page->Root(), "BackgroundImage"), EStorageError);
}

TEST_F(DamagedPage, TellsOfAMaskWhosePictureIsMissing) {
  const auto mask = [](const QString& values, const QString& file) {
    return "<Mask>" + Elements("ClassName=TdtpBitmapMask " + values) + "<Image>" +
           Elements("Storage=External FileName=" + file) + "</Image></Mask>";
  };
  Load(Shape("TdtpCropBitmap", "",
             BluePicture + Effect("TdtpMaskEffect", "",
                                  mask("Enabled=true", "heart.png") + mask("Enabled=false", "star.png") +
                                      mask("Enabled=true", "BLUE"))));
  Print();
  EXPECT_EQ(QStringList("heart.png"), Missing);
}

}  // namespace
