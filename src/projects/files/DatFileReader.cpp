/*
 * Loads a page document from disk and lists the names of its crop bitmaps. Each Read loads the
 * file afresh, so a reader holds nothing but the filename.
 */
#include "projects/files/DatFileReader.h"

#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Paths.h"

namespace {

class TPhotowallDatFileReader : public TLoggedInterfacedObject, public IReader<QStringList> {
  LOGGED_CLASS(TPhotowallDatFileReader)
 public:
  explicit TPhotowallDatFileReader(const QString& filename) : FFilename(filename) {}

  QStringList Read() override {
    if (!FileExists(FFilename)) Raise(EFileNotExists("File not found", TSource(FFilename)));
    // Declared before the document, so it is there during the whole load and goes only after the
    // document has been destroyed.
    const TdtpCreateTemplate withoutPhotos;
    TdtpDocument document;
    document.LoadFromFile(FFilename);
    QStringList names;
    // Shapes of other types are skipped; names keep the order of the shapes, duplicates included.
    for (int i = 0; i < document.GetShapeCount(); ++i)
      if (const TdtpShape* shape = document.GetShapes(i); dynamic_cast<const TdtpCropBitmap*>(shape))
        names << shape->GetName();
    return names;
  }

 private:
  const QString FFilename;
};

}  // namespace

std::shared_ptr<IReader<QStringList>> TDatFileReaderFactory::CreatePhotowallDatFileReader(
    const QString& filename) {
  return std::make_shared<TPhotowallDatFileReader>(filename);
}
