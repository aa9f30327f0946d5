#pragma once

#include "foundation/core/Entity.h"
#include "foundation/xml/DomXmlWrapper.h"

/// Writes entities of one class.
template <class T>
class IWriter : public IBaseInterface {
 public:
  virtual void Write(T& entity) = 0;
  virtual void Delete(T& entity) = 0;
};

/// What the writers of all kinds of files share.
class TXmlFileWriter : public TLoggedObject {
 public:
  explicit TXmlFileWriter(const QString& filename) : FFilename(filename) {}

 protected:
  virtual std::shared_ptr<TDomXmlWrapper> CreateWrapper() const { return std::make_shared<TDomXmlWrapper>(); }
  /// For a caught exception: what leaves is an EWriteException that names the file.
  [[noreturn]] void RaiseWriteException(std::exception& error) const;

  const QString FFilename;
};

/// Writes an entity into an XML file, always from scratch: a derived class fills the new document and saves
/// it with the wrapper's SaveToFile. The entity counts as unchanged afterwards, unless something failed.
template <class T>
class TDomXmlWriter : public TXmlFileWriter, public IWriter<T> {
 public:
  using TXmlFileWriter::TXmlFileWriter;

  void Write(T& entity) override {
    try {
      Save(FFilename, CreateWrapper()->NewIXMLDocument(), entity);
      entity.ResetChange();
    } catch (std::exception& error) {
      RaiseWriteException(error);
    }
  }

  void Delete(T& entity) override {
    Remove(FFilename, CreateWrapper()->NewIXMLDocument(), entity);
    entity.ResetChange();
  }

 protected:
  virtual void Save(const QString& filename, const std::shared_ptr<TXmlDocument>& document, T& entity) = 0;
  virtual void Remove(const QString& filename, const std::shared_ptr<TXmlDocument>& document, T& entity) = 0;
};
