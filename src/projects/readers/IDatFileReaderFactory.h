#pragma once

#include "foundation/xml/DomXmlReader.h"

#include <QStringList>

/// Makes readers of single facts of a project's page document. The program has one, in
/// TContext<IDatFileReaderFactory>.
class IDatFileReaderFactory : public IBaseInterface {
 public:
  /// Gives the names of the photo boxes of the first page: the elements of a photo wall.
  virtual std::shared_ptr<IReader<QStringList>> CreatePhotowallDatFileReader(const QString& filename) = 0;
};
