#pragma once

#include "foundation/core/LoggedObject.h"
#include "projects/readers/IDatFileReaderFactory.h"

class TDatFileReaderFactory : public TLoggedInterfacedObject, public IDatFileReaderFactory {
  LOGGED_CLASS(TDatFileReaderFactory)
 public:
  /// Its Read raises EFileNotExists, and whatever keeps the document from loading.
  std::shared_ptr<IReader<QStringList>> CreatePhotowallDatFileReader(const QString& filename) override;
};
