#include "document/drawn/dtpGroupShape.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/PageDocument.h"
#include "foundation/core/Exceptions.h"
#include "projects/files/DatFileReader.h"

#include <gtest/gtest.h>

TEST(PhotowallDatFileReader, GivesThePhotoBoxesOfTheFirstPage) {
  RegisterDocumentClasses();
  const QTemporaryDir folder;
  const QString file = folder.filePath("wall.dat");
  {
    TdtpDocument document;
    document.ClearDoc();
    for (const char* page : {"PWA000001", "PWA000009"}) {
      TdtpPage& added = *document.GetPages(document.PageAdd());
      added.ShapeAddNew(std::make_unique<TdtpGroupShape>()).SetName("GROUP");
      for (const char* name : {page, "PWA000002", "PWA000002"})
        added.ShapeAddNew(std::make_unique<TdtpCropBitmap>()).SetName(name);
    }
    document.SaveToFile(file);
  }
  TDatFileReaderFactory factory;
  const auto reader = factory.CreatePhotowallDatFileReader(file);
  for (int time = 0; time < 2; ++time)
    EXPECT_EQ(reader->Read(), QStringList({"PWA000001", "PWA000002", "PWA000002"}));
  EXPECT_FALSE(TdtpCreateTemplate::IsActive());
  EXPECT_THROW(factory.CreatePhotowallDatFileReader(file + "x")->Read(), EFileNotExists);
}
