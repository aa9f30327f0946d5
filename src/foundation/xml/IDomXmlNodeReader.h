#pragma once

#include "foundation/core/Types.h"
#include "platform/xml/Xml.h"

/// Makes a value object of one kind of element.
class IDomXmlNodeReader : public IBaseInterface {
 public:
  virtual std::shared_ptr<IValue> Read(TXmlNode node) = 0;
};

/// Knows the reader for each place in a kind of file. A path names the elements from the root down, joined by
/// "\"; exact names.
class IDomXmlNodeReaderFactory : public IBaseInterface {
 public:
  /// Raise EKeyNotFoundException for a place that no reader is registered for.
  virtual std::shared_ptr<IDomXmlNodeReader> GetReader(TXmlNode node) const = 0;
  virtual std::shared_ptr<IDomXmlNodeReader> GetReader(const QString& xmlPath) const = 0;
};
