#pragma once

#include "foundation/core/LoggedObject.h"
#include "projects/readers/IDatFileReaderFactory.h"

class TDatFileReaderFactory : public TLoggedInterfacedObject, public IDatFileReaderFactory {
  LOGGED_CLASS(TDatFileReaderFactory)
 public:
  std::shared_ptr<IReader<QStringList>> CreatePhotowallDatFileReader(const QString& filename) override;
};
