/*
 * Saves a two-page document and reads it back through both page documents the factory makes,
 * checking the page count, the current page and the lookup of a text by shape name.
 */
#include "ProjectFolderFixture.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpPolygonText.h"

namespace {

TEST_F(ProjectFolder, ServesAsPageDocumentForTheFoundation) {
  AddPicture(Thumbnails + "IMG1.JPG", {300, 200});
  {
    TdtpDocument document;
    document.ClearDoc();
    for (const char* text : {"Titel", "Seite"}) {
      TdtpPage& page = *document.GetPages(document.PageAdd());
      page.ShapeAddNew(std::make_unique<TdtpCropBitmap>()).SetName("TITLE");
      auto& shape = page.ShapeAddNew(std::make_unique<TdtpPolygonText>());
      shape.SetName("TITLE");
      shape.SetText(text);
    }
    document.SaveToFile(Dat);
  }
  TPageDocumentFactory factory;
  for (const auto& document : {factory.CreateDocument(), factory.CreateTemplate()}) {
    document->LoadFromFile(Dat);
    EXPECT_EQ(document->GetPageCount(), 2);
    document->SetCurrentPageIndex(1);
    EXPECT_EQ(document->GetCurrentPageIndex(), 1);
    // The second page, with Seite, is current, yet the first page's text is returned, and the
    // picture also named TITLE is passed over.
    EXPECT_EQ(document->GetPolygonText("TITLE"), "Titel");
    EXPECT_EQ(document->GetPolygonText("title"), "");
  }
}

}  // namespace
