/*
 * Compares what the photo wall functions tell about a page document with what the basket tells
 * about the same wall, and checks validity, preview picture and the message for a missing editor.
 * A helper puts a wall into the basket and loads its page document into the fixture, where tests
 * change elements in memory. The validity check gets only a file path, so such changes have to be
 * saved before it can see them.
 */
#include "basket/pricing/OrderDescriptionCreator.h"
#include "operations/photowall/Photowall.h"
#include "operations/photowall/SpecialEditors.h"
#include "platform/images/ImageFile.h"
#include "products/lookups/CatalogueDocuments.h"
#include "projects/files/ProjectPaths.h"
#include "shell/modules/ApplicationController.h"
#include "shell/state/NullUiServices.h"
#include "support/BasketProgram.h"

#include <gtest/gtest.h>

namespace {

class Photowall : public testing::Test, public TBasketProgram {
 protected:
  /// In the basket, and its page document open.
  void MakeWall(const QString& id, const QStringList& elements) {
    // The wall has to exist before its file can be asked for. A further call replaces File and
    // Document, while earlier walls stay in the basket.
    AddWall(id, elements);
    File = FileOf(id);
    Document.LoadFromFile(ProjectPaths::DatFileOf(File));
  }
  // The cast is to a reference, so a shape of another type throws and fails the test instead of
  // giving a null pointer.
  TdtpCropBitmap& Element(int index) { return dynamic_cast<TdtpCropBitmap&>(*Document.GetShapes(index)); }
  QString Description() { return GetPhotowallDescription(Document, *TXmlDocument::FromFile(File)); }
  // Writes the document over the file the wall was loaded from, so a change made for one check is
  // still there at the next unless it is taken back.
  bool IsValidOnceSaved() {
    Document.GetCurrentPage()->SetModified(true);
    Document.SaveToFile(ProjectPaths::DatFileOf(File));
    return CheckPhotowallValid(File);
  }

  QString File;
  TdtpDocument Document;
};

}  // namespace

TEST_F(Photowall, AgreesWithTheBasket) {
  // The ids come from the catalogue, where the first and the last article must differ in size for
  // the third case to hold.
  QStringList all;
  for (const TXmlNode article : CatalogueDocuments::DefProduct("PWA").Child("articles"))
    all << article.AttributeOr("id");
  // Equal elements count one by one: three times the same article gives "3 Elemente", a single one
  // the singular form.
  const std::tuple<QStringList, bool, QString> cases[] = {
      {{all[0]}, true, "Mini | 1 Element"},
      {{all[0], all[0], all[0]}, true, "Mini | 3 Elemente"},
      {{all[0], all.last()}, false, " | 2 Elemente"}};
  int line = 0;
  for (const auto& [elements, hasOneSize, ending] : cases) {
    MakeWall(QString("PWA_%1").arg(line), elements);
    // The basket's price is read only after this call has priced the wall just added.
    Price();
    const TBaseProject& inBasket = *Basket().GetProjectReference(QString("PWA_%1").arg(line++)).GetItem();
    // Keeps the next comparison from passing with zero on both sides.
    EXPECT_GT(GetProjectPricePWA(Document), 0);
    EXPECT_EQ(GetProjectPricePWA(Document), inBasket.GetPrice());
    EXPECT_EQ(Description(), TOrderDescriptionCreator::GetDescription(inBasket, inBasket.GetArticle(0)));
    EXPECT_TRUE(Description().endsWith(ending)) << Description().toStdString();
    EXPECT_EQ(SameSizeElements(Document), hasOneSize);
    EXPECT_EQ(GetPhotowallElementCount(Document), elements.size());
    EXPECT_TRUE(IsPhotowallOffered(Document));
  }
}

TEST_F(Photowall, WithAnUnknownElementItHasOnlyTheProductsName) {
  // One known and one unknown article: the unknown one takes the price from the whole wall, not
  // just its own share.
  MakeWall("PWA_1", {"PWA000001", "PWA999999"});
  EXPECT_FALSE(IsPhotowallOffered(Document));
  EXPECT_EQ(Description(), CatalogueDocuments::NameOf(CatalogueDocuments::SpecProduct("PWA")));
  EXPECT_EQ(GetProjectPricePWA(Document), 0);
}

TEST_F(Photowall, IsValidOnlyWhenEveryElementIsFilled) {
  MakeWall("PWA_1", {"PWA000001", "PWA000001"});
  // The untouched wall is valid, so each refusal below comes from the change made just before it.
  EXPECT_TRUE(IsValidOnceSaved());
  Element(1).SetTag(-1);
  EXPECT_FALSE(IsValidOnceSaved());
  // Puts the tag back, which leaves the file name as the only cause in the next check.
  Element(1).SetTag(1);
  Element(1).Image().SetFileName("C:\\Programme\\Fotos\\Resources\\KeyAccount\\DEFAULT.JPG");
  EXPECT_FALSE(IsValidOnceSaved());
  Element(1).Image().SetFileName("/weg/IMG1.JPG");
  EXPECT_FALSE(IsValidOnceSaved());
  // A page without any element is not valid either, although nothing on it is unfilled.
  Document.GetCurrentPage()->ShapeClear();
  EXPECT_FALSE(IsValidOnceSaved());
  // A page document that cannot be read and a wall that was never made both give false and no
  // exception.
  WriteFileSafely(ProjectPaths::DatFileOf(File), QByteArray("damaged"));
  EXPECT_FALSE(CheckPhotowallValid(File));
  EXPECT_FALSE(CheckPhotowallValid(FileOf("PWA_2")));
}

TEST_F(Photowall, ItsPictureShowsTheWholePageWithoutHints) {
  MakeWall("PWA_1", {"PWA000001", "PWA000001"});
  // Two squares of 600 fill the page. Fitted into 400 x 400 it is scaled by 1/3 to 400 x 200, so
  // the squares meet at x = 200 and the pixels at x = 100 and x = 300 lie in their middles.
  Document.GetCurrentPage()->DocResize(1200, 600);
  const QString red = ProgramFolder() + "red.png", picture = ProgramFolder() + "Temp/wall.jpg";
  SaveImageFile(TBitmap32(20, 20, {0xFFFF0000}), red);
  for (const int i : {0, 1}) {
    Element(i).SetDocBounds(static_cast<float>(i) * 600, 0, 600, 600);
    Element(i).Image().LoadFromFile(red);
  }
  // By this name the second square counts as a hint and must be missing from the picture, where
  // the white ground gives a high green value. Pure red has none, and the margins of 10 allow for
  // JPEG losses.
  Element(1).SetName("HINTWALL");
  // Resizing and loading may have marked the document as changed. Cleared here, the flag tells at
  // the end whether drawing the picture left a trace, just as the visible hint does.
  Document.SetModified(false);
  GetPageJpgPWA(*Document.GetCurrentPage(), picture, 400, 400);
  const TBitmap32 shown = LoadImageFile(picture);
  ASSERT_EQ(shown.Bounds().size(), QSize(400, 200));
  EXPECT_LT(shown.Pixel(100, 100).Green(), 10);
  EXPECT_GT(shown.Pixel(300, 100).Green(), 245);
  EXPECT_TRUE(Element(1).Visible());
  EXPECT_FALSE(Document.Modified());
}

TEST_F(Photowall, ItsMissingEditorIsExplained) {
  // Keeps the last message instead of showing it, so that no dialog waits for a click.
  struct TTold : TNullUiServices {
    void ShowInfoMessage(const QString& message) override { Last = message; }
    QString Last;
  };
  const auto told = std::make_shared<TTold>();
  MainApp.SetUIServices(told);
  MainApp.SetController(std::make_shared<TApplicationController>());
  EXPECT_FALSE(CheckEditorAvailable("PWA", TEditorTask::SavedProject));
  EXPECT_EQ(
      told->Last,
      "Dieses Projekt kann mit diesem Programm nicht bearbeitet werden.\rSie können es weiterhin bestellen.");
  // MainApp outlives the test, so neither the controller nor the services may stay behind for the
  // next one.
  MainApp.SetController(nullptr);
  MainApp.SetUIServices(nullptr);
}
