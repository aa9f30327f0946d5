#pragma once

#include "foundation/core/Broker.h"
#include "foundation/xml/DomXmlReader.h"
#include "foundation/xml/DomXmlWriter.h"
#include "platform/files/Paths.h"

/// Loads and saves entities of the class T in XML files: a derived class says which file an id means, and
/// which reader and writer serve it.
template <class T>
class TDomXmlBroker : public TLoggedObject, public IBroker {
 public:
  std::unique_ptr<TEntity> GetObject(TEntityClass, const QString& id) override {
    std::unique_ptr<T> entity = CreateReader(GetFileName(id), GetObjectId(id))->Read();
    entity->ResetChange();
    return entity;
  }
  void SaveObject(TEntity& entity, const QString& id) override {
    CreateWriter(GetFileName(id), GetObjectId(id))->Write(dynamic_cast<T&>(entity));
  }
  void DeleteObject(TEntity& entity, const QString& id) override {
    CreateWriter(GetFileName(id), GetObjectId(id))->Delete(dynamic_cast<T&>(entity));
  }

 protected:
  virtual std::shared_ptr<IReader<std::unique_ptr<T>>> CreateReader(const QString& filename,
                                                                    const QString& objectId) = 0;
  virtual std::shared_ptr<IWriter<T>> CreateWriter(const QString& filename, const QString& objectId) = 0;
  virtual QString GetFileName(const QString& id) const = 0;
  virtual QString GetObjectId(const QString& id) const = 0;
};

/// Every id means the same file.
template <class T>
class TFixedXmlFileBroker : public TDomXmlBroker<T> {
 public:
  explicit TFixedXmlFileBroker(const QString& filename) : FFilename(filename) {}

 protected:
  QString GetFileName(const QString&) const override { return FFilename; }
  QString GetObjectId(const QString& id) const override { return id; }

 private:
  const QString FFilename;
};

/// The id is the full path of the file; the object's own id is the file's name without folder and extension.
template <class T>
class TVaryingXmlFileBroker : public TDomXmlBroker<T> {
 protected:
  QString GetFileName(const QString& id) const override { return id; }
  QString GetObjectId(const QString& id) const override { return ChangeExtension(FileNameOf(id), ""); }
};
