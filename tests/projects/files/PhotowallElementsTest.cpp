#include "document/model/dtpDocument.h"
#include "document/photos/RegisterPhotoShapes.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpMemoShapes.h"
#include "document/text/dtpPolygonText.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "projects/files/DatFileReaderFactory.h"
#include "support/ProgramFolderFixture.h"

namespace {

class PhotowallElements : public TProgramFolderFixture {
 protected:
  PhotowallElements() {
    RegisterPhotoShapes();
    RegisterTextShapes();
    RegisterPageClass();
  }

  template <class T>
  static void Add(TdtpDocument& document, const QString& name) {
    auto shape = std::make_unique<T>();
    shape->SetName(name);
    document.ShapeAdd(std::move(shape));
  }
  QStringList Read() const { return TDatFileReaderFactory().CreatePhotowallDatFileReader(File)->Read(); }

  const QString File = Folder.path() + "/wall.dat";
};

}  // namespace

TEST_F(PhotowallElements, AreThePhotoBoxesOfTheFirstPage) {
  TdtpDocument document;
  document.New();
  Add<TdtpCropBitmap>(document, "PWA000002");
  Add<TdtpPolygonText>(document, "TEXT");
  Add<TdtpCropBitmap>(document, "PWA000001");
  document.SetCurrentPageIndex(document.PageAdd());
  Add<TdtpCropBitmap>(document, "PWA000003");
  document.SaveToFile(File);
  EXPECT_EQ(Read(), QStringList({"PWA000002", "PWA000001"}));
  EXPECT_FALSE(TdtpCreateTemplate::IsActive());

  document.Clear();
  document.SaveToFile(File);
  EXPECT_THROW(Read(), EReadException);
  WriteFileSafely(File, QByteArray("rubbish"));
  EXPECT_ANY_THROW(Read());
  EXPECT_FALSE(TdtpCreateTemplate::IsActive());
  RemoveFile(File);
  EXPECT_THROW(Read(), EFileNotExists);
}
