#pragma once

#include "foundation/core/LoggedObject.h"
#include "projects/readers/IDatFileReaderFactory.h"

class TDatFileReaderFactory : public TLoggedInterfacedObject, public IDatFileReaderFactory {
  LOGGED_CLASS(TDatFileReaderFactory)
 public:
  std::shared_ptr<IReader<QStringList>> CreatePhotowallDatFileReader(const QString& filename) override;
};

class TdtpCropBitmap;
class TdtpPage;

/// The photo boxes of a wall's first page; each is named after its article.
std::vector<TdtpCropBitmap*> GetPhotowallElements(const TdtpPage& page);
