// A page as documents have held it for years, with every class of shape, effect and mask. It was written from
// the format, not by this program, so a misspelt element is found here.
#include "DocumentFixture.h"
#include "document/model/dtpPageStreams.h"
#include "document/photos/RegisterPhotoShapes.h"
#include "document/storage/dtpDefaults.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Jpeg.h"
#include "platform/text/Numbers.h"
#include "support/Pictures.h"
#include "support/ReferencePicture.h"

namespace {

// Puts the hand-written page into a container on disk. The tests open their own documents on that
// file through Load, while Stored keeps the parsed page for comparison and as a source of shapes
// to copy.
class StoredPage : public DocumentTest {
 protected:
  // Saving an empty document gives a container with one valid page, whose stream is then
  // overwritten with the hand-written text. RegisterPhotoShapes has to run before a page is
  // loaded, since shapes are created from the class names found in it.
  StoredPage() {
    RegisterPhotoShapes();
    WriteFileSafely(File("beach.jpg"), EncodeJpeg(PhotoLike(600, 400)));
    QByteArray page = ReadFile("tests/document/model/every-class.xml");
    // The file has ¶ where the page has CR LF. Both the archive and Stored take the text after
    // this replacement, so a comparison sees the same line ends on both sides.
    page.replace("¶", "\r\n");
    TdtpDocument empty;
    empty.SetStoreThumbnails(false);
    empty.SaveToFile(File());
    TnqStorage archive;
    archive.LoadFromFile(File());
    archive.StreamWrite(PageStream(0), page);
    archive.SaveToFile(File());
    Stored = TXmlDocument::FromBytes(page);
  }

  // Opens the stored file with both handlers in place beforehand, so that loading can use them. A
  // shape that reports a load error fails the test.
  void Load(TdtpDocument& document) {
    document.OnLocateFilename = [this](QString& name) {
      // Keeps what follows the last backslash or slash and looks for it in the test folder:
      // C:\Bilder\ornament.emf becomes ornament.emf there.
      name = File(name.section('\\', -1).section('/', -1));
    };
    document.OnLoadError = [](TdtpShape&, const QString& reason) { ADD_FAILURE() << reason.toStdString(); };
    document.LoadFromFile(File());
  }

  std::shared_ptr<TXmlDocument> Stored;
};

// Numbers may differ by a ten-thousandth of the left one, or by 0.0001 where that is below 1: 200
// and 200.01 are the same, 200 and 200.03 are not. If either side is no number, the texts must be
// equal.
bool IsSame(const QString& left, const QString& right) {
  const auto a = TextToFloat(left), b = TextToFloat(right);
  return left == right || (a && b && std::abs(*a - *b) <= 1e-4 * std::max(std::abs(*a), 1.0));
}

/// What the stored element holds and the other one does not, by its path.
void FindLosses(TXmlNode stored, TXmlNode now, const QString& path, QStringList& losses) {
  // Siblings often share a name, so they are paired by their position among namesakes: the third
  // Shape is compared with the third Shape. A namesake that is lost from the middle therefore
  // shifts all pairs after it.
  QHash<QString, int> counts;
  for (const TXmlNode child : stored) {
    const int number = counts[child.Name()]++;
    int found = 0;
    TXmlNode same;
    for (const TXmlNode candidate : now)
      if (candidate.Name() == child.Name() && found++ == number) same = candidate;
    // The index makes a loss easy to find, as in /Shape16/ClassName. A missing element is reported
    // once, without its children, and an element with children is compared through them alone.
    const QString childPath = path + '/' + child.Name() + child.AttributeOr("Index");
    if (!same)
      losses += childPath;
    else if (child.begin() != child.end())
      FindLosses(child, same, childPath, losses);
    else if (!IsSame(child.Text(), same.Text()))
      losses += childPath + ": " + child.Text() + " became " + same.Text();
  }
}

}  // namespace

TEST_F(StoredPage, LosesNothingWhenItIsSavedAgain) {
  TdtpDocument document;
  Load(document);
  EXPECT_EQ(document.UndoCount() + document.RedoCount(), 0);
  // Saving writes just the pages that changed. Without this call the stored stream could be passed
  // on as it is, and the comparison would say nothing about writing.
  document.ForceUpgradeFromPreviousVersion();
  document.SaveToFile(File("again.dat"));
  TnqStorage archive;
  archive.LoadFromFile(File("again.dat"));
  const auto again = TXmlDocument::FromBytes(archive.StreamRead(PageStream(0)));
  QStringList losses;
  FindLosses(Stored->Root(), again->Root(), "", losses);
  // Load has sent file names to the test folder, so names that now begin there are no losses.
  losses.removeIf(
      [this](const QString& loss) { return loss.contains(" became " + File("")); });  // where it was found
  // This one difference is intended: a shape stored as TdtpTextShape is read as a TdtpPolygonText
  // and saved under that name.
  EXPECT_EQ(losses, QStringList("/Shape16/ClassName: TdtpTextShape became TdtpPolygonText"));
}

TEST_F(StoredPage, TellsWhatAPrintCameOutWithout) {
  TdtpDocument document;
  Load(document);
  QStringList missing;
  document.OnPictureMissing = [&](TdtpShape&, const QString& file) { missing += file; };
  QImage paper(600, 400, QImage::Format_RGB32);
  QPainter painter(&paper);
  document.GetCurrentPage()->Print(painter, paper.rect(), {});
  // StoredPage creates beach.jpg but no ornament.emf. The report must give the name held by the
  // page, not the place in the test folder where Load let it be searched.
  EXPECT_TRUE(missing.contains("C:\\Bilder\\ornament.emf")) << missing.join(' ').toStdString();
}

/// All values that are not 0, false or empty, by their path.
void CollectValues(TXmlNode node, const QString& path, QStringList& values) {
  for (const TXmlNode child : node) {
    // An effect or mask goes into the path under its class name, which gives
    // TdtpMaskEffect/TdtpPolygonMask/Width=1 instead of a bare Effect/Mask/Width.
    const QString kind = child.HasName("Effect") || child.HasName("Mask") ? "ClassName" : "";
    const QString name = kind.isEmpty() ? child.Name() : child.Find(kind).Text();
    const bool isNothing = QStringList{"0", "false", "", "$00000000"}.contains(child.Text());
    // Shapes within the shape are left out, and so are class names, which say what was asked for
    // and are no defaults.
    if (child.HasName("Shape") || child.HasName("ClassName")) continue;
    if (child.begin() != child.end())
      CollectValues(child, path + name + '/', values);
    else if (!isNothing)
      values += path + name + '=' + child.Text();
  }
}

TEST_F(StoredPage, MissingElementsHaveAMeaningOfTheirOwn) {
  // Often it is not that of a new object. What is not listed is 0, false or empty.
  const QStringList every{"AllowResize=true",     "AllowMove=true",        "AllowRotate=true",
                          "AllowSelect=true",     "AllowDelete=true",      "AllowEdit=true",
                          "Anchors/default=true", "Anchors/LeftLock=true", "Anchors/TopLock=true",
                          "Visible=true",         "MasterAlpha=$FF"};
  // An empty Effect or Mask means that the element is not written at all. A mask is used only
  // together with an effect, as it is placed inside it.
  const struct {
    const char *Shape, *Effect, *Mask;
    QStringList Expected;
  } cases[] = {
      {"TdtpEffectShape", "TdtpBrightContrEffect", "", {"TdtpBrightContrEffect/Source=-2"}},
      {"TdtpEffectShape", "TdtpHSLAdjustEffect", "", {"TdtpHSLAdjustEffect/Source=-2"}},
      {"TdtpEffectShape", "TdtpSepiaEffect", "", {"TdtpSepiaEffect/Source=-2"}},
      {"TdtpEffectShape", "TdtpShadowEffect", "", {"TdtpShadowEffect/Source=-2"}},
      {"TdtpEffectShape", "TdtpFrameEffect", "", {"TdtpFrameEffect/Source=-2"}},
      {"TdtpEffectShape", "TdtpMaskEffect", "TdtpFeatherMask", {"TdtpMaskEffect/Source=-2"}},
      {"TdtpEffectShape",
       "TdtpMaskEffect",
       "TdtpPolygonMask",
       {"TdtpMaskEffect/Source=-2", "TdtpMaskEffect/TdtpPolygonMask/Height=1",
        "TdtpMaskEffect/TdtpPolygonMask/Width=1"}},
      {"TdtpBitmapShape", "", "", {"Image/Storage=Embedded", "ShowQualityWarning=true"}},
      {"TdtpCropBitmap",
       "",
       "",
       {"Image/Storage=External", "ShowQualityWarning=true", "LowresImage/FileName=.zqm",
        "LowresImage/Storage=External", "LowresDPM=4.72441"}},
      {"TdtpMemoShape", "", "", {"Font/Name=Arial", "LineHeight=1", "Span/CharPos=1"}},
      {"TdtpRoundRectShape",
       "",
       "",
       {"CurbLeft=0.1", "CurbTop=0.1", "CurbRight=0.1", "CurbBottom=0.1", "StippleSize=2", "IsClosed=true"}},
  };
  for (const auto& each : cases) {
    // The bare element goes through LoadFromXml although it holds next to nothing, because loading
    // replaces the values that the constructor set. Saving then shows what the missing elements
    // came to mean.
    const auto bare = CreateXmlForDtp("Shape"), saved = CreateXmlForDtp("Shape");
    if (*each.Effect) {
      TXmlNode effect = bare->Root().Append("Effect");
      effect.Append("ClassName").SetText(each.Effect);
      if (*each.Mask) effect.Append("Mask").Append("ClassName").SetText(each.Mask);
    }
    const auto shape = RetrieveShapeClass(each.Shape)();
    shape->LoadFromXml(bare->Root());
    shape->SaveToXml(saved->Root());
    QStringList values;
    CollectValues(saved->Root(), "", values);
    // Removing the common values one by one names the one that is absent. What is left must match
    // Expected exactly and in the same order, so a new default that is not 0 fails here too.
    for (const QString& value : every) EXPECT_TRUE(values.removeOne(value)) << value.toStdString();
    EXPECT_EQ(values, each.Expected) << each.Shape << each.Effect;
  }
}

// There is no limit on time or memory in the code: a case passes by coming to its end through
// loading, regenerating, painting and hit testing.
TEST_F(StoredPage, NumbersOfDamagedPagesTakeNeitherAllMemoryNorAllTime) {
  const struct {
    const char *Shape, *Element, *Value;
  } cases[] = {
      {"TdtpCropBitmap", "DocWidth", "99999"},       {"TdtpPolygonShape", "X", "99999"},
      {"TdtpLineShape", "LineWidth", "99999"},       {"TdtpCurvedText", "FontHeight", "99999"},
      {"TdtpPolygonMemo", "Alignment", "255"},       {"TdtpBitmapShape", "MasterAlpha", "2147483647"},
      {"TdtpCropBitmap", "CropRectLeft", "1000000"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Element);
    TdtpDocument document;
    document.ClearDoc();
    TdtpPage& page = *document.GetPages(document.PageAdd());
    const auto damaged = CreateXmlForDtp("Page");
    for (const TXmlNode shape : Stored->Root()) {
      if (shape.Find("ClassName").Text() != each.Shape) continue;
      const TXmlNode copy = damaged->Root().AppendCopy(shape);
      copy.Find("DocAngle").SetText("5");  // through a picture of its own
      // If the element were not found, nothing would be damaged and the case would pass without
      // testing anything.
      ASSERT_TRUE(copy.FindDeep(each.Element));
      copy.FindDeep(each.Element).SetText(each.Value);
    }
    page.LoadFromXml(damaged->Root());
    page.Regenerate();
    // Guards against a class that the stored page does not hold, for which the loop above copies
    // no shape.
    ASSERT_GT(page.GetShapeCount(), 0);
    TDeviceContext context;
    context.ActualDpm = context.CacheDpm = 1;
    TBitmap32 paper(297, 210, {0xFFFFFFFF});
    page.RenderShape(paper, {0, 0, 297, 210}, context, TShapeSpace::Own);
    page.GetShapes(0)->GetHitTestInfoAt({50, 50});
  }
}

TEST_F(StoredPage, LooksAsItAlwaysDid) {
  TdtpDocument document;
  Load(document);
  TdtpPage& page = *document.GetCurrentPage();
  TDeviceContext context;
  context.Background = {0x00FFFFFF};
  // With 3 dots per unit the area of 297 x 210 fills 891 x 630 pixels exactly, so scale, bitmap
  // size and reference picture have to change together.
  context.ActualDpm = context.CacheDpm = 3;
  TBitmap32 paper(891, 630, {0xFFFFFFFF});
  page.RenderShape(paper, {0, 0, 297, 210}, context, TShapeSpace::Own);
  ExpectLooksAs(paper, "tests/document/model/pictures/every-class.png");
}
