/*
 * Loads a page document and lists the names of the crop bitmaps on its first page. Read and
 * outside callers share GetPhotowallElements, so both see the same boxes in the same order.
 */
#include "projects/files/DatFileReaderFactory.h"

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
    const TdtpCreateTemplate structureOnly;
    TdtpDocument document;
    document.LoadFromFile(FFilename);
    // Only page 0 is looked at. A document without it raises here, while a page without boxes
    // gives an empty list.
    const TdtpPage* page = document.GetLoadedPages(0);
    if (!page) Raise(EReadException("Error while reading from dtpDocument", TSource(FFilename)));
    QStringList names;
    for (const TdtpCropBitmap* box : GetPhotowallElements(*page)) names << box->GetName();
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

// The pointers are the page's own shapes: the caller must not delete them or use them after the
// page is gone.
std::vector<TdtpCropBitmap*> GetPhotowallElements(const TdtpPage& page) {
  std::vector<TdtpCropBitmap*> boxes;
  for (int i = 0; i < page.GetShapeCount(); ++i)
    if (auto* box = dynamic_cast<TdtpCropBitmap*>(page.GetShapes(i))) boxes.push_back(box);
  return boxes;
}
